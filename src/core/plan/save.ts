import { dayStart, finishDateOf, workingDaysTo } from './calendar'
import type { PlanCalendar, PlanSaveRequest, ProjectTask, ProjectTemplate } from './types'

const flat = (nodes: ProjectTask[]) => nodes.flatMap((node) => [node, ...(node.childrenList ?? [])])

/** Items that take no time are not stored. */
const lasting = (items: ProjectTask[]) => items.filter(({ planDuration }) => planDuration !== 0)

function spanOf(items: ProjectTask[], calendar: PlanCalendar) {
  const starts = items.flatMap(({ planStartDt }) => planStartDt ?? [])
  const finishes = items.flatMap(
    ({ planStartDt = 0, planDuration = 0 }) => finishDateOf(planStartDt, planDuration, calendar) ?? [],
  )
  return {
    start: starts.length ? Math.min(...starts) : undefined,
    finish: finishes.length ? Math.max(...finishes) : undefined,
  }
}

/** How many days the plan takes from its first item to its last. */
function daysOf(nodes: ProjectTask[], calendar: PlanCalendar) {
  const { start, finish } = spanOf(lasting(flat(lasting(nodes))), calendar)
  return start && finish ? workingDaysTo(start, dayStart(finish), calendar) + 1 : 0
}

/** When the plan begins and ends, and its days; while it has no items, as its template and the chosen start tell. */
export function planPeriod(
  nodes: ProjectTask[],
  template: ProjectTemplate | undefined,
  chosenStart: number | undefined,
  calendar: PlanCalendar,
): { start?: number; finish?: number; days?: number } {
  const days = template?.duration
  if (!template || !chosenStart) return { days }
  if (!nodes.length) return { start: chosenStart, finish: finishDateOf(chosenStart, days ?? 0, calendar), days }
  return { ...spanOf(flat(nodes), calendar), days: daysOf(nodes, calendar) }
}

const idsOf = (nodes: ProjectTask[]) => flat(nodes).flatMap(({ id }) => id ?? [])

/** What the stored plan has and the new one hasn't. */
export function removedIds(stored: ProjectTask[], nodes: ProjectTask[]) {
  const kept = new Set(idsOf(nodes))
  return idsOf(stored).filter((id) => !kept.has(id))
}

/** What people plan. How far the work has got is for the server to say, and the ids of new items too. */
const PLANNED = [
  ...['name', 'nodeType', 'type', 'planStartDt', 'planDuration', 'planFinishDt', 'notice', 'postIdList', 'remark'],
  ...['checkTemplateId', 'customerConfirm', 'customerEvaluation'],
]

/** Whether two plans have people do the same on the same days. */
export const isSamePlan = (one: ProjectTask[], other: ProjectTask[]) =>
  JSON.stringify(flat(one), PLANNED) === JSON.stringify(flat(other), PLANNED)

/** The whole plan as the server stores it. Items that take no time are left out, nodes with all their tasks. */
export function planToSave(
  nodes: ProjectTask[],
  deleteTaskIdList: string[],
  projectInfo: PlanSaveRequest['projectInfo'],
  calendar: PlanCalendar,
): PlanSaveRequest {
  const stored = (items: ProjectTask[]) =>
    lasting(items).map((item, index) => ({
      ...item,
      projectId: projectInfo.id,
      sortNum: 10 * (index + 1),
      planFinishDt: finishDateOf(item.planStartDt ?? 0, item.planDuration ?? 0, calendar),
    }))
  const taskList = stored(nodes).map((node) => ({ ...node, childrenList: stored(node.childrenList ?? []) }))
  return { taskList, deleteTaskIdList, projectInfo }
}
