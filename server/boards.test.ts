// @vitest-environment node
import { expect, it } from 'vitest'
import { GUIDE, MANAGER, TestClient } from './testClient.ts'

const ALL_TIME = { tableType: 'myManage', timeFrame: '6', deptIdList: [] as string[] }

it('counts on the boards what the lists show', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  // The query is spread last, so a test can replace the deptIdList of ALL_TIME, as the loop over
  // stores does.
  const figures = async (board: string, query: object) =>
    (await client.post(`/bulletin/board/${board}`, { ...ALL_TIME, ...query })).data
  // One record a page is enough, since only the total is read, and that counts the matches beyond
  // the page too.
  const total = async (list: string, query: object) =>
    (await client.post(list, { tableType: 'myManage', pageSize: 1, ...query })).data.total

  const [customer] = (await client.post('/customer/page', { tableType: 'myManage' })).data.records
  // Asks once without naming a store and once for the shop of the first customer. The board takes
  // the ids as deptIdList, the list as shopIdList.
  for (const stores of [[], [customer.shopId]]) {
    const { customerTotal } = await figures('customerCount', { deptIdList: stores })
    expect(customerTotal).toBe(await total('/customer/page', { shopIdList: stores }))
  }
  const [{ customerTotal }, { contractTotalAmount }, { customerAvgAmount }] = [
    await figures('customerCount', {}),
    await figures('customerTotalAmount', {}),
    await figures('customerAvgAmount', {}),
  ]
  // One decimal place allows a difference below 0.05, which leaves room for an average that the
  // service has rounded.
  expect(customerAvgAmount).toBeCloseTo(contractTotalAmount / customerTotal, 1)

  const sites = await figures('v2/projectDetailStatistics', {})
  // Delayed sites are part of those under construction: the third list keeps constructionStatus 0
  // and narrows it by extensionStatus.
  expect([sites.doingNum, sites.finishNum, sites.doingDelayNum]).toEqual([
    await total('/projectInfo/page', { constructionStatus: 0 }),
    await total('/projectInfo/page', { constructionStatus: 2 }),
    await total('/projectInfo/page', { constructionStatus: 0, extensionStatus: 1 }),
  ])
  const homes = await figures('v2/floorProjectList', { houseProjectName: '', constructionStatus: '0' })
  expect(homes.length).toBe(sites.doingNum)
  const [{ houseProjectName }] = homes
  const inEstate = await figures('floorCustomer', { houseProjectName })
  // A size of 1 proves two things: no other estate slipped in, and the answer was not empty, which
  // would give 0.
  expect(new Set(inEstate.map((home: { houseProjectName: string }) => home.houseProjectName)).size).toBe(1)

  // The same client now carries the guide's login, so figures() asks the same question with other
  // rights and must count nobody.
  await client.logIn(GUIDE)
  expect(await figures('customerCount', {})).toMatchObject({ customerTotal: 0 })
})

it('knows of a household only from the first visit on', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const summary = async (endTime: string) =>
    (await client.get('/re/realEstate/dashboard/currentTenantDetail', { endTime })).data
  const [before, now] = [await summary('2001-01-01'), await summary('')]
  // By an end date that precedes the visits, each household still has to count as not scanned.
  expect(before.noScannedCount).toBe(before.totalHouseholds)
  const { noScannedCount, noneCount, noDecorateCount, decoratedCount, livedCount } = now
  // The five states must not overlap or leave a gap: a household counted twice or in none of them
  // would break the sum.
  expect(noScannedCount + noneCount + noDecorateCount + decoratedCount + livedCount).toBe(now.totalHouseholds)
  expect(noScannedCount).toBeLessThan(before.noScannedCount)
})

it('counts who has paid in a month alike in its overview and in the chart of months', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const thisMonth = { ...ALL_TIME, timeFrame: '9' }
  const { receiptCustomerTotal } = (await client.post('/bulletin/board/customerCount', thisMonth)).data
  const months = (await client.post('/bulletin/board/monthlyCustomer', thisMonth)).data
  // The deposit customers are expected in the last row, and their ytotal has to equal the count of
  // the overview for the same time frame.
  expect(months.at(-1)).toMatchObject({ customerStatusDesc: '订金客户', ytotal: receiptCustomerTotal })
})

it('counts the calls to leads, too', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  // Read before and after the call, so the test depends on the difference and not on how many
  // calls the data begins with.
  const calls = async () => (await client.get('/call/org/bill/costStatistics')).data.totalCallCount
  const before = await calls()
  const [lead] = (await client.post('/customer/leads/page', { status: 'customer_not' })).data.records
  const [line] = (await client.get('/call/org/line/getBindListByUser')).data
  expect((await client.post('/customer/leads/call', { id: lead.id, bindId: line.id })).status).toBe(true)
  expect(await calls()).toBe(before + 1)
})
