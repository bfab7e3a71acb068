/*
 * Checks the text of a period's range for a given day, including a turn of the month, a leap year
 * and the period without days.
 */
import { expect, it } from 'vitest'
import { dayjs } from '@/core/date'
import { periodRange } from './periods'

it.each([
  ['0', '2026-03-01', '2026/02/28-2026/03/01'],
  ['5', '2026-05-17', '2026/01/01-2026/12/31'],
  ['6', '2026-05-17', ''],
  ['7', '2026-05-17', '2026/05/17-2026/05/17'],
  // A Sunday begins the week, a Saturday ends it.
  ['8', '2026-05-17', '2026/05/17-2026/05/23'],
  ['8', '2026-05-23', '2026/05/17-2026/05/23'],
  ['9', '2028-02-10', '2028/02/01-2028/02/29'],
  ['10', '2026-12-31', '2026/10/01-2026/12/31'],
])('shows the days of period %s on %s', (code, today, range) => {
  // Today is passed in, so the results don't depend on the clock.
  expect(periodRange(code, dayjs(today))).toBe(range)
})
