/*
 * Follows two parts under fake timers: one whose answer becomes known and is then asked for anew,
 * and one whose answer never comes and which appears only when the timeout runs.
 */
import { expect, it, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { useTogether } from './useTogether'

it('waits for the answers above, but not for ever, and keeps what is shown', async () => {
  vi.useFakeTimers()
  const isKnown = ref(false)
  const [shown, late] = effectScope().run(() => [useTogether(() => isKnown.value), useTogether(() => false)])!
  expect(shown.value).toBe(false)
  isKnown.value = true
  await nextTick()
  isKnown.value = false
  await nextTick()
  expect([shown.value, late.value]).toEqual([true, false])
  vi.runAllTimers()
  expect(late.value).toBe(true)
  vi.useRealTimers()
})
