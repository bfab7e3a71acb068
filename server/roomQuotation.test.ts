// @vitest-environment node
import { expect, it } from 'vitest'
import type { QuotationScheme } from '../src/api/quotation.ts'
import type { SchemeSpace } from '../src/api/scheme.ts'
import { addAmounts } from '../src/core/money.ts'
import { houseFor, roomsOf } from './data/roomTemplates.ts'
import { MANAGER, TestClient } from './testClient.ts'

/**
 * Goes along with a submission as its `processStartInfo`; a single `agree` then takes the
 * quotation to `pass`.
 */
const ADMINISTRATOR_ONLY = { processDefinitionId: 'QUOTATION:2' }

// Each row fills the two `%s` of the title. The descriptions count two halls, yet `roomsOf` must
// answer 1 for `livingroom`, since both are quoted as one room.
it.each([
  ['bedroom-2,livingroom-2,restroom-1', '两房两厅一卫'],
  ['bedroom-3,livingroom-2,restroom-1', '三房两厅一卫'],
  ['bedroom-3,livingroom-2,restroom-2', '三房两厅两卫'],
])('offers a home of %s the template %s, and quotes its halls as one room', (houseTypeDescription, name) => {
  const home = { houseTypeDescription }
  expect([houseFor(home)?.name, roomsOf(home).livingroom]).toEqual([name, 1])
})

/**
 * Makes a new quotation for the first customer found at that service node, so a test can change it
 * without touching one that another test made. `scheme` asks the server again at each call; what a
 * test read earlier does not follow later changes.
 */
async function quoteHome() {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const query = { tableType: 'myManage', serviceNodeList: ['n_baojia'] }
  const customerId: string = (await client.post('/customer/page', query)).data.records[0].id
  const { data: match } = await client.get('/quotation/house/matchHouseByCustomerId', { customerId })
  // The list of rooms goes out empty, yet the tests find rooms such as 厨房 in the new scheme: they
  // come with the matched house.
  const setup = { quotationType: 'quotation_space', quotationHouseId: match.quotationHouseId, spaceList: [] }
  const { data: created } = await client.post('/quotation/scheme/init', { ...setup, customerId })
  const schemeId: string = created.id
  const scheme = async (): Promise<QuotationScheme> =>
    (await client.get('/quotation/scheme/info', { id: schemeId })).data
  return { client, customerId, schemeId, scheme }
}

/** What the quotation comes to, in the three ways in which it tells so. */
function totalsOf({ totalAmount, projectHoursList = [], spaceList = [], itemList = [] }: QuotationScheme) {
  const fees = itemList.map(({ totalPrice }) => totalPrice)
  // A room has two sums, its own work and the work added to it, and both belong to the total.
  const rooms = spaceList.flatMap((space) => [space.spaceWorkTotalAmount, space.addWorkTotalAmount])
  const trades = projectHoursList.map(({ workTotalAmount }) => workTotalAmount)
  // Fees belong to no room and no trade, so they are added on both sides. Rooms of 100 and 20,
  // trades of 70 and 50 and a fee of 800.1 must give 920.1 each way.
  return [totalAmount, addAmounts([...rooms, ...fees]), addAmounts([...trades, ...fees])]
}

// Applies one change after another and compares the three totals after each, so that a change that
// updates only one of the sums is caught at the step that caused it.
it('answers every change with figures that agree', async () => {
  const { client, schemeId, scheme } = await quoteHome()
  const roomCalled = async (name: string): Promise<SchemeSpace> =>
    (await scheme()).spaceList!.find(({ spaceName }) => spaceName === name)!
  const living = await roomCalled('客餐厅')
  const kitchen = await roomCalled('厨房')
  // Read before the changes begin. The id is used after the kitchen has been measured anew, so the
  // work must keep its id through that step.
  const tiling = kitchen.schemeSpaceviewCOS![0]!.spaceWorkList!.find(({ workName }) => workName === '地砖铺贴')!
  const attributeList = [{ attributeName: '铺贴工艺', attributeValue: '瓷砖胶薄贴' }]

  // The order matters, as each entry must raise the total above what the one before it left. Rooms
  // are addressed by `id`, but a new surface names its room by `spaceId`.
  const changes: [path: string, change: object][] = [
    ['scheme/space/updateArea', { id: living.id, spaceAreaNum: 45.5 }],
    ['scheme/space/update', { id: kitchen.id, length: 4, width: 3, height: 2.4, needUpdateSpaceView: true }],
    ['scheme/updateAttr', { businessId: tiling.id, attributeList }],
    ['scheme/spaceview/save', { spaceId: kitchen.spaceId, viewName: '烟道', type: 'area', areaNum: 2.5 }],
    ['scheme/item/save', { schemeId, name: '垃圾清运', totalPrice: 800.1, type: 'other' }],
  ]
  let before = (await scheme()).totalAmount!
  for (const [path, change] of changes) {
    await client.post(`/quotation/${path}`, change)
    // A missing total becomes 0 and fails the comparison below instead of passing unnoticed.
    const [total = 0, ...others] = totalsOf(await scheme())
    expect(total, path).toBeGreaterThan(before)
    expect(others, path).toEqual([total, total])
    before = total
  }
  // 12 is the length of 4 times the width of 3; the area was not sent with the change.
  expect(await roomCalled('厨房')).toMatchObject({ spaceAreaNum: 12 })
})

it('keeps how the work of a room is done when its surfaces are measured', async () => {
  const { client, scheme } = await quoteHome()
  const hall = async () => (await scheme()).spaceList!.find(({ spaceName }) => spaceName === '客餐厅')!
  const attributeList = [{ attributeName: '铺贴工艺', attributeValue: '瓷砖胶薄贴' }]
  // Serves a room and a surface alike, since both carry a `spaceWorkList`. The defaults turn a
  // missing room or list into `undefined` rather than an exception.
  const tilingIn = ({ spaceWorkList = [] }: Partial<SchemeSpace> = {}) =>
    spaceWorkList.find(({ workName }) => workName === '地砖铺贴')
  const { id } = await hall()
  await client.post('/quotation/scheme/updateAttr', { businessId: tilingIn(await hall())!.id, attributeList })
  const measures = { length: 8, width: 4, height: 2.8, needUpdateSpaceView: true }
  await client.post('/quotation/scheme/space/update', { id, ...measures })
  // Before the measuring, the tiling was found on the room itself; now it is looked for under the
  // first surface, where the chosen attribute must have come along.
  const [floor] = (await hall()).schemeSpaceviewCOS!
  expect(tilingIn(floor as Partial<SchemeSpace>)).toMatchObject({ attributeList })
})

it('leaves a submitted quotation as it is until its approver sends it back, and files it once it has passed', async () => {
  const { client, customerId, schemeId, scheme } = await quoteHome()
  const { totalAmount, spaceList } = await scheme()
  const submit = () => client.post('/quotation/scheme/audit/start', { schemeId, processStartInfo: ADMINISTRATOR_ONLY })
  const rename = () => client.post('/quotation/scheme/space/update', { id: spaceList![0]!.id, spaceName: '大厅' })
  // Picks the task by its `businessKey`, because tasks of other records may wait as well. It has
  // to be among the first 99.
  const decide = async (verdict: 'agree' | 'refuse') => {
    const { data } = await client.post('/workflowTaskInfo/pageByCriteria', { auditStatus: '待审核', pageSize: 99 })
    const task = data.records.find(({ businessKey }: { businessKey: string }) => businessKey === schemeId)
    await client.post(`/api/workflow/${verdict}`, { ...task, comments: '' })
  }

  const status = async () => {
    const { data } = await client.get('/quotation/scheme/list', { customerId })
    return data.find(({ id }: { id: string }) => id === schemeId).status
  }

  expect(await status()).toBe('')
  await submit()
  expect(await status()).toBe('auditing')
  expect((await client.get('/quotation/scheme/selectAuditInfo', { schemeId })).data).toMatchObject({ totalAmount })
  const { data: shown } = await client.get('/quotation/scheme/infoWithControlCalculation', { id: schemeId })
  expect(shown.schemeInfoCO).toMatchObject({ spaceList })
  // While the approval runs, neither a change nor a second submission is accepted.
  expect([(await rename()).status, (await submit()).status]).toEqual([false, false])
  await decide('refuse')
  expect(await status()).toBe('nopass')
  // This renaming does take effect, unlike the one before; the paper checked below must therefore
  // show 大厅. The price is untouched, so `totalAmount` still holds at the end.
  expect((await rename()).status).toBe(true)
  expect((await submit()).status).toBe(true)
  await decide('agree')
  expect((await rename()).status).toBe(false)
  const { data: offers } = await client.get('/quotation/scheme/list', { customerId })
  expect(offers.at(-1)).toMatchObject({ id: schemeId, status: 'pass', totalAmount })

  const [filed] = (await client.get('/customer/quotation/list', { customerId })).data
  const [picture] = offers.at(-1).comboAttachmentList
  expect(filed).toMatchObject({ quotationAmount: totalAmount, auditStatus: 'pass', imageAttachmentList: [picture] })
  // Goes to the service directly because the file comes as plain text and not in the envelope.
  const paper = await (await client.service.request(`/bucket/${picture.path}`)).text()
  for (const { spaceName } of (await scheme()).spaceList!) expect(paper).toContain(spaceName)

  const quoted = async () => (await client.get('/quotation/scheme/newAmount', { customerId })).data
  expect(await quoted()).toBe(totalAmount)
  // Cancels the filed record and not the scheme, yet both must react: its amount no longer counts,
  // and the scheme becomes `cancel`.
  await client.get('/customer/quotation/cancel', { id: filed.id })
  expect(await quoted(), 'for a contract').not.toBe(totalAmount)
  expect(await status()).toBe('cancel')
})
