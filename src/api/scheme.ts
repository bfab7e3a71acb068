import type { ProcessStartInfo } from './approval'
import { get, post } from './define'
import type { QuotationScheme } from './quotation'

/** A quotation that is put together room by room; all its amounts and hours are the server's. */
export const BY_SPACE = 'quotation_space'

/** A trade, as plumbing or painting. */
export interface SchemeWorkCategory {
  workCategory: string
  workCategoryName: string
}

/** What is to be done in a room, and how much of it. */
export interface SchemeWorkItem {
  id: string
  spaceId?: string
  /** The entry of the quota library that it was made from. */
  quotationWorkId?: string
  workName: string
  workCategory: string
  qty?: number | string
  unit?: string
  unitPrice?: number
  workHours?: number
  workTotalAmount?: number
  no?: string
  procedureNo?: string
  remark?: string
  attributeList?: { attributeName: string; attributeValue?: string }[]
}

/** What belongs to the quotation anyhow, and what this customer wants besides. */
interface Works {
  spaceWorkProjectList?: SchemeWorkCategory[]
  spaceWorkList?: SchemeWorkItem[]
  addWorkProjectList?: SchemeWorkCategory[]
  addWorkList?: SchemeWorkItem[]
}

/** In metres. */
export interface Measures {
  length?: number | string
  width?: number | string
  height?: number | string
}

/** A surface of a room that is quoted on its own: one of its six faces, or a wall of its own. */
export interface SpaceView extends Works, Measures {
  id: string
  schemeId?: string
  spaceId?: string
  viewName: string
  viewType: 'default' | 'customize'
  /** Whether the area of an own wall was given, or two of its measures. */
  type?: 'area' | 'size'
  areaNum?: number | string
  workHours?: number
  quotationPrice?: number
}

export interface SchemeSpace extends Works, Measures {
  id: string
  schemeId?: string
  /** The key under which walls of its own are saved. */
  spaceId?: string
  spaceName: string
  /** Code of "quotation_space_type". */
  spaceType?: string
  /** The template of the room. */
  quotationSpaceId?: string
  spaceAreaNum?: number | string
  hasAirCondition?: boolean
  hasFreshAir?: boolean
  remark?: string
  spaceWorkHours?: number
  spaceWorkTotalAmount?: number
  hasAddWork?: boolean
  addWorkHours?: number
  addWorkTotalAmount?: number
  /** With views, the area and the works are theirs. */
  schemeSpaceviewCOS?: SpaceView[]
}

export interface SchemeGift {
  id: string
  schemeId?: string
  materialId?: string
  name: string
  spec?: string
  brand?: string
  unit?: string
  qty?: number
  /** What a piece is worth, and what the customer pays for it all the same. */
  unitPrice?: number
  buyPrice?: number | string
  /** Comes with the package. */
  isComboGift?: boolean
  remark?: string
}

export interface SchemeMaterial {
  id: string
  spaceId: string
  materialId: string
  name: string
  brand?: string
  model?: string
  spec?: string
  /** The name of the trade that needs it. */
  workCategory?: string
  salesPrice?: number
  remark?: string
  imageUrl?: string
}

/** The type of the items that are fees. */
export const OTHER_FEE = 'other'

export interface SchemeOtherItem {
  id: string
  schemeId?: string
  name?: string
  totalPrice?: number | string
  type: string
}

/** A room as the company usually furnishes it. */
export interface SpaceTemplate {
  id: string
  name: string
  spaceType?: string
  labelList?: { labelValue?: string }[]
}

export interface HouseTemplate {
  id: string
  name: string
  roomNum?: number
}

/** What the rooms of the customer's home suggest. */
export interface HouseTypeMatch {
  /** How many rooms of each type. */
  matchHouseTypeMap?: Partial<Record<string, number>>
  quotationHouseId?: string
}

/** The template of a whole home, or else the rooms one by one. */
export interface SchemeSetup {
  quotationType: typeof BY_SPACE
  quotationHouseId: string
  spaceList: { spaceId: string; spaceNum: number }[]
}

export const apiQuotationHouseMatchHouseByCustomerId = get<HouseTypeMatch, { customerId: string }>(
  '/quotation/house/matchHouseByCustomerId',
)
export const apiQuotationHouseList = get<HouseTemplate[]>('/quotation/house/list')
export const apiQuotationSpaceList = get<SpaceTemplate[]>('/quotation/space/list')

export const apiQuotationSchemeInit = post<{ id: string }, SchemeSetup & { customerId: string }>(
  '/quotation/scheme/init',
)
export const apiQuotationSchemeUpdateHouseType = post<{ id: string }, SchemeSetup & { schemeId: string }>(
  '/quotation/scheme/updateHouseType',
)

/** What applies to the whole home; sent one by one, as each is changed. */
export type HouseSettings = Pick<
  QuotationScheme,
  'hasAirCondition' | 'hasFloorHeating' | 'hasCirculatingWater' | 'planBeginDate'
>
export const apiQuotationSchemeUpdate = post<unknown, HouseSettings & { schemeId: string }>('/quotation/scheme/update')
export const apiQuotationSchemeSpaceUpdate = post<
  unknown,
  Partial<SchemeSpace> & { id: string; needUpdateSpaceView?: boolean }
>('/quotation/scheme/space/update')
export const apiQuotationSchemeSpaceUpdateArea = post<unknown, { id: string; spaceAreaNum: number }>(
  '/quotation/scheme/space/updateArea',
)
export const apiQuotationSchemeSpaceInfo = get<SchemeSpace, { id: string }>('/quotation/scheme/space/info')

/** A wall that is quoted on its own, by its area or by two of its measures. */
export type NewView = Pick<
  SpaceView,
  'schemeId' | 'spaceId' | 'viewName' | 'viewType' | 'type' | 'length' | 'width' | 'height' | 'areaNum'
>
export const apiQuotationSchemeSpaceviewSave = post<unknown, NewView>('/quotation/scheme/spaceview/save')
export const apiQuotationSchemeSpaceviewDelete = post<unknown, { id: string }>('/quotation/scheme/spaceview/delete')

export const apiQuotationSchemeWorkInfo = get<SchemeWorkItem, { id: string }>('/quotation/scheme/work/info')
export const apiQuotationSchemeWorkUpdate = post<unknown, { id: string; qty: number | string }>(
  '/quotation/scheme/work/update',
)
export const apiQuotationSchemeWorkDeleteById = post<unknown, { id: string }>('/quotation/scheme/work/deleteById')

/** How a work is to be done, by all that can be chosen about it. */
interface WorkTechnology {
  businessId: string
  businessType: 'schemeWork'
  attributeList: { businessType: 'schemeWork'; businessId: string; attributeName: string; attributeValue: string }[]
}
export const apiQuotationSchemeUpdateAttr = post<unknown, WorkTechnology>('/quotation/scheme/updateAttr')
/** Works the item out again. */
export const apiQuotationSchemeWorkUpdateAfterTechnology = post<unknown, { id: string }>(
  '/quotation/scheme/work/updateAfterTechnology',
)

export const apiQuotationSchemeAuditStart = post<
  unknown,
  { schemeId: string; processStartInfo: Pick<ProcessStartInfo, 'processDefinitionId'> | null }
>('/quotation/scheme/audit/start')

/** Corrects how much there is to do of something that a package holds. */
export const apiQuotationSchemeWorkUpdateWorkById = post<
  unknown,
  Pick<SchemeWorkItem, 'id' | 'qty' | 'unitPrice' | 'workName' | 'quotationWorkId' | 'unit' | 'remark'>
>('/quotation/scheme/work/updateWorkById', { toast: false })

// What is paid for besides the works.
export const apiQuotationSchemeItemList = get<SchemeOtherItem[], { schemeId: string; type: string }>(
  '/quotation/scheme/item/list',
)
export const apiQuotationSchemeItemSave = post<unknown, Omit<SchemeOtherItem, 'id'>>('/quotation/scheme/item/save')
export const apiQuotationSchemeItemUpdate = post<unknown, SchemeOtherItem>('/quotation/scheme/item/update')
export const apiQuotationSchemeItemDelete = post<unknown, { id: string }>('/quotation/scheme/item/delete')
