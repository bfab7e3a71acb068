// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { GUIDE, MANAGER, SITE, SMS_CODE, TestClient } from './testClient.ts'

interface Person {
  id: string
  name: string
  department: { id: string }
}

/**
 * Each test gets a new client and service. Logging in as somebody else only swaps the token, so
 * one test can look at the same data through different people.
 */
let client: TestClient
beforeEach(async () => {
  client = new TestClient()
  await client.logIn(MANAGER)
})

const guides = async (): Promise<Person[]> =>
  (await client.post('/user/manager/page', { userType: 'SALES_PERSON', pageNo: 1, pageSize: 20 })).data.records
const team = async (customerId: string) => (await client.post('/projectMember/list', { customerId })).data
/**
 * The order of this list matters: the tests below take its first entry for the guide to whom the
 * customer belongs.
 */
const sellers = async (customerId: string): Promise<{ id: string; userName: string }[]> =>
  (await team(customerId)).filter(({ userType }: { userType: string }) => userType === 'SALES_PERSON')
const names = async (customerId: string) => (await sellers(customerId)).map(({ userName }) => userName)

it('tells everywhere to whom a customer belongs, whoever has changed it where', async () => {
  const [lead] = (await client.post('/customer/leads/page', { status: 'customer_not', pageNo: 1, pageSize: 1 })).data
    .records
  // `customerLeadsId` ties the new customer to the lead, which is why the lead's page must later
  // name the same guide.
  const form = { name: lead.name, tel: lead.tel, tagIds: [], customerLeadsId: lead.id }
  const { id } = (await client.post('/customer/save', form)).data
  const [first, second, third] = await guides()

  // The guide's name is read in four places: the customer, the lead, the customer inside the lead,
  // and the row in the customer list. Without a name, all four must lack the field.
  async function expectGuide(name?: string) {
    const { customerSalesman, customerInfo } = (await client.get('/customer/leads/info', { id: lead.id })).data
    const { salesman } = (await client.get('/customer/info', { id })).data
    expect([salesman, customerSalesman, customerInfo.salesman]).toEqual([name, name, name])
    const found = await client.post('/customer/page', { searchKeyword: lead.name, pageNo: 1, pageSize: 99 })
    expect(found.data.records.find((row: { id: string }) => row.id === id).salesman).toBe(name)
  }
  const assign = ({ id: salesmanId, department }: Person) =>
    client.post('/customer/updateCustomerBelong', { id, idList: [id], salesmanId, shopId: department.id })

  await assign(first!)
  await expectGuide(first!.name)

  // Changing the person behind the team entry must move the customer too, just as assigning it
  // directly does.
  const { id: memberId } = (await sellers(id))[0]!
  await client.post('/projectMember/update', { id: memberId, userId: second!.id })
  await expectGuide(second!.name)
  // The id read before the change no longer removes anybody, so a team list loaded earlier cannot
  // throw out the successor by mistake.
  const stale = await client.post('/projectMember/delete', { id: memberId })
  expect(stale, 'the successor stays where the one before is removed').toMatchObject({ status: false })

  const helper = { userType: 'SALES_PERSON', customerId: id, userList: [{ userId: third!.id }] }
  await client.post('/projectMember/add', helper)
  // A further guide in the team is a helper; the customer still belongs to the second one.
  await expectGuide(second!.name)
  const { id: guideId } = (await sellers(id))[0]!
  // The third guide already stands in the team, so putting him in the second one's place would
  // list him twice, and is refused.
  expect((await client.post('/projectMember/update', { id: guideId, userId: third!.id })).status).toBe(false)
  expect(await names(id), 'nobody stands there twice').toEqual([second!.name, third!.name])
  // Assigning the customer to a helper takes out the former guide and keeps a single entry for the
  // new one.
  await assign(third!)
  expect(await names(id)).toEqual([third!.name])
  await expectGuide(third!.name)

  // With the only guide removed, the customer belongs to nobody, and no old name may linger
  // anywhere.
  await client.post('/projectMember/delete', { id: (await sellers(id))[0]!.id })
  await expectGuide(undefined)
})

it('hides customers and sites from whoever has left their team', async () => {
  await client.logIn(GUIDE)
  const { data: user } = await client.get('/user/getCurrentUser')
  const served = async (list: string) =>
    (await client.post(list, { tableType: 'myServe', pageNo: 1, pageSize: 200 })).data.records
  const [site] = await served('/projectInfo/page')
  // The guide's own entry is found by `userId`; the entry's `id` is what deletion takes.
  const own = (await team(site.customerId)).find(({ userId }: { userId: string }) => userId === user.id)
  await client.post('/projectMember/delete', { id: own.id })
  const ids = (rows: { id: string }[]) => rows.map(({ id }) => id)
  // Leaving the team of one customer hides both the site and the customer behind it.
  expect(ids(await served('/projectInfo/page'))).not.toContain(site.id)
  expect(ids(await served('/customer/page'))).not.toContain(site.customerId)
})

it('shows a lead to the guide to whom it has been given', async () => {
  const leads = async (tableType: string): Promise<{ id: string; salesmanId: string }[]> =>
    (await client.post('/customer/leads/page', { tableType, pageNo: 1, pageSize: 200 })).data.records
  await client.logIn(GUIDE)
  const { data: guide } = await client.get('/user/getCurrentUser')
  // Remembers what the guide sees already, so that the lead picked below is surely new to him and
  // its later appearance is due to the assignment.
  const known = new Set((await leads('myCreate')).map(({ id }) => id))
  await client.logIn(MANAGER)
  const { id } = (await leads('myManage')).find((lead) => !known.has(lead.id))!
  const owner = { salesmanId: guide.id, shopId: guide.department.id }
  await client.post('/customer/leads/updateCustomerBelong', { id, idList: [id], ...owner })
  await client.logIn(GUIDE)
  expect((await leads('myCreate')).map((lead) => lead.id)).toContain(id)
  // The lead counts as `myCreate` for the guide although it was given to him.
  expect((await client.get('/dataScope/belong', { type: 'leads', id })).data).toBe('myCreate')
})

it('calls people and sites everywhere as they are called now', async () => {
  await client.logIn(GUIDE)
  const { data: user } = await client.get('/user/getCurrentUser')
  const mine = { tableType: 'myServe', pageNo: 1, pageSize: 200 }
  const [customer] = (await client.post('/customer/page', mine)).data.records
  await client.post('/foreigntrade/user/updateOrganizationalUserBasic', { id: user.id, name: '林晚舟' })
  // The name must be current in the team, on the customer and on the card, not a copy kept from
  // before.
  expect(await names(customer.id)).toContain('林晚舟')
  expect((await client.get('/customer/info', { id: customer.id })).data.salesman).toBe('林晚舟')
  expect((await client.get('/card/info')).data.name).toBe('林晚舟')

  // Only `total` is read, so a page of one record is enough.
  const visits = async (query: object) =>
    (await client.post('/clockIn/page', { ...query, pageNo: 1, pageSize: 1 })).data.total
  const before = await visits({ projectId: SITE })
  // Without any visits the comparison below would hold as 0 against 0 and prove nothing.
  expect(before).toBeGreaterThan(0)
  await client.post('/projectInfo/updateProjectName', { id: SITE, name: '云栖样板工地' })
  // Searching old visits by the new name must find as many as searching by the site's id.
  expect(await visits({ projectName: '云栖样板工地' })).toBe(before)
})

it('offers nobody for new work who has cancelled the account', async () => {
  await client.logIn(GUIDE)
  const { data: user } = await client.get('/user/getCurrentUser')
  const offered = async () => (await guides()).map(({ id }) => id)
  // The guide has to be on offer first, or his absence at the end would mean nothing.
  expect(await offered()).toContain(user.id)
  await client.sendSmsCode(GUIDE)
  await client.post('/user/manager/cancelBusinessUser', { id: user.id, verifyCode: SMS_CODE })
  // The manager asks from here on, since the account that was logged in has just been cancelled.
  await client.logIn(MANAGER)
  expect(await offered()).not.toContain(user.id)
})
