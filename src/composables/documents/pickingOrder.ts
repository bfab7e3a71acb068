/*
 * Turns an order of auxiliary materials into field and row descriptions for display, without
 * changing the order. `pickingLines` groups the material lines and totals them, and
 * `pickingOrderFields` sets a ready-made material field between the delivery and the note. Every
 * label for a coded value goes through the `dictionary` function that the caller passes in. Money
 * appears only where `seesPrices` allows it.
 */
import type { DictItem } from '@/api/dictionary'
import type { PickingOrder, PickingOrderMaterial } from '@/api/pickingOrder'
import { formatDate } from '@/core/date'
import type { InfoRow } from '@/core/kit'
import type { DocField, DocFields, FieldContext } from '../forms/docFields'
import {
  groupByCategory,
  labelIn,
  PURCHASE_METHODS,
  quantityOf,
  seesPrices,
  totalOf,
  warningOf,
  yuan,
} from '../materials/materialLines'
import { FROM_STORE, needsSupplier } from '../materials/orderLines'
import { deliveryFields, noteFields } from './delivery'

/**
 * Name of the dictionary that `lineState` looks up before it falls back to `USUAL_STATES`.
 */
const LINE_STATES = 'root_erp_picking_order_material_status'

/** Where the company names none. */
const USUAL_STATES: DictItem[] = [
  { value: '300', label: '部分出库' },
  { value: '301', label: '全部出库' },
  { value: '400', label: '部分签收' },
  { value: '401', label: '全部签收' },
]

/**
 * The names that this code passes to `dictionary`: the first is read by `lineState`, the second by
 * `progressRows` and `pickingLines`.
 */
export const PICKING_DICTIONARIES = [LINE_STATES, PURCHASE_METHODS]

/** How far the delivery of a line has got. */
export function lineState({ status }: PickingOrderMaterial, dictionary: FieldContext['dictionary']) {
  // The two lists are never merged. A dictionary with a single entry replaces all four usual
  // states, so a status such as '401' is then looked up in that one entry alone.
  const known = dictionary(LINE_STATES)
  return labelIn(known.length ? known : USUAL_STATES, status)
}

/** How a line is bought, and how much of it has come and gone back. */
export const progressRows = (line: PickingOrderMaterial, dictionary: FieldContext['dictionary']): InfoRow[] => [
  { label: '采购方式', value: labelIn(dictionary(PURCHASE_METHODS), line.purchaseMethods ?? FROM_STORE) },
  { label: '下料数量', value: quantityOf(line.quantity, line.unit), half: true },
  { label: '实际下料', value: quantityOf(line.actualCuttingQuantity, line.unit), half: true },
  { label: '签收数量', value: quantityOf(line.signedQuantity, line.unit), half: true },
  { label: '退料数量', value: quantityOf(line.returnQuantity ?? line.returnedQuantity, line.unit), half: true },
  { label: '材料说明', value: line.remark, when: line.remark },
  { label: '供应商', value: line.supplierName, when: needsSupplier(line) },
]

/** The materials of such orders by category, as `material-lines` draws them. */
export function pickingLines(
  lines: PickingOrderMaterial[] = [],
  { dictionary }: Pick<FieldContext, 'dictionary'>,
  showsSigned = false,
) {
  // Asked once for each call, so that the total, the group amounts and the line amounts are all
  // shown or all left out together.
  const showsPrices = seesPrices()
  // Serves the whole order and each category alike. Without the right to prices it gives undefined
  // rather than 0, which keeps a hidden sum apart from a sum of nothing.
  const amountOf = (members: PickingOrderMaterial[]) =>
    showsPrices ? totalOf(members.map(({ settlementPrice }) => settlementPrice)) : undefined
  // Lines left out by the caller count as an empty list. The signed quantity is a row of its own
  // only when `showsSigned` is set, while the delivery state is worked out for each line
  // regardless.
  return {
    title: '下料明细',
    amount: amountOf(lines),
    groups: groupByCategory(lines).map((group) => ({
      name: group.name,
      amount: amountOf(group.lines),
      lines: group.lines.map((line) => ({
        id: line.id,
        name: line.materialName,
        cover: line.coverImage ?? '',
        warning: warningOf(line),
        rows: [
          { label: '下料数量', value: quantityOf(line.quantity, line.unit) },
          { label: '采购方式', value: labelIn(dictionary(PURCHASE_METHODS), line.purchaseMethods) },
          { label: '供应商', value: line.supplierName, when: needsSupplier(line) },
          { label: '已签收数量', value: quantityOf(line.signedQuantity, line.unit), when: showsSigned },
        ],
        amount: showsPrices ? yuan(line.settlementPrice) : undefined,
        state: lineState(line, dictionary),
      })),
    })),
  }
}

/** A site's order of auxiliary materials, to be read; its materials are drawn by `materials`. */
export const pickingOrderFields = (
  order: PickingOrder & { regionName?: string },
  materials: DocField<object>,
): DocFields<PickingOrder> => [
  {
    is: 'group',
    label: '基本信息',
    fields: [
      { is: 'line', label: '领料单号', value: order.pickingOrderNo },
      { is: 'line', label: '下料人', value: order.materialCuttingPersonnel },
      { is: 'line', label: '下料时间', value: formatDate(order.materialCuttingTime, 'yyyy-MM-dd HH:mm:ss') },
      { is: 'line', label: '订单是否关联库存', value: order.checkInventory ? '是' : '否' },
      { is: 'line', label: '项目经理直接采购', value: order.initiateProcurement ? '是' : '否' },
    ],
  },
  deliveryFields({ ...order, address: [order.regionName, order.receiverAddress].filter(Boolean).join(' ') }),
  materials,
  noteFields('订单备注', order.remark, order.attachments),
]
