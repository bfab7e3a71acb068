/*
 * Checks the editing and saving of a plan on one small example of three nodes that the tests
 * share. The edits build new lists instead of changing their input, so the tests can start from
 * the same `plan` in any order. `shown` flattens a result into names, starts and durations, so
 * that one string checks both what moved and what stayed. Starts move by working days, so the
 * expected dates skip the weekends.
 */
import { expect, it } from 'vitest'
import { formatDate } from '../date'
import { dayStart } from './calendar'
import { addTask, changeItem, movePlanStart, removeItem, removeNode, setDuration, setTaskDuration } from './edit'
import { planPeriod, planToSave, removedIds } from './save'
import type { ProjectTask } from './types'

const calendar = { constructionHolidays: false, holidays: [] }
const date = (text: string) => dayStart(`2026-${text}`)
const item = (name: string, start: string, planDuration: number, more: Partial<ProjectTask> = {}): ProjectTask => ({
  name,
  planStartDt: date(start),
  planDuration,
  status: 0,
  ...more,
})

// The 2nd of March 2026 is a Monday.
const plan = [
  item('A', '03-02', 3, { status: 2, childrenList: [item('a1', '03-02', 1, { status: 2 }), item('a2', '03-03', 2)] }),
  item('B', '03-05', 4, { childrenList: [item('b1', '03-05', 4)] }),
  item('C', '03-11', 0, { childrenList: [item('c1', '03-11', 2)] }),
]
const flat = (nodes: ProjectTask[]) => nodes.flatMap((node) => [node, ...(node.childrenList ?? [])])
const shown = (nodes: ProjectTask[]) =>
  flat(nodes)
    .map(({ name, planStartDt, planDuration }) => `${name} ${formatDate(planStartDt, 'MM-dd')}/${planDuration}`)
    .join(', ')

it('moves what comes later when a duration changes', () => {
  // Two more days for A push B from Thursday the 5th over the weekend to Monday the 9th, and C
  // from the 11th to the 13th. A's own tasks stay.
  const longerNode = 'A 03-02/5, a1 03-02/1, a2 03-03/2, B 03-09/4, b1 03-09/4, C 03-13/0, c1 03-13/2'
  expect(shown(setDuration(plan, 0, 5, true, calendar))).toBe(longerNode)
  expect(shown(setDuration(plan, 0, 5, false, calendar))).toBe(shown(plan).replace('A 03-02/3', 'A 03-02/5'))
  // The node grows by what its task gains, 3 + 2 - 1 = 4 days, so a2 and the later nodes move by
  // one day.
  const longerTask = 'A 03-02/4, a1 03-02/2, a2 03-04/2, B 03-06/4, b1 03-06/4, C 03-12/0, c1 03-12/2'
  expect(shown(setTaskDuration(plan, [0, 0], 2, true, calendar))).toBe(longerTask)
  expect(shown(setTaskDuration(plan, [0, 0], 1, true, calendar))).toBe(shown(plan))
  // C moves back by the 4 days of B, from the 11th to the 5th, where B began.
  expect(shown(removeNode(plan, 1, calendar))).toBe('A 03-02/3, a1 03-02/1, a2 03-03/2, C 03-05/0, c1 03-05/2')
})

it('adds, changes and takes out single items, and leaves the old plan as it was', () => {
  const before = structuredClone(plan)
  // A starts with two tasks, so the first new one is the third. The numerals end at ten; after
  // that the name takes digits.
  const more = Array.from({ length: 10 }).reduce<ProjectTask[]>((nodes) => addTask(nodes, 0), plan)
  expect(more[0]!.childrenList!.slice(2).map(({ name }) => name)).toEqual([
    ...['任务三', '任务四', '任务五', '任务六', '任务七', '任务八', '任务九', '任务十', '任务11', '任务12'],
  ])
  // Unlike `removeNode`, taking B out this way leaves C on the 11th.
  expect(shown(removeItem(changeItem(plan, [0, 1], { name: 'a3' }), [1]))).toBe(
    'A 03-02/3, a1 03-02/1, a3 03-03/2, C 03-11/0, c1 03-11/2',
  )
  expect(plan).toEqual(before)
})

it('knows what has been taken out of a stored plan', () => {
  const stored = [item('A', '03-02', 1, { id: '1', childrenList: [item('a', '03-02', 1, { id: '2' })] })]
  expect(removedIds(stored, [])).toEqual(['1', '2'])
  // The added task has no id yet, so it can't stand in for the one taken out.
  expect(removedIds(stored, addTask(removeItem(stored, [0, 0]), 0))).toEqual(['2'])
})

it('moves what is not finished with the start of the plan', () => {
  const friday = date('03-06')
  expect(movePlanStart(plan, friday, friday, calendar)).toEqual({ nodes: plan, days: 0 })
  // Saturday the 7th counts as one day after Friday. a2 moves although its node is finished,
  // because each item goes by its own status.
  const { nodes, days } = movePlanStart(plan, friday, date('03-07'), calendar)
  expect(days).toBe(1)
  expect(shown(nodes)).toBe('A 03-02/3, a1 03-02/1, a2 03-04/2, B 03-06/4, b1 03-06/4, C 03-12/0, c1 03-12/2')
  expect(movePlanStart(plan, date('03-09'), date('03-08'), calendar).days).toBe(-1)
})

it('saves what takes time, in its order and with its finish', () => {
  const project = { id: 'p', constructionHolidays: false, autoIndentDur: 0 }
  // C is dropped before the numbers are given, so A gets 10 although it comes second. c1 goes with
  // its node in spite of its 2 days.
  const { taskList } = planToSave([plan[2]!, ...plan], ['gone'], project, calendar)
  const saved = flat(taskList).map(({ name, sortNum, planFinishDt }) => [
    name,
    sortNum,
    formatDate(planFinishDt, 'MM-dd'),
  ])
  expect(saved).toEqual([
    ['A', 10, '03-04'],
    ['a1', 10, '03-02'],
    ['a2', 20, '03-04'],
    ['B', 20, '03-10'],
    ['b1', 10, '03-10'],
  ])
})

it('runs from the first start to the last finish', () => {
  const template = { id: 't', name: '', type: 0, duration: 5 }
  const period = (nodes: ProjectTask[]) => {
    // The finish takes in c1, which ends on the 12th. The days leave out C and its task, so they
    // run from the 2nd to the 10th, which makes 7.
    const { start, finish, days } = planPeriod(nodes, template, date('03-06'), calendar)
    return [...[start, finish].map((time) => formatDate(time, 'MM-dd')), days]
  }
  expect(period([])).toEqual(['03-06', '03-12', 5])
  // What takes no time is not stored.
  expect(period(plan)).toEqual(['03-02', '03-12', 7])
  // `toEqual` ignores keys that are undefined, so the missing `days` passes here.
  expect(planPeriod(plan, undefined, date('03-06'), calendar)).toEqual({})
})
