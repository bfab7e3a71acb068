import type { PageResult } from '@/core/rest'
import type { ProcessStartInfo } from './approval'
import { get, post, read } from './define'
import type { UploadedFile } from './file'
import type { Material, OrderedMaterial, OrderProgress } from './material'
import type { MaterialReturn, NewReturn, ReturnableLines, ReturnQuery, ReturnUpdate } from './materialReturn'
import type { MaterialSignFor, UnsignedMaterials } from './materialSigning'

/** A material on a site's order of auxiliary materials. */
export interface PickingOrderMaterial extends OrderedMaterial {
  no?: string
  quantity?: number
  /** From whom it is usually bought, and at which price. */
  costPrice?: number
  defaultSupplierId?: string
  defaultSupplierName?: string
  /** What the line costs in all: as it was ordered, and as it came. */
  settlementPrice?: number
  actualSettlementPrice?: number
  /** What of that has gone back. */
  returnedSettlementPrice?: number
  actualCuttingQuantity?: number
  signedQuantity?: number
  /** Spelt one way in orders, another in lists of materials. */
  returnQuantity?: number
  returnedQuantity?: number
  /** How far its delivery has got. */
  status?: number | string
  /** "DISABLED" when it is no longer on offer. */
  materialStatus?: string
  materialStatusName?: string
}

/** Auxiliary materials that a site has ordered. */
export interface PickingOrder extends OrderProgress {
  id: string
  pickingOrderNo?: string
  projectId?: string
  projectName?: string
  customerId?: string
  status?: number | string
  /** Who ordered, and when. */
  materialCuttingPersonnel?: string
  materialCuttingTime?: number
  checkInventory?: boolean
  initiateProcurement?: boolean
  expectedDeliveryTime?: number
  receiver?: string
  receiverTel?: string
  receiverRegion?: string
  receiverAddress?: string
  remark?: string
  attachments?: UploadedFile[]
  /** How much of it its suppliers have taken back. */
  supplierReturnedStatus?: string
  /** In words: how its materials come, and of which categories they are. */
  deliveryMethod?: string
  materialCategory?: string
  settlementPrice?: number
  actualSettlementPrice?: number
  returnedSettlementPrice?: number
  pickingOrderMaterials?: PickingOrderMaterial[]
  pickingOrderReturns?: { id: string; orderNo?: string; status?: string; creator?: string; createTime?: number }[]
}

/** An order as a site writes it. One without an id is new, and so are lines with an empty one. */
export interface PickingOrderForm extends Pick<
  PickingOrder,
  | 'receiver'
  | 'receiverTel'
  | 'receiverRegion'
  | 'receiverAddress'
  | 'expectedDeliveryTime'
  | 'remark'
  | 'attachments'
  | 'signForattachmentList'
> {
  id?: string
  projectId: string
  pickingOrderMaterials: PickingOrderMaterial[]
  /** Its materials come from the site's cart. */
  pickingCart: boolean
}

/** What lists of orders, and of their materials, can be narrowed by. */
export interface PickingOrderQuery {
  pageNo: number
  pageSize: number
  orderDescs?: { col: string; desc: boolean }[]
  materialCategoryList?: string[]
  projectId?: string
  searchKeyWord?: string
  status?: string | null
  statusList?: string[]
  pickingOrderStatusList?: string[]
  /** Only those that have been sent, in part at least. */
  signFor?: true
  purchaseMethods?: string
  supplierId?: string
  supplierReturnedStatus?: string | null
  materialCuttingTimeStart?: number | null
  materialCuttingTimeEnd?: number | null
  tableType?: string
}

/** What a site's orders come to, beside what was meant for them. */
export interface PricePreviewResult {
  materialPricePreviewList?: CategoryCost[]
  materialList?: { materialId: string; previewPrice?: number }[]
  /** Of the materials that were asked about. */
  totalAmount?: number
}

export interface CategoryCost {
  materialCategory?: string
  materialCategoryId?: string
  budget?: number
  alreadyPlacedAmount?: number
  returnedAmount?: number
  uncutAmount?: number
  excess?: number
  /** Of the materials that were asked about. */
  subtotal?: number
}

/** What may be spent, what has been, and what is beyond it. */
export interface WorkTypeCost {
  settleAmount?: number
  payAmount?: number
  overPayAmount?: number
}

export interface PickingOrderCostInfo extends WorkTypeCost {
  /** "control_price" when each work type has its own limit. */
  personalizedConstruction?: string
  /** By the names of the work types: those that were asked about, and the others. */
  currentMap?: Record<string, WorkTypeCost>
  otherMap?: Record<string, WorkTypeCost>
}

interface CostQuery {
  customerId: string
  /** 4 stands for auxiliary materials. */
  reqfundType: '4' | 4 | '' | null
  /** Sums up one work type, … */
  workType?: string | null
  /** … or tells those of the set from the others. */
  workTypeSet?: string[]
  isSummary?: false
  /** The sums are those of all work types, whichever the set names. */
  summaryAllType?: true
}

export const apiReqfundPickingOrderCostInfo = read<PickingOrderCostInfo, CostQuery>('/reqfund/pickingOrderCostInfo', {
  toast: false,
})

/** A material that waits in a site's cart. */
export interface PickingCartItem {
  materialCO: Material
  quantity?: number
  supplierId?: string
  supplierName?: string
  purchaseMethods?: string
}

interface CartPlace {
  projectId: string
  materialId: string
}

export const apiPickingCartGetByProjectId = get<PickingCartItem[], { projectId: string; searchKeyWord: '' }>(
  '/picking/cart/getByProjectId',
)
/** Puts in one of it. */
export const apiPickingCartAddByProjectId = post<unknown, CartPlace>('/picking/cart/addByProjectId')
export const apiPickingCartUpdateByProjectId = post<unknown, CartPlace & { quantity: number; supplierId?: string }>(
  '/picking/cart/updateByProjectId',
)
export const apiPickingCartDeleteByProjectId = post<unknown, CartPlace>('/picking/cart/deleteByProjectId')

export const apiPickingOrderPage = read<PageResult<PickingOrder>, PickingOrderQuery>('/picking/order/page')
export const apiPickingOrderInfo = get<PickingOrder, { id: string }>('/picking/order/info')
/** Answers the order's id. */
export const apiPickingOrderSave = post<string, PickingOrderForm>('/picking/order/save')
export const apiPickingOrderUpdate = post<unknown, PickingOrderForm & { id: string }>('/picking/order/update')
/** Whether a saved order goes beyond what was meant for the site. */
export const apiPickingOrderCheckexcess = read<boolean, { id: string }>('/picking/order/checkexcess')
/** Places a saved order, or sends it to its approvers. */
export const apiPickingOrderProcessstart = post<unknown, { id: string; processStartInfo: ProcessStartInfo | null }>(
  '/picking/order/processstart',
)
export const apiPickingOrderCancel = post<unknown, { id: string }>('/picking/order/cancel')
export const apiPickingOrderDelete = post<unknown, { id: string }>('/picking/order/delete')
export const apiPickingOrderMaterialPage = read<PageResult<PickingOrderMaterial>, PickingOrderQuery>(
  '/picking/order/material/page',
)
export const apiPickingOrderMaterialPricePreview = read<
  PricePreviewResult,
  {
    projectId?: string
    materialPricePreviewList: Partial<PickingOrderMaterial>[]
    /** All that a site has ordered, or an order that is being changed: what it says now counts, not what it said before. */
    pickingOrderMaterialPricePreviewType?: 'PROJECT_PRICE_SHOW' | 'THIS_ADD_PRICE_PREVIEW'
    /** Names that order. */
    pickingOrderId?: string
  }
>('/picking/order/material/pricePreview')

export const apiPickingOrderMaterialGetPickingOrderUnsignedMaterials = get<
  UnsignedMaterials,
  { pickingOrderId: string }
>('/picking/order/material/getPickingOrderUnsignedMaterials')
export const apiPickingOrderMaterialSignFor = post<unknown, MaterialSignFor>('/picking/order/material/signFor')

export const apiPickingOrderReturnPage = read<PageResult<MaterialReturn>, ReturnQuery>('/picking/order/return/page')
export const apiPickingOrderReturnCancel = post<unknown, { id: string }>('/picking/order/return/cancel')
export const apiPickingOrderReturnSave = post<string, NewReturn>('/picking/order/return/save')
export const apiPickingOrderReturnInfo = get<MaterialReturn, { id: string }>('/picking/order/return/info')
export const apiPickingOrderReturnUpdate = post<unknown, ReturnUpdate>('/picking/order/return/update')
export const apiPickingOrderMaterialGetAllByPickingOrderId = get<ReturnableLines, { pickingOrderId: string }>(
  '/picking/order/material/getAllByPickingOrderId',
)
