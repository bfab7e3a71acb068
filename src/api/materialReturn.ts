import type { ProcessStartInfo } from './approval'
import type { UploadedFile } from './file'

/** How returned materials travel. */
export const RETURN_METHOD_LABELS = {
  RETURN_TO_WAREHOUSE: '退回仓库',
  RETURN_TO_SUPPLIER: '退回供应商',
}
export type ReturnMethod = keyof typeof RETURN_METHOD_LABELS

/** A material that goes back, named by the line of the order on which it came. */
export interface ReturnedMaterial {
  orderMaterialId: string
  quantity?: number
  price?: number
  /** What all of it comes to. */
  settlementPrice?: number
  materialName?: string
  materialCategory?: string
  remark?: string
  coverImage?: string
  /** "DISABLED" when it is no longer on offer. */
  materialStatus?: string
  materialStatusName?: string
}

/** Materials that go back: of a site's order, or of a customer's. */
export interface MaterialReturn {
  id: string
  orderNo?: string
  creator?: string
  createTime?: number
  /** "REFUND_IN_PROGRESS" until it has been decided. */
  status?: string
  /** How much goes back in all, and what it comes to. */
  quantity?: number
  settlementPrice?: number
  projectId?: string
  projectName?: string
  customerId?: string
  customerName?: string
  customerTel?: string
  pickingOrderId?: string
  pickingOrderNo?: string
  saleOrderId?: string
  saleOrderNo?: string
  returnMethod?: ReturnMethod
  supplierId?: string
  attachments?: UploadedFile[]
  remark?: string
  pickingOrderReturnMaterials?: ReturnedMaterial[]
  saleOrderReturnMaterials?: ReturnedMaterial[]
}

/** A line of an order, or of a delivery on it, from which something may go back. */
export interface ReturnableLine extends Omit<ReturnedMaterial, 'orderMaterialId'> {
  id: string
  supplierId?: string
  purchaseMethods?: string
  materialQty?: number
  deliverQuantity?: number
  /** How much of it has been signed for; of what suppliers bring, `receivedQuantity`. */
  signedQuantity?: number
  receivedQuantity?: number
  unitPrice?: number
  /** What may still go back. */
  refundableQuantity?: number
}

/** Either the order's own lines, or those of its deliveries. */
export interface ReturnableLines {
  pickingOrderMaterials?: ReturnableLine[]
  saleOrderItemList?: ReturnableLine[]
  outboundOrderMaterials?: ReturnableLine[]
  purchaseOrderDeliverMaterials?: ReturnableLine[]
  warehouseDirectMaterialReturnList?: ReturnableLine[]
}

/** The lines of an order with one thing said of each. */
export interface LineLists<Line> {
  /** The order's own lines. Only where there are none, there are lines of its deliveries. */
  detailList: Line[]
  outboundOrderMaterials: Line[]
  purchaseOrderDeliverMaterials: Line[]
  warehouseDirectMaterialReturnList: Line[]
}

/** A line with what is to go back of it now. */
export type ReturnChoice = ReturnableLine & { editQuantity: number }

/** How much of which lines the user has chosen to return; those of which nothing goes back are among them. */
export type ReturnDetailResult = LineLists<ReturnChoice>

type ReturnEntry = Pick<ReturnedMaterial, 'orderMaterialId' | 'materialName' | 'quantity'>

interface ReturnForm {
  remark?: string
  attachmentList?: UploadedFile[]
  materialReturnList: ReturnEntry[]
  outboundMaterialReturnList: ReturnEntry[]
  purchaseOrderDeliverMaterialReturnList: ReturnEntry[]
  warehouseDirectMaterialReturnList: ReturnEntry[]
}

export interface ReturnUpdate extends ReturnForm {
  id: string
}

/** Names the order from which materials go back. */
export interface NewReturn extends ReturnForm {
  pickingOrderId?: string
  saleOrderId?: string
  returnMethod?: ReturnMethod
  processStartInfo: ProcessStartInfo | null
}

/** The returns of a site's orders, or of a customer's; each kind spells the words that it searches for its own way. */
export interface ReturnQuery {
  projectId?: string
  customerId?: string
  searchKeyWord?: string
  searchKeyword?: string
  status?: string | null
  createTimeStart?: number | null
  createTimeEnd?: number | null
  pageNo: number
  pageSize: number
}
