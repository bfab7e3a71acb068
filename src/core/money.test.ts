/*
 * Checks sums that binary fractions get wrong, and input that isn't a number.
 */
import { expect, test } from 'vitest'
import { addAmounts, amountOf, percentOf } from './money'

test('amounts are counted exactly, whether they come as numbers or as texts', () => {
  expect(addAmounts([1000.1, '2500.2'])).toBe(3500.3)
  // In plain numbers 1.005 * 100 is 100.49999999999999.
  expect(amountOf('1.005').times(100).toNumber()).toBe(100.5)
  expect(amountOf(0.1).plus(0.2).cmp('0.3')).toBe(0)
})

test('what is no amount counts as nothing', () => {
  expect(addAmounts([5, null, undefined, '', '暂无'])).toBe(5)
  // A whole of 0 is answered before the division, which would throw.
  expect([percentOf(1, 3).toFixed(2), percentOf(0, 0).toFixed(2), percentOf(3, null)]).toEqual(['33.33', '0.00', 0])
})
