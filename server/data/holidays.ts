import { collection } from '../database.ts'

/** First day of the Spring Festival, by year. */
const SPRING: Record<number, string> = { 2026: '2-16', 2027: '2-5', 2028: '1-25', 2029: '2-12', 2030: '2-2' }
const HOLIDAYS: [start: string, days: number][] = [
  ['1-1', 3],
  ['4-4', 3],
  ['5-1', 5],
  ['10-1', 7],
]
const SPRING_DAYS = 12

/** The holidays of last year, this year and the next, each by its first moment. */
export const holidays = collection('holidays', (db) => {
  const thisYear = new Date(db.day(0)).getFullYear()
  return [thisYear - 1, thisYear, thisYear + 1].flatMap((year) => {
    const spring = SPRING[year]
    const all = spring ? [...HOLIDAYS, [spring, SPRING_DAYS] as const] : HOLIDAYS
    return all.flatMap(([start, days]) => {
      const [month = 1, first = 1] = start.split('-').map(Number)
      return Array.from({ length: days }, (_, index) => new Date(year, month - 1, first + index).getTime())
    })
  })
})
