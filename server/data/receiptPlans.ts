/*
 * Offers the ways a contract can be paid in instalments and works out what each instalment comes
 * to. Short tuples are expanded into plan groups once, at load, and the configuration hands out
 * one group or all of them by the company's number of customers. Amounts don't come from these
 * groups but from the plan list of the contract passed in: exact shares first, then rounded ones,
 * then the difference put on a single row.
 */
import type { ReceiptPlanConfig, ReceiptPlanEntry, ReceiptPlanGroup } from '../../src/api/contract.ts'
import { addAmounts, amountOf } from '../../src/core/money.ts'
import { calculatePlanAmount, type PaidInParts } from '../../src/core/receiptPlan.ts'
import type { Database } from '../database.ts'

/** Companies with fewer customers have one plan for all. */
const FEW_CUSTOMERS = 50

type Part = [name: string, node: string, share: number | 'rest' | { yuan: number }]

/**
 * Numbers come from the position, starting at 1, so the order of the parts is the order of
 * payment. A 'rest' row gets no receiptRatio at all.
 */
const rows = (parts: Part[]): ReceiptPlanEntry[] =>
  parts.map(([planNumName, receiptNode, share], index) => ({
    planNum: index + 1,
    planNumName,
    receiptNode,
    ...(share === 'rest'
      ? { receiptRatioType: 'system_calculation' }
      : typeof share === 'number'
        ? { receiptRatioType: 'ratio', receiptRatio: share }
        : { receiptRatioType: 'yuan', receiptRatio: share.yuan }),
  }))

const SIGNED = '合同签订后3日内'
const PLUMBED = '水电验收合格后3日内'
const FINISHED = '竣工验收合格后3日内'

/** In which ways the company's contracts can be paid. */
const GROUPS: ReceiptPlanGroup[] = [
  {
    id: '1',
    name: '标准三期 4:5:1',
    mode: 'installment_ratio',
    planList: rows([
      ['首期款', SIGNED, 40],
      ['中期款', PLUMBED, 50],
      ['尾款', FINISHED, 10],
    ]),
  },
  {
    id: '2',
    name: '固定尾款',
    mode: 'installment_fixed',
    planList: rows([
      ['首期款', SIGNED, 50],
      ['中期款', PLUMBED, 100],
      ['尾款', FINISHED, { yuan: 10000 }],
    ]),
  },
  {
    id: '3',
    name: '分期递减',
    mode: 'installment_proportional_reduction',
    planList: rows([
      ['首期款', SIGNED, 40],
      ['中期款', PLUMBED, 30],
      ['泥木款', '泥木验收合格后3日内', 'rest'],
      ['尾款', FINISHED, { yuan: 20000 }],
    ]),
  },
]

/**
 * With 49 customers only the first group is offered, with 50 all three. The groups are shared
 * objects, not copies, so changing a returned one changes it for later calls too.
 */
export const receiptPlanConfig = ({ company }: Database): ReceiptPlanConfig => ({
  isOpenPlan: true,
  isAllowUserEdit: true,
  planGroupList: company.customers < FEW_CUSTOMERS ? GROUPS.slice(0, 1) : GROUPS,
})

/** The instalments with their amounts in whole cents; what rounding leaves over is paid with the last share. */
export function withPlanAmounts(
  contract: Omit<PaidInParts, 'planList'> & { planList: ReceiptPlanEntry[] },
): ReceiptPlanEntry[] {
  const exact = contract.planList.map((_, index) => calculatePlanAmount(contract, index))
  const rounded = exact.map((amount) => amountOf(amount).round(2).toNumber())
  // Exact shares of 0.333, 0.333 and 0.334 round to 0.33 each, which leaves 0.01; it is negative
  // when rounding went up.
  const left = amountOf(addAmounts(exact)).minus(addAmounts(rounded)).round(2)
  // Rows with a fixed sum keep it to the cent. If all rows are fixed, this is -1 and no row takes
  // the difference.
  const last = contract.planList.findLastIndex(({ receiptRatioType }) => receiptRatioType !== 'yuan')
  return contract.planList.map((row, index) => ({
    ...row,
    planAmount: index === last ? left.plus(rounded[index]!).toNumber() : rounded[index],
  }))
}
