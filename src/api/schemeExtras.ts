import { get, post } from './define'
import type { Material } from './material'
import type { SchemeGift, SchemeMaterial, SchemeSpace } from './scheme'

// What a quotation holds besides the usual works of its rooms.

interface ById {
  id: string
}

/** Work that one customer wants besides, from the quota library. */
export interface ExtraWork {
  spaceId: string
  quotationWorkId: string
  workName: string
  unit?: string
  qty: number
  unitPrice?: number
  workTotalAmount: number
}

export const apiQuotationSchemeSpaceList = get<SchemeSpace[], { schemeId: string }>('/quotation/scheme/space/list')
export const apiQuotationSchemeWorkBatchAdd = post<unknown, { workList: ExtraWork[] }>(
  '/quotation/scheme/work/batch/add',
)
export const apiQuotationSchemeWorkDeleteBySpaceId = post<unknown, { spaceId: string }>(
  '/quotation/scheme/work/deleteBySpaceId',
)

export const apiQuotationSchemeGiftList = get<SchemeGift[], { schemeId: string }>('/quotation/scheme/gift/list')
export const apiQuotationSchemeGiftUpdate = post<unknown, ById & { qty: number; buyPrice: number }>(
  '/quotation/scheme/gift/update',
)
export const apiQuotationSchemeGiftDelete = post<unknown, ById>('/quotation/scheme/gift/delete')
/** Takes the place of all gifts that the quotation has had. */
export const apiQuotationSchemeGiftBatchSave = post<unknown, { schemeId: string; giftList: Omit<SchemeGift, 'id'>[] }>(
  '/quotation/scheme/gift/batch/save',
)

/** What a room's template offers, each for a trade. */
export interface OfferedMaterial {
  materialId: string
  workCategoryName?: string
  material?: Material
}

export const apiQuotationSchemeMaterialList = get<
  SchemeMaterial[],
  { schemeId: string; pageNo: number; pageSize: number }
>('/quotation/scheme/material/list')
export const apiQuotationSpaceSpaceMaterialList = get<OfferedMaterial[], { spaceId: string }>(
  '/quotation/space/spaceMaterialList',
)
export const apiQuotationSchemeMaterialBatchAdd = post<unknown, { materialList: Omit<SchemeMaterial, 'id'>[] }>(
  '/quotation/scheme/material/batch/add',
)
export const apiQuotationSchemeMaterialDelete = post<unknown, ById>('/quotation/scheme/material/delete')
