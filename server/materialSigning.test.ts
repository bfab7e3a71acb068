// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import type { ReturnableLine, ReturnableLines } from '../src/api/materialReturn.ts'
import type { UnsignedLine } from '../src/api/materialSigning.ts'
import { MANAGER, TestClient } from './testClient.ts'

let client: TestClient
beforeEach(async () => {
  client = new TestClient()
  await client.logIn(MANAGER)
})

const NO_LINES = { materialSignForList: [], outboundOrderMaterials: [], purchaseOrderDeliverMaterials: [] }
/**
 * A form for signing carries all of these lists, even when empty. The tests spread this and
 * replace only the list they fill.
 */
const NOTHING = { ...NO_LINES, warehouseDirectMaterialReturnList: [], attachmentList: [] }
const waitingCount = async () =>
  (await client.post('/workbenches/project/count', { tableType: 'myManage' })).data.daiQianShou

/** The first order of which everything has been sent, and nothing signed for. */
async function sentOrder(path: string) {
  const query = { tableType: 'myManage', signFor: true, statusList: ['301'], pageNo: 1, pageSize: 10 }
  return (await client.post<{ records: { id: string; customerId: string }[] }>(path, query)).data.records[0]!
}

it('takes down what arrives of a site’s order, part by part and never more than was sent', async () => {
  const before = await waitingCount()
  const { id } = await sentOrder('/picking/order/page')
  const unsigned = async (): Promise<UnsignedLine[]> =>
    (await client.get('/picking/order/material/getPickingOrderUnsignedMaterials', { pickingOrderId: id })).data
      .pickingOrderMaterials
  const sign = async (lines: [UnsignedLine, number][]) => {
    // Each pair holds a line and the quantity that arrives now, not the sum so far. The service
    // has to add it to what was signed for before.
    const materialSignForList = lines.map(([line, signForQuantity]) => ({ id: line.id, signForQuantity }))
    const form = { ...NOTHING, pickingOrderId: id, materialSignForList }
    return (await client.post('/picking/order/material/signFor', form)).status
  }
  const status = async () => (await client.get('/picking/order/info', { id })).data.status

  const [first, ...others] = await unsigned()
  // One hundredth above what was sent is already too much, and a negative quantity is refused as
  // well. Neither attempt may leave a trace, as the exact figures below show.
  expect(await sign([[first!, first!.quantity! + 0.01]])).toBe(false)
  expect(await sign([[first!, -1]])).toBe(false)
  // The elements of the array are awaited from left to right, so the status and the counter are
  // read after the signing. With only a part signed for, the order moves to 400 and still counts
  // as waiting.
  expect([await sign([[first!, 0.5]]), await status(), await waitingCount()]).toEqual([true, 400, before])
  expect((await unsigned())[0]).toMatchObject({ id: first!.id, signedQuantity: 0.5 })

  const rest = others.map((line): [UnsignedLine, number] => [line, line.quantity!])
  // The first line gets what is missing after the 0.5 from before, and the others are signed for
  // in full in the same call. Only then does the order reach 401 and leave the counter.
  expect([await sign([[first!, first!.quantity! - 0.5], ...rest]), await status()]).toEqual([true, 401])
  expect([await unsigned(), await waitingCount()]).toEqual([[], before - 1])
})

it('sends back what was signed for, and lets nothing more be signed for from then on', async () => {
  const { id, customerId } = await sentOrder('/saleOrder/page')
  const { data: sent } = await client.get('/saleOrder/getSaleOrderUnsignedMaterials', { saleOrderId: id })
  const [line] = sent.purchaseOrderDeliverMaterials
  const sign = async (signForQuantity: number) => {
    const purchaseOrderDeliverMaterials = [{ id: line.id, signForQuantity }]
    return (await client.post('/saleOrder/signFor', { ...NOTHING, saleOrderId: id, purchaseOrderDeliverMaterials }))
      .status
  }
  expect(await sign(1)).toBe(true)

  // Tells how much of this one line can still be sent back. It starts at the 1 that was signed for
  // and not at the quantity sent.
  const left = async () => {
    const { data } = await client.get<ReturnableLines>('/saleOrder/getAllBySaleOrderId', { saleOrderId: id })
    return data.purchaseOrderDeliverMaterials!.find((entry: ReturnableLine) => entry.id === line.id)!.refundableQuantity
  }
  const processStartInfo = await client.startInfo('SALE_ORDER_RETURN:1', customerId)
  const giveBack = (quantity: number) =>
    client.post('/saleOrder/return/save', {
      saleOrderId: id,
      ...{ materialReturnList: [], outboundMaterialReturnList: [], warehouseDirectMaterialReturnList: [] },
      purchaseOrderDeliverMaterialReturnList: [{ orderMaterialId: line.id, quantity }],
      processStartInfo,
    })
  // Nothing, or more than was signed for, can't be given back, and the refused attempts leave the
  // full 1 available.
  expect([(await giveBack(0)).status, (await giveBack(1.01)).status, await left()]).toEqual([false, false, 1])
  const { data: returnId } = await giveBack(0.4)
  // The 0.4 is set aside as soon as the return is saved, before anyone approves it: 1 - 0.4 = 0.6.
  // From then on even signing for 0 is refused.
  expect([await left(), await sign(0)]).toEqual([0.6, false])

  const returned = async () => (await client.get('/saleOrder/return/info', { id: returnId })).data
  const state = async () => (await client.get('/saleOrder/detail', { id })).data.returnedStatus
  expect(await returned()).toMatchObject({ status: 'REFUND_IN_PROGRESS', quantity: 0.4, customerId, saleOrderId: id })
  expect(await state()).toBe('REFUND_IN_PROGRESS')
  // The approval finds its process through the instance that the return itself names. It moves
  // both the return and the state shown on the order.
  const { processInstanceId } = await returned()
  await client.post('/api/workflow/agree', { processInstanceId, comments: '' })
  expect([(await returned()).status, await state()]).toEqual(['RETURNED', 'RETURNED'])

  // What is given up frees its materials; what has been taken back can't be given up.
  const { data: second } = await giveBack(0.6)
  // The quantity is read before the return is cancelled: 1 - 0.4 - 0.6 leaves 0. The next line
  // then finds the 0.6 available again.
  expect([await left(), (await client.post('/saleOrder/return/cancel', { id: second })).status]).toEqual([0, true])
  expect([await left(), (await client.post('/saleOrder/return/cancel', { id: returnId })).status]).toEqual([0.6, false])
  const query = { customerId, status: 'INVALID', searchKeyword: '', pageNo: 1, pageSize: 20 }
  // Only the cancelled return may be listed as invalid; the completed one would make the array too
  // long.
  expect((await client.post('/saleOrder/return/page', query)).data.records).toMatchObject([{ id: second }])
})
