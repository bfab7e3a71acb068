/*
 * Follows the lines of an order from the server's answer to the materials that go back: first how
 * they are filtered, then how earlier choices are capped and turned into the final list. Both
 * tests share one set of deliveries, with lines of two suppliers and one line of which nothing is
 * left.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it } from 'vitest'
import type { ReturnableLines } from '@/api/materialReturn'
import { dataOf } from '@/core/reply'
import { fakeServer, ok } from '@/test/fakeServer'
import { chosenMaterials, loadChoices, returnableLines } from './returnableLines'

const line = (id: string, refundableQuantity: number, more = {}) => ({ id, refundableQuantity, ...more })
const deliveries: ReturnableLines = {
  saleOrderItemList: [],
  outboundOrderMaterials: [line('stock', 3)],
  purchaseOrderDeliverMaterials: [
    line('door', 0, { supplierId: '7', unitPrice: 900 }),
    line('lamp', 2, { supplierId: '7', unitPrice: 60 }),
    line('sink', 2, { supplierId: '8' }),
  ],
}

beforeEach(() => setActivePinia(createPinia()))

it('offers the lines of an order, or of its deliveries; of a supplier’s return only that one’s', () => {
  const ids = (answer: ReturnableLines, supplierId?: string) =>
    Object.values<{ id: string }[]>({ ...returnableLines(answer, supplierId) }).map((lines) =>
      lines.map(({ id }) => id).join(),
    )
  // Each string is one list: own lines, outbound, supplier deliveries, direct from the warehouse.
  // The supplier filter drops only the sink; the door stays although nothing of it can go back.
  expect(ids(deliveries, '7')).toEqual(['', 'stock', 'door,lamp', ''])
  expect(ids(deliveries)).toEqual(['', 'stock', 'door,lamp,sink', ''])
  expect(ids({ ...deliveries, saleOrderItemList: [line('own', 1)] })).toEqual(['own', '', '', ''])
})

it('lets no more go back than is left, and takes over what was chosen', async () => {
  // Requests other than the one for the order's lines get an empty answer.
  fakeServer(({ path }) => ok(path.endsWith('getAllBySaleOrderId') ? deliveries : {}))
  const before = [
    { orderMaterialId: 'door', quantity: 4 },
    { orderMaterialId: 'stock', quantity: 9 },
  ]
  const choices = (await dataOf(loadChoices({ saleOrderId: '5', supplierId: '7' }, before)))!
  // The door was chosen with 4 but has 0 left, and the lamp was not chosen, so both begin at 0.
  expect(choices.purchaseOrderDeliverMaterials.map(({ editQuantity }) => editQuantity)).toEqual([0, 0])
  choices.purchaseOrderDeliverMaterials[1]!.editQuantity = 1.5
  // The stock line is cut from 9 to the 3 that are left, the door is dropped at 0, and the lamp
  // takes its price from the unit price.
  expect(chosenMaterials(choices)).toMatchObject([
    { orderMaterialId: 'stock', quantity: 3 },
    { orderMaterialId: 'lamp', quantity: 1.5, price: 60 },
  ])
})
