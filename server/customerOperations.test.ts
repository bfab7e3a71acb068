// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { GUIDE, MANAGER, TestClient } from './testClient.ts'

let client: TestClient
beforeEach(async () => {
  client = new TestClient()
  await client.logIn(MANAGER)
})

/**
 * The query is spread last, so a test can replace the defaults, as the one about the guide does
 * with the table type.
 */
const list = async (query: object) =>
  (await client.post('/customer/page', { tableType: 'myManage', pageSize: 200, ...query })).data
const counters = async () => (await client.post('/workbenches/customer/count', { tableType: 'myManage' })).data

it('records a lost order, for which nobody waits any more', async () => {
  // Picks a customer who waits both to be measured and to be talked to, so that losing the order
  // has to lower both counters.
  const { records } = await list({ serviceNodeList: ['n_weipaichi'], followStatusList: [0, 2] })
  const [{ id }] = records
  const contract = { customerId: id, contractType: 'contract_custom', contractAmount: 90000 }
  const processStartInfo = await client.startInfo('CONTRACT:2', id)
  expect((await client.post('/customer/contract/save', { ...contract, processStartInfo })).status).toBe(true)
  const tasks = async () =>
    (await client.post('/workflowTaskInfo/pageByCriteria', { auditStatus: '待审核', pageSize: 999 })).data.records
  // The contract total of the sales board, which is read before and after the order is lost.
  const sold = async () => {
    const query = { tableType: 'myManage', timeFrame: '6', deptIdList: [] }
    return (await client.post('/bulletin/board/customerTotalAmount', query)).data.contractTotalAmount
  }
  expect(await tasks()).toContainEqual(expect.objectContaining({ customerId: id }))
  // Taken after the contract has been filed, so that the differences below come from the lost
  // order alone.
  const [before, soldBefore] = [await counters(), await sold()]
  expect((await client.post('/customer/checkLost', { id })).data).toBe('NORMAL')
  await client.post('/customer/lost', { id, lostReason: '价格超出预算', lostRemark: '' })
  const { data: customer } = await client.get('/customer/info', { id })
  expect(customer).toMatchObject({ customerStatus: 'customer_lose', lostReason: '价格超出预算' })
  const after = await counters()
  expect([after.daiPaiChi, after.daiGenJin]).toEqual([before.daiPaiChi - 1, before.daiGenJin - 1])
  // The board counts in units of ten thousand, so 90000 makes 9. The contract counted there
  // although nobody had approved it. The comparison allows for floating-point remainders.
  expect(await sold()).toBeCloseTo(soldBefore - 9, 2)
  const lost = (await list({ customerStatusList: ['customer_lose'] })).records.map((row: { id: string }) => row.id)
  // Looks at the tasks of all lost customers on the page, not just of this one.
  expect((await tasks()).filter((task: { customerId: string }) => lost.includes(task.customerId))).toEqual([])
  // From here on a site, a measuring and another contract are tried in turn, and each has to be
  // refused.
  expect((await client.get('/projectInfo/checkBeforeSave', { customerId: id })).status).toBe(false)
  const dispatch = { cmd: { projectList: [{ customerId: id }], userList: [] }, processStartInfo: null }
  expect((await client.post('/project/member/review/review', dispatch)).message).toBe('该客户已弃单，不能派尺')
  const again = await client.post('/customer/contract/save', { ...contract, processStartInfo })
  expect(again.message).toBe('该客户已弃单，不能签合同')
})

it('lets nobody sign online who has been given up', async () => {
  const [{ id: customerId }] = (await list({ serviceNodeList: ['n_weipaichi'] })).records
  const { data: templates } = await client.post('/contract/template/page', { pageNo: 1, pageSize: 1 })
  const { data: contractId } = await client.post('/contract/electronic/save', {
    ...{ elecContractTemplateId: templates.records[0].id, sealId: '10018200', jsonContent: '[]' },
    customerContract: { customerId, contractType: 'contract_package', contractAmount: 200000 },
  })
  await client.post(`/customer/contract/startEsign?contractId=${contractId}`)
  await client.post('/customer/lost', { id: customerId, lostReason: '价格超出预算', lostRemark: '' })
  // Giving up the customer ends the signing and the approval of the contract together.
  const { data: contract } = await client.get('/customer/contract/info', { id: contractId })
  expect(contract).toMatchObject({ signStatus: 'cancelled', auditStatus: 'cancel' })
  const again = await client.post(`/customer/contract/startEsign?contractId=${contractId}`)
  expect(again.message).toBe('该客户已弃单，不能签合同')
})

it('keeps customers who have paid or whose site has begun', async () => {
  // Tries to give the customer up before asking whether that is possible: the service has to
  // refuse by itself and cannot count on the question having been asked.
  async function check(query: object) {
    const [{ id }] = (await list(query)).records
    // A colleague may have written down a payment since the user was told that nothing is in the way.
    expect((await client.post('/customer/lost', { id, lostReason: '价格超出预算', lostRemark: '' })).status).toBe(false)
    return (await client.post('/customer/checkLost', { id })).data
  }
  expect(await check({ customerStatusList: ['customer_deposit'] })).toBe('EXIST_RECEIPT')
  expect(await check({ customerStatusList: ['customer_construct'] })).toBe('EXIST_PROJECT')
})

// Logs in as the guide to learn their id and count their customers, as the manager to hand two
// over, and as the guide again to count.
it('hands customers on to a guide, who serves them from then on', async () => {
  await client.logIn(GUIDE)
  const { data: guide } = await client.get('/user/getCurrentUser')
  const served = async () => (await list({ tableType: 'myServe' })).total
  const before = await served()

  await client.logIn(MANAGER)
  // Customers whom the guide has already are left out, since handing those over would not raise
  // the count.
  const idList = (await list({})).records
    .filter((row: { salesmanId: string }) => row.salesmanId !== guide.id)
    .slice(0, 2)
  // The names are sent empty, so the service has to find the name of the guide by the id.
  const owner = { salesmanId: guide.id, salesman: '', shopId: guide.department.id, shopName: '' }
  const ids = idList.map(({ id }: { id: string }) => id)
  await client.post('/customer/updateCustomerBelong', { id: ids[0], idList: ids, ...owner })
  // Looks at the second customer, because the first is also named by the single id and would not
  // show that the whole list is heeded.
  expect((await client.get('/customer/info', { id: ids[1] })).data).toMatchObject({ salesman: guide.name })
  await client.logIn(GUIDE)
  expect(await served()).toBe(before + 2)
})
