import type { UploadedFile } from './file'

/** A line of an order, or of a delivery on it, of which something waits to be signed for. */
export interface UnsignedLine {
  id: string
  materialName?: string
  purchaseMethods?: string
  /** How much was ordered: by a customer as `materialQty`, unless a delivery tells it. */
  quantity?: number
  materialQty?: number
  /** How much of it has left the store, or the supplier. */
  outboundQuantity?: number
  deliverQuantity?: number
  /** How much has been signed for; of what suppliers bring, `receivedQuantity`. */
  signedQuantity?: number
  receivedQuantity?: number
  /** How much will not come any more. */
  cancelQuantity?: number
}

/** Either the order's own lines, or those of its deliveries. */
export interface UnsignedMaterials {
  pickingOrderMaterials?: UnsignedLine[]
  saleOrderMaterials?: UnsignedLine[]
  outboundOrderMaterials?: UnsignedLine[]
  purchaseOrderDeliverMaterials?: UnsignedLine[]
  warehouseDirectMaterialReturnList?: UnsignedLine[]
}

interface SignedLine {
  id: string
  materialName?: string
  signForQuantity: number
}

/** What has arrived of an order. */
export interface MaterialSignFor {
  pickingOrderId?: string
  saleOrderId?: string
  materialSignForList: SignedLine[]
  outboundOrderMaterials: SignedLine[]
  purchaseOrderDeliverMaterials: SignedLine[]
  warehouseDirectMaterialReturnList: SignedLine[]
  attachmentList: UploadedFile[]
}
