import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { feedback } from '@/core/feedback'
import { addingTo } from './addingTo'

it.each([
  ['has arrived, and is not to be added again', ['灯', '门'], 'no', 1, 1],
  ['has arrived, and another is wanted', ['灯', '门'], 'yes', 2, 1],
  ['has not arrived', ['灯'], '', 2, 1],
  ['may have arrived: the list can’t be read', undefined, '', 1, 0],
])('looks into the list after a lost answer: what was added %s', async (_case, found, wish, sends, times) => {
  const list = { data: ['灯'], state: 'ready' as const, isKnown: true, load: vi.fn(), refresh: vi.fn() }
  list.refresh.mockImplementation(async () => (found && (list.data = found), !!found))
  const send = vi.fn(async () => ({ status: true as const, data: null }))
  send.mockRejectedValueOnce(new Error('offline'))
  const done = vi.fn()
  const form = addingTo(() => list, { send, done })

  expect(await form.confirm()).toBe(true)
  await expect(form.send()).rejects.toThrow()
  const again = form.confirm()
  await flushPromises()
  expect(feedback.modal?.content).toBe(wish ? '上次添加的内容已保存，是否继续添加？' : undefined)
  feedback.modal?.close({ confirm: wish === 'yes', content: '' })
  if (await again) {
    await form.send()
    form.done()
  }
  expect([send.mock.calls.length, done.mock.calls.length]).toEqual([sends, times])
})
