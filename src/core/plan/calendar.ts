import { dayjs } from '../date'
import type { PlanCalendar } from './types'

export const DAY_MS = 86_400_000
/** Longer than any plan: what is counted day by day ends there, whatever was typed or stored. */
const MOST_DAYS = 10_000

/** The first moment of a date. */
export const dayStart = (date: Date | number | string) => dayjs(date).startOf('day').valueOf()

export function isWorkingDay(day: number, { constructionHolidays, holidays }: PlanCalendar) {
  const isWeekend = [0, 6].includes(new Date(day).getDay())
  return constructionHolidays || !(isWeekend || holidays.includes(day))
}

/** The first working day from a day on, or, with `step`, after it; backwards the last one before. */
export function moveToWorkingDay(day: number, step: boolean, backwards: boolean, calendar: PlanCalendar) {
  const way = backwards ? -DAY_MS : DAY_MS
  let moved = step ? day + way : day
  while (!isWorkingDay(moved, calendar)) moved += way
  return moved
}

export function addWorkingDays(day: number, count: number, calendar: PlanCalendar) {
  let moved = day
  for (let step = Math.min(Math.abs(count), MOST_DAYS); step > 0; step--)
    moved = moveToWorkingDay(moved, true, count < 0, calendar)
  return moved
}

/** The last second of the last of so many working days; an item without a length ends where it starts. */
export function finishDateOf(start: number, duration: number | undefined, calendar: PlanCalendar) {
  if (duration === 0) return start
  if (!duration || duration < 0) return undefined
  return addWorkingDays(start, duration - 1, calendar) + DAY_MS - 1000
}

/** Tells how many days an item is late, or early where they are negative. */
export const delayText = (days: number) => `${days > 0 ? '延期' : '提前'}${Math.abs(days)}天`

/** The date of a plan's nth working day; 1 is its first day, 0 the working day before it. */
export const offsetToDate = (base: number, offset: number, calendar: PlanCalendar) =>
  addWorkingDays(base, offset - 1, calendar)

/** How many working days lead from one day to another; negative when the other comes first. */
export function workingDaysTo(from: number, to: number, calendar: PlanCalendar) {
  const backwards = to < from
  let days = 0
  for (let day = from; (backwards ? day > to : day < to) && days < MOST_DAYS; days++)
    day = moveToWorkingDay(day, true, backwards, calendar)
  return backwards ? -days : days
}
