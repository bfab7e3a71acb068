/*
 * Runs one set of excesses through every way of controlling costs, to tell where quantity counts,
 * where money does, and where both do.
 */
import { expect, it } from 'vitest'
import { isBeyondLimit } from './costLimit'

const [BY_CATEGORY, OTHERWISE, BY_HAND] = [1, 2, 3]

it.each([
  ['by category', { method: BY_CATEGORY, isByHand: false }, { pieces: true, money: true }],
  ['by a total that was filled in', { method: BY_HAND, isByHand: true }, { pieces: false, money: true }],
  ['so, in a company that fills in none', { method: BY_HAND, isByHand: false }, { pieces: true, money: false }],
  ['in another way', { method: OTHERWISE, isByHand: false }, { pieces: true, money: false }],
  ['not at all', { isByHand: false }, { pieces: true, money: false }],
])('knows what goes beyond costs that are controlled %s', (_, control, { pieces, money }) => {
  const isBeyond = (excessQuantity?: number, excessAmount?: number) =>
    isBeyondLimit({ materialId: '1', excessQuantity, excessAmount }, control)
  expect(isBeyond(0.01, 0)).toBe(pieces)
  // With -3 the quantity is within its limit, so the 0.01 of money decides alone.
  expect(isBeyond(-3, 0.01)).toBe(money)
  expect(isBeyond(1, 1)).toBe(true)
  // Missing figures become NaN, which is not greater than 0, so they count as no excess.
  expect([isBeyond(), isBeyond(0, 0), isBeyond(-3, -0.5)]).toEqual([false, false, false])
})
