import { DAY_MS, dayStart, isWorkingDay } from './calendar'
import type { PlanCalendar, ProjectTemplateItem } from './types'

/** Working days from the delivery of the customer's order to the work that waited for it. */
const AFTER_DELIVERY = 8

/** The working day of the plan on which the customer's order is delivered. */
export function orderDay(delivery: number | string, base: number, calendar: PlanCalendar) {
  const due = dayStart(delivery)
  const days = Math.round((due - base) / DAY_MS)
  let daysOff = 0
  for (let day = Math.min(due, base); day <= Math.max(due, base); day += DAY_MS) {
    if (!isWorkingDay(day, calendar)) daysOff++
  }
  // Days off bring both ends closer together.
  return days + (days < 0 ? daysOff : -daysOff) + 1
}

/** When an item starts and how long it takes, as far as that is known. */
type Dated = Pick<ProjectTemplateItem, 'startDtOffset' | 'duration'>

/** From the first start to the last end of the items that take any time. */
export function spanOfTasks(items: Dated[]) {
  const lasting = items.filter(({ duration }) => Number.isFinite(duration) && duration !== 0)
  const dated = lasting.filter(({ startDtOffset }) => Number.isFinite(startDtOffset))
  if (!dated.length) return { start: undefined, duration: 0 }
  const start = Math.min(...dated.map(({ startDtOffset }) => startDtOffset!))
  const end = Math.max(...dated.map(({ startDtOffset, duration }) => startDtOffset! + duration!))
  return { start, duration: end - start }
}

const lasts = ({ duration }: ProjectTemplateItem) => Number(duration) > 0

/**
 * Works out on which working day of the plan each task starts: after its predecessor, or after the delivery of the
 * customer's order. A task whose predecessors lead back to themselves starts on the first day and is reported.
 */
export function startOffsets(
  tasks: ProjectTemplateItem[],
  order: { work: string[]; day?: number },
  reportLoop: (task: ProjectTemplateItem) => void,
) {
  type Chain = Set<ProjectTemplateItem>

  const namedPredecessor = ({ beforeSubCategoryId }: ProjectTemplateItem) =>
    beforeSubCategoryId ? tasks.find(({ subCategoryId }) => subCategoryId === beforeSubCategoryId) : undefined

  /** Tasks that take no time hand on to their own predecessor, unless they mark a start. */
  function predecessor(task: ProjectTemplateItem, chain: Chain) {
    let found = namedPredecessor(task)
    while (found && !lasts(found) && found.beforeTaskType !== 'before_start' && !chain.has(found)) {
      chain.add(found)
      found = namedPredecessor(found)
    }
    return found
  }

  /** Null for a task that waits for itself. */
  function offsetOf(task: ProjectTemplateItem, chain: Chain = new Set()): number | null {
    if (chain.has(task)) return null
    chain.add(task)
    if (task.subCategoryId && order.work.includes(task.subCategoryId)) return (order.day ?? 0) + AFTER_DELIVERY

    const { beforeStartDtOffset = 0, beforeStartType } = task
    const before = predecessor(task, chain)
    if (before) {
      const start = offsetOf(before, chain)
      if (start === null) return null
      const link = task.beforeTaskType === 'before_end' && lasts(before) ? start + before.duration! - 1 : start
      if (beforeStartType === 'fixed_days') return link + beforeStartDtOffset
      if (beforeStartType === 'sub_current_task_duration') return link - (task.duration ?? 0)
    }
    return beforeStartDtOffset || 1
  }

  return tasks.map((task) => {
    const offset = offsetOf(task)
    if (offset === null) reportLoop(task)
    return offset ?? 1
  })
}
