/*
 * Converts a customer's order into a flat, editable bill and back, and describes how the bill is
 * shown. `toSaleBill` lifts the nested delivery to the top level, where the delivery fields can
 * reach it, and `saleBillToSend` nests it again under the names the server uses. `saleBillFields`
 * shows the bill with its supplements and returns, `supplementFields` a shorter form for
 * additional goods. Both receive the materials as a finished field and share the heading and the
 * closing group.
 */
import type { SaleOrder, SaleOrderMaterial } from '@/api/saleOrder'
import { push } from '@/core/navigation'
import type { DocField, DocFields, FieldContext } from '../forms/docFields'
import { labelIn, PURCHASE_METHODS } from '../materials/materialLines'
import { FROM_STORE } from '../materials/orderLines'
import { orderTone } from '../materials/orderStates'
import { deliveryFormFields, type DeliveryForm } from './delivery'
import { ATTACHMENTS, followUps, PURCHASE_STATES, REMARK, signedFields, supplyFields, timeOf } from './orderBill'

const TYPES = 'SaleOrderTypeEnum'
const RETURNED = 'SaleReturnStatusEnum'
const RETURN_STATES = 'SaleOrderReturnStatusEnum'

/**
 * Gathers the dictionary names this code looks up with two imported ones, for whoever needs the
 * whole set.
 */
export const SALE_BILL_DICTIONARIES = [TYPES, RETURNED, RETURN_STATES, PURCHASE_METHODS, PURCHASE_STATES]

/** A customer's order with its delivery, which it keeps apart, among its own fields. */
export type SaleBill = SaleOrder & DeliveryForm & { lines: SaleOrderMaterial[] }

/**
 * `saleBillToSend` undoes the renaming of the delivery, so a property renamed here must be renamed
 * there too. `regionName` is for display and isn't sent back.
 */
export const toSaleBill = (order: SaleOrder): SaleBill => {
  // An order without a delivery yields undefined for each of these, not an error.
  const { receiver, receiverTel, region, regionText, address } = order.saleOrderDelivery ?? {}
  // The order is spread first so that the properties below win over its own. Lines are copied,
  // which keeps edits to their quantities out of `saleOrderMaterialList`. With `??` a
  // `materialQty` of 0 stays 0, and only a missing one gives way to `quantity`; with `||` an empty
  // purchase method becomes `FROM_STORE` as well.
  return {
    ...order,
    receiver,
    receiverTel,
    receiverRegion: region,
    regionName: regionText,
    receiverAddress: address,
    attachmentList: order.attachmentList ?? [],
    lines: (order.saleOrderMaterialList ?? []).map((line) => ({
      ...line,
      quantity: line.materialQty ?? line.quantity,
      purchaseMethods: line.purchaseMethods || FROM_STORE,
    })),
  }
}

/** What a bill says besides its materials, as the server takes it. */
export const saleBillToSend = (bill: SaleBill) => ({
  customerId: bill.customerId,
  saleOrderDelivery: {
    id: bill.saleOrderDelivery?.id,
    receiver: bill.receiver,
    receiverTel: bill.receiverTel,
    region: bill.receiverRegion,
    address: bill.receiverAddress,
  },
  remark: bill.remark,
  attachmentList: bill.attachmentList,
  expectedDeliveryTime: bill.expectedDeliveryTime,
})

/** What heads such a bill, whatever can be done with it. */
const headLines = ({ orderNo, orderCreator, orderTime }: SaleOrder): DocFields<object> => [
  { is: 'line', label: '主材单号', value: orderNo },
  { is: 'line', label: '下单人', value: orderCreator },
  { is: 'line', label: '下单时间', value: timeOf(orderTime) },
]

/**
 * One constant for both forms, so a change here shows in the bill and in its supplement. The key
 * ties the files to the list that `toSaleBill` makes sure exists.
 */
const otherFields: DocField<SaleBill> = {
  is: 'group',
  label: '其他',
  fields: [REMARK, { ...ATTACHMENTS, key: 'attachmentList' }],
}

/** A customer's order of main materials with all that followed it; its materials are drawn by `materials`. */
export function saleBillFields(
  bill: SaleBill,
  materials: DocField<object>,
  { dictionary }: Pick<FieldContext, 'dictionary'>,
  isEditing: boolean,
): DocFields<SaleBill> {
  const { orderType, checkInventory, returnedStatus, supplementaryOrders, saleOrderReturnList } = bill
  // The stock link and the return status are left out during editing. Supplements are only listed,
  // while the number of a return also opens its page by `id`. The state of a return is looked up
  // in `RETURN_STATES`, not in `RETURNED`, which describes the order as a whole.
  return [
    {
      is: 'group',
      label: '基本信息',
      state: bill.statusDesc,
      tone: orderTone(bill.status),
      fields: [
        ...headLines(bill),
        { is: 'line', label: '订单类型', value: labelIn(dictionary(TYPES), orderType) },
        !isEditing && { is: 'line', label: '订单关联库存', value: checkInventory ? '是' : '否' },
        !isEditing && { is: 'line', label: '退货状态', value: labelIn(dictionary(RETURNED), returnedStatus) },
      ],
    },
    materials,
    ...supplyFields(bill, { dictionary }),
    followUps('补单信息', supplementaryOrders, ({ orderNo, statusDesc, creator, createTime }) => [
      { is: 'line', label: '补单单号', value: orderNo },
      { is: 'line', label: '补单状态', value: statusDesc },
      { is: 'line', label: '补单人', value: creator },
      { is: 'line', label: '补单时间', value: timeOf(createTime) },
    ]),
    followUps('退货信息', saleOrderReturnList, ({ id, orderNo, status, creator, createTime }) => [
      { is: 'line', label: '退货单号', value: orderNo, open: () => push('material-selection-retreat-info', { id }) },
      { is: 'line', label: '退货单状态', value: labelIn(dictionary(RETURN_STATES), status) },
      { is: 'line', label: '退货人', value: creator },
      { is: 'line', label: '退货时间', value: timeOf(createTime) },
    ]),
    deliveryFormFields(bill),
    signedFields(bill),
    otherFields,
  ]
}

/** What is ordered in addition to such a bill, which stays as it is. */
export const supplementFields = (bill: SaleBill, materials: DocField<object>): DocFields<SaleBill> => [
  { is: 'group', label: '基本信息', state: bill.statusDesc, tone: orderTone(bill.status), fields: headLines(bill) },
  materials,
  deliveryFormFields(bill),
  signedFields(bill),
  otherFields,
]
