import type { PageResult } from '@/core/rest'
import { get, read } from './define'
import type { SchemeWorkCategory, SpaceTemplate } from './scheme'

/** Work that the company offers, with its price: what quotations are made of. */
export interface QuotaWork {
  id: string
  name: string
  /** Code of "quotation_work_category". */
  category?: string
  categoryName?: string
  /** The rooms that it is for. */
  spaceName?: string
  no?: string
  procedureNo?: string
  unit?: string
  unitPrice?: number
  materialSalesPrice?: number
  materialPackagePrice?: number
  costPrice?: number
  materialCostPrice?: number
  manualCostPrice?: number
  /** For one unit. */
  standardWorkHours?: number
  standardQuantity?: number
  remark?: string
  attributeList?: { attributeName: string; attributeValue?: string }[]
}

/** A material that the work takes. */
export interface QuotaMaterial {
  id?: string
  name: string
  model?: string
  spec?: string
  no?: string
  /** An object key. */
  imageUrl?: string
  brand?: string
  typeName?: string
  catalogName?: string
  categoryName?: string
  salesPrice?: number
  unit?: string
  remark?: string
  creator?: string
  createTime?: number
  updater?: string
  updateTime?: number
}

/** A choice in how the work is done; the options are one text, separated by commas. */
export interface TechnologyAttribute {
  attributeName: string
  attributeValues?: string
  businessId: string
}

/** With what has been chosen for the attributes; `catalogId` names a catalogue in place of the materials themselves. */
export interface MaterialQuery {
  quotationWorkId: string
  labelList: { name: string; valueName?: string }[]
  relationType?: 'material' | 'material_catalog'
  catalogId?: string
}

export const apiQuotationWorkMaterialList = read<QuotaMaterial[], MaterialQuery>('/quotation/work/materialList')

interface LibraryQuery {
  pageNo: number
  pageSize: number
  orgType: 'agent'
  status: 1
  name: string
  category: string
  spaceType?: string
}

export const apiQuotationWorkPage = read<PageResult<QuotaWork>, LibraryQuery>('/quotation/work/page')
/** What the work takes in a template of a room. */
export const apiQuotationWorkProcedureMaterialList = get<QuotaMaterial[], { quotationWorkId: string }>(
  '/quotation/work/procedureMaterialList',
)
export const apiQuotationWorkGetProcedureWork = get<QuotaWork, { quotationWorkId: string }>(
  '/quotation/work/getProcedureWork',
)
export const apiTechnologyDictList = get<TechnologyAttribute[], { businessId: string }>('/technology/dict/list')
/** Parts of the catalogue from which materials may be taken as well. */
export const apiQuotationWorkCatalogListById = get<
  { relationId: string; catalogNamePath?: string }[],
  { quotationWorkId: string }
>('/quotation/work/catalogListById')

/** A template of a room with all that is done in it. */
export interface SpaceConfiguration extends SpaceTemplate {
  workProjectList?: SchemeWorkCategory[]
  workList?: QuotaWork[]
}

export const apiQuotationSpaceInfo = get<SpaceConfiguration, { id: string }>('/quotation/space/info')
