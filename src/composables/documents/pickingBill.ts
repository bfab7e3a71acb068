/*
 * Prepares a picking order for display and editing, and turns it back into what the server takes.
 * `toPickingBill` copies the stored materials into `lines`, `pickingBillFields` lays out the order
 * with its deliveries, purchases and returns, and `toPickingForm` sends `lines` back. Changes to
 * materials must therefore be made in `lines`: those made to `pickingOrderMaterials` afterwards
 * are not sent.
 */
import type { PickingOrder, PickingOrderForm } from '@/api/pickingOrder'
import { push } from '@/core/navigation'
import type { DocField, DocFields, FieldContext } from '../forms/docFields'
import { labelIn, PURCHASE_METHODS } from '../materials/materialLines'
import { FROM_STORE } from '../materials/orderLines'
import { orderTone } from '../materials/orderStates'
import type { PickingLine } from '../materials/pickingLines'
import { deliveryFormFields, SITE_DELIVERY_GAPS, type DeliveryForm } from './delivery'
import { ATTACHMENTS, followUps, PURCHASE_STATES, REMARK, signedFields, supplyFields, timeOf } from './orderBill'

/**
 * Names of dictionaries, not states themselves: `labelIn` looks up an order's or a return's status
 * in them.
 */
const STATES = 'root_erp_picking_order_status'
const RETURNED = 'ReturnStatusEnum'
const RETURN_STATES = 'PickingOrderReturnStatusEnum'

/**
 * The dictionaries that a page showing this bill needs. `PURCHASE_STATES` is used through
 * `supplyFields`, so a new lookup there has to be added here as well.
 */
export const PICKING_BILL_DICTIONARIES = [STATES, RETURNED, RETURN_STATES, PURCHASE_METHODS, PURCHASE_STATES]

/**
 * `lines` stands beside the stored `pickingOrderMaterials`. Each line is a copy whose empty
 * purchase method has been replaced by `FROM_STORE`, so that value is also what gets sent back.
 */
export type PickingBill = PickingOrder & Pick<DeliveryForm, 'regionName'> & { lines: PickingLine[] }

/** What says nothing else comes from the store. */
export const toPickingBill = (order: Omit<PickingBill, 'lines'>): PickingBill => ({
  ...order,
  lines: (order.pickingOrderMaterials ?? []).map((line) => ({
    ...line,
    purchaseMethods: line.purchaseMethods || FROM_STORE,
  })),
})

/**
 * A flag that isn't set reads as 否, the same as false.
 */
const yesOrNo = (isSo?: boolean) => (isSo ? '是' : '否')

/** A site's order of auxiliary materials with all that followed it; its materials are drawn by `materials`. */
export function pickingBillFields(
  order: PickingBill,
  materials: DocField<object>,
  { dictionary }: Pick<FieldContext, 'dictionary'>,
  isEditing: boolean,
): DocFields<PickingBill> {
  // While editing, the three lines on stock, direct purchase and return state are left out, as
  // they are not part of what `toPickingForm` sends. The groups for deliveries, purchases, returns
  // and signed pictures vanish when they have no entries. `materials` is drawn by the caller and
  // only placed here, between the delivery and what followed the order.
  const { checkInventory, initiateProcurement, returnedStatus, pickingOrderReturns } = order
  return [
    {
      is: 'group',
      label: '基本信息',
      state: labelIn(dictionary(STATES), order.status),
      tone: orderTone(order.status),
      fields: [
        { is: 'line', label: '辅料单号', value: order.pickingOrderNo },
        { is: 'line', label: '下料人', value: order.materialCuttingPersonnel },
        { is: 'line', label: '下料时间', value: timeOf(order.materialCuttingTime) },
        !isEditing && { is: 'line', label: '订单关联库存', value: yesOrNo(checkInventory) },
        !isEditing && { is: 'line', label: '项目经理直接采购', value: yesOrNo(initiateProcurement) },
        !isEditing && { is: 'line', label: '退料状态', value: labelIn(dictionary(RETURNED), returnedStatus) },
      ],
    },
    deliveryFormFields(order, SITE_DELIVERY_GAPS),
    materials,
    ...supplyFields(order, { dictionary }),
    followUps('退料信息', pickingOrderReturns, ({ id, orderNo, status, creator, createTime }) => [
      { is: 'line', label: '退料单号', value: orderNo, open: () => push('retreat-material-detail', { id }) },
      { is: 'line', label: '退料单状态', value: labelIn(dictionary(RETURN_STATES), status) },
      { is: 'line', label: '退料人', value: creator },
      { is: 'line', label: '退料时间', value: timeOf(createTime) },
    ]),
    signedFields(order),
    { is: 'group', label: '其他', fields: [REMARK, { ...ATTACHMENTS, key: 'attachments' }] },
  ]
}

/** The order as the server takes it. */
export const toPickingForm = (order: PickingBill): PickingOrderForm & { id: string } => ({
  id: order.id,
  projectId: order.projectId ?? '',
  receiver: order.receiver,
  receiverTel: order.receiverTel,
  receiverRegion: order.receiverRegion,
  receiverAddress: order.receiverAddress,
  expectedDeliveryTime: order.expectedDeliveryTime,
  remark: order.remark,
  attachments: order.attachments,
  signForattachmentList: order.signForattachmentList,
  pickingCart: false,
  pickingOrderMaterials: order.lines.map((line) => ({
    id: line.id,
    materialId: line.materialId,
    materialCategory: line.materialCategory,
    materialCategoryId: line.materialCategoryId,
    quantity: line.quantity,
    remark: line.remark,
    materialName: line.materialName,
    coverImage: line.coverImage,
    brand: line.brand,
    model: line.model,
    spec: line.spec,
    unit: line.unit,
    no: line.no,
    purchaseMethods: line.purchaseMethods,
    supplierId: line.supplierId,
  })),
})
