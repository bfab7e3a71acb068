import { addAmounts, amountOf } from '@/core/money'
import type { ReceiptPlanMode } from '@/core/receiptPlan'
import type { TemplatePlanRow } from './template'

export interface InstalmentPlan {
  mode?: ReceiptPlanMode | ''
  receivableAmount: number
  rows: TemplatePlanRow[]
}

const isFixed = ({ receiptRatioType }: TemplatePlanRow) => receiptRatioType === 'yuan'
const shareOf = (row?: TemplatePlanRow) => amountOf(row?.receiptRatio)
/** Where shares are of what a first payment leaves, the template may name that payment itself. */
const firstPayment = (row?: TemplatePlanRow) => amountOf(row?.planAmount || row?.receiptRatio)

function exactAmount({ mode, receivableAmount, rows }: InstalmentPlan, row: TemplatePlanRow) {
  const whole = amountOf(receivableAmount)
  const [first] = rows
  const partOf = (amount = whole, of = row) => amount.times(shareOf(of)).div(100)

  if (mode === 'installment_fixed') {
    if (isFixed(row)) return shareOf(row)
    return row === first ? partOf() : partOf(whole.minus(partOf(whole, first)).minus(shareOf(rows.at(-1))))
  }
  if (mode === 'installment_proportional_reduction') {
    if (isFixed(row)) return shareOf(row)
    if (row.receiptRatioType !== 'system_calculation') return partOf()
    const rest = rows
      .filter(({ receiptRatioType }) => receiptRatioType === 'ratio')
      .reduce((left, other) => left.minus(partOf(whole, other)), whole.minus(shareOf(rows.find(isFixed))))
    return rest.gt(0) ? rest : amountOf(0)
  }
  if (mode === 'installment_fixed_then_ratio') {
    return isFixed(row) ? firstPayment(row) : partOf(whole.minus(firstPayment(first)))
  }
  return partOf()
}

/**
 * What the instalments of an online contract come to, in whole cents, until the server has counted them; what rounding
 * leaves over is paid with the last share. Contracts on paper have a rule of their own.
 */
export function estimateInstalments(plan: InstalmentPlan) {
  const exact = plan.rows.map((row) => exactAmount(plan, row).toNumber())
  const rounded = exact.map((amount) => amountOf(amount).round(2).toNumber())
  const left = amountOf(addAmounts(exact)).minus(addAmounts(rounded)).round(2)
  const last = plan.rows.findLastIndex((row) => !isFixed(row))
  return rounded.map((amount, index) => (index === last ? left.plus(amount).toNumber() : amount))
}
