/*
 * Plays through a lost answer: the first request fails, the list is read again, and the outcome
 * decides whether a second one goes out and under which idempotency key.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { attempt } from '@/core/attempts'
import { feedback } from '@/core/feedback'
import { restClient } from '@/core/rest'
import { fakeServer, ok } from '@/test/fakeServer'
import { addingTo } from './addingTo'

// In the fourth column each letter is a distinct key in order of appearance: "aa" repeats the
// request under its old key, "ab" makes a new addition, "a" sends nothing more. The last column
// counts the calls of done.
it.each([
  ['has arrived, and is not to be added again', ['灯', '门'], 'no', 'a', 1],
  ['has arrived, and another is wanted', ['灯', '门'], 'yes', 'ab', 1],
  ['has not arrived', ['灯'], '', 'aa', 1],
  ['may have arrived: the list can’t be read', undefined, '', 'a', 0],
])('looks into the list after a lost answer: what was added %s', async (_case, found, wish, keys, times) => {
  const list = { data: ['灯'], state: 'ready' as const, isKnown: true, load: vi.fn(), refresh: vi.fn() }
  list.refresh.mockImplementation(async () => (found && (list.data = found), !!found))
  const sent = fakeServer(() => (sent.length > 1 ? ok() : new Error('offline')))
  const send = () => restClient.post('/add', {}, { once: true })
  const done = vi.fn()
  const form = addingTo(() => list, { send, done })

  expect(await form.confirm()).toBe(true)
  await expect(attempt(form.send)).rejects.toMatchObject({ status: false })
  // Not awaited yet, since it may be waiting for the question that is answered below.
  const again = form.confirm()
  await flushPromises()
  expect(feedback.modal?.content).toBe(wish ? '上次添加的内容已保存，是否继续添加？' : undefined)
  feedback.modal?.close({ confirm: wish === 'yes', content: '' })
  if (await again) {
    await attempt(form.send)
    form.done()
  }
  const known = [...new Set(sent.map(({ headers }) => headers.get('Idempotency-Key')))]
  const used = sent.map(({ headers }) => 'ab'[known.indexOf(headers.get('Idempotency-Key'))])
  expect([used.join(''), done.mock.calls.length]).toEqual([keys, times])
})
