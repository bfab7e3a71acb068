/*
 * Tests how edits to a room are queued, repeated and laid over what the server returns. change()
 * saves an area through a fake send that writes to `stored` only when the reply succeeds, and
 * shown() reads the room back through read(). One createChanges() serves the three tests, so each
 * has to end with nothing left unsaved.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import type { ApiResponse } from '@/core/rest'
import { ok, refused } from '@/test/fakeServer'
import { createChanges } from './changes'

/** What the server has of a room, and how it answers. */
let stored: object
/**
 * Looked up when a send runs, so a test can replace it between two sends.
 */
let answer: () => unknown
beforeEach(() => {
  stored = { id: '7', area: 38 }
  answer = ok
})

const { save, read, settle, failed } = createChanges()
const saved = vi.fn()

const change = (area: number) =>
  save({
    ...{ id: '7', values: { area }, saved },
    async send() {
      const reply = (await answer()) as ApiResponse
      if (reply.status) stored = { id: '7', area }
      return reply
    },
  })
const shown = async () =>
  (await read(Promise.resolve({ ...ok(), status: true, data: { rooms: [{ ...stored }] } }))).data

it('sends values in the order in which they were typed, however long one takes', async () => {
  // Belongs to the latest call of `slow` and ends that call.
  let arrive = (_: unknown) => {}
  const slow = vi.fn(() => new Promise((resolve) => (arrive = resolve)))
  answer = slow
  const first = change(40)
  await vi.waitFor(() => expect(slow).toHaveBeenCalled())
  answer = ok
  // Typed while 40 is on its way. If it were sent at once, the late reply to 40 would overwrite
  // the 50.
  const second = change(50)
  arrive(ok())
  await Promise.all([first, second])
  expect(stored).toMatchObject({ area: 50 })

  answer = slow
  void change(60)
  const settled = settle()
  await vi.waitFor(() => expect(slow).toHaveBeenCalledTimes(2))
  arrive(refused('请稍后'))
  // The refusal makes settle() send the 60 once more; 70 is typed during that third call, and
  // settle() waits for it too.
  await vi.waitFor(() => expect(slow).toHaveBeenCalledTimes(3))
  answer = ok
  void change(70)
  arrive(ok())
  expect(await settled).toBeUndefined()
  expect(stored).toMatchObject({ area: 70 })
})

it('shows what could not be saved over later answers, until the server takes it or refuses it for good', async () => {
  answer = () => Promise.reject({ message: '请检查网络配置' })
  await change(60)
  // The server still has 38; the 60 is laid over its answer.
  expect(await shown()).toEqual({ rooms: [{ id: '7', area: 60 }] })
  expect(await settle()).toEqual({ is: 'unanswered', text: '请检查网络配置' })
  expect(failed()).toEqual([{ area: 60 }])
  answer = ok
  expect(await settle()).toBeUndefined()
  expect([stored, failed()]).toEqual([{ id: '7', area: 60 }, []])

  answer = () => refused('面积过大')
  await change(9000)
  expect(await shown()).toEqual({ rooms: [{ id: '7', area: 9000 }] })
  expect(await settle()).toEqual({ is: 'refused', text: '面积过大' })
  // Once settle() has reported the refusal, the 9000 is dropped and the stored 60 shows again.
  expect(await shown()).toEqual({ rooms: [{ id: '7', area: 60 }] })
  expect(await settle()).toBeUndefined()
})

it('asks for nothing that was typed into a room that is gone', async () => {
  answer = () => refused('空间不存在或已删除')
  await change(60)
  const others = Promise.resolve({ ...ok(), status: true as const, data: { rooms: [{ id: '8' }] } })
  await read(others)
  // An answer without room 7 isn't enough to drop its value.
  expect(failed()).toEqual([{ area: 60 }])
  // Here read() is also given data that has room 7, and the value goes: settle() reports nothing,
  // though the server would still refuse.
  await read(others, () => ({ rooms: [{ id: '7' }] }))
  expect(await settle()).toBeUndefined()
})
