import { finishDateOf } from './calendar'
import type { PlanCalendar, PlanSaveRequest, ProjectTask, ProjectTemplate } from './types'

/** When the plan begins and ends; while it has no items, as its template and the chosen start tell. */
export function planPeriod(
  nodes: ProjectTask[],
  template: ProjectTemplate | undefined,
  chosenStart: number | undefined,
  calendar: PlanCalendar,
): { start?: number; finish?: number } {
  if (!template || !chosenStart) return {}
  if (!nodes.length) return { start: chosenStart, finish: finishDateOf(chosenStart, template.duration ?? 0, calendar) }
  const items = nodes.flatMap((node) => [node, ...(node.childrenList ?? [])])
  const starts = items.flatMap(({ planStartDt }) => planStartDt ?? [])
  const finishes = items.flatMap(
    ({ planStartDt = 0, planDuration = 0 }) => finishDateOf(planStartDt, planDuration, calendar) ?? [],
  )
  return {
    start: starts.length ? Math.min(...starts) : undefined,
    finish: finishes.length ? Math.max(...finishes) : undefined,
  }
}

const idsOf = (nodes: ProjectTask[]) =>
  nodes.flatMap((node) => [node, ...(node.childrenList ?? [])].flatMap(({ id }) => id ?? []))

/** What the stored plan has and the new one hasn't. */
export function removedIds(stored: ProjectTask[], nodes: ProjectTask[]) {
  const kept = new Set(idsOf(nodes))
  return idsOf(stored).filter((id) => !kept.has(id))
}

/** The whole plan as the server stores it. Items that take no time are left out, nodes with all their tasks. */
export function planToSave(
  nodes: ProjectTask[],
  deleteTaskIdList: string[],
  projectInfo: PlanSaveRequest['projectInfo'],
  calendar: PlanCalendar,
): PlanSaveRequest {
  const lasting = (items: ProjectTask[]) =>
    items
      .filter(({ planDuration }) => planDuration !== 0)
      .map((item, index) => ({
        ...item,
        projectId: projectInfo.id,
        sortNum: 10 * (index + 1),
        planFinishDt: finishDateOf(item.planStartDt ?? 0, item.planDuration ?? 0, calendar),
      }))
  const taskList = lasting(nodes).map((node) => ({ ...node, childrenList: lasting(node.childrenList ?? []) }))
  return { taskList, deleteTaskIdList, projectInfo }
}
