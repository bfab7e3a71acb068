// @vitest-environment node
import { expect, it } from 'vitest'
import type { PickingCartItem, PricePreviewResult } from '../src/api/pickingOrder.ts'
import { MANAGER, SITE, TestClient } from './testClient.ts'

// Walks one cart through adding, changing, pricing and deleting; each step builds on the
// quantities that the one before has left.
it('fills a site’s cart from its template, and prices what is in it', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const cart = async () =>
    (await client.get<PickingCartItem[]>('/picking/cart/getByProjectId', { projectId: SITE })).data
  const change = (operation: string, materialId: string, more = {}) =>
    client.post(`/picking/cart/${operation}ByProjectId`, { projectId: SITE, materialId, ...more })
  // Pairs of material and quantity in the cart's own order, so the expectations below also check
  // that order.
  const quantities = async () => (await cart()).map(({ materialCO, quantity }) => [materialCO.id, quantity])

  const [template] = (await client.post('/material/cutting/template/list')).data
  const [category] = (
    await client.get('/material/cutting/template/item/getMaterialCategory', { cuttingTemplateId: template.id })
  ).data
  const query = { templateId: template.id, materialCategoryId: category.materialCategoryId, pageNo: 1, pageSize: 20 }
  const { records, total } = (await client.post('/material/cutting/template/item/page', query)).data
  // Holds only while the category fits on the one page of 20 asked for.
  expect(records).toHaveLength(total)
  const [first, second] = records.map(({ materialId }: { materialId: string }) => materialId)

  await change('add', first)
  await change('update', first, { quantity: 2.5 })
  // A second tap, or a colleague who doesn't see the first one yet, changes nothing.
  await change('add', first)
  // The second material was never added: an update puts it into the cart by itself.
  await change('update', second, { quantity: 3 })
  expect(await quantities()).toEqual([
    [first, 2.5],
    [second, 3],
  ])
  // Both refusals must leave the cart as it was, since the lines priced next are read from it.
  expect((await change('update', first, { quantity: -1 })).status).toBe(false)
  expect((await change('add', 'unknown')).status).toBe(false)

  const lines = (await cart()).map(({ materialCO: { id, packagePrice = 0 }, quantity = 0 }) => ({
    materialId: id,
    quantity,
    price: packagePrice,
  }))
  const preview: PricePreviewResult = (
    await client.post('/picking/order/material/pricePreview', { projectId: SITE, materialPricePreviewList: lines })
  ).data
  // With 0 digits the sums may differ by less than 0.5, which leaves room for rounding.
  expect(preview.totalAmount).toBeCloseTo(lines.reduce((sum, { quantity, price }) => sum + quantity * price, 0))

  await change('delete', first)
  expect(await quantities()).toEqual([[second, 3]])
  // Checked last, so that it covers every request made above.
  expect(client.missing).toEqual([])
})
