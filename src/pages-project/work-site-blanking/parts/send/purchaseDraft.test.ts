/*
 * Feeds typed texts to cleanPrice and expects plain digits with at most two decimals.
 */
import { expect, it } from 'vitest'
import { cleanPrice } from './purchaseDraft'

it.each([
  ['007.12345', '7.12'],
  ['1.001', '1.00'],
  ['1.2.3', '1.2'],
  ['0.5', '0.5'],
  ['¥1,280 元', '1280'],
  ['', ''],
])('makes of "%s" the price "%s"', (typed, price) => expect(cleanPrice(typed)).toBe(price))
