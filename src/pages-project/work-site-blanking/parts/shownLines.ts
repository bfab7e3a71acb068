/*
 * Turns the lines of a sale bill into titled groups of label and value rows. Lines are grouped by
 * category first and converted afterwards, because the grouping works on the order's own lines. A
 * row that does not apply stays in the list with a falsy "when".
 */
import type { SaleOrderMaterial } from '@/api/saleOrder'
import type { SaleBill } from '@/composables/documents/saleBill'
import type { FieldContext } from '@/composables/forms/docFields'
import {
  groupByCategory,
  labelIn,
  PURCHASE_METHODS,
  quantityOf,
  type MaterialLine,
} from '@/composables/materials/materialLines'
import { needsSupplier } from '@/composables/materials/orderLines'

/** What was ordered, and how much of it has come and gone back, as `material-lines` draws it. */
export function shownLines(
  { lines, orderType }: SaleBill,
  { dictionary }: Pick<FieldContext, 'dictionary'>,
  showsControl: boolean,
) {
  // A supplementary order leaves out the row 实际补单.
  const isSupplement = orderType === 'SUPPLEMENTARY_ORDER'
  const shownLine = (line: SaleOrderMaterial): MaterialLine => {
    // Builds a half-width number row. An undefined value becomes 0, so line.signedQuantity without
    // a value reads 0 and not blank; "when" defaults to true.
    const figure = (label: string, value = 0, when = true) => ({ label, value, half: true, when })
    return {
      id: line.id,
      name: line.materialName,
      cover: line.coverImage ?? '',
      rows: [
        { label: '采购方式', value: labelIn(dictionary(PURCHASE_METHODS), line.purchaseMethods) },
        { label: '下单数量', value: quantityOf(line.quantity, line.unit) },
        figure('实际下单', line.actualCuttingQuantity),
        figure('实际补单', line.actualSupplementaryOrderQuantity, !isSupplement),
        figure('成控数量', line.costSchemeQuantity, showsControl),
        figure('已签收数量', line.signedQuantity),
        figure('已退货数量', line.returnedQuantity),
        { label: '材料说明', value: line.remark, when: line.remark },
        { label: '供应商', value: line.supplierName, when: needsSupplier(line) },
      ],
    }
  }
  // The spread keeps whatever else the group carries and replaces just its lines.
  const groups = groupByCategory(lines).map((group) => ({ ...group, lines: group.lines.map(shownLine) }))
  return { title: '下单记录', groups }
}
