// @vitest-environment node
import { expect, it } from 'vitest'
import type { CustomerContract, ReceiptPlanEntry } from '../src/api/contract.ts'
import type { PaidInstalment } from '../src/api/receipt.ts'
import { addAmounts } from '../src/core/money.ts'
import { MANAGER, SITE, TestClient } from './testClient.ts'

const ADMINISTRATOR_ONLY = 'CONTRACT:2'
/** The company's seal for contracts. */
const SEAL = '10018200'

// Files a contract of 100000.01 without a discount, lets the approver grant one of 20000.01, and
// follows the amounts through approval and cancellation.
it('pays a contract in instalments that add up, also once its approver has corrected it', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const customers = await client.post('/customer/page', {
    tableType: 'myManage',
    serviceNodeList: ['n_hetongqianding'],
  })
  const customerId: string = customers.data.records[0].id
  // Reads the contract back by its id, so that the expectations look at what the service holds and
  // not at what was sent.
  const contract = async (id: string): Promise<CustomerContract> =>
    (await client.get('/customer/contract/info', { id })).data
  const planned = (planList?: ReceiptPlanEntry[] | null) => planList!.map(({ planAmount }) => planAmount)

  const { data: config } = await client.get('/customer/receipt/planconfig/info')
  const { id: planGroupId, mode, planList } = config.planGroupList[0]
  const { data: id } = await client.post('/customer/contract/save', {
    ...{ customerId, contractType: 'contract_package', contractAmount: 100000.01, discountAmount: 0 },
    ...{ planGroupId, mode, planList },
    processStartInfo: await client.startInfo(ADMINISTRATOR_ONLY, customerId),
  })
  const filed = await contract(id)
  // In shares of 40, 50 and 10 percent the sum gives 40000.004, 50000.005 and 10000.001. Rounding
  // each share by itself can lose a cent, so the instalments are added up and compared with the
  // whole.
  expect(addAmounts(planned(filed.planList))).toBe(filed.receivableAmount)

  // A page of one row is taken to hold the task just filed, so the test relies on the newest task
  // heading the list.
  const { data: tasks } = await client.post('/workflowTaskInfo/pageByCriteria', { pageSize: 1 })
  // The plan goes back with its old amounts beside the new discount. The service has to work the
  // instalments out again, or they would still add up to 100000.01.
  const formDataJson = JSON.stringify({ discountAmount: 20000.01, planList: filed.planList })
  await client.post('/api/workflow/agree', { ...tasks.records[0], comments: '', formDataJson })
  const passed = await contract(id)
  // 100000.01 less the discount of 20000.01 leaves 80000 to be received.
  expect(passed).toMatchObject({ auditStatus: 'pass', receivableAmount: 80000 })
  // 40, 50 and 10 percent of 80000.
  expect(planned(passed.planList)).toEqual([32000, 40000, 8000])

  const totals = async () => (await client.get('/customer/contract/summaryStatistics', { customerId })).data
  // The statistics count the contract at its full amount: the discount lowers what is receivable,
  // but not this total.
  expect(await totals()).toMatchObject({ totalAmount: 100000.01, contractPackageAmount: 100000.01, dzAmount: 0 })
  await client.post('/customer/contract/cancel', { id })
  expect(await totals()).toMatchObject({ totalAmount: 0 })
})

// Files two reductions and approves them, then an addition that is left waiting, and last a
// reduction that is too large. After the first three steps both the amount owed for changes and
// the agreed total are compared with their values at the start.
it('takes off what a change leaves out, however it was typed, and counts none that still waits', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const { data: customers } = await client.post('/customer/page', { customerStatusList: ['customer_signed'] })
  const customerId: string = customers.records[0].id
  const owed = async () =>
    (await client.get('/customer/receipt/plan/selectCustomerPlanInfo', { customerId })).data.ysDecorationChangeAmout
  const total = async () => (await client.get('/customer/contract/summaryStatistics', { customerId })).data.totalAmount
  const [before, agreed] = [await owed(), await total()]
  // Amounts arrive as text, and a reduction may be typed with or without a minus. Both are to be
  // taken off: 300.5 and 99.5 make 400, whereas heeding the sign would leave 201.
  for (const contractAmount of ['300.5', '-99.5']) {
    const change = { customerId, contractType: 'contract_package', contractChangeType: 'reduce', contractAmount }
    const processStartInfo = await client.startInfo('PROJECT_MODIFY:1', customerId)
    await client.post('/customer/contract/save', { ...change, processStartInfo })
    const { data: tasks } = await client.post('/workflowTaskInfo/pageByCriteria', { pageSize: 1 })
    await client.post('/api/workflow/agree', { ...tasks.records[0], comments: '' })
  }
  expect(await owed()).toBe(before - 400)
  // Added with addAmounts, since plain floating-point addition could differ from the total of the
  // service in the last digits.
  expect(await total()).toBe(addAmounts([agreed, -400]))

  const change = { customerId, contractType: 'contract_package', contractChangeType: 'add', contractAmount: '3000' }
  const processStartInfo = await client.startInfo('PROJECT_MODIFY:1', customerId)
  await client.post('/customer/contract/save', { ...change, processStartInfo })
  // The addition of 3000 has been filed but not approved, so both figures stay where the two
  // reductions left them.
  expect([await owed(), await total()]).toEqual([before - 400, addAmounts([agreed, -400])])

  // The total now stands 400 below the amount in agreed, so taking off all of agreed asks for more
  // than is left.
  const excess = { ...change, contractChangeType: 'reduce', contractAmount: agreed }
  const refused = await client.post('/customer/contract/save', { ...excess, processStartInfo })
  expect(refused.message).toContain('减项最多')
})

/** Submits an online contract about a home that is to be built in 90 days and paid in three parts. */
async function submitOnline(client: TestClient, customerId: string) {
  // Uses the first template and the first group of instalments on offer, and returns the whole
  // reply, because callers read the new id from it or the message of a refusal.
  const { data: templates } = await client.post('/contract/template/page', { pageNo: 1, pageSize: 1 })
  const { data: config } = await client.get('/customer/receipt/planconfig/info')
  const { mode, planList } = config.planGroupList[0]
  // Months count from 1 here, so this is the first of March.
  const day = { year: 2027, month: 3, day: 1 }
  // The start date is spread over three entries with the same code, which are told apart by their
  // format: year, month and day. The duration is text with its unit, from which the service has to
  // get the 90.
  const printed = [
    ...Object.entries(day).map(([format, value]) => ({ code: 'planStartDate', format, value })),
    { code: 'planDuration', value: '90天' },
  ]
  return client.post('/contract/electronic/save', {
    ...{ elecContractTemplateId: templates.records[0].id, sealId: SEAL, jsonContent: JSON.stringify(printed) },
    customerContract: { customerId, contractType: 'contract_package', contractAmount: 200000, mode, planList },
  })
}

it('lets the project of a customer begin who has signed online, and expects the instalments', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const query = { customerTel: MANAGER, pageNo: 1, pageSize: 9 }
  const online = async () => (await client.post('/customer/contract/customerDetailpage', query)).data.records
  const [first] = await online()
  const { customerId } = (await client.get('/customer/contract/info', { id: first.contractId })).data
  // A customer with an online contract under way is refused another, as is shown further down, so
  // the present one is cancelled to make room for the new one.
  await client.post(`/customer/contract/cancelEsign?contractId=${first.contractId}`)

  const { data: contractId } = await submitOnline(client, customerId)
  const { data: submitted } = await client.get('/customer/contract/info', { id: contractId })
  // The document to sign exists from the submission on, before the signing has been started.
  expect(submitted.customerContractElectronic.pdfAttachmentList).toHaveLength(1)
  await client.post(`/customer/contract/startEsign?contractId=${contractId}`)
  // That of a colleague who has begun one as well.
  expect((await submitOnline(client, customerId)).message).toContain('不可重复创建')
  const plan = async () =>
    (await client.get('/customer/receipt/plan/selectCustomerPlanInfo', { customerId })).data.planList
  // Starting the signing is not enough for instalments to be expected; they appear once the
  // customer has signed.
  expect(await plan()).toEqual([])
  const { econtractDetail } = (await online()).find((row: { contractId: string }) => row.contractId === contractId)
  // Stands in for the customer, by posting to the very address that the contract row gives for
  // signing.
  await client.service.request(econtractDetail.econtractSignUrl, { method: 'POST' })
  const signed = { serviceNode: 'n_project_start', customerStatus: 'customer_signed' }
  expect((await client.get('/customer/info', { id: customerId })).data).toMatchObject(signed)
  // 40, 50 and 10 percent of 200000.
  expect((await plan()).map(({ planAmount }: ReceiptPlanEntry) => planAmount)).toEqual([80000, 100000, 20000])
  const { data: contract } = await client.get('/customer/contract/info', { id: contractId })
  // The first day counts as one of the 90: 31 days in March, 30 in April and 29 in May end on 29
  // May. The month is 4 because Date counts months from 0.
  expect(contract.contractDeliverDt).toBe(new Date(2027, 4, 29).getTime())
})

it('lets nobody sign any more who has been given up', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const { data: customers } = await client.post('/customer/page', { serviceNodeList: ['n_weipaichi'] })
  const { id } = customers.records[0]
  const { data: contractId } = await submitOnline(client, id)
  // The signing has to be open before the customer is given up; otherwise the refusal below could
  // simply mean that it had never been started.
  await client.post(`/customer/contract/startEsign?contractId=${contractId}`)
  await client.post('/customer/lost', { id, lostReason: '价格超出预算', lostRemark: '' })
  // Builds the signing address from the contract id, as a customer would still have it who was
  // sent the link earlier.
  const signing = await client.service.request(`/gateway/esign/EC${contractId}`, { method: 'POST' })
  expect(await signing.json()).toMatchObject({ message: '合同已取消' })
})

it('asks nobody any more to sign online what was approved on paper', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const query = { customerTel: MANAGER, pageNo: 1, pageSize: 9 }
  const online = async () => (await client.post('/customer/contract/customerDetailpage', query)).data.records[0]
  const { contractId: id, signStatus } = await online()
  // Makes sure that the contract at the head of the list really waits for the customer, without
  // which the last expectation would prove nothing.
  expect(signStatus).toBe('wait_customer')
  const { data: contract } = await client.get('/customer/contract/info', { id })
  const processStartInfo = await client.startInfo(ADMINISTRATOR_ONLY, contract.customerId)
  // Sends the contract back as it was read, now with the start of an approval. Passing that
  // approval has to settle the signing as well, for nobody posts to the signing address here.
  await client.post('/customer/contract/update', { ...contract, processStartInfo })
  const { data: tasks } = await client.post('/workflowTaskInfo/pageByCriteria', { pageSize: 1 })
  await client.post('/api/workflow/agree', { ...tasks.records[0], comments: '' })
  expect((await online()).signStatus).toBe('signed')
})

it('joins the plans of all main contracts that hold, and knows a settled customer who owes again', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  // Uses customerId, which is declared further down. That works because the first call comes after
  // the declaration has run; an earlier call would throw a ReferenceError.
  const ask = async (path: string, query = {}) => (await client.get(path, { customerId, ...query })).data
  const settled = { customerStatusList: ['customer_finish'], isReceiptCompleted: true, tableType: 'myManage' }
  const { data: customers } = await client.post('/customer/page', settled)
  const customerId: string = customers.records[0].id
  const plan = async () => (await ask('/customer/receipt/plan/selectCustomerPlanInfo')).planList as PaidInstalment[]
  const isSettled = async () => (await ask('/customer/info', { id: customerId })).isReceiptCompleted
  // The plan and the contract of the settled customer before anything is added, to which the later
  // steps are compared.
  const agreed = await plan()
  const [first] = (await ask('/customer/contract/list')) as CustomerContract[]
  const cancel = (id: string) => client.post('/customer/contract/cancel', { id })

  const { id: planGroupId, mode, planList } = (await ask('/customer/receipt/planconfig/info')).planGroupList[0]
  const { data: id } = await client.post('/customer/contract/save', {
    ...{ customerId, contractType: 'contract_package', contractAmount: 20000, planGroupId, mode, planList },
    processStartInfo: await client.startInfo(ADMINISTRATOR_ONLY, customerId),
  })
  // While the second contract waits for approval it adds no instalments, and the customer still
  // counts as settled.
  expect([await plan(), await isSettled()]).toEqual([agreed, true])

  const { data: tasks } = await client.post('/workflowTaskInfo/pageByCriteria', { pageSize: 1 })
  await client.post('/api/workflow/agree', { ...tasks.records[0], comments: '' })
  const joined = await plan()
  // The instalments of the new contract follow those of the old one, which stay as they were,
  // payments included.
  expect(joined.slice(0, agreed.length)).toEqual(agreed)
  // 40, 50 and 10 percent of 20000, with nothing paid yet.
  expect(joined.slice(agreed.length)).toMatchObject(
    [8000, 10000, 2000].map((planAmount) => ({ planAmount, payedAmout: 0 })),
  )
  // Instalment numbers must stay distinct across the joined contracts, although both plans may
  // have been numbered from the same start.
  expect(new Set(joined.map(({ planNum }) => planNum)).size).toBe(joined.length)
  expect(await isSettled()).toBe(false)

  await cancel(id)
  expect([await plan(), await isSettled()]).toEqual([agreed, true])
  await cancel(first!.id)
  // Without a contract that holds there are no instalments, and an empty plan does not count as
  // paid in full.
  expect([await plan(), await isSettled()]).toEqual([[], false])
})

it('keeps the files of a contract that was filed anew from a voided one', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const customerId = (await client.get('/projectInfo/info', { id: SITE })).data.customerId
  const listed = async (): Promise<CustomerContract[]> =>
    (await client.get('/customer/contract/list', { customerId })).data
  const [voided] = await listed()
  await client.post('/customer/contract/cancel', { id: voided!.id })
  const processStartInfo = await client.startInfo(ADMINISTRATOR_ONLY, customerId)
  // The copy keeps the attachments of the voided contract but gives up its id, so that it is filed
  // as a new one.
  const { data: id } = await client.post('/customer/contract/save', { ...voided, id: undefined, processStartInfo })
  // The ids as the voided contract knew them. Deleting by these must not reach the files of the
  // new contract.
  const idList = voided!.attachmentList!.map((file) => file.id)
  await client.post('/project/attachment/batchDelete', { idList })
  const files = (await listed()).filter((contract) => [voided!.id, id].includes(contract.id))
  // The voided contract comes first in the list and has lost its files; the new one still has as
  // many as were copied.
  expect(files.map(({ attachmentList }) => attachmentList!.length)).toEqual([0, idList.length])
})
