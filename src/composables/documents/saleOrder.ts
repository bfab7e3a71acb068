/*
 * Prepares the goods of a customer's order for display, either plainly or against the cost
 * control, and describes the order's own fields. `lineOf` builds the rows common to both lists,
 * and each list hands in the figures to insert after the ordered quantity. In `excessiveSaleLines`
 * the permission to see quantities decides on names, limits and figures, and the kind of control
 * decides where the limits stand.
 */
import type { SaleOrder, SaleOrderCategorySummary, SaleOrderMaterial } from '@/api/saleOrder'
import { formatDate } from '@/core/date'
import type { InfoRow } from '@/core/kit'
import { push } from '@/core/navigation'
import type { DocField, DocFields, FieldContext } from '../forms/docFields'
import { seesQuantities, type CostControl } from '../materials/costLimit'
import {
  groupByCategory,
  labelIn,
  PURCHASE_METHODS,
  quantityOf,
  yuan,
  type MaterialGroup,
  type MaterialLine,
} from '../materials/materialLines'
import { noteFields } from './delivery'

/**
 * Names treated as no real category: the empty one and 其他.
 */
const UNSORTED = ['', '其他']

/** Categories without a name of their own stand last. */
export const isSorted = ({ name }: { name: string }) => !UNSORTED.includes(name)

/**
 * Exactly 0 is still within the limit, and a missing amount counts as 0.
 */
const warnAbove = (amount = 0) => (amount > 0 ? 'danger' : undefined)

/**
 * `figures` land between the ordered quantity and the purchase method. The warning depends on a
 * status of exactly 0, so a missing status gives none.
 */
const lineOf = (line: SaleOrderMaterial, dictionary: FieldContext['dictionary'], figures: InfoRow[]): MaterialLine => ({
  id: line.id,
  name: line.materialName,
  cover: line.coverImage,
  warning: line.materialStatus === 0 ? line.materialStatusDesc : undefined,
  rows: [
    { label: '下单数量', value: quantityOf(line.materialQty, line.unit), half: true },
    ...figures,
    { label: '采购方式', value: labelIn(dictionary(PURCHASE_METHODS), line.purchaseMethods) },
    { label: '供应商', value: line.supplierName, when: line.supplierName },
  ],
})

/** The goods of an order, as `material-lines` draws them. */
export function saleLines(lines: SaleOrderMaterial[] = [], { dictionary }: Pick<FieldContext, 'dictionary'>) {
  const shown = lines.map((line) =>
    lineOf(line, dictionary, [{ label: '成控数量', value: line.costSchemeQuantity, half: true }]),
  )
  // An empty order gives no group at all instead of one without lines.
  return { title: '商品信息', groups: shown.length ? [{ lines: shown }] : [] }
}

/** The limits of a category, and what was ordered beyond them. */
function limitRows({ totalAmount, totalCount, overAmount = 0, overCount = 0 }: SaleOrderCategorySummary): InfoRow[] {
  // A negative value means that some of the limit is left, which is no excess: -20 becomes 0 and
  // gets no warning.
  const [amountBeyond, countBeyond] = [Math.max(overAmount, 0), Math.max(overCount, 0)]
  // Each excess row depends on its limit, not on the excess itself. With a `totalAmount` of 0 and
  // a `totalCount` of 2 only the two count rows remain.
  return [
    { label: '成控金额', value: yuan(totalAmount), half: true, when: totalAmount },
    { label: '下单超额', value: yuan(amountBeyond), half: true, when: totalAmount, tone: warnAbove(amountBeyond) },
    { label: '成控数量', value: totalCount, half: true, when: totalCount },
    { label: '下单超额', value: countBeyond || '暂无', half: true, when: totalCount, tone: warnAbove(countBeyond) },
  ]
}

/** The same for an order that goes beyond the cost control: by category, each beside its limits. */
export function excessiveSaleLines(
  lines: SaleOrderMaterial[] = [],
  control: CostControl | null,
  { dictionary }: Pick<FieldContext, 'dictionary'>,
) {
  // Without a control there are no limits to show, but the lines are still grouped and sorted.
  const { isByCategory, isByHand, summary = [] }: Partial<CostControl> = control ?? {}
  const showsFigures = seesQuantities()
  const figuresOf = ({ costSchemeQuantity, excessQuantity = 0 }: SaleOrderMaterial): InfoRow[] => [
    { label: '成控数量', value: costSchemeQuantity, half: true, when: showsFigures },
    { label: '超额数量', value: excessQuantity, when: showsFigures, tone: warnAbove(excessQuantity) },
  ]
  const categories = groupByCategory(lines)
  // Two filters keep the order within each part: 其他, 木门, '', 灯具 becomes 木门, 灯具, 其他, ''.
  const sorted = [...categories.filter(isSorted), ...categories.filter((category) => !isSorted(category))]
  const groups = sorted.map((category): MaterialGroup => {
    // Limits are matched by category name, so a category that the summary doesn't name gets no
    // limit rows.
    const limits = summary.find(({ categoryName }) => categoryName === category.name)
    return {
      name: showsFigures ? category.name : undefined,
      rows: showsFigures && isByCategory && limits ? limitRows(limits) : [],
      lines: category.lines.map((line) => lineOf(line, dictionary, figuresOf(line))),
    }
  })
  // Only a control by hand goes on to the total below.
  if (!isByHand) return { title: '商品信息', groups }
  // Here the first entry of the summary holds the figures for the whole order; an empty summary
  // leaves the amount undefined and the excess at 0.
  const { totalAmount, overAmount = 0 } = summary[0] ?? {}
  const rows: InfoRow[] = [
    { label: '成控总金额', value: yuan(totalAmount) },
    { label: '下单超额', value: yuan(Math.max(overAmount, 0)), tone: warnAbove(overAmount) },
  ]
  // The total is a group without lines, placed before the categories so that it heads the list.
  return { title: '商品信息', groups: [{ rows, lines: [] }, ...groups] }
}

/** Main materials that were ordered for a customer, to be read; the goods are drawn by `materials`. */
export function saleOrderFields(order: SaleOrder, materials: DocField<object>): DocFields<SaleOrder> {
  // The defaults let an order without a delivery through: receiver and phone are then undefined,
  // and the address is an empty text instead of the word "undefined".
  const { id, projectId, saleOrderDelivery: { receiver, receiverTel, regionText = '', address = '' } = {} } = order
  return [
    {
      is: 'group',
      label: '基本信息',
      fields: [
        {
          is: 'line',
          label: '销售订单号',
          value: order.orderNo,
          // Opens the bill for viewing, with the order's `id` and its project.
          open: () => push('work-site-main-material-bill-detail', { id, type: 'view', projectId }),
        },
        { is: 'line', label: '下单人', value: order.orderCreator },
        { is: 'line', label: '下单时间', value: formatDate(order.orderTime, 'yyyy-MM-dd HH:mm:ss') },
      ],
    },
    {
      is: 'group',
      label: '收货信息',
      fields: [
        { is: 'line', label: '期望收货日期', value: formatDate(order.expectedDeliveryTime) },
        { is: 'line', label: '收货人', value: receiver },
        { is: 'line', label: '收货电话', value: receiverTel },
        { is: 'line', label: '收货地址', value: regionText + address },
      ],
    },
    materials,
    noteFields('订单备注', order.remark, order.attachmentList),
  ]
}
