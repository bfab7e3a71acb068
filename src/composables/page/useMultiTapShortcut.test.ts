/*
 * Taps under fake timers with given pauses and counts the calls of the mocked `push`, using the
 * defaults of three taps and 300 ms.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { push } from '@/core/navigation'
import { useMultiTapShortcut } from './useMultiTapShortcut'

vi.mock('@/core/navigation')

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
})

it.each([
  ['three quick taps', [250, 250], 1],
  ['a pause that is too long', [100, 400], 0],
  ['a fourth tap, which begins anew', [100, 100, 100], 1],
  ['six quick taps', [100, 100, 100, 100, 100], 2],
])('counts %s', (_, pauses, opened) => {
  // `onScopeDispose` needs an active scope. With pauses of 100 and 400 the count is cleared 300 ms
  // after the second tap, so the third counts as the first.
  const { handleClick } = effectScope().run(() => useMultiTapShortcut({ routeName: 'phoneInfo' }))!
  handleClick()
  for (const pause of pauses) {
    vi.advanceTimersByTime(pause)
    handleClick()
  }
  expect(push).toHaveBeenCalledTimes(opened)
})
