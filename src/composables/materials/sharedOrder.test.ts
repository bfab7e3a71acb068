/*
 * Exercises the check that runs before an edited order is saved. Each test hands `sharedOrder` a
 * `load` that answers from a variable or a fixed order, so that what is stored can change between
 * opening and saving. Questions are found in `feedback.modal` and answered by closing it, and the
 * last test compares the headers of what was sent.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { apiSaleOrderPlaceOrder } from '@/api/saleOrder'
import { attempt } from '@/core/attempts'
import { feedback } from '@/core/feedback'
import { fakeServer, ok } from '@/test/fakeServer'
import { sharedOrder } from './sharedOrder'

const ORDER = { status: 0, remark: '送到楼层', returned: 0 }

// Each row gives what is stored by the time of saving and the question that it leads to, undefined
// where none is asked.
it.each<[what: string, now: typeof ORDER | null, told: string | undefined]>([
  ['nothing that is saved', { ...ORDER, returned: 1 }, undefined],
  // The server says so itself.
  ['an order that has gone', null, undefined],
  ['its approval', { ...ORDER, status: 100 }, '订单已提交审核，保存后需重新提交，是否继续？'],
  ['its content', { ...ORDER, remark: '' }, '订单内容已被他人修改，保存后以您填写的为准，是否继续？'],
  [
    'both',
    { ...ORDER, status: 100, remark: '' },
    '订单已提交审核，保存后需重新提交；订单内容已被他人修改，保存后以您填写的为准，是否继续？',
  ],
])('asks before an order is saved over what colleagues have done: %s', async (_, now, told) => {
  let stored: typeof ORDER | null = ORDER
  const order = sharedOrder({
    load: async () => ok(stored) as never,
    contentOf: ({ remark }: typeof ORDER) => ({ remark }),
  })
  await order.load()
  stored = now
  // No comes first, because a yes makes `mayOverwrite` forget the content as opened: a second
  // round would then no longer ask about a changed remark.
  for (const confirm of [false, true]) {
    const answer = order.mayOverwrite()
    // The answer can't be awaited yet: it comes only once the modal, which opens after the reload,
    // has been closed.
    await flushPromises()
    expect(feedback.modal?.content).toBe(told)
    feedback.modal?.close({ confirm, content: '' })
    expect(await answer).toBe(confirm || !told)
  }
})

it.each([
  [300, 'change'],
  // A returned order that has been submitted again can't go on from here a second time.
  [100, 'reEdit'],
] as const)('saves nothing over an order that has gone on, and shows that instead: %i, %s', async (status, mode) => {
  const reopen = vi.fn()
  const order = sharedOrder({ load: async () => ok({ ...ORDER, status }) as never, reopen })
  expect(await order.mayOverwrite(mode)).toBe(false)
  expect(reopen).toHaveBeenCalledOnce()
})

it('takes what was saved here for nobody else’s, also where no answer has come', async () => {
  let stored = ORDER
  const order = sharedOrder({
    load: async () => ok(stored) as never,
    contentOf: ({ remark }: typeof ORDER) => ({ remark }),
  })
  await order.load()
  // This yes drops the remembered content, as the order counts as saved from here on.
  expect(await order.mayOverwrite()).toBe(true)
  stored = { ...ORDER, remark: '北门' }
  expect(await order.mayOverwrite()).toBe(true)
})

it('places an order anew that saving has taken from its approvers', async () => {
  // No request gets an answer, so each placing stays open as an attempt.
  const sent = fakeServer(() => new Error())
  const place = () => attempt(() => apiSaleOrderPlaceOrder({ id: '9', processStartInfo: null })).catch(() => {})
  const order = sharedOrder({ load: async () => ok(ORDER) as never })
  await place()
  expect(await order.mayOverwrite()).toBe(true)
  await place()
  // Two keys show that the second placing isn't taken for a repetition of the first.
  expect(new Set(sent.map(({ headers }) => headers.get('Idempotency-Key'))).size).toBe(2)
})
