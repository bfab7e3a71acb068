/*
 * Calculates, checks, sends and displays a purchase order whose quantities and prices may still be
 * text from an input. `purchaseChecks` has to pass before `purchaseToSend` is used, because the
 * latter converts with `Number`, which makes 0 of an empty text and NaN of a missing value.
 * Amounts are multiplied and added through the money helpers.
 */
import type { PurchaseOrder, PurchaseOrderMaterial } from '@/api/purchaseOrder'
import { formatDate } from '@/core/date'
import { addAmounts, amountOf } from '@/core/money'
import type { DocField, DocFields } from '../forms/docFields'
import type { Check } from '../forms/useSubmit'
import { deliveryFields, noteFields } from './delivery'

type Line = Pick<PurchaseOrderMaterial, 'quantity' | 'purchaseUnitPrice'>

/**
 * Multiplies in the money type and becomes a plain number only at the end: 12.5 at a price of 3
 * gives 37.5.
 */
export const subtotalOf = ({ quantity, purchaseUnitPrice }: Line) =>
  amountOf(quantity).times(amountOf(purchaseUnitPrice)).toNumber()

/**
 * An order without lines is totalled as an empty list.
 */
export const purchaseTotal = (lines: Line[] = []) => addAmounts(lines.map(subtotalOf))

/** A 0 that was typed is meant, one that was stored is missing. */
const isFilled = (value?: number | string) =>
  typeof value === 'string' ? value.trim() !== '' && Number(value) >= 0 : !!value

/**
 * Each check pairs a condition with the message for its failure, quantities before prices. The
 * text '0' passes, whereas the number 0, a blank text and a missing value fail. An order without
 * lines passes both, as `every` holds for an empty list.
 */
export const purchaseChecks = ({ purchaseOrderMaterials: lines = [] }: PurchaseOrder): Check[] => [
  [lines.every(({ quantity }) => isFilled(quantity)), '请填写采购数量'],
  [lines.every(({ purchaseUnitPrice }) => isFilled(purchaseUnitPrice)), '请填写采购单价'],
]

/** The order as the server takes it, with the approver's quantities and prices. */
export const purchaseToSend = (order: PurchaseOrder) => ({
  operateType: 1,
  id: order.id,
  receiverMode: order.receiverMode,
  warehouseId: order.warehouseId,
  receiver: order.receiver,
  receiverTel: order.receiverTel,
  receiverAddress: order.receiverAddress,
  receiverRegion: order.receiverRegion,
  expectedDeliveryTime: order.expectedDeliveryTime,
  remark: order.remark,
  attachments: order.attachments,
  purchaseOrderMaterials: (order.purchaseOrderMaterials ?? []).map((line) => ({
    id: line.id,
    materialId: line.materialId,
    quantity: Number(line.quantity),
    purchaseUnitPrice: Number(line.purchaseUnitPrice),
    remark: line.remark,
    materialName: line.materialName,
    coverImage: line.coverImage,
    brand: line.brand,
    model: line.model,
    spec: line.spec,
    unit: line.unit,
    no: line.no,
    orderType: line.orderType,
    orderId: line.orderId,
  })),
})

/** What suppliers are asked for; its materials are drawn by `materials`. */
export const purchaseFields = (order: PurchaseOrder, materials: DocField<object>): DocFields<PurchaseOrder> => [
  {
    is: 'group',
    label: '基本信息',
    fields: [
      { is: 'line', label: '采购单号', value: order.purchaseOrderNo },
      { is: 'line', label: '采购人', value: order.purchasePersonnel },
      { is: 'line', label: '采购时间', value: formatDate(order.purchaseTime, 'yyyy-MM-dd HH:mm:ss') },
    ],
  },
  materials,
  deliveryFields({ ...order, address: (order.receiverRegionText ?? '') + (order.receiverAddress ?? '') }),
  noteFields('其他', order.remark, order.attachments),
]
