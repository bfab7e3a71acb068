/*
 * Turns a picking order into a draft that can be edited, and the draft into the form that is sent
 * as a purchase. draftOf copies the delivery details and prepares each material with a supplier
 * and a price; toPurchase later takes whatever the draft then holds, so edits are made on the
 * draft and not on the order.
 */
import type { ProcessStartInfo } from '@/api/approval'
import type { UploadedFile } from '@/api/file'
import type { PickingOrder, PickingOrderMaterial } from '@/api/pickingOrder'
import type { PurchaseOrderForm } from '@/api/purchaseOrder'
import type { DeliveryForm } from '@/composables/documents/delivery'

/** A material of the site's order, as it is bought. */
export interface PurchaseLine extends PickingOrderMaterial {
  /**
   * Missing or 0 in the order becomes 1 in the draft.
   */
  quantity: number
  /**
   * Starts as the order's costPrice; text is allowed too and goes into the form unconverted.
   */
  purchaseUnitPrice?: number | string
}

export interface PurchaseDraft extends DeliveryForm {
  remark?: string
  attachments: UploadedFile[]
  lines: PurchaseLine[]
}

/** Each material is first meant to come from its usual supplier, at its usual price. */
const asLine = (line: PickingOrderMaterial): PurchaseLine => ({
  ...line,
  quantity: line.quantity || 1,
  purchaseUnitPrice: line.costPrice,
  supplierId: line.defaultSupplierId,
  supplierName: line.defaultSupplierName,
})

export const draftOf = (order: PickingOrder, regionName: string): PurchaseDraft => ({
  receiver: order.receiver,
  receiverTel: order.receiverTel,
  receiverRegion: order.receiverRegion,
  regionName,
  receiverAddress: order.receiverAddress,
  expectedDeliveryTime: order.expectedDeliveryTime,
  remark: order.remark,
  attachments: [],
  lines: (order.pickingOrderMaterials ?? []).map(asLine),
})

/**
 * The line's own id serves as materialId only when it has none, and the id sent is null in either
 * case.
 */
const toMaterial = (line: PurchaseLine): PurchaseOrderForm['purchaseOrderMaterials'][number] => ({
  id: null,
  materialId: line.materialId || line.id,
  quantity: line.quantity,
  purchaseUnitPrice: line.purchaseUnitPrice,
  remark: line.remark,
  materialName: line.materialName,
  coverImage: line.coverImage,
  brand: line.brand,
  model: line.model,
  spec: line.spec,
  unit: line.unit,
  no: line.no,
  supplierId: line.supplierId,
})

/**
 * Region and address are each sent under two names with the same value. The draft's regionName is
 * left out.
 */
export const toPurchase = (
  pickingOrderId: string,
  { receiverRegion, receiverAddress, ...draft }: PurchaseDraft,
  processStartInfo?: ProcessStartInfo,
): PurchaseOrderForm => ({
  pickingOrderId,
  operateType: 1,
  receiverMode: 1,
  receiver: draft.receiver,
  receiverTel: draft.receiverTel,
  expectedDeliveryTime: draft.expectedDeliveryTime,
  region: receiverRegion,
  receiverRegion,
  address: receiverAddress,
  receiverAddress,
  remark: draft.remark,
  attachments: draft.attachments,
  purchaseOrderMaterials: draft.lines.map(toMaterial),
  processStartInfo,
})
