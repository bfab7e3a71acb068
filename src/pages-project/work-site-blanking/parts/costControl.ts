import type { ExcessCheckResult, ExcessQuery, SaleOrderMaterial } from '@/api/saleOrder'
import type { SaleBill } from '@/composables/documents/saleBill'
import { showAlert } from '@/core/feedback'
import type { InfoRow } from '@/core/kit'
import { addAmounts, amountOf } from '@/core/money'

/** Asks how far the materials of a bill would go beyond the cost control; nothing to ask without any. */
export const excessQuery = ({ customerId, lines }: SaleBill): ExcessQuery | null =>
  lines.length
    ? {
        customerId,
        materialIdList: lines.map(({ materialId, quantity }) => ({ materialId, materialQty: quantity || undefined })),
        saleOrderCheckExcessTypeEnum: 'THIS_ADD_CHECK_EXCESS_TYPE_ENUM',
      }
    : null

type Figures = Pick<ExcessCheckResult, 'costSchemeQuantity' | 'orderedQuantity' | 'returnQuantity'>

const round = (quantity: number) => amountOf(quantity).round(2).toNumber()

/** Unknown as soon as one of them is. */
const sumOf = (quantities: (number | string | undefined)[]) =>
  quantities.every((quantity) => Number.isFinite(Number(quantity ?? NaN))) ? addAmounts(quantities) : undefined

/**
 * How many pieces of a category the cost control allows, how many have been ordered, and how far these lines would go
 * beyond it. Figures that can't be known are 0.
 */
export function categoryFigures(lines: SaleOrderMaterial[], checked: ExcessCheckResult[] = []) {
  // The cost control counts materials, of which several lines may order the same.
  const materials = new Map(lines.map((line): [string | undefined, Figures] => [line.materialId, line]))
  for (const result of checked) if (materials.has(result.materialId)) materials.set(result.materialId, result)
  const totalOf = (field: keyof Figures) => sumOf([...materials.values()].map((figures) => figures[field]))

  const [cost, ordered, returned] = [
    totalOf('costSchemeQuantity'),
    totalOf('orderedQuantity'),
    totalOf('returnQuantity'),
  ]
  const current = sumOf(lines.map(({ quantity }) => quantity))
  const isKnown = [cost, ordered, returned, current].every((sum) => sum !== undefined)
  return {
    cost: round(cost ?? 0),
    ordered: ordered === undefined || returned === undefined ? 0 : round(addAmounts([ordered, -returned])),
    excess: isKnown ? Math.max(round(addAmounts([ordered, current, -returned!, -cost!])), 0) : 0,
  }
}

const pieces = (quantity: number) => `${quantity}件`
const explainOrdered = () => showAlert('已下数量中去掉了退货数量。')

/** The same to be read. */
export function figureRows(lines: SaleOrderMaterial[], checked?: ExcessCheckResult[]): InfoRow[] {
  const { cost, ordered, excess } = categoryFigures(lines, checked)
  return [
    { label: '成控', value: pieces(cost), half: true },
    { label: '已下', value: pieces(ordered), half: true, tap: explainOrdered },
    {
      label: '超额',
      value: !cost ? pieces(0) : excess ? pieces(excess) : '暂无',
      tone: cost && excess ? 'danger' : undefined,
    },
  ]
}
