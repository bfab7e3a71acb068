import type { DataScope } from './tenant'
import { read } from './define'

/** What the boards count: whose records, of which period, of which stores. */
export interface StatisticsParams {
  tableType: DataScope
  /** The code of a period. */
  timeFrame: string
  deptIdList: string[]
  belongMarketClassifyList: string[]
  classifySalesIdList: string[]
  classifyIdList: string[]
}

/** Figures by the names of their fields; the server leaves out what it has not counted. */
export type Figures<Name extends string> = Partial<Record<Name, number>>

type CustomerCounts = Figures<'customerLeadsTotal' | 'customerTotal' | 'contractCustomerTotal' | 'receiptCustomerTotal'>
type CustomerAverages = Figures<'customerAvgAmount' | 'customerDecorationAvgAmount' | 'customerCustomAvgAmount'>

export const apiBulletinBoardCustomerCount = read<CustomerCounts, StatisticsParams>('/bulletin/board/customerCount')
export const apiBulletinBoardCustomerTotalAmount = read<
  Figures<'receiptTotalAmount' | 'contractTotalAmount'>,
  StatisticsParams
>('/bulletin/board/customerTotalAmount')
export const apiBulletinBoardCustomerAvgAmount = read<CustomerAverages, StatisticsParams>(
  '/bulletin/board/customerAvgAmount',
)

export interface MonthlyCustomers {
  customerStatusDesc: string
  /** From 1 to 12. */
  xmonth: number
  ytotal?: number
}

export const apiBulletinBoardMonthlyCustomer = read<MonthlyCustomers[], StatisticsParams>(
  '/bulletin/board/monthlyCustomer',
)

/** The orders of one range of amounts. */
export interface AmountShare {
  range: string
  count?: number
  /** A fraction of 1. */
  percent?: number
}

export const apiBulletinBoardCustomerAmountPercent = read<AmountShare[], StatisticsParams & { contractType: string }>(
  '/bulletin/board/customerAmountPercent',
)

export type SiteFigures = Figures<
  | 'projectTotalNum'
  | 'newOpenNum'
  | 'waitNum'
  | 'doingNum'
  | 'finishNum'
  | 'stopNum'
  | 'normalNum'
  | 'doingDelayNum'
  | 'finishDelayNum'
>

export const apiBulletinBoardV2ProjectDetailStatistics = read<SiteFigures, StatisticsParams>(
  '/bulletin/board/v2/projectDetailStatistics',
)

/** A company or one of its people in a ranking, with the figures of that ranking. */
export interface RankedRow {
  corpName?: string
  name?: string
  projectManager?: string
  salesman?: string
  [figure: string]: string | number | undefined
}

const ranking = (name: string) => read<RankedRow[], StatisticsParams | undefined>(`/bulletin/board/${name}`)

export const apiBulletinBoardDragonTigerRankingByTenantId = ranking('dragonTigerRankingByTenantId')
export const apiBulletinBoardCustomerPerformance = ranking('customerPerformance')
export const apiBulletinBoardCustomerPerformanceOrg = ranking('customerPerformanceOrg')
export const apiBulletinBoardCustomerContract = ranking('customerContract')
export const apiBulletinBoardProjectManagerRanking = ranking('projectManagerRanking')
