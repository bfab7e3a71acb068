/*
 * Chooses one of two tasks on the node page and confirms, once to finish it and once to reopen it.
 * The request must name that task alone, without its sibling or parent node.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { FINISHED } from '@/core/plan/types'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage, tapOn } from '@/test/pages'
import NodesPage from './index.vue'

it.each([
  ['finishes', 'finished=yes', '确定完工', 1, [{ id: 'tiles', status: FINISHED }]],
  [
    'reopens',
    'finishedCancel=yes&completeSelect=yes',
    '确定取消完工',
    FINISHED,
    { taskIdList: ['tiles'], projectId: '7' },
  ],
])('%s the chosen task alone', async (_, query, button, status, request) => {
  setActivePinia(createPinia())
  useUserStore().checkPermissionBtn = () => true
  // Node and tasks share one status, the finished one for reopening, so that they can be chosen in
  // either case.
  const childrenList = ['paint', 'tiles'].map((id) => ({ id, name: id, status }))
  const sent = fakeServer(({ path }) =>
    ok(path.endsWith('/projectTask/list') ? [{ id: 'node', name: 'node', status, childrenList }] : null),
  )
  const page = mount(NodesPage, onPage('work-site-select-task-nodes', `projectId=7&tableType=myServe&${query}`))
  await flushPromises()
  // The last checkbox is that of tiles, the last task listed.
  await page.findAll('[role=checkbox]').at(-1)!.trigger('click')
  await tapOn(page, button)
  expect(sent.at(-1)!.data).toEqual(request)
})
