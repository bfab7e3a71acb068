/*
 * Checks that typed quantities and prices are sent as numbers, and which message appears first
 * when one is missing.
 */
import { expect, it } from 'vitest'
import type { PurchaseOrder } from '@/api/purchaseOrder'
import { purchaseChecks, purchaseToSend } from './purchaseOrder'

/**
 * Builds an order of one line, cast because the other properties are left out.
 */
const order = (quantity?: number | string, purchaseUnitPrice?: number | string) =>
  ({ id: '7', purchaseOrderMaterials: [{ id: 'l', materialId: 'm', quantity, purchaseUnitPrice }] }) as PurchaseOrder

it('buys as much, and at the price, as its approver has typed', () => {
  const line = { id: 'l', materialId: 'm', quantity: 12.5, purchaseUnitPrice: 3 }
  expect(purchaseToSend(order('12.5', '3'))).toMatchObject({ id: '7', purchaseOrderMaterials: [line] })
})

it.each([
  ['', '3', '请填写采购数量'],
  [2, undefined, '请填写采购单价'],
  [2, 0, '请填写采购单价'],
  [2, '0', undefined],
])('of %s for %s says: %s', (quantity, price, said) => {
  // The first failed check supplies the message; undefined means that all passed.
  expect(purchaseChecks(order(quantity, price)).find(([passed]) => !passed)?.[1]).toBe(said)
})
