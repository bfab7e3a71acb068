/*
 * Checks the three figures of a category as they are read: allowed, ordered less returned, and
 * excess.
 */
import { expect, it } from 'vitest'
import { figureRows } from './costControl'

const line = (quantity: number, materialId = 'tiles') => ({
  id: `${materialId}${quantity}`,
  materialId,
  quantity,
})
const result = (costSchemeQuantity: number | undefined, orderedQuantity: number, returnQuantity = 0) => ({
  materialId: 'tiles',
  costSchemeQuantity,
  orderedQuantity,
  returnQuantity,
})

// The first case reckons 8 + 4 - 1 - 10 = 1. With two lines of one material its result counts
// once, 3.1 + 3.2 + 4 - 10 = 0.3; counted twice, it would show no excess.
it.each([
  ['beyond the cost control', [line(8)], [result(10, 4, 1)], ['10件', '3件', '1件']],
  ['within it', [line(3)], [result(10, 2)], ['10件', '2件', '暂无']],
  ['nothing was reckoned with', [line(3)], [result(0, 2)], ['0件', '2件', '0件']],
  ['nothing is known of the cost control', [line(3)], [result(undefined, 2)], ['0件', '2件', '0件']],
  ['two lines order the same material', [line(3.1), line(3.2)], [result(10, 4)], ['10件', '4件', '0.3件']],
  ['the answer is still missing', [line(3)], undefined, ['0件', '0件', '0件']],
])('tells how a category stands: %s', (_, lines, checked, figures) => {
  expect(figureRows(lines, checked).map(({ value }) => value)).toEqual(figures)
})
