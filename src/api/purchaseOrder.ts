import type { PageResult } from '@/core/rest'
import { get, post } from './define'
import type { UploadedFile } from './file'
import type { OrderedMaterial } from './material'

/** A material that a supplier is asked for. While it is typed, a number is text. */
export interface PurchaseOrderMaterial extends OrderedMaterial {
  no?: string
  quantity?: number | string
  purchaseUnitPrice?: number | string
  /** The line's stored amount. */
  purchasePrice?: number
  /** The order for which it is bought. */
  orderType?: string
  orderId?: string
  materialStatus?: string
  materialStatusName?: string
}

export interface PurchaseOrder {
  id: string
  purchaseOrderNo?: string
  purchasePersonnel?: string
  purchaseTime?: number
  expectedDeliveryTime?: number
  receiverMode?: string
  warehouseId?: string
  receiver?: string
  receiverTel?: string
  receiverRegion?: string
  receiverRegionText?: string
  receiverAddress?: string
  remark?: string
  attachments?: UploadedFile[]
  purchaseOrderMaterials?: PurchaseOrderMaterial[]
}

export interface Supplier {
  id: string
  supplierName: string
  contactPersonName?: string
  supplierTel?: string
  /** 1 while materials can be ordered there. */
  status?: number
}

export const apiSupplierPage = get<PageResult<Supplier>, { pageNo: number; pageSize: number; status: number }>(
  '/supplier/page',
)
export const apiPurchaseOrderInfo = get<PurchaseOrder, { id: string }>('/purchase/order/info')
export const apiPurchaseOrderSave = post('/purchase/order/save')
export const apiPurchaseOrderSubGetByPurchaseOrderId = get<unknown, string>('/purchaseOrderSub/getByPurchaseOrderId', {
  wrap: 'purchaseOrderId',
})
export const apiPurchaseOrderSubGetByPickingOrderId = get<unknown, string>('/purchaseOrderSub/getByPickingOrderId', {
  wrap: 'pickingOrderId',
})
export const apiPurchaseOrderSubGetBySaleOrderId = get<unknown, string>('/purchaseOrderSub/getBySaleOrderId', {
  wrap: 'saleOrderId',
})
