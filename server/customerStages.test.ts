// @vitest-environment node
import { expect, it } from 'vitest'
import { MANAGER, TestClient } from './testClient.ts'

it('lets a customer go on from where they stand whose contract is voided', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const { data } = await client.post('/customer/page', { serviceNodeList: ['n_weipaichi'] })
  const customerId: string = data.records[0].id
  const stage = async () => (await client.get('/customer/info', { id: customerId })).data.serviceNode
  // Files a contract and approves it, taking the first task as the one just filed. The result has
  // the form that the cancel request expects as its body.
  const sign = async () => {
    const processStartInfo = await client.startInfo('CONTRACT:2', customerId)
    const terms = { contractType: 'contract_custom', contractAmount: 90000 }
    const { data: id } = await client.post('/customer/contract/save', { customerId, ...terms, processStartInfo })
    const tasks = await client.post('/workflowTaskInfo/pageByCriteria', { pageSize: 1 })
    await client.post('/api/workflow/agree', { ...tasks.data.records[0], comments: '' })
    expect(await stage()).toBe('n_project_start')
    return { id }
  }

  await client.post('/customer/contract/cancel', await sign())
  // Nothing else was done for the customer, so the voided contract puts them back to the start.
  expect(await stage()).toBe('n_weipaichi')
  const contract = await sign()
  await client.post('/customer/draw/save', { customerId, type: 'chuchi' })
  await client.post('/customer/contract/cancel', contract)
  // The drawing saved while the contract held counts now. The stage therefore has to follow from
  // what is done for the customer; going back to the one before signing would give n_weipaichi.
  expect(await stage(), 'measured meanwhile').toBe('n_chutu')
})

it('moves a customer on with all that is done for them, and back only with what is voided or paid back', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const query = { tableType: 'myManage', serviceNodeList: ['n_weipaichi'] }
  const { id: customerId } = (await client.post('/customer/page', query)).data.records[0]
  const customer = async () => (await client.get('/customer/info', { id: customerId })).data
  // Approves the first task on the list, so it has to be called right after the filing that it
  // belongs to.
  const approve = async () => {
    const { data } = await client.post('/workflowTaskInfo/pageByCriteria', { pageSize: 1 })
    expect((await client.post('/api/workflow/agree', { ...data.records[0], comments: '' })).status).toBe(true)
  }
  // Files a form for the customer and, where a process is named, approves it at once. Without one
  // there is no approval to start or to pass. The message of the service is shown if it refuses.
  const file = async (path: string, form: object, process = '') => {
    const processStartInfo = process ? await client.startInfo(process, customerId) : null
    const reply = await client.post(path, { customerId, ...form, processStartInfo })
    expect(reply.status, reply.message).toBe(true)
    if (process) await approve()
  }

  const processStartInfo = await client.startInfo('PROJECT_MEMBER_REVIEW:1', customerId)
  const userList = [{ userId: (await client.get('/user/getCurrentUser')).data.id, postId: '' }]
  const dispatch = { cmd: { projectList: [{ customerId }], userList }, processStartInfo }
  expect((await client.post('/project/member/review/review', dispatch)).status).toBe(true)
  // Sends the same request again while the first still waits for approval, hence this stands
  // before approve.
  const again = await client.post('/project/member/review/review', dispatch)
  expect(again).toMatchObject({ status: false, message: '该客户的派尺正在审核中，请勿重复提交' })
  await approve()
  expect(await customer()).toMatchObject({ serviceNode: 'n_liangchi' })

  const budget = { type: 'quotation_type_yusuan', quotationAmount: 90000 }
  const contract = { contractType: 'contract_custom', contractAmount: 90000 }
  const deposit = { receiptType: 'receipt_type_skd', receiptItem: 'receipt_item_decoration', receiptAmount: 5000 }
  // The rows build on each other and must keep their order; each names the state expected after
  // its step. The second measuring drawing does not move the customer back from n_baojia, a
  // deposit changes the status but not the stage, and a payment after signing leaves the customer
  // signed.
  const steps: [serviceNode: string, customerStatus: string, path: string, form: object, process?: string][] = [
    ['n_chutu', 'customer_follow', 'draw/save', { type: 'chuchi' }],
    ['n_baojia', 'customer_follow', 'draw/save', { type: 'xiaoguotu' }],
    ['n_baojia', 'customer_follow', 'draw/save', { type: 'chuchi' }],
    ['n_hetongqianding', 'customer_follow', 'quotation/save', budget, 'QUOTATION_SUBMISSION_REVIEW:1'],
    ['n_hetongqianding', 'customer_deposit', 'receipt/save', deposit, 'RECEIPT:2'],
    ['n_project_start', 'customer_signed', 'contract/save', contract, 'CONTRACT:2'],
    ['n_project_start', 'customer_signed', 'receipt/save', deposit, 'RECEIPT:2'],
  ]
  for (const [serviceNode, customerStatus, path, form, process] of steps) {
    await file(`/customer/${path}`, form, process)
    expect(await customer(), path).toMatchObject({ serviceNode, customerStatus })
  }

  // Voids the entries of one kind one after another, with each request finished before the next
  // begins.
  const voidAll = async (kind: string) => {
    const { data } = await client.get(`/customer/${kind}/list`, { customerId })
    for (const { id } of data) await client.post(`/customer/${kind}/cancel`, { id })
  }
  await voidAll('contract')
  // The quotation still stands and holds the stage at n_hetongqianding, while the two payments
  // still make the customer one with a deposit.
  expect(await customer()).toMatchObject({ serviceNode: 'n_hetongqianding', customerStatus: 'customer_deposit' })
  // Two deposits of 5000 have been booked, so paying back 10000 leaves nothing.
  const refund = { ...deposit, receiptType: 'receipt_type_tkd', receiptAmount: 10000 }
  await file('/customer/receipt/save', refund, 'RECEIPT:2')
  expect(await customer(), 'paid back').toMatchObject({ customerStatus: 'customer_follow' })
  const { data: booked } = await client.get('/customer/receipt/list', { customerId })
  // The list holds the deposits as well, so the refund is found by its type.
  const { id } = booked.find(({ receiptType }: { receiptType: string }) => receiptType === refund.receiptType)
  await client.post('/customer/receipt/cancel', { id })
  // With the refund voided, the 10000 count as paid again.
  expect(await customer(), 'not paid back after all').toMatchObject({ customerStatus: 'customer_deposit' })
  await voidAll('receipt')
  // Voiding the receipts takes away the status but not the stage, which rests on the quotation.
  expect(await customer()).toMatchObject({ serviceNode: 'n_hetongqianding', customerStatus: 'customer_follow' })
})
