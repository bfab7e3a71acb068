/*
 * Checks the arithmetic that places tasks on the working days of a plan, before these become
 * dates. Day 1 is the first day of the plan and day 0 the working day before it, so earlier days
 * are zero or negative. `task` and `at` turn short lines into template items, and the expected
 * numbers follow from start, duration and added days. Tasks that wait for each other have a test
 * of their own, as they must end in a report and not in endless recursion.
 */
import { describe, expect, it } from 'vitest'
import { dayStart } from './calendar'
import { orderDay, spanOfTasks, startOffsets } from './offsets'
import type { ProjectTemplateItem } from './types'

const date = (text: string) => dayStart(`2026-${text}`)

// The 2nd of March 2026 is a Monday.
it.each([
  ['03-02', '03-02', 1],
  ['the next Monday', '03-09', 6],
  ['the Friday before', '02-27', 0],
  ['the Monday before', '02-23', -4],
  ['after a holiday on the 4th', '03-05', 3, [date('03-04')]],
  ['on a site that builds every day', '03-09', 8, [], true],
  ['before one that builds every day', '02-27', -2, [], true],
])('counts the day on which an order arrives: %s', (_name, due, day, holidays: number[] = [], everyDay = false) => {
  // The next Monday is 7 days on, less 2 days off, plus 1: day 6. Backwards the days off are added
  // instead: the Friday before gives -3 + 2 + 1 = 0.
  expect(orderDay(date(due), date('03-02'), { constructionHolidays: everyDay, holidays })).toBe(day)
})

/** A task after another: which end of that one counts, and how many days are added to it. */
type Line = [work: string, days: number, after?: string, link?: 'start' | 'end', rule?: number | 'endBefore' | 'none']

/**
 * Without a rule the link to the predecessor has no effect on the start, and the task falls back
 * to its own offset or day 1.
 */
const task = ([work, duration, after, link, rule = 'none']: Line): ProjectTemplateItem => ({
  subCategoryId: work,
  duration,
  beforeSubCategoryId: after,
  beforeTaskType: link && `before_${link}`,
  beforeStartType:
    typeof rule === 'number' ? 'fixed_days' : rule === 'endBefore' ? 'sub_current_task_duration' : undefined,
  beforeStartDtOffset: typeof rule === 'number' ? rule : undefined,
})
/** Starts on the given working day, whatever comes before. */
const at = (work: string, duration: number, offset: number, link?: 'start'): ProjectTemplateItem => ({
  ...task([work, duration, undefined, link]),
  beforeStartDtOffset: offset,
})

describe('the start of a task', () => {
  // A task on day 3 that takes 4 days ends on day 6, since its first day counts. A predecessor
  // that takes no time passes the question on to its own, unless it marks a start: then it stands
  // on 3 + 9 = 12 and the next task on 13.
  it.each<[string, ProjectTemplateItem[], number]>([
    ['the day after the predecessor', [at('a', 4, 3), task(['x', 1, 'a', 'end', 1])], 7],
    ["the predecessor's last day", [at('a', 4, 3), task(['x', 1, 'a', 'end', 0])], 6],
    ['some days after its start', [at('a', 4, 3), task(['x', 1, 'a', 'start', 2])], 5],
    ['so that it ends before the start', [at('a', 4, 10), task(['x', 3, 'a', 'start', 'endBefore'])], 7],
    ['without a rule, the first day', [at('a', 4, 10), task(['x', 3, 'a', 'end'])], 1],
    ['with an unknown predecessor, its own', [at('a', 4, 10), task(['x', 3, 'b', 'end', 5])], 5],
    [
      'past a predecessor that takes no time',
      [at('a', 4, 3), task(['b', 0, 'a', 'end', 9]), task(['x', 1, 'b', 'end', 1])],
      7,
    ],
    [
      'but not past one that marks a start',
      [at('a', 4, 3), task(['b', 0, 'a', 'start', 9]), task(['x', 1, 'b', 'end', 1])],
      13,
    ],
    ['of several with that work, after the first', [at('a', 1, 3), at('a', 1, 30), task(['x', 1, 'a', 'end', 1])], 4],
    ['after delivery', [at('a', 1, 3), task(['ordered', 1, 'a', 'end', 1])], 14],
    ['after what waits for delivery', [task(['ordered', 2, 'x', 'end', 1]), task(['x', 1, 'ordered', 'end', 1])], 16],
  ])('%s', (_name, tasks, offset) => {
    const loops: unknown[] = []
    // Delivery on day 6 puts ordered work on 6 + 8 = 14, whatever its predecessor. That also
    // breaks the circle in the last case, so no loop is reported.
    const offsets = startOffsets(tasks, { work: ['ordered'], day: 6 }, (task) => loops.push(task))
    expect(offsets.at(-1)).toBe(offset)
    expect(loops).toEqual([])
  })

  it('is the first day for tasks that wait for each other, and these are named', () => {
    // The two tasks without duration check that skipping such predecessors also stops when it
    // comes back to where it began.
    const tasks = [
      task(['self', 1, 'self', 'end', 1]),
      task(['a', 1, 'b', 'end', 1]),
      task(['b', 1, 'a', 'end', 1]),
      task(['none', 0, 'nothing', 'end', 1]),
      task(['nothing', 0, 'none', 'end', 1]),
      at('fine', 2, 4),
      task(['next', 1, 'fine', 'end', 1]),
    ]
    const loops: unknown[] = []
    const offsets = startOffsets(tasks, { work: [] }, ({ subCategoryId }) => loops.push(subCategoryId))
    // Tasks in a circle don't disturb the others: `fine` takes days 4 and 5, so `next` starts on
    // 6.
    expect(offsets).toEqual([1, 1, 1, 1, 1, 4, 6])
    expect(loops).toEqual(['self', 'a', 'b', 'none', 'nothing'])
  })
})

it('spans the items that take time', () => {
  const items = [
    { startDtOffset: -40, duration: 0 },
    { startDtOffset: -1, duration: 3 },
    { startDtOffset: 4, duration: 5 },
    { duration: 50 },
  ]
  // The end is the day after the last one: 4 + 5 = 9, and 9 - (-1) = 10. The item without duration
  // and the one without a start don't widen the span.
  expect(spanOfTasks(items)).toEqual({ start: -1, duration: 10 })
  expect(spanOfTasks(items.slice(0, 1))).toEqual({ start: undefined, duration: 0 })
})
