import type { PageResult } from '@/core/rest'
import type { ProcessStartInfo } from './approval'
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

/** A purchase for a site's order, as the page that asks suppliers for it writes it. */
export interface PurchaseOrderForm {
  pickingOrderId: string
  operateType: 1
  receiverMode: 1
  receiver?: string
  receiverTel?: string
  expectedDeliveryTime?: number
  /** The code of the region and the detailed address, each under two names. */
  region?: string
  receiverRegion?: string
  address?: string
  receiverAddress?: string
  remark?: string
  attachments?: UploadedFile[]
  purchaseOrderMaterials: (Omit<PurchaseOrderMaterial, 'id'> & { id: null })[]
  processStartInfo?: ProcessStartInfo
}

export const apiPurchaseOrderSave = post<{ id: string }, PurchaseOrderForm>('/purchase/order/save', { toast: false })

/** What one supplier is asked for. */
export interface PurchaseOrderSub {
  id: string
  purchaseOrderSubNo?: string
  /** The name of a `PurchaseOrderStatusEnum` entry. */
  status?: string
  createTime?: number
  supplierName?: string
  purchaseQuantity?: number
  purchasePrice?: number
}

export const apiPurchaseOrderSubGetByPurchaseOrderId = get<PurchaseOrderSub[], string>(
  '/purchaseOrderSub/getByPurchaseOrderId',
  {
    wrap: 'purchaseOrderId',
  },
)
export const apiPurchaseOrderSubGetByPickingOrderId = get<PurchaseOrderSub[], string>(
  '/purchaseOrderSub/getByPickingOrderId',
  {
    wrap: 'pickingOrderId',
  },
)
export const apiPurchaseOrderSubGetBySaleOrderId = get<PurchaseOrderSub[], string>(
  '/purchaseOrderSub/getBySaleOrderId',
  {
    wrap: 'saleOrderId',
  },
)
