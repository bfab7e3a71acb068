import {
  apiReRealEstateDashboardOperatorTopPage,
  apiReRealEstateDashboardTenantTopPage,
  type CompanyRankRow,
  type DashboardQuery,
  type SalesmanRankRow,
} from '@/api/canvassing'
import { percentOf } from '@/core/money'
import type { ApiResponse, PageResult } from '@/core/rest'
import type { RouteName } from '@/core/routes'

export interface RankColumn<Row> {
  title: string
  text: (row: Row) => string | number
}

/** A ranking of what was seen at the doors of the estates. */
export interface DoorRanking<Row> {
  call: (query: DashboardQuery) => Promise<ApiResponse<PageResult<Row>>>
  /** The first one names who is ranked. */
  columns: RankColumn<Row>[]
  /** The page with a row's details, and the storage key under which it finds them. */
  details: { route: RouteName; key: string }
}

export const companyRanking: DoorRanking<CompanyRankRow> = {
  call: apiReRealEstateDashboardTenantTopPage,
  columns: [
    { title: '公司', text: ({ decorator = '' }) => decorator },
    { title: '楼盘', text: ({ realEstateCount = 0 }) => realEstateCount },
    { title: '户数', text: ({ totalHouseholds = 0 }) => totalHouseholds },
    { title: '占比', text: ({ percent }) => percent || '0%' },
  ],
  details: { route: 'company-decorate-detail', key: 'HOUSE-COMPANY' },
}

export const salesmanRanking: DoorRanking<SalesmanRankRow> = {
  call: apiReRealEstateDashboardOperatorTopPage,
  columns: [
    { title: '业务员', text: ({ operatorName = '' }) => operatorName },
    { title: '户数', text: ({ totalHouseholds = 0 }) => totalHouseholds },
    { title: '已扫', text: ({ scannedCount = 0 }) => scannedCount },
    {
      title: '占比',
      text: ({ scannedCount, totalHouseholds }) => `${percentOf(scannedCount, totalHouseholds).toFixed(2)}%`,
    },
  ],
  details: { route: 'salesman-sweep-detail', key: 'HOUSE-OPERATOR' },
}
