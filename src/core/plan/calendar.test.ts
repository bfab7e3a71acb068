/*
 * Checks counting in working days, forwards and backwards, on a calendar with weekends and one
 * holiday off and on another where every day counts. All days are local day starts, because
 * holidays are matched by exact timestamp.
 */
import { describe, expect, it } from 'vitest'
import { formatDate } from '../date'
import {
  addWorkingDays,
  DAY_MS,
  dayStart,
  finishDateOf,
  moveToWorkingDay,
  offsetToDate,
  workingDaysTo,
} from './calendar'

// The 2nd of March 2026 is a Monday.
const date = (text: string) => dayStart(`2026-${text}`)
const shown = (time?: number) => formatDate(time, 'MM-dd HH:mm:ss')
const weekdays = { constructionHolidays: false, holidays: [date('03-11')] }
const everyDay = { ...weekdays, constructionHolidays: true }

describe('the calendar of a plan', () => {
  it.each([
    ['a day ends on the same day', '03-06', 1, weekdays, '03-06 23:59:59'],
    ['a weekend is left out', '03-06', 3, weekdays, '03-10 23:59:59'],
    ['unless the site builds on it', '03-06', 3, everyDay, '03-08 23:59:59'],
    ['a holiday is left out', '03-10', 3, weekdays, '03-13 23:59:59'],
    ['a start on a day off stands', '03-07', 2, weekdays, '03-09 23:59:59'],
    ['no time at all', '03-06', 0, weekdays, '03-06 00:00:00'],
    ['an unknown length', '03-06', undefined, weekdays, ''],
  ])('finishes: %s', (_name, start, duration, calendar, finish) => {
    // The start is itself the first day, even when it is a day off: two days from Saturday the 7th
    // end on Monday the 9th.
    expect(shown(finishDateOf(date(start), duration, calendar))).toBe(finish)
  })

  it.each([
    ['03-07', 1, weekdays, '03-07'],
    ['03-07', 2, weekdays, '03-09'],
    ['03-07', 0, weekdays, '03-06'],
    ['03-09', -1, weekdays, '03-05'],
    ['03-09', -1, everyDay, '03-07'],
    ['03-10', 2, weekdays, '03-12'],
  ])('counts from %s to working day %i', (base, offset, calendar, expected) => {
    // Offset 1 is the base itself, so -1 means two working days back: from Monday the 9th to
    // Thursday the 5th.
    expect(offsetToDate(date(base), offset, calendar)).toBe(date(expected))
  })

  it('comes to an end, whatever it is asked to count', () => {
    // Both functions stop after 10,000 steps, so the far later date gives the same count.
    const end = addWorkingDays(date('03-02'), 200_000, weekdays)
    expect(workingDaysTo(date('03-02'), end + 99_999 * DAY_MS, weekdays)).toBe(
      workingDaysTo(date('03-02'), end, weekdays),
    )
  })

  it('moves only off a day off, unless told to step', () => {
    expect(moveToWorkingDay(date('03-07'), false, false, weekdays)).toBe(date('03-09'))
    expect(moveToWorkingDay(date('03-06'), false, true, weekdays)).toBe(date('03-06'))
    expect(addWorkingDays(date('03-07'), 0, weekdays)).toBe(date('03-07'))
  })
})
