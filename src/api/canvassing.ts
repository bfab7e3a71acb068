import type { PageResult } from '@/core/rest'
import type { Figures } from './board'
import { get } from './define'

/** How the households of the company, or of one estate, live and who decorated for them. */
export type HouseholdStatusSummary = Figures<
  | 'totalHouseholds'
  | 'noScannedCount'
  | 'noneCount'
  | 'noDecorateCount'
  | 'decoratedCount'
  | 'livedCount'
  | 'otherCompanyCount'
  | 'selfDecorateCount'
  | 'selfCompanyCount'
>

export interface EstateSummary extends HouseholdStatusSummary {
  id?: string
  realEstateId?: string
  tenantId?: string
  name?: string
  createTime?: number | string
}

export interface DashboardQuery {
  pageNo: number
  pageSize: number
  /** Only what was known on this day, "yyyy-MM-dd". */
  endTime?: string
}

export const apiReRealEstateDashboardCurrentTenantDetail = get<
  HouseholdStatusSummary,
  DashboardQuery & { groupByRealEstateId: false }
>('/re/realEstate/dashboard/currentTenantDetail')
export const apiReRealEstateDashboardCurrentTenantBuildingDetail = get<
  PageResult<EstateSummary>,
  DashboardQuery & { groupByRealEstateId: true }
>('/re/realEstate/dashboard/currentTenantBuildingDetail')

/** A decoration company that was met in the estates. */
export interface CompanyRankRow {
  decorator?: string
  realEstateCount?: number
  totalHouseholds?: number
  /** With the sign. */
  percent?: string
  detailList?: { realEstateName: string; totalHouseholds: number }[]
}

export interface SalesmanRankRow {
  operatorName?: string
  totalHouseholds?: number
  scannedCount?: number
  detailList?: { realEstateName: string; buildingNumber: string; totalHouseholds: number; scannedCount: number }[]
}

export const apiReRealEstateDashboardTenantTopPage = get<PageResult<CompanyRankRow>, DashboardQuery>(
  '/re/realEstate/dashboard/tenantTopPage',
)
export const apiReRealEstateDashboardOperatorTopPage = get<PageResult<SalesmanRankRow>, DashboardQuery>(
  '/re/realEstate/dashboard/operatorTopPage',
)

export interface EstateCallSummary {
  realEstateId: string
  realEstateName: string
  callNum?: number
  callSuccessNum?: number
  callFailNum?: number
}

export const apiReCallSelectRealEstateCallReport = get<
  PageResult<EstateCallSummary>,
  { pageNo: number; pageSize: number }
>('/re/call/selectRealEstateCallReport')

/** What somebody learnt at the door of a household. */
export interface DoorRecord {
  id: string
  createTime?: number | string
  creator?: string
  creatorAvatar?: string
  creatorPositionName?: string
  reCustomerFullHouseNo?: string
  /** A value of the enumeration "RealEstateDecorateStatusEnum". */
  decorateStatus?: string
}

export const apiReCustomerDetailInfoCCustomerId = get<DoorRecord[] | undefined, { cCustomerId: string }>(
  '/re/customerDetail/info/cCustomerId/{cCustomerId}',
)
