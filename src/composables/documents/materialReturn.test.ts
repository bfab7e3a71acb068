import { expect, it } from 'vitest'
import type { ReturnableLines } from '@/api/materialReturn'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { chosenMaterials, returnableLines, saveReturn, toChoices, toReturn } from './materialReturn'

const line = (id: string, refundableQuantity: number, more = {}) => ({
  id,
  materialName: id,
  refundableQuantity,
  ...more,
})
const deliveries: ReturnableLines = {
  saleOrderItemList: [],
  outboundOrderMaterials: [line('stock', 3)],
  purchaseOrderDeliverMaterials: [
    line('door', 0, { supplierId: '7', unitPrice: 900 }),
    line('lamp', 2, { supplierId: '7', unitPrice: 60 }),
    line('sink', 2, { supplierId: '8' }),
  ],
}
const stored = {
  id: '1',
  saleOrderId: '5',
  supplierId: '7',
  remark: '色差',
  saleOrderReturnMaterials: [{ orderMaterialId: 'door', quantity: 4 }],
}
const names = (lines: { id: string }[]) => lines.map(({ id }) => id)

it('offers the lines of an order, or of its deliveries by the supplier of the return', () => {
  const lists = returnableLines(deliveries, '7')
  expect(names(lists.outboundOrderMaterials)).toEqual(['stock'])
  expect(names(lists.purchaseOrderDeliverMaterials)).toEqual(['door', 'lamp'])
  const own = returnableLines({ ...deliveries, saleOrderItemList: [line('own', 1)] }, '7')
  expect(Object.values(own).map(names)).toEqual([['own'], [], [], []])
})

it('lets no more go back than is left, and takes over what was chosen', () => {
  const choices = toChoices(returnableLines(deliveries, '7'), [
    { orderMaterialId: 'door', quantity: 4 },
    { orderMaterialId: 'stock', quantity: 9 },
  ])
  expect(choices.purchaseOrderDeliverMaterials.map(({ editQuantity }) => editQuantity)).toEqual([0, 0])
  choices.purchaseOrderDeliverMaterials[1]!.editQuantity = 1.5
  expect(chosenMaterials(choices)).toMatchObject([
    { orderMaterialId: 'stock', quantity: 3 },
    { orderMaterialId: 'lamp', quantity: 1.5, price: 60 },
  ])
})

it('sends a return as it stands, also when nothing more could go back', async () => {
  const sent = fakeServer(({ path }) => ok(path.endsWith('getAllBySaleOrderId') ? deliveries : null))
  expect(await saveReturn(toReturn(stored))).toMatchObject({ status: true })
  expect(sent.at(-1)).toMatchObject({ path: '/service/saleOrder/return/update' })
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

it.each([refused('稍后再试'), ok(), ok({ outboundOrderMaterials: [line('stock', 3)] })])(
  'saves nothing while it does not know the lines of the order: %o',
  async (answer) => {
    const sent = fakeServer(() => answer)
    expect(await saveReturn(toReturn(stored))).toMatchObject({ status: false })
    expect(sent).toHaveLength(1)
  },
)
