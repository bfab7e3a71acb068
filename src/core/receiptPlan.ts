import { addAmounts, amountOf, type Amount } from './money'

/** How `receiptRatio` is read: as a percentage, as an amount, or not at all because the row takes what remains. */
export type ReceiptRatioType = 'ratio' | 'yuan' | 'system_calculation'

/**
 * How the instalments share the contract between them. "fixed": the first is a percentage of all, the last an amount, and
 * those between are percentages of what both leave. "proportional_reduction": percentages, an amount, and one row that
 * takes what remains.
 */
export type ReceiptPlanMode =
  'installment_ratio' | 'installment_fixed' | 'installment_proportional_reduction' | 'installment_fixed_then_ratio'

export interface PlanRow {
  receiptRatioType?: ReceiptRatioType
  receiptRatio?: Amount
}

/** What is to be paid, and in which parts. */
export interface PaidInParts {
  mode?: ReceiptPlanMode | ''
  receivableAmount?: Amount
  planList?: PlanRow[] | null
}

/** Instalments without a name of their own are counted. */
export const instalmentName = ({ planNumName, planNum }: { planNumName?: string; planNum?: number | string }) =>
  planNumName || (planNum ? `${planNum}期` : '')

const partOf = (whole: Amount, { receiptRatio }: PlanRow) => amountOf(whole).times(amountOf(receiptRatio)).div(100)

/** What the percentages and the first fixed amount leave of the receivable; negative when they ask for more. */
export function planRemainder({ receivableAmount, planList }: PaidInParts) {
  const rows = planList ?? []
  const shares = rows
    .filter(({ receiptRatioType }) => receiptRatioType === 'ratio')
    .map((row) => partOf(receivableAmount, row).toNumber())
  const fixed = rows.find(({ receiptRatioType }) => receiptRatioType === 'yuan')
  return amountOf(receivableAmount).minus(addAmounts(shares)).minus(amountOf(fixed?.receiptRatio)).toNumber()
}

/** The amount of an instalment. As long as nothing is receivable it is what the row itself says. */
export function calculatePlanAmount(contract: PaidInParts, index: number) {
  const { mode, receivableAmount } = contract
  const rows = contract.planList ?? []
  const row = rows[index]!
  if (row.receiptRatioType === 'yuan' || amountOf(receivableAmount).eq(0)) return amountOf(row.receiptRatio).toNumber()
  if (mode === 'installment_fixed' && index > 0) {
    const rest = amountOf(receivableAmount)
      .minus(partOf(receivableAmount, rows[0]!))
      .minus(amountOf(rows.at(-1)!.receiptRatio))
    return partOf(rest.toNumber(), row).toNumber()
  }
  const takesRest = mode === 'installment_proportional_reduction' && row.receiptRatioType === 'system_calculation'
  return takesRest ? planRemainder(contract) : partOf(receivableAmount, row).toNumber()
}
