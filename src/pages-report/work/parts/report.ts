/*
 * Holds what a work report is made of for each reporter and period: the time it covers, its titles
 * and the labels of its counts. The tile tables name a field, its label and, where needed, the
 * kinds of report it is limited to. workLabels filters a reporter's table by kind and returns
 * labels keyed by field, in the table's order.
 */
import type { CompletionProgress, ReporterType, SiteStatusCounts, SiteStatusLists, WorkFigures } from '@/api/workReport'
import { dayjs } from '@/core/date'

export type ReportKind = 'date' | 'week' | 'month'

export const REPORTERS: Record<ReporterType, string> = { PROJECT_MANAGER: '项目经理', ENGINEERING_MANAGER: '工程管家' }
export const isReporter = (type?: string): type is ReporterType => !!type && type in REPORTERS

export const REPORTS: { title: string; type: ReportKind }[] = [
  { title: '工作日报', type: 'date' },
  { title: '工作周报', type: 'week' },
  { title: '工作月报', type: 'month' },
]

/** The first and the last moment of the day, week or month that holds a moment. */
export function getReportDateRange(moment: number = Date.now(), type?: string): [start: number, end: number] {
  // 'date', an absent type and any other word all mean a single day.
  const unit = type === 'week' || type === 'month' ? type : 'day'
  // Both ends are epoch milliseconds, and the end is the last millisecond inside the unit:
  // 2024-02-10 as 'month' runs from 1 February 00:00:00.000 to 29 February 23:59:59.999.
  return [dayjs(moment).startOf(unit).valueOf(), dayjs(moment).endOf(unit).valueOf()]
}

export const WORK_TITLES: Record<ReportKind, string> = { date: '今日工作', week: '本周工作', month: '本月工作' }

/**
 * A tile without the third element belongs to every kind of report.
 */
type Tile<Field> = [field: Field, label: string, only?: ReportKind[]]
const LONGER: ReportKind[] = ['week', 'month']

/**
 * finishNum stands here twice with periods that don't overlap. If they did, the later label would
 * replace the earlier one, because the labels end up in an object keyed by field.
 */
const FINISHED: Tile<keyof WorkFigures>[] = [
  ['openNum', '开工工地'],
  ['planFinishNum', '计划竣工工地', LONGER],
  ['finishNum', '竣工工地', ['date']],
  ['finishNum', '实际竣工工地', LONGER],
]

/**
 * A project manager's daily report keeps four of these tiles, the weekly one six and the monthly
 * one seven, since '整改次数' is for months alone.
 */
const WORK_TILES: Record<ReporterType, Tile<keyof WorkFigures>[]> = {
  ENGINEERING_MANAGER: [
    ['inspectionProject', '线下巡检工地'],
    ['inspectionNum', '线下巡检次数', LONGER],
    ['deviceInspectionProject', '监控巡检工地'],
    ['deviceInspectionNum', '监控巡检次数', LONGER],
    ['checkProject', '验收工地'],
    ['checkNum', '验收次数', LONGER],
    ...FINISHED,
  ],
  PROJECT_MANAGER: [
    ['broadcastProject', '播报工地'],
    ['unBroadcastProject', '未播报工地'],
    ['broadcastNum', '播报次数', LONGER],
    ['rectificationNum', '整改次数', ['month']],
    ...FINISHED,
  ],
}

/** What each kind of report counts for whom, by the names of the fields. */
export const workLabels = (reporter: ReporterType, type: ReportKind) =>
  Object.fromEntries(
    WORK_TILES[reporter].flatMap(([field, label, only]) => (!only || only.includes(type) ? [[field, label]] : [])),
  ) as Record<keyof WorkFigures, string>

/**
 * For other reporters the spread of false adds nothing, so the rectification key is absent, not
 * empty.
 */
export const statusLabels = (reporter: ReporterType) =>
  ({
    doingNum: '在建工地',
    waitNum: '待开工工地',
    ...(reporter === 'PROJECT_MANAGER' && { toBeRectificationNum: '待整改工地' }),
    doingDelayNum: '施工延期',
    finishDelayNum: '竣工延期',
    stopNum: '停工工地',
  }) as Record<keyof SiteStatusCounts, string>

export const PROGRESS_LABELS: Record<keyof CompletionProgress, string> = {
  planFinishNum: '本月计划竣工',
  finishNum: '本月已竣工',
}

export const SITE_LISTS: { field: keyof SiteStatusLists; title: string; days: string }[] = [
  { field: 'doingDelaylist', title: '施工延期工地明细', days: '延期天数' },
  { field: 'finishDelaylist', title: '竣工延期工地明细', days: '延期天数' },
  { field: 'stoplist', title: '停工工地明细', days: '停工天数' },
]
