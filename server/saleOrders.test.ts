// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { managerOf, SITE, TestClient } from './testClient.ts'

/**
 * A material chosen for a customer. `id` is that of the choice and `materialId` that of the
 * product, so two rows may share a product. Without an `orderId` the row can still be ordered.
 */
interface Row {
  id: string
  materialId: string
  materialCategory: string
  materialQty: number
  costMaterialQty: number
  costPrice: number
  orderId?: string
  orderStatus?: number
}

/**
 * Some tests set `customerId` to another customer. The helpers read it at the time of the call and
 * so follow along; the hook below sets it back for the next test.
 */
let client: TestClient
let customerId: string
beforeEach(async () => void ({ client, customerId } = await managerOf(SITE)))

const orderable = async (): Promise<Row[]> =>
  (await client.post('/customerMaterial/order/page', { customerId, pageNo: 1, pageSize: 500 })).data.records
/**
 * Asks what the rows exceed. The default type is for an order about to be made; the approver's
 * view passes another.
 */
const check = async (rows: Row[], saleOrderCheckExcessTypeEnum = 'THIS_ADD_CHECK_EXCESS_TYPE_ENUM') =>
  (await client.post('/saleOrder/getExcess', { customerId, materialIdList: rows, saleOrderCheckExcessTypeEnum })).data
/**
 * The summary of the row's category over all orders of the customer, so a test has to compare it
 * before and after.
 */
const beyondOf = async ({ materialCategory }: Row) => {
  const { data } = await client.post('/saleOrder/order/categorySummary', { customerId })
  return data.find(({ categoryName }: { categoryName: string }) => categoryName === materialCategory)
}
const detail = async (id: string) => (await client.get('/saleOrder/detail', { id })).data
/** The latest that waits for the manager. */
const latestTask = async () =>
  (await client.post('/workflowTaskInfo/pageByCriteria', { auditStatus: '待审核', pageSize: 1 })).data.records[0]
/**
 * An order names the choice as `customerMaterialId`, which is the row's own `id`; the other fields
 * go along as they are.
 */
const formOf = (rows: Row[]) => ({
  customerId,
  saleOrderMaterialList: rows.map((row) => ({ ...row, customerMaterialId: row.id })),
})

it('begins with a list of ordered materials that says of each what its order does', async () => {
  const { records: orders } = (await client.post('/saleOrder/page', { pageNo: 1, pageSize: 999 })).data
  // The loop assigns the shared variable itself, because `orderable` asks for whichever customer
  // it holds. A `const` here would ask for the same customer each time.
  for (customerId of new Set<string>(orders.map((order: { customerId: string }) => order.customerId)))
    for (const { orderId, materialId, materialQty } of await orderable())
      if (orderId)
        expect((await detail(orderId)).saleOrderMaterialList).toContainEqual(
          expect.objectContaining({ materialId, materialQty }),
        )
})

it('tells the same excess before an order, to its approver and afterwards', async () => {
  const open = (await orderable()).find(({ orderId }) => !orderId)!
  // Exceeds the costed quantity by 1.5: where 10 were costed, 11.5 are ordered and the excess is
  // 1.5.
  const row = { ...open, materialQty: open.costMaterialQty + 1.5 }
  const before = await beyondOf(row)
  const [excess] = await check([row])
  expect(excess).toMatchObject({ excessQuantity: 1.5, categoryName: row.materialCategory, orderedQuantity: 0 })
  expect(excess.excessAmount).toBeCloseTo(1.5 * row.costPrice, 2)

  // Starts a process of the given kind for the same row at each call, so the calls differ in
  // nothing but the process and in what has been ordered by then.
  const place = async (processDefinitionId: string) => {
    const processStartInfo = await client.startInfo(processDefinitionId, customerId)
    return client.post('/saleOrder/createPlaceOrder', { ...formOf([row]), processStartInfo })
  }
  // An order with an excess is refused under the ordinary process and goes through under the one
  // for excesses.
  expect((await place('SALE_ORDER:1')).status).toBe(false)
  const { data: id } = await place('SALE_ORDER_EXCESS:1')
  const order = await detail(id)
  expect(order).toMatchObject({
    status: 100,
    saleOrderMaterialList: [{ materialQty: row.materialQty, excessQuantity: 1.5 }],
  })
  // The order now exists, but its own quantity must not count against it a second time: the
  // approver sees the same 1.5.
  expect((await check([row], 'SALE_ORDER_CHECK_EXCESS_TYPE_ENUM'))[0].excessQuantity).toBe(1.5)
  const after = await beyondOf(row)
  // The category grows by the whole quantity of the order, 11.5 in the example, not by the 1.5 in
  // excess. Differences of decimals are inexact, hence `toBeCloseTo`.
  expect(after.overCount - before.overCount).toBeCloseTo(row.materialQty, 6)
  expect(after.overAmount - before.overAmount).toBeCloseTo(row.materialQty * row.costPrice, 2)

  expect((await orderable()).find((entry) => entry.id === row.id)).toMatchObject({ orderId: id, orderStatus: 100 })
  expect((await place('SALE_ORDER_EXCESS:1')).message).toContain('已下单')
})

it('keeps an order until it is placed, and lets what was cancelled be ordered again', async () => {
  const rows = (await orderable()).filter(({ orderId }) => !orderId).slice(0, 2)
  const page = async (query: object) =>
    (await client.post('/saleOrder/page', { customerId, pageNo: 1, pageSize: 20, ...query })).data
  // Creating alone leaves the order at 0, where it can still be changed; placing it is a step of
  // its own.
  const { data: id } = await client.post('/saleOrder/create', formOf(rows))
  expect(await detail(id)).toMatchObject({ status: 0, statusDesc: '待下单' })
  expect((await page({ status: 0 })).records.map((order: Row) => order.id)).toContain(id)

  const [first] = rows
  // The new list replaces the old one: of two materials one remains, with its quantity cut to 0.5.
  await client.post('/saleOrder/update', { id, ...formOf([{ ...first!, materialQty: 0.5 }]) })
  // Without a process nobody has to approve, and the order goes straight to 10 instead of 100.
  await client.post('/saleOrder/placeOrder', { id, processStartInfo: null })
  expect(await detail(id)).toMatchObject({ status: 10, saleOrderMaterialList: [{ materialQty: 0.5 }] })
  expect((await orderable()).find((row) => row.id === first!.id)).toMatchObject({ orderId: id, materialQty: 0.5 })
  // Once placed, an order can be neither deleted nor changed; cancelling is the way out, and it
  // releases the material.
  expect((await client.post('/saleOrder/delete', { id })).status).toBe(false)
  expect((await client.post('/saleOrder/update', { id, ...formOf(rows) })).status).toBe(false)

  await client.post('/saleOrder/cancel', { id, remark: '业主改选' })
  expect(await detail(id)).toMatchObject({ status: -2, statusDesc: '已作废' })
  expect((await orderable()).find((row) => row.id === first!.id)?.orderId).toBeUndefined()
})

it('ends what completes an order together with it', async () => {
  const rows = (await orderable()).filter(({ orderId }) => !orderId).slice(0, 1)
  const { data: originalOrderId } = await client.post('/saleOrder/createPlaceOrder', formOf(rows))
  const processStartInfo = await client.startInfo('SALE_ORDER_EXCESS:2', customerId)
  // A supplement orders the same rows again, which a plain order would be refused;
  // `originalOrderId` ties it to the order that it completes.
  const supplement = { ...formOf(rows), orderType: 'SUPPLEMENTARY_ORDER', originalOrderId, processStartInfo }
  const { data: id } = await client.post('/saleOrder/createPlaceOrder', supplement)
  // Kept from before the cancelling, so that the approval can be tried once its order has ended.
  const task = await latestTask()
  expect([(await detail(id)).status, task.businessKey]).toEqual([100, id])
  const ordersMore = async () =>
    (await detail(originalOrderId)).saleOrderMaterialList[0].actualSupplementaryOrderQuantity
  // The supplement counts towards the original although its approval is still pending.
  expect(await ordersMore()).toBe(rows[0]!.materialQty)
  // Cancelling the original ends the supplement too: its quantity falls back to 0, the waiting
  // task can no longer be agreed to, and no further supplement is taken.
  await client.post('/saleOrder/cancel', { id: originalOrderId, remark: '业主改选' })
  expect(await detail(id)).toMatchObject({ status: -2 })
  expect(await ordersMore()).toBe(0)
  expect((await client.post('/api/workflow/agree', { ...task, comments: '' })).status).toBe(false)
  expect((await client.post('/saleOrder/createPlaceOrder', supplement)).message).toBe('原主材单已作废，不能补单')
})

it('keeps what has been selected as long as an order of it stands', async () => {
  const rows = (await orderable()).filter(({ orderId }) => !orderId).slice(0, 1)
  // Answers only whether the deletion went through. It is tried twice, while the order stands and
  // after its refusal.
  const remove = async () => (await client.post('/customer/material/delete', { id: rows[0]!.id })).status
  const processStartInfo = await client.startInfo('SALE_ORDER:2', customerId)
  const fromStore = formOf(rows.map((row) => ({ ...row, purchaseMethods: 'WAREHOUSE_DIRECT' })))
  const { data: id } = await client.post('/saleOrder/createPlaceOrder', { ...fromStore, processStartInfo })
  // The selection is open for changes from here on, so what decides between the two deletions is
  // the order.
  await client.post('/customer/material/updateFinalDraft', { customerId, materialSelectFinalDraft: 'DRAFT' })
  expect([(await detail(id)).status, await remove()]).toEqual([100, false])
  const delivered = (await orderable()).find(({ orderStatus = 0 }) => orderStatus >= 300)!
  expect((await client.post('/customer/material/delete', { id: delivered.id })).message).toBe('已下单的物料不能删除')
  // The refusal frees the material for deletion, but the order itself remains. Changing it,
  // completing it or agreeing to it must then fail, since its material is no longer in the list.
  await client.post('/api/workflow/refuse', { ...(await latestTask()), comments: '' })
  expect(await remove()).toBe(true)
  expect((await client.post('/saleOrder/update', { id, ...fromStore })).message).toContain('已不在选材清单中')
  const supplement = { ...fromStore, orderType: 'SUPPLEMENTARY_ORDER', originalOrderId: id }
  expect((await client.post('/saleOrder/createPlaceOrder', supplement)).message).toContain('已不在选材清单中')
  const again = await client.post('/api/workflow/agree', { ...(await latestTask()), comments: '' })
  expect(again.message).toContain('已不在选材清单中')
})

it('takes what is chosen instead of a material for not ordered, whatever was ordered before', async () => {
  // Any customer's order will do; the test moves on to that customer, who must also have a row
  // whose order has reached 300.
  const [placed] = (await client.post('/saleOrder/page', { pageSize: 1, status: 10 })).data.records
  customerId = placed.customerId
  const { id } = (await orderable()).find(({ orderId }) => orderId === placed.id)!
  await client.post('/saleOrder/cancel', { id: placed.id, remark: '业主改选' })
  const rows = await orderable()
  // A product that the same customer has already ordered in another row.
  const { materialId } = rows.find(({ orderStatus = 0 }) => orderStatus >= 300)!
  await client.post('/customer/material/updateFinalDraft', { customerId, materialSelectFinalDraft: 'DRAFT' })
  await client.post('/customer/material/replaceMaterial', { id, materialId })
  const replaced = (await orderable()).find((row) => row.id === id)!
  // The row keeps its `id` and takes the new product, but not that product's order: what is
  // ordered is told by row and not by `materialId`.
  expect([replaced.materialId, replaced.orderId]).toEqual([materialId, undefined])
})

it('counts a customer as long as something chosen has not been ordered', async () => {
  // Whether the list of customers with something left to order includes this one, within its first
  // 500 entries.
  const waits = async () => {
    const query = { materialOrderStatusList: ['0', '1'], pageNo: 1, pageSize: 500 }
    const { records } = (await client.post('/customer/page', query)).data
    return records.some(({ id }: { id: string }) => id === customerId)
  }
  // Filters and maps in one go: an ordered row yields an empty list, which `flatMap` drops. A
  // quantity of 1 replaces the costed one.
  const open = (await orderable()).flatMap((row) => (row.orderId ? [] : { ...row, materialQty: 1 }))
  // Orders all but the first row, so that this one alone decides whether the customer still waits.
  await client.post('/saleOrder/createPlaceOrder', formOf(open.slice(1)))
  expect(await waits()).toBe(true)
  const { data: id } = await client.post('/saleOrder/createPlaceOrder', formOf(open.slice(0, 1)))
  expect(await waits()).toBe(false)
  await client.post('/saleOrder/cancel', { id, remark: '重复下单' })
  expect(await waits()).toBe(true)
  await client.post('/saleOrder/createPlaceOrder', formOf(open.slice(0, 1)))
  expect(await waits()).toBe(false)
  // Something else is chosen when all has been ordered.
  await client.post('/customer/material/updateFinalDraft', { customerId, materialSelectFinalDraft: 'DRAFT' })
  const [space] = (await client.post('/customer/material/list', { customerId })).data
  // The product is one that has just been ordered, but as a new row it counts as not ordered.
  const added = { parentId: space.children[0].id, materialId: open[0]!.materialId }
  await client.post('/customer/material/saveMaterial', [added])
  expect(await waits()).toBe(true)
})
