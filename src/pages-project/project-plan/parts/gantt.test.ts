/*
 * Checks where bars begin and how long they are, for tasks inside, before and beyond the planned
 * time of a site. Today is fixed, so that open work has a known end.
 */
import { expect, it } from 'vitest'
import type { ProjectTask } from '@/api/plan'
import { ganttOf } from './gantt'

/**
 * Without a zone the time is read as local, which matches the chart's local days.
 */
const at = (day: string) => new Date(`${day}T00:00`).getTime()
const site = { planStartDt: at('2026-01-05'), planFinishDt: at('2027-03-31') }
const now = at('2026-06-01')

function chartOf(task: Partial<ProjectTask>, times = site) {
  const { days, rows } = ganttOf([{ name: '水电工程', childrenList: [{ name: '水电验收', ...task }] }], times, now)
  // Row 0 is the node itself, row 1 its only task.
  return { days: days.length, ...rows[1] }
}

// The site begins on 5 January. A plan from the 1st to the 6th is cut to two days, whereas real
// work from the 2nd moves the chart's start and keeps all four.
it.each<[string, Partial<ProjectTask>, object]>([
  [
    'a task of the second year',
    { planStartDt: at('2027-01-06'), planFinishDt: at('2027-01-07') },
    { planned: { from: 366, days: 2 } },
  ],
  [
    'a task that was planned before the site begins',
    { planStartDt: at('2026-01-01'), planFinishDt: at('2026-01-06') },
    { planned: { from: 0, days: 2 } },
  ],
  [
    'a task that was begun early',
    { startDt: at('2026-01-02'), finishDt: at('2026-01-05') },
    { real: { from: 0, days: 4 } },
  ],
  ['a task that is still open, up to today', { startDt: at('2026-05-31') }, { real: { from: 146, days: 2 } }],
  ['a task that nobody has begun', {}, { planned: undefined, real: undefined }],
])('draws %s', (_, task, expected) => expect(chartOf(task)).toMatchObject(expected))

it('draws the day on which late work goes on, at whatever hour it is looked at', () => {
  // The plan begins at 17:00. Counted from that hour, 1 June would be 30.3 days away and round to
  // 30; counted from midnight it is 31, which gives 32 days.
  const times = { planStartDt: at('2026-05-01') + 17 * 3_600_000, planFinishDt: at('2026-05-20') }
  expect(chartOf({ startDt: at('2026-05-30') }, times)).toMatchObject({ days: 32, real: { from: 29, days: 3 } })
})

it('draws no centuries for a mistyped year', () => {
  expect(chartOf({ finishDt: at('2926-05-30') }).days).toBeLessThan(3000)
})
