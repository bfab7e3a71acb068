/*
 * Drives `createWrites` with requests that stay open until the test answers them, so that it can
 * see what is sent while another change is on its way. `sent` records each request as it starts,
 * and `answer` settles the oldest open one and then lets the queue move on.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { connectSession } from '@/core/session'
import { createWrites } from './writes'

/** Answers come when the test lets them. */
function slowServer() {
  const { write, settle } = createWrites()
  const sent: string[] = []
  const answers: ((status: boolean | null) => void)[] = []
  const put = (field: string, value: string) =>
    write(field, () => {
      sent.push(`${field}${value}`)
      // A `null` rejects, as when the network is gone, while a boolean is the server's own answer.
      return new Promise((answer, lose) =>
        answers.push((status) => (status === null ? lose(new Error('offline')) : answer({ status }))),
      )
    })
  const answer = async (status: boolean | null = true) => {
    answers.shift()!(status)
    await flushPromises()
  }
  return { put, settle, sent, answer }
}

it('sends one change after the other, and of several for one field only the latest', async () => {
  const { put, settle, sent, answer } = slowServer()
  void put('a', '1')
  // Lets `a1` go out first, so that the later values of `a` have to wait behind it.
  await flushPromises()
  for (const value of ['2', '3']) void put('a', value)
  void put('b', '1')
  expect(sent).toEqual(['a1'])
  // Takes the place of the waiting 2 and 3, yet goes out after `b1`, which was put before it.
  void put('a', '4')
  await answer()
  expect(sent).toEqual(['a1', 'b1'])
  const settled = settle()
  await answer()
  await answer()
  expect(sent).toEqual(['a1', 'b1', 'a4'])
  expect(await settled).toBe(true)
})

it.each([false, null])('goes on after a failure, which whoever waits for all learns of', async (failure) => {
  const { put, settle, sent, answer } = slowServer()
  const [first, second, settled] = [put('a', '1'), put('b', '1'), settle()]
  await flushPromises()
  await answer(failure)
  await answer()
  expect(sent).toEqual(['a1', 'b1'])
  expect(await Promise.all([first, second, settled])).toEqual([false, true, false])
  // The failure has been told to those who waited then; a later `settle` begins with a clean
  // slate.
  expect(await settle()).toBe(true)
})

it('sends nothing in the name of whoever signs in next', async () => {
  let session = 1
  connectSession(() => session)
  const { put, sent, answer } = slowServer()
  void put('a', '1')
  void put('b', '1')
  await flushPromises()
  // Changes while `a1` is on its way and `b1` still waits, so the waiting change belongs to a
  // session that has ended and is dropped.
  session = 2
  await answer()
  expect(sent).toEqual(['a1'])
})
