import type { PageResult } from '@/core/rest'
import type { Figures } from './board'
import { act, get, post, read } from './define'
import type { UploadedFile } from './file'
import type { DataScope } from './tenant'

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
  detailList?: DecoratedEstate[]
}

/** An estate in which a company decorates, and for how many. */
export interface DecoratedEstate {
  realEstateName?: string
  totalHouseholds?: number
}

export interface SalesmanRankRow {
  operatorName?: string
  totalHouseholds?: number
  scannedCount?: number
  detailList?: ScannedBuilding[]
}

/** A building that a salesman goes through, and how far that has come. */
export interface ScannedBuilding {
  realEstateName?: string
  buildingNumber?: string
  totalHouseholds?: number
  scannedCount?: number
}

interface CompanyQuery extends DashboardQuery {
  realEstateId?: string
  'orderDescs[0].col'?: string
  'orderDescs[0].desc'?: boolean
}

export const apiReRealEstateDashboardTenantTopPage = get<PageResult<CompanyRankRow>, CompanyQuery>(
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

/** What somebody learnt at the door of a household. Values of enumerations are named by theirs. */
export interface DoorRecord {
  id: string
  reCustomerId?: string
  /** "call", or a visit. */
  recordType?: string
  recordTypeName?: string
  /** When it was noted. */
  recordDt?: number
  decorateRemark?: string
  photoList?: UploadedFile[]
  /** Of "RealEstateDecorateStatusEnum". */
  decorateStatus?: string
  /** Of "RealEstateDecorateTypeEnum". */
  decorateType?: string
  /** Another company, and whom to ask there. */
  decorator?: string
  decoratorPrincipal?: string
  decoratorTel?: string
  /** Of "RealEstateDecorateStageEnum". */
  decorateStage?: string
  /** 1 when the owner would like to have something changed, 0 when not. */
  redecorateIntention?: number
  redecorateType?: '' | 'part' | 'all' | 'replace_appliance'
  /** Of the dictionary "root_erp_space". */
  redecorateSpace?: string[]
  redecorateRemark?: string
  callRecordId?: string
  recordFileOssKey?: string
  sourceName?: string
  createTime?: number | string
  creator?: string
  creatorAvatar?: string
  creatorPositionName?: string
  reCustomerFullHouseNo?: string
}

export const apiReCustomerDetailInfoCCustomerId = get<DoorRecord[] | undefined, { cCustomerId: string }>(
  '/re/customerDetail/info/cCustomerId/{cCustomerId}',
)
export const apiReCustomerDetailInfo = get<DoorRecord, { id: string }>('/re/customerDetail/info')
export const apiReCustomerDetailSave = post<unknown, DoorRecord>('/re/customerDetail/save')

/** Part of an estate. */
export interface Building {
  id?: string
  realEstateId?: string
  number: string
  /** While it is typed, a number is text. */
  floor: number | string
  householdsPerFloor: number | string
  /** Who goes from door to door there. */
  operatorIdList: string[]
  operatorList: string[]
  updateTime?: number
}

/** The server finds out the names itself. */
export type BuildingRequest = Omit<Building, 'operatorList' | 'updateTime'>

export interface RealEstate {
  id?: string
  name: string
  region: string
  address: string
  /** Null once the address no longer is the one that was picked on the map. */
  lng?: string | number | null
  lat?: string | number | null
  attribute: '' | 'new_house' | 'old_house'
  /** Who answers for the estate. */
  principal: string
  principalId: string
  realEstateDeveloper?: string
  realEstateManager?: string
  /** Of "RealEstateTypeEnum". */
  type?: string
  coverImage?: string
  introduce?: string
  buildingList?: Building[]
  /** The user knows that there is another one of that name. */
  forceCreate?: boolean
}

/** How many households there are, and how they live. */
export type HouseholdCounts = Figures<
  'totalHouseholds' | 'decoratedCount' | 'noDecorateCount' | 'livedCount' | 'customerCount' | 'projectCount'
>

export interface RealEstateStatistics extends HouseholdCounts {
  businessId: string
  businessName: string
  createTime?: number | string
}

export interface BuildingStatistics extends HouseholdCounts {
  businessId: string
  businessName: string
  operatorList?: string[]
}

export interface RealEstateQuery {
  pageNo: number
  pageSize: number
  orderDescs: { col: string; desc: boolean }[]
  page: 'manage' | 'realEstate'
  searchKeyWord: ''
  realEstateName: string
  principal: string
  operator: string
  departmentIdList: string[]
  tableType: DataScope
}

export const apiReStatisticsPage = read<PageResult<RealEstateStatistics>, RealEstateQuery>('/re/statistics/page')
export const apiReRealEstateInfo = get<RealEstate, { id: string }>('/re/realEstate/info')
export const apiReRealEstateSave = post<unknown, RealEstate>('/re/realEstate/save', { toast: false })
export const apiReRealEstateUpdate = post<unknown, RealEstate>('/re/realEstate/update', { toast: false })
export const apiReRealEstateDelete = act<unknown, { id: string }>('/re/realEstate/delete')

export const apiReStatisticsBuildingsRealEstateId = get<
  BuildingStatistics[],
  { realEstateId: string; showAll: boolean }
>('/re/statistics/buildings/{realEstateId}')
export const apiReBuildingInfo = get<Building, { id: string }>('/re/building/info')
export const apiReBuildingSave = post<unknown, BuildingRequest[]>('/re/building/save', { toast: false })
export const apiReBuildingUpdate = post<unknown, BuildingRequest>('/re/building/update')
export const apiReBuildingDelete = act<unknown, { id: string }>('/re/building/delete')

export type BuildingStatusCounts = Figures<
  | 'totalHouseholds'
  | 'noneCount'
  | 'noDecorateCount'
  | 'decoratedCount'
  | 'selfDecorateCount'
  | 'otherCompanyCount'
  | 'selfCompanyCount'
>

export interface Household {
  id: string
  realEstateId?: string
  buildingId?: string
  buildingNumber?: string
  floorNumber?: string
  houseNo?: string
  name?: string
  /** Masked until it is revealed. */
  tel?: string
  /** "1" when its owner is filed as a customer. */
  whetherFiling?: string
  /** The customer's file, in the server's spelling. */
  ccustomerId?: string
  callCount?: number
  decorateStatus?: string
  decorateType?: string
  decorator?: string
  /** Somebody has been there. */
  existDetail?: boolean
  detailList?: DoorRecord[]
}

export interface FloorRow {
  /** "12F" */
  floorNumber?: string
  buildingId?: string
  customerList?: Household[]
}

/** An owner as the user has written them down. */
export interface HouseholdUpdate {
  id: string
  buildingNumber?: string
  floorNumber?: string
  realEstateId?: string
  name?: string
  /** Left out while it is masked. */
  tel?: string
  whetherFiling: '0' | '1'
  detailSaveCmd?: DoorRecord
  /** Only when it has changed. */
  houseNo?: string
  /** The file of a customer who is known already. */
  cCustomerId?: string
  whetherSyncTrovo: 0 | 1
  salesmanId?: string
}

export const apiReStatisticsBuildingBuildingId = get<BuildingStatusCounts, { buildingId: string }>(
  '/re/statistics/building/{buildingId}',
)
export const apiReCustomerListBuildingId = get<FloorRow[], { buildingId: string; searchType: string }>(
  '/re/customer/list/{buildingId}',
)
export const apiReCustomerInfo = get<Household, { id: string }>('/re/customer/info')
export const apiReCustomerUpdate = post<unknown, HouseholdUpdate>('/re/customer/update')
export const apiReCustomerSaveRoomNumber = post<
  unknown,
  {
    realEstateId?: string
    realEstateName?: string
    buildingId?: string
    buildingNumber?: string
    floorNumber: string
    houseNo: string
  }
>('/re/customer/saveRoomNumber')
export const apiReCustomerDeleteRoomNumber = post<unknown, { id: string }>('/re/customer/deleteRoomNumber')
/** Counts a call to the owner. */
export const apiReCustomerCallCount = act<unknown, { reCustomerId: string }>('/re/customer/callCount/{reCustomerId}')
/** Whether the company may pass owners on to the malls it belongs to: when any of the flags is set. */
export const apiReCustomerTrovoQualified = get<Record<string, unknown> | undefined>('/re/customer/trovoQualified', {
  toast: false,
})
