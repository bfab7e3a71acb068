/*
 * Checks which buttons the order tables offer by place, state and rights, and what a tap on them
 * leads to. Actions are picked from offeredActions by text or position and then run, with
 * navigation mocked, timers faked and requests recorded. Questions are answered through the shared
 * feedback state, first with a refusal and then with consent, so that one test covers both
 * outcomes.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { feedback } from '@/core/feedback'
import { push } from '@/core/navigation'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok } from '@/test/fakeServer'
import { offeredActions } from './orderActions'
import { PICKING_ORDER_ACTIONS } from './pickingOrderActions'
import { SALE_ORDER_ACTIONS } from './saleOrderActions'

// Only push is replaced; the rest of the navigation module stays real.
vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), push: vi.fn() }))

const texts = (actions: { text: string }[]) => actions.map(({ text }) => text).join(' ')

beforeEach(() => {
  vi.useFakeTimers()
  vi.mocked(push).mockClear()
  // A new Pinia gives each test its own user store, so rights mocked on the store of one test
  // don't reach the next.
  setActivePinia(createPinia())
})

// States come as numbers and as text on purpose: offeredActions converts them before it looks them
// up.
it.each([
  ['records', 0, '查看 编辑 删除'],
  ['records', '10', '查看 转发 作废'],
  ['records', 300, '查看 转发'],
  ['records', '401', '查看 退单 转发'],
  ['signing', '401', '查看'],
  ['chooser', 300, '查看'],
  ['bill', 301, '退单 签收 转发'],
] as const)('offers among the %s for main materials in state %s: %s', (at, status, expected) => {
  // Without this flag forwarding would be missing in every state.
  const order = { id: '1', status, showForwardSupplierButton: true }
  expect(texts(offeredActions(SALE_ORDER_ACTIONS, order, { at }))).toBe(expected)
})

it('offers for a site’s materials what its state and the user’s rights allow', () => {
  const may = vi.spyOn(useUserStore(), 'checkPermissionBtn').mockReturnValue(true)
  const place = { at: 'records' as const, tableType: 'myServe' }
  const order = (status: number) => ({ id: '1', status, showForwardSupplierButton: true })
  const offered = (status: number) => texts(offeredActions(PICKING_ORDER_ACTIONS, order(status), place))
  expect([0, 200, 301, 401].map(offered)).toEqual([
    '查看 复制 编辑 删除',
    '查看 复制 作废 转发',
    '查看 复制 退料 签收 转发',
    '查看 复制 退料 转发',
  ])
  // Without rights, deleting a saved order is still offered, while copying, editing, voiding,
  // returning, signing and forwarding are gone.
  may.mockReturnValue(false)
  expect([0, 200, 301].map(offered)).toEqual(['查看 删除', '查看', '查看'])
})

it('never signs for what goes back', async () => {
  const sign = (table: typeof SALE_ORDER_ACTIONS, returnedStatus: string) => {
    const order = { id: '1', status: 400, returnedStatus }
    // Viewing comes first in this list, so index 1 is the button for signing.
    offeredActions(table, order, { at: 'signing' })[1]!.run()
    // Timers are faked, so whatever waits for a timer of 0 ms has to be released before the toast
    // is read.
    vi.advanceTimersByTime(0)
    return feedback.toast?.text
  }
  expect(sign(SALE_ORDER_ACTIONS, 'REFUND_IN_PROGRESS')).toBe('当前料单正在退货中，暂时不支持签收。')
  expect(sign(PICKING_ORDER_ACTIONS as typeof SALE_ORDER_ACTIONS, 'RETURNED')).toBe(
    '当前料单正在退料中，暂时不支持签收。',
  )
  expect(push).not.toHaveBeenCalled()
  const signed = { id: '1', status: 401 }
  expect(texts(offeredActions(PICKING_ORDER_ACTIONS, signed, { at: 'signing' }))).toBe('查看')
})

/**
 * The table, the text of its button for giving back, and the page where that leads once nothing is
 * left to sign first.
 */
const sale = [SALE_ORDER_ACTIONS, '退单', 'material-selection-retreat'] as const
const picking = [PICKING_ORDER_ACTIONS as typeof SALE_ORDER_ACTIONS, '退料', 'retreat-material'] as const

// In state 301 consent leads to the signing page, in state 400 to the page for the return itself.
it.each([
  ['main materials that wait for a signature', sale, 301, '操作退单需要先确认签收', 'material-sign-confirm'],
  ['main materials of which more is to come', sale, 400, '操作退单后无法再签收主材', sale[2]],
  ['a site’s materials that wait for a signature', picking, 301, '操作退料需要先确认签收', 'material-sign-confirm'],
  ['a site’s materials of which more is to come', picking, 400, '操作退料后无法再签收辅料', picking[2]],
])('gives %s back only once the user knows what it means', async (_, [table, text], status, question, route) => {
  vi.spyOn(useUserStore(), 'checkPermissionBtn').mockReturnValue(true)
  const order = { id: '1', status, returnedStatus: 'WITHOUT' }
  const giveBack = offeredActions(table, order, { at: 'records' }).find((action) => action.text === text)!
  // The second round also proves that the refusal in the first led nowhere, as push is checked
  // again before the answer.
  for (const confirm of [false, true]) {
    const running = giveBack.run()
    expect(feedback.modal?.content).toContain(question)
    expect(push).not.toHaveBeenCalled()
    feedback.modal!.close({ confirm, content: '' })
    await running
  }
  expect(push).toHaveBeenCalledExactlyOnceWith(route, expect.anything())
})

// The last column holds what must be sent besides the id. An empty one demands nothing more, since
// toMatchObject ignores additional fields.
it.each([
  ['deletes main materials', sale[0], '删除', 0, '/saleOrder/delete', {}],
  ['voids main materials', sale[0], '作废', 10, '/saleOrder/cancel', { remark: '下错单' }],
  ['deletes a site’s materials', picking[0], '删除', 0, '/picking/order/delete', {}],
  ['voids a site’s materials', picking[0], '作废', 200, '/picking/order/cancel', {}],
])('%s only once the user has agreed', async (_, table, text, status, path, reason) => {
  vi.spyOn(useUserStore(), 'checkPermissionBtn').mockReturnValue(true)
  const sent = fakeServer(() => ok())
  const action = offeredActions(table, { id: '1', status }, { at: 'records' }).find((offer) => offer.text === text)!
  for (const confirm of [false, true]) {
    void action.run()
    // Checked before each answer: nothing goes out while the question is open, nor after the
    // refusal.
    expect(sent).toEqual([])
    feedback.modal!.close({ confirm, content: '下错单' })
    // The action is not awaited, so this lets its promises and timers finish before the next
    // round.
    await vi.advanceTimersByTimeAsync(0)
  }
  // The lists must be equally long, so this also proves that there was just one request.
  expect(sent).toMatchObject([{ path: `/service${path}`, data: { id: '1', ...reason } }])
})
