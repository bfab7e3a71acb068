/*
 * Declares the requests that look up cutting templates and page through their materials. A
 * template's id fetches its categories; that id and a category's then fill the item query. All are
 * built by `get` or `read`, so `once` stays false.
 */
import type { PageResult } from '@/core/rest'
import { get, read } from './define'
import type { Material } from './material'

/** Names the auxiliary materials that a kind of home is built with. */
export interface CuttingTemplate {
  id: string
  name?: string
}

export interface CuttingTemplateItem {
  materialId: string
  /**
   * Optional, so callers must cope with an item that has only its `materialId`.
   */
  materialCO?: Material
}

interface ItemQuery {
  templateId: string
  materialCategoryId: string
  searchKeyWord: string
  purchaseMethods?: string
  supplierName?: string
  status: 1
  pageNo: number
  pageSize: number
}

/**
 * Callable without an argument, because `read` falls back to `object | undefined` when no query
 * type is given.
 */
export const apiMaterialCuttingTemplateList = read<CuttingTemplate[]>('/material/cutting/template/list')
/**
 * The template's id travels as `cuttingTemplateId` here, but as `templateId` in `ItemQuery`.
 */
export const apiMaterialCuttingTemplateItemGetMaterialCategory = get<
  { materialCategoryId: string; materialCategoryName?: string }[],
  { cuttingTemplateId: string }
>('/material/cutting/template/item/getMaterialCategory')
export const apiMaterialCuttingTemplateItemPage = read<PageResult<CuttingTemplateItem>, ItemQuery>(
  '/material/cutting/template/item/page',
)

/** The template that the customer's quotation names, if it does. */
export const apiQuotationSchemeGetConfirmVersionQuotationTemplate = get<
  { materialCuttingTemplateId?: string; materialCuttingTemplateName?: string },
  { customerId: string }
>('/quotation/scheme/getConfirmVersionQuotationTemplate')
