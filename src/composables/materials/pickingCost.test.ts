/*
 * Checks how summarize reckons the excess of a site's order, by the order's state and by whether
 * work types have limits of their own.
 */
import { expect, it } from 'vitest'
import { summarize } from './pickingCost'

const info = {
  overPayAmount: 300,
  personalizedConstruction: 'control_price',
  currentMap: {
    水电辅材: { settleAmount: 1000, payAmount: 900, overPayAmount: -100.1 },
    五金工具: { settleAmount: 0 },
  },
  otherMap: {
    油漆辅材: { settleAmount: 500, overPayAmount: 50.2 },
    木作辅材: { settleAmount: 500, overPayAmount: -80 },
  },
}
const preview = {
  totalAmount: 700,
  materialPricePreviewList: [
    { materialCategory: '水电辅材', subtotal: 400.3 },
    { materialCategory: '五金工具', subtotal: 299.7 },
  ],
}
const excess = (scheme = {}, status?: number | string, asked = info) =>
  summarize(asked, preview, scheme, status)?.overPayAmount

// For a saved order: -100.1 + 400.3 = 300.2 for the first work type, 0 for the second, which has
// no limit, and 50.2 from the others make 350.4. The -80 counts as 0, so room in one work type
// never offsets excess in another.
it('adds an order to what has been spent only as long as it is not among it', () => {
  // Of the order's own work types only those with a limit can go beyond it.
  expect(excess({}, 0)).toBe(350.4)
  // The order's own subtotals are no longer added, so -100.1 counts as 0 and only the 50.2
  // remains.
  expect(excess({}, 100)).toBe(50.2)
  expect(excess({}, 101)).toBe(50.2)
  const inAll = { ...info, personalizedConstruction: '' }
  // Without limits for each work type the whole total is added: 300 + 700 = 1000, unless the state
  // is among those already counted as spent.
  expect([0, 101, 100, 401, '401'].map((status) => excess({}, status, inAll))).toEqual([1000, 1000, 300, 300, 300])
})

it('knows limits for each work type by how the customer is charged', () => {
  // This mode without guidance has no such limits, so the 300 for everything is taken as it is.
  expect(excess({ packageMode: 'price_add_package' }, 100)).toBe(300)
  expect(excess({ packageMode: 'price_add_package', isGuidance: true }, 100)).toBe(50.2)
})
