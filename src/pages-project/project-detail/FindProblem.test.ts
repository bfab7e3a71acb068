/*
 * Walks through reporting a problem found on a camera picture, with a fake server that records
 * each request. The picture and its site come from storage, the rest from the page's parameters.
 * The test then follows what is ticked into the report, into the penalty ticket and into a second
 * report.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { pageKey } from '@/composables/page/usePage'
import * as navigation from '@/core/navigation'
import { routeByName } from '@/core/routes'
import { getStorageJson, setStorageJson } from '@/core/storage'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok } from '@/test/fakeServer'
import FindProblem from './FindProblem.vue'

const FILE = { name: 'a.jpg', path: 'cameras/a.jpg' }
/**
 * Both lists hold the label 未清扫 under different values. The report must name it once, and only
 * "clean" may go into projectImage.
 */
const DICTIONARIES = [
  { code: 'root_erp_device_problem_project_image', children: [{ label: '未清扫', value: 'clean' }] },
  {
    code: 'root_erp_device_problem_other',
    children: [
      { label: '无人施工', value: 'absent' },
      { label: '未清扫', value: 'dirty' },
    ],
  },
]
/**
 * Only the first may receive the report: the second has been removed from the site and the third
 * doesn't manage it.
 */
const MEMBERS = [
  { userId: '1', userName: '陈立军', userType: 'PROJECT_MANAGER' },
  { userId: '2', userName: '周海涛', userType: 'PROJECT_MANAGER', deleted: 1 },
  { userId: '3', userName: '孙师傅', userType: 'WORKER' },
]

it('reports what is ticked to those who manage the site now, as often as it is sent', async () => {
  setActivePinia(createPinia())
  useUserStore().permissionButton = ['/project/project/myServe/penaltyTicket']
  vi.spyOn(navigation, 'push').mockResolvedValue(undefined as never)
  // The stored project 7 must win over the 6 of the parameters, while the missing customer is
  // filled in from them.
  setStorageJson('FOLLOW_INFO', { file: FILE, projectId: '7', customerId: null })
  const sent = fakeServer(({ path }) => {
    if (path.endsWith('/dict/selectDictTreeByType')) return ok(DICTIONARIES)
    // Any other request is answered with '900', which is expected below as the followId of the
    // ticket.
    return ok(path.endsWith('/projectInfo/info') ? { id: '7', projectMemberList: MEMBERS } : '900')
  })
  const page = navigation.createEntry(routeByName('find-problem'), 'projectId=6&customerId=8&tableType=myServe', 1)
  const wrapper = mount(FindProblem, { global: { provide: { [pageKey as symbol]: page } } })
  await flushPromises()
  async function tap(name: string) {
    // Clicks all buttons with that text, so a label that is shown twice is ticked in both places.
    for (const button of wrapper.findAll('button')) if (button.text() === name) await button.trigger('click')
    await flushPromises()
  }
  // Filtered anew on each call, since the requests keep growing.
  const reports = () => sent.filter(({ path }) => path.endsWith('/problem/save')).map(({ data }) => data)

  await tap('提交')
  // With nothing ticked, nothing may be sent.
  expect(reports()).toEqual([])

  await tap('未清扫')
  await tap('无人施工')
  await tap('提交')
  const report = { name: '未清扫,无人施工', receiverList: [{ receiverId: '1', receiverName: '陈立军' }] }
  expect(reports()).toMatchObject([
    { ...report, projectId: '7', customerId: '8', type: 2, projectImage: 'clean', attachmentList: [FILE] },
  ])
  await tap('发起罚单')
  expect(navigation.push).toHaveBeenCalledWith('work-site-penalty-ticket', { projectId: '7', followId: '900' })
  expect(getStorageJson('FIND_PROBLEM_INFO')).toEqual({ ...report, attachmentList: [FILE] })

  await wrapper.get('[aria-label=关闭]').trigger('click')
  await tap('提交')
  // Two reports for two submissions: starting a ticket sends none of its own, and what was ticked
  // is still there.
  expect(reports()).toHaveLength(2)
})
