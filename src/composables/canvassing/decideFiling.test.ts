/*
 * Runs `decideFiling` against a fake server and a mocked `ask`. The tests look at the filing that
 * comes back, at the number handed to `ask`, and at whether server and `ask` were left alone when
 * there was nothing to decide.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { toOwnerForm, type Filing } from '../documents/household'
import { decideFiling } from './decideFiling'

const DOOR = { id: '7', buildingId: 'b', whetherFiling: '0' } as const
const ask = vi.fn<(tel: string, buildingId?: string) => Promise<Filing | null>>()

// The `void` matters: Vitest runs a function returned from this hook as cleanup, and the mock is
// itself a function.
beforeEach(() => void ask.mockReset().mockResolvedValue({ whetherFiling: '1' }))

it.each([
  ['the number behind a masked one', '138****5678', '13812345678'],
  ['a number that has just been typed', '13900001111', '13900001111'],
])('files a customer under %s', async (_, tel, plain) => {
  // Differs from the typed number, so the second case would show a needless lookup.
  fakeServer(() => ok('13812345678'))
  const owner = toOwnerForm({ tel, whetherFiling: '1' })
  expect(await decideFiling(DOOR, owner, ask)).toEqual({ whetherFiling: '1' })
  expect(ask).toHaveBeenCalledExactlyOnceWith(plain, 'b')
  // The plain number is written into the form itself, not just passed to `ask`.
  expect(owner.tel).toBe(plain)
})

it('files nobody whose number stays hidden', async () => {
  fakeServer(() => refused('无权查看'))
  expect(await decideFiling(DOOR, toOwnerForm({ tel: '138****5678', whetherFiling: '1' }), ask)).toBeNull()
  expect(ask).not.toHaveBeenCalled()
})

it.each([
  ['who is on file', '1', '1'],
  ['who is not to be filed', '0', '0'],
] as const)('neither looks up nor asks about an owner %s', async (_, stored, wanted) => {
  const sent = fakeServer(() => ok('13812345678'))
  const owner = toOwnerForm({ tel: '138****5678', whetherFiling: wanted })
  expect(await decideFiling({ ...DOOR, whetherFiling: stored }, owner, ask)).toEqual({ whetherFiling: wanted })
  expect([sent, ask.mock.calls]).toEqual([[], []])
})
