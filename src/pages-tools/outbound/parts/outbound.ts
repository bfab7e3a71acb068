/*
 * Prepares outbound calls for display: it turns a period into a time range, loads pages of calls
 * with their overall totals, and words durations, outcomes and figures. useOutboundCalls picks the
 * filter field by dimension and hands its query to useListWithTotals, which feeds the list and the
 * totals from the same reply. figuresOf makes labelled figures of such totals, with dashes while
 * there are none.
 */
import { ref } from 'vue'
import {
  apiCallOrgRecordDetailPage,
  type OutboundCall,
  type OutboundCallTotals,
  type OutboundDetailQuery,
  type WithTotals,
} from '@/api/outbound'
import { playTime } from '@/composables/record/usePlayer'
import { usePagedList, type PageRequest } from '@/composables/lists/usePagedList'
import { dayjs } from '@/core/date'
import { decodeSafely } from '@/core/query'
import type { ApiResponse } from '@/core/rest'

/** What calls are summed up by. */
export const DIMENSIONS = {
  shop: { title: '按门店汇总', code: 'SHOP', column: '门店名称', filter: 'shopId' },
  member: { title: '按人员汇总', code: 'USER', column: '人员名称', filter: 'userId' },
  customer: { title: '按呼出客户汇总', code: 'CUSTOMER', column: '客户名称', filter: 'businessId' },
} as const
export type Dimension = keyof typeof DIMENSIONS

export const PERIODS = { all: '全部', today: '今日', week: '本周', quarter: '本季', year: '本年' }
export type Period = keyof typeof PERIODS

const QUARTER = 3

/** The first and the last second of the current day, week, quarter or year. */
export function getCallTimeRange(period: Exclude<Period, 'all'>) {
  // 'all' has no range and is excluded by the type, so a caller has to handle it before coming
  // here.
  const now = dayjs()
  // A quarter is found by going back from the first of the month. Months count from 0, so November
  // is 10, 10 % 3 is 1, and one month back gives 1 October.
  const month = now.startOf('month')
  const starts = {
    today: now.startOf('day'),
    week: now.startOf('week'),
    quarter: month.subtract(month.month() % QUARTER, 'month'),
    year: now.startOf('year'),
  }
  const start = starts[period]
  // These are the first moments after the period. Only the entry that matches the chosen start is
  // meaningful, and only that one is read.
  const ends = {
    today: start.add(1, 'day'),
    week: start.add(1, 'week'),
    quarter: start.add(QUARTER, 'month'),
    year: start.add(1, 'year'),
  }
  // A whole second is taken off, so the end has no milliseconds: for the quarter from 1 October, 1
  // January 00:00:00 becomes 31 December 23:59:59.000.
  return { callTimeStart: start.valueOf(), callTimeEnd: ends[period].subtract(1, 'second').valueOf() }
}

/** A list that tells with each page what everything comes to. */
export function useListWithTotals<Row, Query extends object>(
  fetch: (request: Query & PageRequest) => Promise<ApiResponse<WithTotals<Row>>>,
  query: () => Query,
) {
  const totals = ref<OutboundCallTotals>()
  // The number of the newest request; it must outlive the single fetch to be compared after the
  // wait.
  let latest = 0
  const list = usePagedList<Row, Query>({
    query,
    async fetch(request) {
      // If request 1 answers after request 2 was sent, 1 no longer equals latest and its totals
      // are dropped. A failed reply leaves the previous totals standing.
      const turn = ++latest
      const reply = await fetch(request)
      // Figures of an earlier selection would stand over the rows of this one.
      if (turn === latest && reply.status && reply.data) totals.value = reply.data
      // Outdated replies are returned too; the check above guards the totals, not the rows.
      return reply
    },
  })
  return { list, totals }
}

/** The calls of one store, person or customer, as the page's parameters name it. */
export function useOutboundCalls(query: Partial<Record<string, string>>, words: () => { name?: string } = () => ({})) {
  // A missing dimension, or a word such as 'team' that is no key, becomes 'shop'.
  const dimension = (query.dimension && query.dimension in DIMENSIONS ? query.dimension : 'shop') as Dimension
  const { filter } = DIMENSIONS[dimension]
  // For 'member' with the id 7 this is { userId: '7' }.
  const own = { [filter]: query.dimensionId ?? '' }
  // The search words are asked for whenever the query is built, so a changed name reaches the next
  // request.
  const calls = useListWithTotals<OutboundCall, Omit<OutboundDetailQuery, keyof PageRequest>>(
    apiCallOrgRecordDetailPage,
    () => ({ ...own, ...words() }),
  )
  // Loading starts right here, so a caller needs no first reload of its own.
  void calls.list.reload()
  return { ...calls, dimension, name: decodeSafely(query.name ?? '') || '未知' }
}

/**
 * String() brings true and 1, or false and 0, to keys of this table; a missing flag becomes
 * 'undefined', isn't found and shows '--'.
 */
const VALIDITY: Record<string, string> = { true: '有效', 1: '有效', false: '无效', 0: '无效' }
export const validCallLabel = (flag: OutboundCall['validCall']) => VALIDITY[String(flag)] ?? '--'
/**
 * Any result other than 'success', a missing one included, counts as not connected and gets no
 * tone.
 */
export const outcomeOf = ({ callResult }: OutboundCall) =>
  callResult === 'success' ? ({ value: '接通', tone: 'brand' } as const) : { value: '未接通' }

/**
 * Zero seconds show a dash just as a missing duration does.
 */
export const talkTime = ({ callDuration }: OutboundCall) => (callDuration ? playTime(callDuration) : '—')

export interface Figure {
  label: string
  value?: number | string
  unit: string
  tone?: 'good' | 'poor'
}

const GOOD_RATE = 50
/**
 * Exactly 50 is still good. A missing rate counts as 0 and so as poor.
 */
const rate = (label: string, value = 0): Figure => ({
  ...{ label, value, unit: '%', tone: value >= GOOD_RATE ? 'good' : 'poor' },
})

/** Without totals nothing is known yet. */
export function figuresOf(totals?: OutboundCallTotals): Figure[] {
  const figures = [
    { label: '外呼总数', value: totals?.totalCallCount, unit: '次' },
    { label: '外呼总时长', value: totals?.totalCallMinutes, unit: '分钟' },
    { label: '接通', value: totals?.connectedCount, unit: '次' },
    rate('接通率', totals?.connectedRate),
    { label: '有效通话数', value: totals?.validCallCount, unit: '次' },
    rate('接通有效率', totals?.validCallRate),
  ]
  // Rebuilding the entries also drops the tone; otherwise the rates, taken as 0, would look poor
  // before anything is known.
  return totals ? figures : figures.map(({ label, unit }) => ({ label, unit, value: '-' }))
}
