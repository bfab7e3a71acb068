import type { PageResult } from '@/core/rest'
import type { ProcessStartInfo } from './approval'
import { act, get, post, read } from './define'
import type { UploadedFile } from './file'
import type { OrderedMaterial, OrderProgress } from './material'
import type { MaterialReturn, NewReturn, ReturnableLines, ReturnQuery, ReturnUpdate } from './materialReturn'
import type { MaterialSignFor, UnsignedMaterials } from './materialSigning'

/** A material on a customer's order of main materials. */
export interface SaleOrderMaterial extends OrderedMaterial {
  /** The entry of the owner's selection that the line orders. */
  customerMaterialId?: string
  materialNo?: string
  catalogNamePath?: string
  type?: string
  creator?: string
  updater?: string
  salesPrice?: number
  /** How much is ordered. */
  materialQty?: number
  /** From whom it is bought unless somebody chooses otherwise. */
  defaultSupplierId?: string
  defaultSupplierName?: string
  /** How much the cost control allows, and how much the order goes beyond it. */
  costSchemeQuantity?: number
  excessQuantity?: number
  /** The same as `materialQty`, on an order that is only read. */
  quantity?: number
  actualCuttingQuantity?: number
  actualSupplementaryOrderQuantity?: number
  signedQuantity?: number
  returnedQuantity?: number
  /** 0 when it is no longer on offer. */
  materialStatus?: number | string
  materialStatusDesc?: string
}

/** Main materials that were ordered for a customer. */
export interface SaleOrder extends OrderProgress {
  id: string
  orderNo?: string
  /** "SUPPLEMENTARY_ORDER" when it completes an earlier one, the original. */
  orderType?: string
  originalOrderId?: string
  createSource?: string
  projectId?: string
  projectName?: string
  customerId?: string
  customerName?: string
  customerTel?: string
  status?: number | string
  statusDesc?: string
  /** Who has written it, and who has placed it. */
  creator?: string
  createTime?: number
  orderCreator?: string
  orderTime?: number
  expectedDeliveryTime?: number
  saleOrderDelivery?: {
    id?: string
    receiver?: string
    receiverTel?: string
    region?: string
    regionText?: string
    address?: string
  }
  remark?: string
  attachmentList?: UploadedFile[]
  saleOrderMaterialList?: SaleOrderMaterial[]
  /** A code of `SupplierReturnedStatusEnum`. */
  supplierReturnedStatus?: string
  checkInventory?: boolean
  supplementaryOrders?: { orderNo?: string; statusDesc?: string; creator?: string; createTime?: number }[]
  saleOrderReturnList?: { id: string; orderNo?: string; status?: string; creator?: string; createTime?: number }[]
}

/** What a new order says, or a saved one from now on. */
export interface SaleOrderForm extends Pick<
  SaleOrder,
  'saleOrderDelivery' | 'remark' | 'attachmentList' | 'createSource' | 'orderType' | 'originalOrderId'
> {
  customerId?: string
  expectedDeliveryTime?: number | ''
  /** On a new order their ids, and that of the delivery, count for nothing. */
  saleOrderMaterialList: Partial<SaleOrderMaterial>[]
}

/** Without an approval the order is placed at once. */
interface Placing {
  processStartInfo: ProcessStartInfo | null
}

export interface SaleOrderQuery {
  pageNo: number
  pageSize: number
  searchKeyword?: string
  customerId?: string
  orderTimeStart?: number | null
  orderTimeEnd?: number | null
  status?: number | string | null
  supplierReturnedStatus?: string | null
  /** Only what is being delivered. */
  signFor?: true
  statusList?: string[]
  purchaseMethods?: string
  supplierId?: string
  tableType?: string
}

/** How far so much of a material would go beyond the cost control. */
export interface ExcessCheckResult {
  materialId: string
  materialName?: string
  categoryName?: string
  /** How much was asked about. */
  materialQty?: number
  excessQuantity?: number
  excessAmount?: number
  costSchemeQuantity?: number
  orderedQuantity?: number
  returnQuantity?: number
}

export interface ExcessQuery {
  customerId?: string
  materialIdList: { materialId?: string; materialQty?: number }[]
  /** Asks about what would be ordered now, or about what has been. */
  saleOrderCheckExcessTypeEnum: 'THIS_ADD_CHECK_EXCESS_TYPE_ENUM' | 'SALE_ORDER_CHECK_EXCESS_TYPE_ENUM'
}

/** What a customer's orders of one category come to, beside what the cost control allows. */
export interface SaleOrderCategorySummary {
  categoryName?: string
  totalAmount?: number
  totalCount?: number
  /** Ordered beyond it; 0 or less when within. */
  overAmount?: number
  overCount?: number
  remark?: string
}

/** A material of a customer's selection, as it can be ordered. */
export interface CustomerMaterialOrderItem extends OrderedMaterial {
  /** The room for which it was selected. */
  space?: string
  materialQty?: number
  /** What one costs for the cost control, and how many that allows. */
  costPrice?: number
  costMaterialQty?: number
  returnedQuantity?: number
  excessQuantity?: number
  /** The order on which it stands, if any. */
  orderId?: string
  projectId?: string
  orderStatus?: number | string
  orderStatusDesc?: string
  materialStatus?: string
  availableInventory?: number
  defaultSupplierId?: string
  defaultSupplierName?: string
}

interface OrderableQuery {
  searchKeyword: string
  pageNo: number
  pageSize: number
  orderDescs: []
  customerId: string
  space: ''
  materialCategory: ''
  brand: ''
}

export const apiCustomerMaterialOrderPage = read<PageResult<CustomerMaterialOrderItem>, OrderableQuery>(
  '/customerMaterial/order/page',
)
export const apiCustomerMaterialOrderUpdate = post<unknown, { id: string; materialQty: number }>(
  '/customerMaterial/order/update',
)
export const apiCustomerMaterialOrderUpdateRemark = post<unknown, { id: string; remark: string }>(
  '/customerMaterial/order/updateRemark',
)

export const apiSaleOrderPage = read<PageResult<SaleOrder>, SaleOrderQuery>('/saleOrder/page')
export const apiSaleOrderDetail = get<SaleOrder, { id: string }>('/saleOrder/detail')
export const apiSaleOrderOrderPriceSum = get<number, { id: string }>('/saleOrder/orderPriceSum')
/** Answers the new order's id. */
export const apiSaleOrderCreatePlaceOrder = post<string, SaleOrderForm & Placing>('/saleOrder/createPlaceOrder')
export const apiSaleOrderCreate = post<unknown, SaleOrderForm>('/saleOrder/create')
export const apiSaleOrderUpdate = post<unknown, SaleOrderForm & { id: string }>('/saleOrder/update')
export const apiSaleOrderPlaceOrder = post<unknown, { id: string } & Placing>('/saleOrder/placeOrder')
export const apiSaleOrderCancel = post<unknown, { id: string; remark: string }>('/saleOrder/cancel')
export const apiSaleOrderDelete = post<unknown, { id: string }>('/saleOrder/delete')
/** The orders on which a material of the customer's selection stands. */
export const apiSaleOrderGetSaleOrderByCustomerMaterialId = get<SaleOrder[], { customerMaterialId: string }>(
  '/saleOrder/getSaleOrderByCustomerMaterialId',
)
export const apiSaleOrderGetExcess = read<ExcessCheckResult[], ExcessQuery>('/saleOrder/getExcess')
export const apiSaleOrderOrderCategorySummary = read<
  SaleOrderCategorySummary[],
  { customerId: string; pageNo: number; pageSize: number }
>('/saleOrder/order/categorySummary')
/** Tries once more to split an order into those of its suppliers. */
export const apiSplitOrderFailureReSplitSaleOrder = act<
  unknown,
  { id: string; orderType: 'SALE_ORDER' | 'PICKING_ORDER' }
>('/splitOrderFailure/reSplitSaleOrder', { fixed: { excludeYourself: true } })

export const apiSaleOrderGetSaleOrderUnsignedMaterials = get<UnsignedMaterials, { saleOrderId: string }>(
  '/saleOrder/getSaleOrderUnsignedMaterials',
)
export const apiSaleOrderSignFor = post<unknown, MaterialSignFor>('/saleOrder/signFor')

export const apiSaleOrderReturnPage = read<PageResult<MaterialReturn>, ReturnQuery>('/saleOrder/return/page')
export const apiSaleOrderReturnCancel = post<unknown, { id: string }>('/saleOrder/return/cancel')
export const apiSaleOrderReturnSave = post<string, NewReturn>('/saleOrder/return/save')
export const apiSaleOrderReturnInfo = get<MaterialReturn, { id: string }>('/saleOrder/return/info')
export const apiSaleOrderReturnUpdate = post<unknown, ReturnUpdate>('/saleOrder/return/update')
export const apiSaleOrderGetAllBySaleOrderId = get<ReturnableLines, { saleOrderId: string }>(
  '/saleOrder/getAllBySaleOrderId',
)
