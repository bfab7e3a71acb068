/*
 * Checks how a changed quantity alters the estimated days, and that work with quantity 0 is left
 * out.
 */
import { expect, it } from 'vitest'
import type { SchemeWork } from '@/api/quotation'
import { toBeDone, withQuantity } from './quantities'

const work = (rule: Partial<SchemeWork>): SchemeWork => ({
  workName: '墙面找平',
  qty: 1,
  quantityEstimation: 9,
  ...rule,
})

// 3 × 0.5 gives 1.50, and 2.35 / 40 = 0.05875 gives 0.06. A divisor of 0 or a missing rule keeps
// the old 9.
it.each<[rule: Partial<SchemeWork>, quantity: number, qty: number, days: SchemeWork['quantityEstimation']]>([
  [{ calculationType: 'multiply', calculatedValue: 0.5 }, 3, 3, '1.50'],
  [{ calculationType: 'divide', calculatedValue: 40 }, 2.345, 2.35, '0.06'],
  [{ calculationType: 'divide', calculatedValue: 0 }, 2, 2, 9],
  [{}, 2, 2, 9],
])('takes as long as the quantity says: %o × %d', (rule, quantity, qty, quantityEstimation) => {
  expect(withQuantity(work(rule), quantity)).toMatchObject({ qty, quantityEstimation })
})

it('leaves out what there is nothing of', () => {
  // A space without a work list stays, with an empty one.
  const spaces = [{ spaceName: '客厅', workList: [work({}), work({ qty: 0 })] }, { spaceName: '主卧' }]
  expect(toBeDone(spaces).map(({ workList }) => workList.length)).toEqual([1, 0])
})
