/*
 * Opens the bill of a saved order, calls one of its form's actions and compares the names of the
 * writing requests, in the order in which they went out. `send` does this against a fake server
 * and under fake timers, and a case overrides only the answers that matter to it. The last test
 * takes the same path with an order that colleagues have moved on after it was opened, and looks
 * at the question that the user gets.
 */
import { mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { Component } from 'vue'
import DocForm from '@/components/business/documents/doc-form/index.vue'
import { feedback } from '@/core/feedback'
import { useAppStore } from '@/stores/appState'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import MainBill from './mainMaterialBillDetail.vue'
import MaterialBill from './materialBill.vue'

// The module keeps its other exports; only `back` is replaced, so that calling it navigates
// nowhere.
vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), back: vi.fn() }))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

const LINE = { id: 'l', materialId: 'sand', materialName: '黄沙', quantity: 2, purchaseMethods: 'WAREHOUSE_DIRECT' }
const DELIVERY = { receiver: '李师傅', receiverTel: '13900001111', receiverRegion: 'r', receiverAddress: '北门' }
const ORDER = {
  ...{ id: '9', customerId: 'c', projectId: '7', status: 0, expectedDeliveryTime: 1, ...DELIVERY },
  saleOrderDelivery: { receiver: '李师傅', receiverTel: '13900001111', region: 'r', address: '北门' },
  ...{ pickingOrderMaterials: [LINE], saleOrderMaterialList: [LINE] },
}
const APPROVERS = ok([{ nextActivityId: 'a', userList: [{ id: '1', name: '周敏' }] }])

interface Case {
  may?: boolean
  update?: unknown
  nextActivityUser?: unknown
  query?: string
  tap?: 'saveDraft'
  /** What colleagues have made of the order since it was opened. */
  now?: object
}

/** What becomes of a saved order once a button of its bill has been tapped. */
async function send(bill: Component, { may = true, query = '', tap, now, ...answers }: Case) {
  setActivePinia(createPinia())
  useUserStore().permissionButton = []
  vi.spyOn(useUserStore(), 'checkPermissionBtn').mockReturnValue(may)
  vi.spyOn(useAppStore(), 'getDictEnums').mockResolvedValue([{ name: 'a', value: 'a', desc: 'a' }])
  vi.spyOn(useAppStore(), 'getDecorDictMap').mockResolvedValue({})
  // Keyed by the last part of a path. The case's own answers are spread last, so that `update:
  // refused()` takes the place of the default success.
  const known: Record<string, unknown> = { update: ok(), nextActivityUser: APPROVERS, ...answers }
  let order = ORDER
  const sent = fakeServer(({ path }) => {
    const operation = path.split('/').at(-1)!
    if (operation in known) return known[operation]
    if (path.includes('/workflowAuditConfig/get')) return ok({ processDefinitionId: 'p' })
    // Must stand before the last return, whose pattern matches this path too and would answer with
    // the order instead of the project.
    if (path.endsWith('/projectInfo/info')) return ok({ id: '7', customerId: 'c', cuttingStatus: 1 })
    return ok(/\/(info|detail)$/.test(path) ? order : null)
  })
  const wrapper = mount(bill, onPage('work-site-material-bill', `id=9&type=edit&tableType=myManage&${query}`))
  // Advancing by zero still lets the promises of the first load settle while the timers are faked.
  await vi.advanceTimersByTimeAsync(0)
  // Only requests from here on see what `now` changes; the page was opened with the plain `ORDER`.
  order = { ...ORDER, ...now }
  const { form } = wrapper.getComponent(DocForm).props() as { form: Record<'submit' | 'saveDraft', () => unknown> }
  void form[tap ?? 'submit']()
  await vi.advanceTimersByTimeAsync(3000)
  const operations = sent.map(({ path }) => path.split('/').at(-1)!)
  // Other requests are left out, and the join keeps the order of sending: `update,placeOrder`
  // means that saving came first. If nothing was written, the text is empty.
  return operations.filter((name) => ['update', 'placeOrder', 'processstart', 'agree'].includes(name)).join()
}

const RETURNED = 'noProcessDef=yes&taskId=t&processInstanceId=p'

it.each<[string, Component, Case, operations: string]>([
  ['places main materials once they are saved', MainBill, {}, 'update,placeOrder'],
  ['only saves them', MainBill, { tap: 'saveDraft' }, 'update'],
  ['places none that could not be saved', MainBill, { update: refused() }, 'update'],
  ['places none whose approvers can’t be learnt', MainBill, { nextActivityUser: refused() }, 'update'],
  ['lets returned ones go on', MainBill, { query: RETURNED }, 'update,agree'],
  ['places materials for a site once they are saved', MaterialBill, {}, 'update,processstart'],
  ['only saves those', MaterialBill, { tap: 'saveDraft' }, 'update'],
  ['places none of those that could not be saved', MaterialBill, { update: refused() }, 'update'],
  ['places none of those for who may only write them', MaterialBill, { may: false }, 'update'],
  ['lets those go on that were returned', MaterialBill, { query: RETURNED }, 'update,agree'],
])('%s', async (_, bill, order, operations) => {
  expect(await send(bill, order)).toBe(operations)
})

it.each([MainBill, MaterialBill])('takes no order from its approvers without a question', async (bill) => {
  // The order was opened with status 0 and has 100 by the time it is saved. The question stays
  // unanswered here, so not even the draft is written.
  expect(await send(bill, { tap: 'saveDraft', now: { status: 100 } })).toBe('')
  expect(feedback.modal?.content).toBe('订单已提交审核，保存后需重新提交，是否继续？')
})
