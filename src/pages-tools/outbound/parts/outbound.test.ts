/*
 * Checks the time ranges of the periods and that a slow, outdated reply doesn't replace newer
 * totals. Each test runs on fake timers, so "now" is what the test sets and delays pass when the
 * clock is advanced.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { formatDate } from '@/core/date'
import { getCallTimeRange, useListWithTotals } from './outbound'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

// 7 March 2027 is a Sunday and still belongs to the week that began on Monday, 1 March.
it.each([
  ['2027-03-05', 'today', '2027-03-05', '2027-03-05'],
  ['2027-03-07', 'week', '2027-03-01', '2027-03-07'],
  ['2027-02-10', 'quarter', '2027-01-01', '2027-03-31'],
  ['2027-11-10', 'quarter', '2027-10-01', '2027-12-31'],
  ['2027-11-10', 'year', '2027-01-01', '2027-12-31'],
] as const)('on %s reads "%s" from %s to %s', (day, period, first, last) => {
  vi.setSystemTime(Date.parse(`${day}T15:00:00+08:00`))
  const { callTimeStart, callTimeEnd } = getCallTimeRange(period)
  expect(formatDate(callTimeStart, 'yyyy-MM-dd HH:mm:ss')).toBe(`${first} 00:00:00`)
  expect(formatDate(callTimeEnd, 'yyyy-MM-dd HH:mm:ss')).toBe(`${last} 23:59:59`)
})

it('shows the figures of the selection that is current, whichever answer is the slower', async () => {
  let selection = 'all'
  const { list, totals } = useListWithTotals<object, { selection: string }>(
    async (asked) => {
      // The first request takes longer than the second, so the answers arrive in reverse order.
      await new Promise((resolve) => setTimeout(resolve, asked.selection === 'all' ? 900 : 100))
      return { status: true, data: { records: [], total: 0, totalCallCount: asked.selection === 'all' ? 95 : 3 } }
    },
    () => ({ selection }),
  )
  void list.reload()
  selection = 'today'
  void list.reload()
  // 1000 ms outlasts both delays: the outdated 95 has arrived by now and must have been ignored.
  await vi.advanceTimersByTimeAsync(1000)
  expect(totals.value?.totalCallCount).toBe(3)
})
