/*
 * Checks the three ways to write an amount, with numbers, numeric strings, zero, which never gets
 * a sign, and a missing value.
 */
import { expect, it } from 'vitest'
import { deducted, plain, signed } from './amounts'

it.each([
  [-1234.5, '￥-1234.50', '-￥1234.50', '￥1234.50'],
  [500, '￥500.00', '￥500.00', '-￥500.00'],
  ['500', '￥500.00', '￥500.00', '-￥500.00'],
  [0, '￥0.00', '￥0.00', '￥0.00'],
  [undefined, '￥0', '￥0', '￥0'],
])('writes %s as an amount, with its sign, and taken off', (amount, ...written) => {
  expect([plain(amount), signed(amount), deducted(amount)]).toEqual(written)
})
