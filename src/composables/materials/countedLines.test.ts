/*
 * Checks that counted quantities are sent only after a fresh load has confirmed the same limits,
 * and that a changed or failed load holds them back.
 */
import { expect, it, vi } from 'vitest'
import type { ApiResponse } from '@/core/rest'
import { ok } from '@/test/fakeServer'
import { allLines, listsOf, sendCounted, type CountedLine } from './countedLines'

const line = (id: string, most: number, editQuantity: number): CountedLine => ({ id, rows: [], most, editQuantity })

it('sends nothing that somebody else may have counted too, but shows what is left with the user’s quantities', async () => {
  const doc = { lines: listsOf([line('1', 14, 12), line('2', 10, 3)], {}) }
  const left = listsOf([line('1', 0.3, 0.3), line('2', 10, 10)], {})
  const send = vi.fn(async () => ok() as ApiResponse)
  const submit = () => sendCounted(doc, send, async () => ok(left) as ApiResponse<typeof left>)
  expect(await submit()).toMatchObject({ status: false, message: '材料数量已变化，请核对后重新提交' })
  expect(send).not.toHaveBeenCalled()
  expect(allLines(doc.lines).map(({ most, editQuantity }) => [most, editQuantity])).toEqual([
    [0.3, 0.3],
    [10, 3],
  ])
  // The first try put the loaded lines into doc, so the limits now match and the second try is
  // sent.
  expect((await submit()).status).toBe(true)
})

it('sends nothing, and has not sent it, while it is unknown what is left', async () => {
  const send = vi.fn(async () => ok() as ApiResponse)
  // The rejected load is turned into a failed answer, so the caller gets a status and no
  // exception.
  const offline = async () => Promise.reject(new Error('网络异常'))
  expect(await sendCounted({ lines: listsOf([], {}) }, send, offline)).toMatchObject({ status: false })
  expect(send).not.toHaveBeenCalled()
})
