// @vitest-environment node
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { MANAGER, TestClient } from './testClient.ts'

let client: TestClient
// Every test gets a client of its own, logged in as the manager.
beforeEach(async () => {
  client = new TestClient()
  await client.logIn(MANAGER)
})
// Puts the real clock back even if a test fails halfway; otherwise the tests after it would run on
// a shifted date.
afterEach(() => void vi.useRealTimers())

const page = async (filters: object) =>
  (await client.post('/customer/page', { tableType: 'myManage', pageSize: 200, ...filters })).data

it('counts a customer as followed once a talk was noted, which heads the history', async () => {
  const waiting = { followStatusList: ['0'] }
  const { records, total } = await page(waiting)
  const { id } = records[0]
  const note = { customerId: id, followupMode: 'followup_mode_phone', nextFollowupDt: null, record: '约了周六' }
  await client.post('/customer/followup/save', note)
  // The filter shows the note at once: one customer fewer waits for a talk.
  expect((await page(waiting)).total).toBe(total - 1)
  const { data: history } = await client.get('/customer/followup/list', { CustomerId: id })
  expect(history[0]).toMatchObject(note)
})

// Compares two sources for each of 20 customers: the marks in their trail of actions and their
// list of favourites.
it('answers for each customer what they have marked themselves', async () => {
  const { records } = await page({ pageSize: 20 })
  for (const { id: customerId } of records) {
    const { data: trail } = await client.get('/behavior/query', { customerId, pageSize: '99' })
    const marked = trail.records.filter(({ actionType }: { actionType: string }) => actionType === 'collect')
    const { data: favourites } = await client.post('/userFavorites/page', { customerId })
    // Sets make the comparison independent of the order and of anything marked twice.
    const idsIn = (rows: { businessId: string }[]) => new Set(rows.map(({ businessId }) => businessId))
    expect(idsIn(favourites.records)).toEqual(idsIn(marked))
  }
})

it('has the recordings of calls to be heard', async () => {
  const { records } = await page({})
  // Asks for the histories of all customers on the page at once, since it isn't known beforehand
  // which of them has a recorded call.
  const histories = await Promise.all(
    records.map(({ id }: { id: string }) => client.get('/customer/followup/list', { CustomerId: id })),
  )
  const call = histories.flatMap(({ data }) => data).find(({ recordFileOssKey }) => recordFileOssKey)
  const { data: address } = await client.get('/proxy/crm/attachment/getPrivateSignedUrl', {
    ossKey: call.recordFileOssKey,
  })
  // Requests the signed address from the service itself, to show that it leads to a sound and is
  // not just well formed.
  const sound = await client.service.request(address)
  expect([sound.status, sound.headers.get('Content-Type')]).toEqual([200, 'audio/wav'])
})

it('makes a customer of a lead, with the number that the form has seen only masked', async () => {
  const [lead] = (await client.post('/customer/leads/page', { status: 'customer_not' })).data.records
  expect(lead.tel).toContain('*')
  // The masked number goes into the form as it was shown. The service has to take the full one
  // from the lead, which the id names.
  const form = { name: '顾晓晨', tel: lead.tel, tagIds: ['1', '2'], customerLeadsId: lead.id }
  const { data: customer } = await client.post('/customer/save', form)
  const { data: file } = await client.get('/customer/info', { id: customer.id, telEncrypt: 'false' })
  // Tags are sent as a list and come back as text joined with commas.
  expect(file).toMatchObject({ name: '顾晓晨', tagIds: '1,2', serviceNode: 'n_weipaichi' })
  expect((await client.get('/customer/leads/info', { id: lead.id })).data.status).toBe('customer_saved')
  expect((await page({ tableType: 'myServe' })).records[0].id).toBe(customer.id)

  // Searches with the number read from the file, which has to find the new customer and nobody
  // else.
  const repeated = (await client.post('/customer/checkCustomerRepeat', { tel: file.tel })).data
  expect(repeated).toMatchObject({ salesRepeat: true, customers: [{ id: customer.id }] })
  // The form still holds the masked number. Saving it again must change the name and leave the
  // stored number alone.
  await client.post('/customer/update', { ...form, id: customer.id, name: '顾晨' })
  const { data: changed } = await client.get('/customer/info', { id: customer.id, telEncrypt: 'false' })
  expect([changed.name, changed.tel]).toEqual(['顾晨', file.tel])
  // The lead has a file by now, so the same form is refused the second time.
  expect((await client.post('/customer/save', form)).message).toBe('该潜客已建档')
})

it('files once whoever has signed up for a visit, who has come then', async () => {
  // Lists the registrations by status: 0 for visitors still expected, 1 for those who have come.
  const signedUp = async (verificationStatus: number) =>
    (await client.post('/proxy/personalcenter/registration/page', { verificationStatus, pageSize: 99 })).data.records
  const [{ id, customerName: name, customerTelNoEncryption: tel }] = await signedUp(0)
  const form = { name, tel, tagIds: [], registrationId: id }
  expect((await client.post('/customer/save', form)).status).toBe(true)
  // Filing the customer has moved the registration to those who have come, and has entered a shop
  // for it.
  expect(await signedUp(1)).toContainEqual(expect.objectContaining({ id, verificationShopName: expect.any(String) }))
  expect((await client.post('/customer/save', form)).message).toBe('该报名已核销')
})

// Notes two talks with a lead, makes a customer of it, and then moves the clock to see the planned
// talk fall due and become late.
it('takes over what was noted and planned with a lead; the talk becomes due on its day', async () => {
  const DAY_MS = 86_400_000
  const [{ id }] = (await client.post('/customer/leads/page', { status: 'customer_not' })).data.records
  // The lead stands in for the customer here, under the same field. There is no date for a next
  // talk, so the second note below plans nothing.
  const call = { customerId: id, followupMode: 'followup_mode_other' }
  await client.post('/customer/followup/save', { ...call, record: '约了后天', nextFollowupDt: Date.now() + 2 * DAY_MS })
  await client.post('/customer/followup/save', call)
  const form = { name: '顾晓晨', tel: '13957110234', tagIds: [], customerLeadsId: id }
  const { data: customer } = await client.post('/customer/save', form)
  const { data: history } = await client.get('/customer/followup/list', { CustomerId: customer.id })
  // The history begins with the newest entry, so the first of the two notes comes second.
  expect(history[1].record).toBe('约了后天')

  const status = async () => (await client.get('/customer/info', { id: customer.id })).data.followupStatus
  const [FOLLOWED, WAITING, LATE] = [1, 0, 2]
  // A talk planned for a later day does not make the customer wait yet.
  expect(await status()).toBe(FOLLOWED)
  // Fakes nothing but Date, so that timers and promises keep running while requests are awaited.
  // The planned day has come, and the later note without a date has not called the talk off.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 2 * DAY_MS })
  expect(await status()).toBe(WAITING)
  // Date.now() already gives the shifted time, so this adds up to three days after the start, one
  // day past the plan.
  vi.setSystemTime(Date.now() + DAY_MS)
  expect(await status()).toBe(LATE)
  expect((await page({ followStatusList: [LATE] })).records[0].id).toBe(customer.id)
  await client.post('/customer/followup/save', { ...call, customerId: customer.id })
  // A further talk that plans nothing new settles the one that was late.
  expect(await status()).toBe(FOLLOWED)
})

it('begins a file today, and leaves the one who files it all tasks', async () => {
  const tasks = async () => (await client.post('/projectTask/myTodoTask', { projectTaskStatusList: [0, 1] })).data.total
  const counters = async () => (await client.post('/workbenches/customer/count', { tableType: 'myManage' })).data
  const [before, counted] = [await tasks(), await counters()]
  // Guards the comparison below, which would hold trivially if there were no tasks at all.
  expect(before).toBeGreaterThan(0)
  const { id: customerId } = (await client.post('/customer/save', { name: '顾晓晨', tel: '13957110234', tagIds: [] }))
    .data
  expect(await tasks()).toBe(before)
  // Three counters go up by one. The others are compared with their old values, so a new file that
  // counted as an order or a payment would fail here.
  const waitsFor = ['daiGenJin', 'daiPaiChi', 'daiXuanCai'].map((counter) => [counter, counted[counter] + 1])
  expect(await counters(), 'neither an order nor a payment').toEqual({ ...counted, ...Object.fromEntries(waitsFor) })
  // A customer filed just now has done nothing yet, so the trail of actions must be empty.
  expect((await client.get('/behavior/query', { customerId })).data.total).toBe(0)
  const [guide] = (await client.post('/projectMember/list', { customerId })).data
  // The member is entered at the time of filing, give or take a minute, and not with some earlier
  // date.
  expect(guide.createTime).toBeGreaterThan(Date.now() - 60_000)
})

it('keeps what is known of a house that a questionnaire does not count', async () => {
  const { id } = (await page({})).records[0]
  // Saves a questionnaire without any demands, so that the description of the house is all that
  // changes, and returns what the customer's file then says.
  const house = async (requirementType: string, houseTypeDescription: string) => {
    const items = { createCustomerDemandList: [], updateCustomerDemandList: [], deleteCustomerDemandList: [] }
    await client.post('/customer/demand/update', { customerId: id, requirementType, houseTypeDescription, ...items })
    return (await client.get('/customer/info', { id })).data.houseTypeDescription
  }
  const counted = 'bedroom-4,livingroom-2,restroom-2,kitchen-1,balcony-1'
  expect(await house('overall', counted)).toBe(counted)
  // A questionnaire with zeros throughout has counted nothing, so the earlier numbers stay.
  expect(await house('decoration', 'bedroom-0,livingroom-0,restroom-0,kitchen-0,balcony-0')).toBe(counted)
  // The numbers are merged room by room: zero bedrooms leave the 4 in place, while one restroom
  // replaces the former 2.
  expect(await house('part', 'bedroom-0,livingroom-0,restroom-1,kitchen-1,balcony-0')).toBe(
    'bedroom-4,livingroom-2,restroom-1,kitchen-1,balcony-1',
  )
})
