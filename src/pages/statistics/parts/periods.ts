/*
 * Turns a period's code into the text of its first and last day and offers the periods as options.
 * Each table entry may hold a function from today to its two days; periodRange finds the entry,
 * applies that function to the start of today and formats the outcome.
 */
import { dayjs } from '@/core/date'

type Day = ReturnType<typeof dayjs>

/**
 * The count is fixed in the table and today comes with the lookup; a count of 0 gives the same day
 * twice.
 */
const daysBack = (count: number) => (today: Day) => [today.subtract(count, 'day'), today]
/**
 * In December month() is 11 and 11 % 3 is 2, so two months back from 1 December is 1 October.
 */
const quarterOf = (today: Day) => today.startOf('month').subtract(today.month() % 3, 'month')

/** In the picker's order, by the server's codes. */
const PERIODS: { value: string; label: string; days?: (today: Day) => Day[] }[] = [
  { value: '0', label: '昨日', days: daysBack(1) },
  { value: '1', label: '近7日', days: daysBack(7) },
  { value: '2', label: '近30日', days: daysBack(30) },
  { value: '3', label: '近60日', days: daysBack(60) },
  { value: '4', label: '近90日', days: daysBack(90) },
  { value: '5', label: '今年', days: (today) => [today.startOf('year'), today.endOf('year')] },
  { value: '6', label: '全部' },
  { value: '7', label: '今日', days: daysBack(0) },
  // Weeks begin on Sunday here.
  {
    value: '8',
    label: '本周',
    // day() is 0 on Sunday whatever the locale, while startOf('week') follows the locale. On
    // Saturday, 23 May 2026 it is 6: back to the 17th, and forward by nothing.
    days: (today) => [today.subtract(today.day(), 'day'), today.add(6 - today.day(), 'day')],
  },
  { value: '9', label: '本月', days: (today) => [today.startOf('month'), today.endOf('month')] },
  { value: '10', label: '本季', days: (today) => [quarterOf(today), quarterOf(today).add(2, 'month').endOf('month')] },
]

export const THIS_MONTH = '9'

export const periodOptions = PERIODS.map(({ value, label }) => ({ value, label }))

export const formatRange = (days: Day[]) => days.map((day) => day.format('YYYY/MM/DD')).join('-')

/** The days of a period, "2027/01/01-2027/01/31"; empty for all time. */
export function periodRange(code: string, today = dayjs()) {
  const period = PERIODS.find(({ value }) => value === code)
  // An unknown code and a period without days both end as an empty list, which joins to an empty
  // string.
  return formatRange(period?.days?.(today.startOf('day')) ?? [])
}
