/*
 * Checks how `calculatePlanAmount` shares a receivable among the instalments of a contract under
 * each plan mode, and that `planRemainder` may fall below zero. Small builders make the rows,
 * `contract` joins them with a mode and a receivable, and `amounts` works out every instalment, so
 * that a case compares one whole list.
 */
import { describe, expect, it } from 'vitest'
import { calculatePlanAmount, planRemainder, type PlanRow, type ReceiptPlanMode } from './receiptPlan'

const ratio = (receiptRatio?: number): PlanRow => ({ receiptRatioType: 'ratio', receiptRatio })
const yuan = (receiptRatio: number): PlanRow => ({ receiptRatioType: 'yuan', receiptRatio })
const rest: PlanRow = { receiptRatioType: 'system_calculation' }

const contract = (mode: ReceiptPlanMode, receivableAmount: number, planList: PlanRow[]) => ({
  mode,
  receivableAmount,
  planList,
})
const amounts = (plan: ReturnType<typeof contract>) => plan.planList.map((_, index) => calculatePlanAmount(plan, index))

describe('the instalments of a contract', () => {
  // In the fixed mode the first 30% and the last 10000 leave 100000 - 30000 - 10000 = 60000, so
  // each 50% between them is 30000. The row that takes the rest subtracts only the first yuan row:
  // 100000 - 50000 - 20000 = 30000, with the 7000 left out.
  it.each<[string, ReceiptPlanMode, number, PlanRow[], number[]]>([
    ['percentages', 'installment_ratio', 80000, [ratio(40), ratio(50), ratio(10)], [32000, 40000, 8000]],
    ['cents without noise', 'installment_ratio', 1.1, [ratio(10), ratio(70), ratio()], [0.11, 0.77, 0]],
    [
      'what the down payment and the tail leave',
      'installment_fixed',
      100000,
      [ratio(30), ratio(50), ratio(50), yuan(10000)],
      [30000, 30000, 30000, 10000],
    ],
    [
      'what remains',
      'installment_proportional_reduction',
      100000,
      [ratio(40), ratio(30), yuan(20000), rest],
      [40000, 30000, 20000, 10000],
    ],
    [
      'only the first fixed amount counts',
      'installment_proportional_reduction',
      100000,
      [ratio(50), yuan(20000), yuan(7000), rest],
      [50000, 20000, 7000, 30000],
    ],
    [
      'percentages of all beside fixed ones',
      'installment_fixed_then_ratio',
      50000,
      [yuan(5000), ratio(60)],
      [5000, 30000],
    ],
    ['the rows themselves while nothing is receivable', 'installment_ratio', 0, [ratio(30), yuan(5000)], [30, 5000]],
  ])('are %s', (_name, mode, receivable, rows, expected) =>
    expect(amounts(contract(mode, receivable, rows))).toEqual(expected),
  )

  // 40% and 30% of 50000 are 20000 and 15000; with the fixed 20000 that makes 55000, and the
  // remainder is not cut off at zero.
  it('can ask for more than the contract is worth', () => {
    const plan = contract('installment_proportional_reduction', 50000, [ratio(40), ratio(30), yuan(20000), rest])
    expect(planRemainder(plan)).toBe(-5000)
    expect(amounts(plan).at(-1)).toBe(-5000)
  })
})
