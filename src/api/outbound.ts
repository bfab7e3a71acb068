import type { PageResult } from '@/core/rest'
import type { Figures } from './board'
import { get, read } from './define'

/** The minutes that the company has bought for its calls. */
export type OutboundMinutesAccount = Figures<
  'totalRechargeMinute' | 'remainMinute' | 'totalCallCount' | 'totalCallMinute' | 'totalFreeCallMinute'
>

export const apiCallOrgBillCostStatistics = get<OutboundMinutesAccount>('/call/org/bill/costStatistics')

/** Rates are percentages. */
export type OutboundCallTotals = Figures<
  'totalCallCount' | 'totalCallMinutes' | 'connectedCount' | 'connectedRate' | 'validCallCount' | 'validCallRate'
>

export interface OutboundStatisticsRow extends OutboundCallTotals {
  dimensionId: string
  dimensionName?: string
}

/** A page with the figures of everything that was asked for. */
export type WithTotals<Row> = PageResult<Row> & OutboundCallTotals

export interface OutboundSummaryQuery {
  pageNo: number
  pageSize: number
  dimension: 'SHOP' | 'USER' | 'CUSTOMER'
  name: string
  callTimeStart?: number
  callTimeEnd?: number
}

export const apiCallOrgRecordSummaryStatistics = read<WithTotals<OutboundStatisticsRow>, OutboundSummaryQuery>(
  '/call/org/record/summaryStatistics',
)

export interface OutboundCall {
  id: string
  customerName?: string
  callerName?: string
  called?: string
  callTime?: number | string
  /** In seconds. */
  callDuration?: number
  /** "success" when somebody answered. */
  callResult?: string
  validCall?: boolean | number | string
  /** The server's spelling. */
  recordFileOsskey?: string
}

export interface OutboundDetailQuery {
  pageNo: number
  pageSize: number
  name?: string
  shopId?: string
  userId?: string
  businessId?: string
}

export const apiCallOrgRecordDetailPage = read<WithTotals<OutboundCall>, OutboundDetailQuery>(
  '/call/org/record/detailPage',
)

/** The calls to one owner in an estate. */
export interface CustomerCallSummary {
  customerId?: string
  customerName?: string
  callNum?: number
  callSuccessNum?: number
  callFailNum?: number
  callSuccessRatio?: number
  /** The owner has a customer's file. */
  isFiling?: boolean
}

interface EstateCallQuery {
  id: string
  name: string
  /** "yyyy-MM-dd", or nothing for all time. */
  screenDate: string
}

export const apiReCallSelectReCustomerCallReport = get<
  PageResult<CustomerCallSummary>,
  EstateCallQuery & { pageNo: number; pageSize: number }
>('/re/call/selectReCustomerCallReport')

/** `totalHours` is in minutes, whatever its name says. */
export const apiReCallSelectReCustomerCallCollectDataReport = get<
  Figures<'numberCalls' | 'totalNext' | 'callSuccessRatio' | 'totalHours'>,
  EstateCallQuery
>('/re/call/selectReCustomerCallCollectDataReport')
