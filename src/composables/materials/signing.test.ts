/*
 * Checks how much of each line is proposed for signing, for both kinds of order. Each row gives
 * the server's answer and the quantities expected over all its lists together.
 */
import { expect, it } from 'vitest'
import type { UnsignedMaterials } from '@/api/materialSigning'
import { allLines } from './countedLines'
import { unsignedLines, type OrderKind } from './signing'

const line = { id: '1', materialName: '瓷砖胶' }

it.each<[string, OrderKind, UnsignedMaterials, number[]]>([
  [
    'a site’s own lines, without what was cancelled',
    'assist',
    { pickingOrderMaterials: [{ ...line, quantity: 10, signedQuantity: 4, cancelQuantity: 1 }] },
    [5],
  ],
  ['a customer’s own lines', 'main', { saleOrderMaterials: [{ ...line, materialQty: 10, signedQuantity: 4 }] }, [6]],
  [
    'exactly, though the parts are fractions',
    'main',
    { saleOrderMaterials: [{ ...line, materialQty: 0.3, signedQuantity: 0.1 }] },
    [0.2],
  ],
  [
    'nothing where more was signed for than ordered, or a figure is missing',
    'assist',
    {
      pickingOrderMaterials: [
        { ...line, quantity: 2, signedQuantity: 3, cancelQuantity: 0 },
        { ...line, quantity: 2, signedQuantity: 1 },
      ],
    },
    [0, 0],
  ],
  [
    'deliveries only without own lines',
    'assist',
    {
      pickingOrderMaterials: [],
      outboundOrderMaterials: [{ ...line, quantity: 9, outboundQuantity: 5, signedQuantity: 2 }],
      purchaseOrderDeliverMaterials: [{ ...line, quantity: 9, deliverQuantity: 4, receivedQuantity: 0 }],
    },
    [3, 4],
  ],
])('proposes what may still arrive: %s', (_, kind, answer, expected) => {
  const lines = allLines(unsignedLines(answer, kind))
  // In plain floating point 0.3 − 0.1 is 0.19999999999999998, which `toEqual` tells from 0.2. In
  // the last row the 9 ordered plays no part: 5 − 2 leaves 3, and 4 − 0 leaves 4.
  expect(lines.map(({ editQuantity }) => editQuantity)).toEqual(expected)
  // The proposal starts at the limit, so both are held against the same numbers.
  expect(lines.map(({ most }) => most)).toEqual(expected)
})
