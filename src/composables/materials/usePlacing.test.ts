/*
 * Drives the placing of a saved order from the cost check to the end, and records which questions
 * came up and which process was started. `place` builds a fake server from the description of a
 * company, mounts a component on a page entry, and answers each modal until the placing is over.
 * The tests then differ only in the company and in the user's answer.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { feedback } from '@/core/feedback'
import * as navigation from '@/core/navigation'
import { routeByName } from '@/core/routes'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { pageKey } from '../page/usePage'
import { usePlacing } from './usePlacing'

const order = { id: '7', projectId: '1', customerId: '2', lines: [{ purchaseMethods: 'SUPPLIER_DIRECT_PROCUREMENT' }] }
const steps = [{ nextActivityId: 'a', userList: [{ id: '1', name: '周敏' }] }]

interface Company {
  excess?: unknown
  approvals?: string[]
  letsThrough?: boolean
  /** The user goes back while the costs are being checked. */
  isLeft?: boolean
}

/** Places the order in such a company and says yes to everything; answers what was asked, and what was started. */
async function place({ excess = ok(false), approvals = [], letsThrough = false, isLeft }: Company, says = true) {
  // The placing ends by leaving its page, which is only pretended here.
  vi.spyOn(navigation, 'replace').mockResolvedValue()
  vi.spyOn(navigation, 'back').mockResolvedValue()
  const sent = fakeServer(({ path, data }) => {
    if (path.endsWith('/checkexcess')) {
      // With an empty stack the page is no longer the current one when the answer arrives.
      if (isLeft) navigation.navigation.stack = []
      return excess
    }
    if (path.endsWith('/getBySwitchType')) return ok({ enabled: letsThrough ? 1 : 0 })
    if (path.endsWith('/nextActivityUser')) return ok(steps)
    // A process has its audit type as its id, so `started` tells directly which type was chosen.
    const process = approvals.includes(String(data.auditType)) && { processDefinitionId: data.auditType }
    // The unrelated process comes first, so simply taking the first one would show up as `other`.
    if (path.includes('/listWorkflow')) return ok(process ? [{ processDefinitionId: 'other' }, process] : [])
    return ok(process || null)
  })
  const asked: string[] = []
  const page = navigation.createEntry(routeByName('work-site-material-bill'), '', 1)
  // The stack and the component must hold the same entry, because `usePlacing` compares its page
  // with the current one before it leaves.
  navigation.navigation.stack = [page]
  let isDone = false
  // `usePlacing` has to run inside a component's setup, where the provided page can be reached.
  const setup = () => {
    void usePlacing()
      .place(order)
      .finally(() => (isDone = true))
    return () => null
  }
  mount({ setup }, { global: { provide: { [pageKey as symbol]: page } } })
  // Questions come one after the other, each only after the last was answered, so every round lets
  // pending work finish and then closes what is open.
  while (!isDone) {
    await flushPromises()
    if (!feedback.modal) continue
    asked.push(feedback.modal.content)
    feedback.modal.close({ confirm: says, content: '' })
  }
  // Undefined means that nothing was sent, and null that the order was placed without a process.
  const started = sent.find(({ path }) => path.endsWith('/processstart'))?.data.processStartInfo
  return { asked, started: started && (started as { processDefinitionId: string }).processDefinitionId }
}

const DONE = '下料成功，是否查看料单详情？'
const SENT = '领料单创建成功，当前状态：审批中，审批人：周敏'

// Each row gives the company, the questions in their order and the process started. The second row
// has a process as well, but letting the order through goes before it; in the last row the process
// for excess costs is started all the same.
it.each<[string, Company, string[], string | null]>([
  ['nobody decides', {}, ['是否确认下料', DONE], null],
  ['the company lets it through', { letsThrough: true, approvals: ['PROJECT_MATERIAL'] }, [DONE], null],
  ['somebody decides', { approvals: ['PROJECT_MATERIAL'] }, [SENT], 'PROJECT_MATERIAL'],
  ['it costs too much', { excess: ok(true) }, ['下料金额已超额，是否确定超额下料？', DONE], null],
  [
    'it costs too much, and somebody decides on that',
    { excess: ok(true), letsThrough: true, approvals: ['PROJECT_MATERIAL_EXCESS'] },
    ['下料金额已超额，是否提交超额下料申请？', SENT],
    'PROJECT_MATERIAL_EXCESS',
  ],
])('asks and starts as it should when %s', async (_, company, asked, started) => {
  expect(await place(company)).toEqual({ asked, started })
})

it('starts nothing without a yes, for somebody who has left, or while it is unknown whether the order costs too much', async () => {
  expect(await place({}, false)).toEqual({ asked: ['是否确认下料'], started: undefined })
  expect(await place({ excess: refused('稍后再试') })).toEqual({ asked: [], started: undefined })
  expect(await place({ isLeft: true })).toEqual({ asked: [], started: undefined })
})
