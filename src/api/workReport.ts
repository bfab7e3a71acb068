/*
 * Declares the requests behind a manager's work report and the shapes of their answers. The
 * statistics operations share one WorkStatQuery, so a single period and role serve for the totals,
 * the site counts, the progress and the lists of sites. Only the list of member types is asked for
 * without parameters. Nothing is kept between calls.
 */
import type { Figures } from './board'
import { get, read } from './define'

export type ReporterType = 'PROJECT_MANAGER' | 'ENGINEERING_MANAGER'

export interface WorkStatQuery {
  /** Both ends of the period, in milliseconds. */
  startDate: number
  endDate: number
  userType: ReporterType
}

/** What was done in the period. */
export type WorkFigures = Figures<
  | 'inspectionProject'
  | 'inspectionNum'
  | 'deviceInspectionProject'
  | 'deviceInspectionNum'
  | 'checkProject'
  | 'checkNum'
  | 'broadcastProject'
  | 'unBroadcastProject'
  | 'broadcastNum'
  | 'rectificationNum'
  | 'openNum'
  | 'planFinishNum'
  | 'finishNum'
>

/** How the sites stand. */
export type SiteStatusCounts = Figures<
  'doingNum' | 'waitNum' | 'toBeRectificationNum' | 'doingDelayNum' | 'finishDelayNum' | 'stopNum'
>

export type CompletionProgress = Figures<'planFinishNum' | 'finishNum'>

export interface SiteStatusEntry {
  projectId: string
  projectName?: string
  nodeName?: string
  taskName?: string
  /** Days late, or days without work. */
  duration?: number
  stopDescription?: string
}

/**
 * The three lists come in one answer and each may be missing, so a reader needs a fallback before
 * looping. The keys are spelled with a small l in "list", and another spelling here would find
 * nothing.
 */
export interface SiteStatusLists {
  doingDelaylist?: SiteStatusEntry[]
  finishDelaylist?: SiteStatusEntry[]
  stoplist?: SiteStatusEntry[]
}

export interface RectificationSite {
  projectId: string
  projectName?: string
  itemList?: { nodeNames?: string; itemNames?: string }[]
}

export const apiWorkStatCurrentMemberTypeList = get<string[]>('/project/workStat/getCurrentMemberTypeList')
export const apiWorkStatManagerWork = read<WorkFigures, WorkStatQuery>('/project/workStat/getManagerWork')
/**
 * Typed like getManagerWork, so the same code can show the figures of both.
 */
export const apiWorkStatSeneschalWork = read<WorkFigures, WorkStatQuery>('/project/workStat/getSeneschalWorkCO')
export const apiWorkStatSummary = read<SiteStatusCounts, WorkStatQuery>('/project/workStat/getWorkSummary')
export const apiWorkStatCompletionProgress = read<CompletionProgress, WorkStatQuery>(
  '/project/workStat/completionProgress',
)
export const apiWorkStatConstructionStatusList = read<SiteStatusLists, WorkStatQuery>(
  '/project/workStat/constructionStatusList',
)
export const apiWorkStatRectificationList = read<RectificationSite[], WorkStatQuery>(
  '/project/workStat/rectificationList',
)
