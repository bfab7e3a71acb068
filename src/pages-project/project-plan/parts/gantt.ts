import type { ProjectTask } from '@/api/plan'
import type { ProjectInfo } from '@/api/project'
import { DAY_MS, dayStart } from '@/core/plan/calendar'
import { FINISHED } from '@/core/plan/types'

/** Whole days, counted from the chart's first. */
export interface GanttBar {
  from: number
  days: number
}

export interface GanttRow {
  name: string
  isNode: boolean
  isFinished: boolean
  planned?: GanttBar
  real?: GanttBar
}

export interface GanttDay {
  date: number
  /** 0 is Sunday. */
  weekday: number
  /** 0 is January. */
  month: number
}

export interface Gantt {
  days: GanttDay[]
  rows: GanttRow[]
}

type ProjectTimes = Pick<ProjectInfo, 'planStartDt' | 'planFinishDt' | 'startDt' | 'finishDt'>

/** How long after the end of the plan work that was begun and never finished goes on being drawn. */
const OPEN_DAYS = 60
/** A mistyped year would ask for a chart of centuries. */
const MOST_DAYS = 2000

const dayCount = (from: number, to: number) => Math.round((dayStart(to) - dayStart(from)) / DAY_MS)

/** A construction plan as a chart: its days in a row, and below them when each node and task was planned and done. */
export function ganttOf(nodes: ProjectTask[], site: ProjectTimes, now: number): Gantt {
  const { planStartDt, planFinishDt } = site
  if (!planStartDt || !planFinishDt) return { days: [], rows: [] }
  const items = nodes.flatMap((node) => [node, ...(node.childrenList ?? [])])

  const ends = [site, ...items].flatMap((item) => [item.planFinishDt || 0, item.finishDt || 0])
  const openEnd = Math.min(now, Math.max(...ends) + OPEN_DAYS * DAY_MS)
  const isOpen = items.some(({ startDt, finishDt }) => startDt && !finishDt)
  const first = Math.min(planStartDt, ...[site, ...items].flatMap(({ startDt }) => startDt || []))
  const last = Math.max(...ends, isOpen ? openEnd : 0)
  const length = Math.min(dayCount(first, last) + 1, MOST_DAYS)

  const days = Array.from({ length }, (_, index) => {
    const day = new Date(first)
    day.setDate(day.getDate() + index)
    return { date: day.getDate(), weekday: day.getDay(), month: day.getMonth() }
  })

  /** What the chart's days show of a time; nothing when it lies outside them or is not known. */
  function barOf(start?: number | null, finish?: number | null): GanttBar | undefined {
    if (!start || !finish) return
    const from = Math.max(dayCount(first, start), 0)
    const to = Math.min(dayCount(first, finish), length - 1)
    return to < from ? undefined : { from, days: to - from + 1 }
  }

  const rows = items.map((item) => {
    const { name = '', status, childrenList, startDt, finishDt } = item
    return {
      name,
      isNode: !!childrenList?.length,
      isFinished: status === FINISHED,
      planned: barOf(item.planStartDt, item.planFinishDt),
      real: barOf(startDt || finishDt, finishDt || openEnd),
    }
  })
  return { days, rows }
}
