// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { BUSY_SITE, MANAGER, SITE, TestClient } from './testClient.ts'

/**
 * Replaced and logged in anew before each test; the helpers below read it when they are called,
 * not when they are defined.
 */
let client: TestClient
beforeEach(async () => {
  client = new TestClient()
  await client.logIn(MANAGER)
})

/** The company lets through what its suppliers deliver. */
const BOUGHT = { purchaseMethods: 'SUPPLIER_DIRECT_PROCUREMENT', supplierId: 'supplier_1' }
const line = (quantity: number) => ({ id: '', materialId: 'assistCategory_1_5', quantity, remark: '' })
/**
 * Without an id this creates an order, with one it changes that order. Passing {} as the way
 * leaves out purchase method and supplier, which the tests use for orders that need an approval.
 * The answer is the order's id, or null when the change is refused, despite the cast.
 */
const save = async (quantity: number, id = '', way: object = BOUGHT) =>
  (
    await client.post('/picking/order/save', {
      id,
      projectId: SITE,
      pickingCart: false,
      pickingOrderMaterials: [{ ...line(quantity), ...way }],
    })
  ).data as string
const detail = async (id: string) => (await client.get('/picking/order/info', { id })).data
const listed = async (query: object) =>
  (await client.post('/picking/order/page', { projectId: SITE, pageNo: 1, pageSize: 50, ...query })).data.records
const exceeds = async (id: string) => (await client.post('/picking/order/checkexcess', { id })).data
/**
 * Without start info the order is placed directly, which succeeds only where no approval is
 * needed.
 */
const start = (id: string, processStartInfo: object | null = null) =>
  client.post('/picking/order/processstart', { id, processStartInfo })
/**
 * Reads what is left of the budget from a price preview with quantity 0, so that the question
 * itself uses up nothing. Naming an order leaves that order's own share out of the count.
 */
const left = async (pickingOrderId = '') => {
  const asked = { projectId: SITE, pickingOrderId, materialPricePreviewList: [line(0)] }
  return (await client.post('/picking/order/material/pricePreview', asked)).data.materialPricePreviewList[0].uncutAmount
}

// Takes one order through draft, placing and cancelling, and compares the budget left with the
// value at the start.
it('counts an order against the budget once it is placed, and one that nobody has placed never', async () => {
  const before = await left()
  // One unit of the material weighs 1.65, so this is the largest whole quantity that still fits;
  // one more must exceed the budget.
  const most = Math.floor(before / 1.65)
  const id = await save(most)
  expect(await exceeds(id)).toBe(false)
  expect(await save(most + 1, id)).toBe(id)
  expect(await exceeds(id)).toBe(true)
  // Even a draft beyond the budget takes nothing from it, and its status stays 0.
  expect([await left(), (await detail(id)).status]).toEqual([before, 0])

  // The quantity is brought down before placing: 2 units at 1.65 make the 3.3 expected below, both
  // off the budget and as settlement price.
  await save(2, id)
  expect((await start(id)).status).toBe(true)
  expect(await left()).toBeCloseTo(before - 3.3)
  expect(await detail(id)).toMatchObject({ status: 200, actualSettlementPrice: 3.3, returnedStatus: 'WITHOUT' })
  // Neither a second tap nor a later change reaches what has been placed.
  expect([(await start(id)).status, await save(5, id)]).toEqual([false, null])
  expect((await client.post('/picking/order/cancel', { id })).status).toBe(true)
  // Cancelling gives the whole amount back.
  expect([await left(), (await detail(id)).status]).toEqual([before, -2])
})

// Follows an order through refusal, a second submission and agreement: status 100 while it is
// being approved, 101 once refused, 200 once agreed.
it('places what was sent back as soon as its new approval has passed, and waits for the store from then on', async () => {
  const before = await left()
  const site = async () => (await client.get('/projectInfo/info', { id: SITE })).data
  // Saved without a supplier, so that starting it asks for an approval.
  const id = await save(3, '', {})
  const { customerId, waitingOutbound } = await site()
  expect(waitingOutbound).toBe(false)
  const info = await client.startInfo('PROJECT_MATERIAL_EXCESS:2', customerId)
  // Without start info the request is refused, and the order can still be started properly
  // afterwards.
  expect((await start(id)).status).toBe(false)
  await start(id, info)
  const { status, processInstanceId } = await detail(id)
  expect(status).toBe(100)
  // An order counts against the budget from the moment its approval runs, not only once it has
  // passed.
  expect(await left()).toBeLessThan(before)
  // While it is changed, what it says now is weighed, not what it said before.
  expect(await left(id)).toBe(before)
  await client.post('/api/workflow/refuse', { processInstanceId, comments: '' })
  expect((await detail(id)).status).toBe(101)
  // Submitting again goes through the same start request, which opens a new process rather than
  // going on with the refused one; hence the new id below.
  await start(id, info)
  const again = (await detail(id)).processInstanceId
  expect(again).not.toBe(processInstanceId)
  await client.post('/api/workflow/agree', { processInstanceId: again, comments: '' })
  expect((await detail(id)).status).toBe(200)
  // Only the agreement makes the site wait for the store; it was false before the order was
  // submitted.
  expect((await site()).waitingOutbound).toBe(true)
})

// Saving during the approval puts the order back to a draft and unlinks its process, so nobody can
// agree to quantities that have since changed.
it('takes an order that is changed away from its approvers until it is placed anew', async () => {
  const id = await save(3, '', {})
  const { customerId } = (await client.get('/projectInfo/info', { id: SITE })).data
  const info = await client.startInfo('PROJECT_MATERIAL:2', customerId)
  await start(id, info)
  const { processInstanceId } = await detail(id)
  await save(4, id, {})
  expect(await detail(id)).toMatchObject({ status: 0, processInstanceId: '' })
  // Uses the id read before the change, because the order itself no longer carries one.
  expect((await client.post('/api/workflow/agree', { processInstanceId, comments: '' })).status).toBe(false)
  await start(id, info)
  expect((await detail(id)).status).toBe(100)
})

// Voiding must reach in two directions: a purchase already under approval is cancelled, and a new
// one is refused.
it('buys nothing for an order that was voided', async () => {
  const pickingOrderId = await save(2)
  await start(pickingOrderId)
  const { customerId } = (await client.get('/projectInfo/info', { id: SITE })).data
  const purchaseOrderMaterials = [{ ...line(1), supplierId: 'supplier_1', purchaseUnitPrice: 1 }]
  const processStartInfo = await client.startInfo('PURCHASE:1', customerId)
  const purchase = { pickingOrderId, purchaseOrderMaterials, processStartInfo }
  const { id } = (await client.post('/purchase/order/save', purchase)).data
  await client.post('/picking/order/cancel', { id: pickingOrderId })
  const { auditStatus, processInstanceId } = (await client.get('/purchase/order/info', { id })).data
  expect(auditStatus).toBe('cancel')
  // The cancelled process has no waiting task left, so the decision is turned down.
  expect((await client.post('/api/workflow/agree', { processInstanceId, comments: '' })).status).toBe(false)
  expect((await client.post('/purchase/order/save', purchase)).message).toBe('领料单已作废，不能采购')
})

// Needs one placed order and one draft, so that each filter can be seen to find the one and leave
// out the other.
it('finds orders by state, day and what is on them', async () => {
  const id = await save(1)
  await start(id)
  const draft = await save(2)
  const ids = async (query: object) => (await listed(query)).map((order: { id: string }) => order.id)
  // Sorted on both sides, as only the presence of both at the top matters, not which comes first.
  expect((await ids({})).slice(0, 2).sort()).toEqual([id, draft].sort())
  expect(await ids({ status: '0' })).toEqual([draft])
  const today = new Date().setHours(0, 0, 0, 0)
  // The end is the last millisecond of the day. The draft isn't found by day, though it was saved
  // today as well.
  const days = { materialCuttingTimeStart: today, materialCuttingTimeEnd: today + 86_399_999 }
  expect(await ids(days)).toEqual([id])
  expect(await ids({ ...days, searchKeyWord: '暗盒' })).toEqual([id])
  expect(await ids({ searchKeyWord: `LL${draft}` })).toEqual([draft])
  expect(await ids({ searchKeyWord: '没有' })).toEqual([])
  // What has been placed can't be deleted; a draft can, and then vanishes from the list.
  expect((await client.post('/picking/order/delete', { id })).status).toBe(false)
  expect((await client.post('/picking/order/delete', { id: draft })).status).toBe(true)
  expect(await ids({ status: '0' })).toEqual([])
})

// Compares three sources for each order of the busy site: the list's amounts must equal those of
// the bill, and the bill's lines must add up to them.
it('tells the same of an order in lists, in its bill and line by line', async () => {
  const sum = (rows: Record<string, number>[], key: string) => rows.reduce((all, row) => all + row[key]!, 0)
  for (const order of await listed({ projectId: BUSY_SITE })) {
    const bill = await detail(order.id)
    for (const key of ['settlementPrice', 'actualSettlementPrice', 'returnedSettlementPrice']) {
      expect(order[key], key).toBe(bill[key])
      expect(sum(bill.pickingOrderMaterials, key), key).toBeCloseTo(order[key])
    }
    // What was returned and what is finally paid for together make up the full price.
    expect(order.actualSettlementPrice + order.returnedSettlementPrice).toBeCloseTo(order.settlementPrice)
  }
})
