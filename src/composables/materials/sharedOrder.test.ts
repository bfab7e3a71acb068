import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { feedback } from '@/core/feedback'
import { ok } from '@/test/fakeServer'
import { sharedOrder } from './sharedOrder'

const ORDER = { status: 0, remark: '送到楼层', returned: 0 }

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
  for (const confirm of [false, true]) {
    const answer = order.mayOverwrite()
    await flushPromises()
    expect(feedback.modal?.content).toBe(told)
    feedback.modal?.close({ confirm, content: '' })
    expect(await answer).toBe(confirm || !told)
  }
})

it('saves nothing over an order that is on its way, and shows that instead', async () => {
  const reopen = vi.fn()
  const order = sharedOrder({ load: async () => ok({ ...ORDER, status: 300 }) as never, reopen })
  expect(await order.mayOverwrite()).toBe(false)
  expect(reopen).toHaveBeenCalledOnce()
})

it('takes what was saved here for nobody else’s, also where no answer has come', async () => {
  let stored = ORDER
  const order = sharedOrder({
    load: async () => ok(stored) as never,
    contentOf: ({ remark }: typeof ORDER) => ({ remark }),
  })
  await order.load()
  expect(await order.mayOverwrite()).toBe(true)
  stored = { ...ORDER, remark: '北门' }
  expect(await order.mayOverwrite()).toBe(true)
})
