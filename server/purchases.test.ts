// @vitest-environment node
import { expect, it } from 'vitest'
import type { PurchaseOrderSub } from '../src/api/purchaseOrder.ts'
import { MANAGER, TestClient } from './testClient.ts'

// One purchase with three lines for two suppliers must come out as two parts, one for each
// supplier.
it('splits a purchase among its suppliers, who are then found with the order that it is for', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const { records } = (await client.post('/picking/order/page', { pageNo: 1, pageSize: 50 })).data
  const { id: pickingOrderId, customerId } = records.find(({ status }: { status: number }) => status === 401)
  const { pickingOrderMaterials } = (await client.get('/picking/order/info', { id: pickingOrderId })).data
  const [{ materialId }] = pickingOrderMaterials
  // The price is sent as text, while the parts must answer with numbers.
  const line = (supplierId: string, quantity: number) => ({
    materialId,
    supplierId,
    quantity,
    purchaseUnitPrice: '1.10',
  })
  const partsFor = async (path: string, query: Record<string, string>) =>
    (await client.get<PurchaseOrderSub[]>(`/purchaseOrderSub/${path}`, query)).data

  const before = await partsFor('getByPickingOrderId', { pickingOrderId })
  const purchase = {
    pickingOrderId,
    processStartInfo: await client.startInfo('PURCHASE:1', customerId),
    purchaseOrderMaterials: [line('supplier_1', 3), line('supplier_2', 1), line('supplier_1', 0.5)],
  }
  const { data: saved } = await client.post('/purchase/order/save', purchase)
  const parts = await partsFor('getByPurchaseOrderId', { purchaseOrderId: saved.id })
  // The two lines of supplier_1 are merged: 3 + 0.5 = 3.5 units at 1.10 make 3.85. The other
  // supplier has 1 unit for 1.1, and the parts keep the order in which suppliers first appear.
  expect(parts.map(({ status, purchaseQuantity, purchasePrice }) => [status, purchaseQuantity, purchasePrice])).toEqual(
    [
      ['AUDITING', 3.5, 3.85],
      ['AUDITING', 1, 1.1],
    ],
  )
  // Parts that the order had before stay, listed after the new ones.
  expect(await partsFor('getByPickingOrderId', { pickingOrderId })).toEqual([...parts, ...before])

  // This request has no start info either, yet the answer must name the supplier as what is
  // wanting.
  const nameless = { pickingOrderId, purchaseOrderMaterials: [line('', 1)] }
  expect((await client.post('/purchase/order/save', nameless)).message).toBe('请选择供应商')
})
