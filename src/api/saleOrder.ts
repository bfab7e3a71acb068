import type { PageResult } from '@/core/rest'
import { get, post } from './define'
import type { UploadedFile } from './file'
import type { OrderedMaterial, OrderProgress } from './material'
import type { MaterialReturn, NewReturn, ReturnableLines, ReturnQuery, ReturnUpdate } from './materialReturn'
import type { MaterialSignFor, UnsignedMaterials } from './materialSigning'

/** A material on a customer's order of main materials. */
export interface SaleOrderMaterial extends OrderedMaterial {
  materialQty?: number
  /** How much the cost control allows, and how much the order goes beyond it. */
  costSchemeQuantity?: number
  excessQuantity?: number
  /** 0 when it is no longer on offer. */
  materialStatus?: number | string
  materialStatusDesc?: string
}

/** Main materials that were ordered for a customer. */
export interface SaleOrder extends OrderProgress {
  id: string
  orderNo?: string
  projectId?: string
  customerId?: string
  status?: number | string
  statusDesc?: string
  orderCreator?: string
  orderTime?: number
  expectedDeliveryTime?: number
  saleOrderDelivery?: {
    receiver?: string
    receiverTel?: string
    region?: string
    regionText?: string
    address?: string
  }
  remark?: string
  attachmentList?: UploadedFile[]
  saleOrderMaterialList?: SaleOrderMaterial[]
}

/** What a customer's orders of one category come to, beside what the cost control allows. */
export interface SaleOrderCategorySummary {
  categoryName?: string
  totalAmount?: number
  totalCount?: number
  /** Ordered beyond it; 0 or less when within. */
  overAmount?: number
  overCount?: number
}

export const apiSaleOrderPage = post('/saleOrder/page')
export const apiSaleOrderDetail = get<SaleOrder, { id: string }>('/saleOrder/detail')
export const apiSaleOrderCreatePlaceOrder = post('/saleOrder/createPlaceOrder')
/** With the reason. */
export const apiSaleOrderCancel = post<unknown, { id: string; remark: string }>('/saleOrder/cancel')
export const apiSaleOrderDelete = post<unknown, { id: string }>('/saleOrder/delete')
export const apiSaleOrderGetExcess = post('/saleOrder/getExcess')
export const apiSaleOrderOrderCategorySummary = post<
  SaleOrderCategorySummary[],
  { customerId: string; pageNo: number; pageSize: number }
>('/saleOrder/order/categorySummary')
/** Tries once more to split an order into those of its suppliers. */
export const apiSplitOrderFailureReSplitSaleOrder = get<
  unknown,
  { id: string; orderType: 'SALE_ORDER' | 'PICKING_ORDER' }
>('/splitOrderFailure/reSplitSaleOrder', { fixed: { excludeYourself: true } })

export const apiSaleOrderGetSaleOrderUnsignedMaterials = get<UnsignedMaterials, { saleOrderId: string }>(
  '/saleOrder/getSaleOrderUnsignedMaterials',
)
export const apiSaleOrderSignFor = post<unknown, MaterialSignFor>('/saleOrder/signFor')

export const apiSaleOrderReturnPage = post<PageResult<MaterialReturn>, ReturnQuery>('/saleOrder/return/page')
export const apiSaleOrderReturnCancel = post<unknown, { id: string }>('/saleOrder/return/cancel')
export const apiSaleOrderReturnSave = post<string, NewReturn>('/saleOrder/return/save')
export const apiSaleOrderReturnInfo = get<MaterialReturn, { id: string }>('/saleOrder/return/info')
export const apiSaleOrderReturnUpdate = post<unknown, ReturnUpdate>('/saleOrder/return/update')
export const apiSaleOrderGetAllBySaleOrderId = get<ReturnableLines, { saleOrderId: string }>(
  '/saleOrder/getAllBySaleOrderId',
)
