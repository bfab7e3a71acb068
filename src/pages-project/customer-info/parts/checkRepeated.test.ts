/*
 * Runs the check for a repeated phone number against each outcome: unknown number, known but
 * allowed, known and forbidden, and a failed lookup.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { feedback } from '@/core/feedback'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { checkRepeated } from './checkRepeated'

it.each([
  ['nobody else has it', ok({}), false, '', true],
  ['the company files others with it, if the user wants to', ok({ otherSalesRepeat: true }), true, '是否继续', true],
  ['the company files nobody twice', ok({ otherSalesRepeat: true }), false, '请勿重复建档', false],
  ['it can’t be learnt who has it', refused(), true, '', false],
])('files a customer with a phone number when %s', async (_, found, mayRepeat, said, isFiled) => {
  fakeServer(({ path }) => (path.endsWith('Status') ? ok(mayRepeat) : found))
  const forget = vi.fn()
  const answer = checkRepeated('13800000000', forget)
  await flushPromises()
  expect(feedback.modal?.content ?? '').toContain(said)
  // Where no dialog has opened there is nothing to close, and the answer comes without the user.
  feedback.modal?.close({ confirm: true, content: '' })
  expect(await answer).toBe(isFiled)
  // Only the refusal calls forget; a failed lookup leaves the number alone.
  expect(forget).toHaveBeenCalledTimes(said.startsWith('请勿') ? 1 : 0)
})
