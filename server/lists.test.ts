// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { GUIDE, MANAGER, PROJECT_MANAGER, TestClient } from './testClient.ts'

let client: TestClient
beforeEach(async () => {
  // The tests switch the login, mark messages as read and look at `client.missing`, so each one
  // gets a client of its own.
  client = new TestClient()
  await client.logIn(MANAGER)
})

interface Row {
  id: string
  name: string
  serviceNode: string
  customerId: string
}
const list = async (path: string, query: object) =>
  (await client.post<{ records: Row[]; total: number }>(path, query)).data

it('pages through a list without gaps or repeats', async () => {
  const query = { tableType: 'myManage', pageSize: 50 }
  // `Promise.all` keeps the order of the page numbers, so the lengths can be compared by position:
  // 50 + 50 + 20 = 120 customers, and a page past the end is empty rather than an error.
  const pages = await Promise.all([1, 2, 3, 4].map((pageNo) => list('/customer/page', { ...query, pageNo })))
  expect(pages.map(({ records }) => records.length)).toEqual([50, 50, 20, 0])
  // The lengths alone would not reveal a customer that appears on two pages while another is left
  // out; 120 different ids do.
  expect(new Set(pages.flatMap(({ records }) => records.map(({ id }) => id))).size).toBe(120)
})

it('counts in the workbench what the lists behind the counters show', async () => {
  // The page is larger than the number of customers, so the check of `serviceNode` below sees
  // every waiting customer and not just a first page.
  const query = { tableType: 'myManage', pageSize: 200 }
  const { data: customers } = await client.post('/workbenches/customer/count', query)
  const { data: sites } = await client.post('/workbenches/project/count', query)
  const waiting = await list('/customer/page', { ...query, serviceNodeList: ['n_baojia'] })
  expect(waiting.records.every(({ serviceNode }) => serviceNode === 'n_baojia')).toBe(true)
  expect(waiting.total).toBe(customers.daiBaoJia)
  // `name: null` is sent along as an empty filter. It must not narrow the list, or the total would
  // differ from the counter.
  const late = await list('/projectInfo/page', { ...query, constructionStatus: 0, extensionStatus: 2, name: null })
  expect(late.total).toBe(sites.junGongYanQi)
  // Without this, a counter and a list that are both 0 would agree and prove nothing.
  expect([customers.daiBaoJia, sites.junGongYanQi, sites.yiTingGong].every((count) => count > 0)).toBe(true)
})

it('shows everybody the whole company’s sites by their estates', async () => {
  await client.logIn(PROJECT_MANAGER)
  const overview = (await client.post('/projectInfo/floor/list', {})).data
  const { tenant } = (await client.get('/user/getCurrentUser')).data
  // No `tableType` is sent, only the tenant, so the list is not limited to what this project
  // manager manages or serves.
  const sites = (query: object) => list('/projectInfo/page', { tenantId: tenant.id, ...query })
  expect((await sites({})).total).toBe(overview.projectCount)
  expect((await sites({ constructionStatus: 2 })).total).toBe(overview.completedCount)
  const totals = await Promise.all(
    overview.floorViewList.map(
      async ({ houseProjectName }: { houseProjectName: string }) =>
        (await sites({ eqHouseProjectName: houseProjectName })).total,
    ),
  )
  expect(Math.min(...totals)).toBeGreaterThan(0)
  // The totals of the estates must add up to all sites, so none may be missing or counted twice.
  // `reduce` has no start value and throws on an empty list, so an overview without estates fails
  // as well.
  expect(totals.reduce((sum, total) => sum + total)).toBe(overview.projectCount)
})

it('finds by words and narrows to what a person serves', async () => {
  const [first] = (await list('/customer/page', { tableType: 'myManage' })).records
  const found = await list('/customer/page', { tableType: 'myManage', searchKeyword: first!.name })
  // The search may also find others who match the same words, so it is only required that the
  // customer is among the results.
  expect(found.records.map(({ id }) => id)).toContain(first!.id)

  for (const phone of [PROJECT_MANAGER, GUIDE]) {
    await client.logIn(phone)
    const { data: user } = await client.get('/user/getCurrentUser')
    const mine = await list('/projectInfo/page', { tableType: 'myServe', pageSize: 99 })
    expect(mine.total).toBeGreaterThan(5)
    // The same person manages nothing, so the sites in `mine` can only come from `myServe`.
    expect((await list('/projectInfo/page', { tableType: 'myManage' })).total).toBe(0)
    const team = (await client.post<{ userId: string }[]>('/projectMember/list', { projectId: mine.records[0]!.id }))
      .data
    // The list is checked against the team of its first site, which shows that the person is
    // really a member there.
    expect(team.map(({ userId }) => userId)).toContain(user.id)
  }
})

it('finds the customers whose next talk is due on a day, and those that only colleagues serve', async () => {
  const query = { tableType: 'myManage', pageSize: 200 }
  const now = Date.now()
  // Both ends are the same instant. The service has to treat them as whole days, because hardly
  // any talk would be due at exactly this millisecond.
  const due = await list('/customer/page', { ...query, nextFollowupDtStart: now, nextFollowupDtEnd: now })
  expect(due.total).toBeGreaterThan(0)
  // The named day must give the same answer as the range, with the same records in the same order.
  expect(await list('/customer/page', { ...query, nextFollowupDt: ['today'] })).toEqual(due)

  await client.logIn(GUIDE)
  const served = async (customerDisplayScope: string) =>
    (await list('/customer/page', { tableType: 'myServe', customerDisplayScope })).total
  // The comparison is strict: the guide must have at least one customer in the wider scope that
  // the narrow one leaves out.
  expect(await served('ALL')).toBeGreaterThan(await served('MY_SERVE_ONLY'))
})

it('keeps read marks, for the reader alone', async () => {
  const unread = async () => (await list('/common/messagePageByCriteria', { msgStatus: 'NEW' })).total
  const before = await unread()
  const { records } = await list('/common/messagePageByCriteria', { msgStatus: 'NEW' })
  // Marking one message lowers the unread count by exactly one, from `before` to `before - 1`, so
  // no other message may be touched.
  await client.post('/common/message/read', { messageIds: [records[0]!.id] })
  expect(await unread()).toBe(before - 1)
  await client.get('/common/message/readAll')
  expect(await unread()).toBe(0)
  // Still the same client and service, only another reader, whose messages must have survived the
  // manager's `readAll`.
  await client.logIn(PROJECT_MANAGER)
  expect(await unread()).toBeGreaterThan(0)
})

it('tells every start the same story, and names what it lacks once', async () => {
  const another = new TestClient()
  await another.logIn(MANAGER)
  const query = { tableType: 'myManage', pageSize: 200 }
  // The whole answers are compared, ids and dates included, so the data may not contain anything
  // that differs from one start to the next.
  expect(await another.post('/projectInfo/page', query)).toEqual(await client.post('/projectInfo/page', query))
  // Asked for twice on purpose: the path may be noted only once. The exact comparison below also
  // fails if the earlier call to the site list had been noted as lacking.
  await client.service.request('/service/no/such')
  await client.service.request('/service/no/such')
  expect(client.missing).toEqual(['The local service has no GET /service/no/such'])
})
