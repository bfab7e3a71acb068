// @vitest-environment node
import { expect, it } from 'vitest'
import { MANAGER, TestClient } from './testClient.ts'

it.each([
  ['SALE_ORDER', '/saleOrder/page', '/saleOrder/detail'],
  ['PICKING_ORDER', '/picking/order/page', '/picking/order/info'],
])('hands a placed %s to those who deliver it once it could be split', async (orderType, page, detail) => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const { records } = (await client.post(page, { pageNo: 1, pageSize: 999 })).data
  const orders = await Promise.all(records.map(({ id }: { id: string }) => client.get(detail, { id })))
  // Keeps only the orders that carry a failure. The next line demands that there is exactly one,
  // so the test knows which order it repairs.
  const [{ id }, ...others] = orders.flatMap(({ data }) => (data.splitOrderFailure ? data : []))
  expect(others).toEqual([])

  const splitAgain = async () => (await client.get('/splitOrderFailure/reSplitSaleOrder', { id, orderType })).status
  expect(await splitAgain()).toBe(true)
  const { splitOrderFailure, outboundOrders, purchaseOrders } = (await client.get(detail, { id })).data
  expect(splitOrderFailure).toBeUndefined()
  // Either kind of order will do, so both lists are joined before the check.
  expect([...outboundOrders, ...purchaseOrders]).not.toEqual([])
  // An order that has been split must not be split a second time.
  expect(await splitAgain()).toBe(false)
})
