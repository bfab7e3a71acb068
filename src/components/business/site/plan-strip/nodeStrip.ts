import type { ProjectTask } from '@/api/plan'
import { WAITING, type ProjectInfo } from '@/api/project'
import { formatDate } from '@/core/date'
import { FINISHED, IN_PROGRESS, NOT_STARTED } from '@/core/plan/types'

export interface NodeStripItem {
  name: string
  plannedTime: string
  /** Days late, or early when negative. */
  planOffset: number
  /** 0 not started, 1 in progress, 2 finished. */
  status: number
}

/** The plan's nodes, led by the start of work. */
export function toNodeStrip(tasks: ProjectTask[], { planStartDt, constructionStatus }: ProjectInfo): NodeStripItem[] {
  if (!tasks.length) return []
  const status = constructionStatus === WAITING ? NOT_STARTED : FINISHED
  return [
    { name: '开工', plannedTime: formatDate(planStartDt, 'MM-dd'), planOffset: 0, status },
    ...tasks.map((task) => ({
      name: task.name ?? '',
      plannedTime: formatDate(task.planFinishDt, 'MM-dd'),
      planOffset: task.delayDuration ?? 0,
      status: task.status ?? 0,
    })),
  ]
}

/** How far the site has got, in cells: the middle of a cell is a finished node, its beginning one in progress. */
export function progressOf(items: NodeStripItem[]) {
  const reached = Math.max(
    items.findLastIndex(({ status }) => status),
    0,
  )
  return items[reached]?.status === IN_PROGRESS ? reached : reached + 0.5
}
