/*
 * Checks the saving of a material return against a fake server. `saveReturn` first loads the lines
 * of the order and sends the update only if each material of the return is among them. The tests
 * therefore look at the requests sent as well as at the reply.
 */
import { expect, it } from 'vitest'
import type { ReturnableLines } from '@/api/materialReturn'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { saveReturn, toReturn } from './materialReturn'

const line = (id: string, refundableQuantity: number, more = {}) => ({
  id,
  materialName: id,
  refundableQuantity,
  ...more,
})
/**
 * The door has nothing left to return, and the sink comes from another supplier than the stored
 * return.
 */
const deliveries: ReturnableLines = {
  saleOrderItemList: [],
  outboundOrderMaterials: [line('stock', 3)],
  purchaseOrderDeliverMaterials: [
    line('door', 0, { supplierId: '7' }),
    line('lamp', 2, { supplierId: '7' }),
    line('sink', 2, { supplierId: '8' }),
  ],
}
/**
 * Returns four doors although the order now allows none; the stored quantity has to be sent all
 * the same.
 */
const stored = {
  id: '1',
  saleOrderId: '5',
  supplierId: '7',
  remark: '色差',
  saleOrderReturnMaterials: [{ orderMaterialId: 'door', quantity: 4 }],
}

it('sends a return as it stands, also when nothing more could go back', async () => {
  const sent = fakeServer(({ path }) => ok(path.endsWith('getAllBySaleOrderId') ? deliveries : null))
  expect(await saveReturn(toReturn(stored))).toMatchObject({ status: true })
  expect(sent.at(-1)).toMatchObject({ path: '/service/saleOrder/return/update' })
  // Lines not chosen go along with quantity 0. The sink is absent, as supplier 8 isn't the
  // return's supplier 7.
  expect(sent.at(-1)!.data).toMatchObject({
    id: '1',
    remark: '色差',
    materialReturnList: [],
    outboundMaterialReturnList: [{ orderMaterialId: 'stock', quantity: 0 }],
    purchaseOrderDeliverMaterialReturnList: [
      { orderMaterialId: 'door', quantity: 4 },
      { orderMaterialId: 'lamp', quantity: 0 },
    ],
  })
})

// A refusal, a reply without data, and lines among which the returned door is not found.
it.each([refused('稍后再试'), ok(), ok({ outboundOrderMaterials: [line('stock', 3)] })])(
  'saves nothing while it does not know the lines of the order: %o',
  async (answer) => {
    const sent = fakeServer(() => answer)
    expect(await saveReturn(toReturn(stored))).toMatchObject({ status: false })
    // The one request is the loading of the lines; a second would be the update.
    expect(sent).toHaveLength(1)
  },
)
