import { amountOf } from '@/core/money'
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
 * What an instalment of an online contract comes to, in whole cents, until the server has counted it. Contracts on
 * paper have a rule of their own.
 */
export const estimateInstalmentAmount = (plan: InstalmentPlan, row: TemplatePlanRow) =>
  exactAmount(plan, row).round(2).toNumber()
