// @vitest-environment node
import { expect, it } from 'vitest'
import { addAmounts } from '../src/core/money.ts'
import { MANAGER, TestClient } from './testClient.ts'

/** One for whom nothing has been launched yet, and the project managers to choose from. */
async function findCustomer() {
  const client = new TestClient()
  await client.logIn(MANAGER)
  // One record is enough, since the tests need a single customer at this node. An empty page would
  // make the destructuring of `records[0]` throw here, before a test has begun.
  const query = { pageNo: 1, pageSize: 1, serviceNodeList: ['n_chutu'] }
  const { id: customerId } = (await client.post('/customer/page', query)).data.records[0]
  // The tests pick from this list by position, up to `people[2]`, so the page has to hold at least
  // three project managers with different ids.
  const people = (await client.post('/user/manager/page', { userType: 'PROJECT_MANAGER', pageSize: 9 })).data.records
  // The client is handed back still logged in as `MANAGER`, and the calls that follow rely on that
  // session.
  return { client, customerId: customerId as string, people }
}

// The launch goes through save, refusal, edit and two approvals. The number of sites is compared
// along the way, because it may change only with the last of these steps.
it('makes a site of a launch once it has passed, with the team that was last agreed on', async () => {
  const { client, customerId, people } = await findCustomer()
  // A different index at each stage (0 when saved, 1 when edited, 2 with the last approval) makes
  // it possible to tell at the end whose version has won.
  const team = (index: number) => {
    const { id: userId, name: userName } = people[index]
    return [{ userType: 'PROJECT_MANAGER', userList: [{ userId, userName, postId: '' }] }]
  }
  const form = { customerId, name: '样板工地', memberList: team(0) }
  const processStartInfo = await client.startInfo('PROJECT:2', customerId)
  expect((await client.post('/projectInfo/save', { ...form, processStartInfo })).status).toBe(true)
  // The same form is sent a second time while the first launch is still undecided. The customer
  // alone must be enough to turn it down, with a message instead of a second launch.
  const again = await client.post('/projectInfo/save', { ...form, processStartInfo })
  expect(again).toMatchObject({ status: false, message: '该客户已发起过项目，请勿重复发起' })

  // This is read afresh at each use, because the state, the process instance and the members
  // change between the steps.
  const launch = async () => (await client.get('/projectInfo/info/bycustomerid', { customerId })).data
  const decide = async (verdict: string, formDataJson?: string) => {
    // The instance is looked up right before each verdict, so a decision goes to the process that
    // the launch names at that moment, also after it has been refused and edited.
    const { processInstanceId } = await launch()
    const decision = { taskId: '', processInstanceId, comments: '', formDataJson }
    expect((await client.post(`/api/workflow/${verdict}`, decision)).status).toBe(true)
  }
  const sites = async () =>
    (await client.post('/projectInfo/page', { tableType: 'myManage', pageSize: 999 })).data.total
  // Counted after saving, so that the comparisons below measure what the verdicts do and not what
  // the launch itself does.
  const before = await sites()
  await decide('refuse')
  const { id, auditStatus } = await launch()
  expect(auditStatus).toBe('REFUSE')
  // Editing takes up the refused launch under its own id. The check at the end expects that same
  // id on the finished site.
  await client.post('/projectInfo/audit/update', { id, name: '江景样板工地', memberList: team(1) })
  // This launch needs two approvals. The first leaves the total at `before`; the second, which
  // also carries changed form data, raises it to `before + 1`.
  await decide('agree')
  expect(await sites()).toBe(before)
  await decide('agree', JSON.stringify({ id, name: '江景样板工地', memberList: team(2) }))

  expect(await sites()).toBe(before + 1)
  expect(await launch()).toMatchObject({ id, name: '江景样板工地', auditStatus: 'PASS', constructionStatus: 1 })
  // Other roles may be on the team as well, so only the project managers are compared.
  // `toMatchObject` also checks the length of an array, so a manager left over from `team(0)` or
  // `team(1)` would fail the test.
  const managers = (await launch()).projectMemberList.filter(
    ({ userType }: { userType: string }) => userType === 'PROJECT_MANAGER',
  )
  expect(managers).toMatchObject([{ userId: people[2].id }])
})

it('shows the next approver of a launch whom the one before has chosen, and keeps who has joined meanwhile', async () => {
  const { client, customerId, people } = await findCustomer()
  // Only the user ids are kept, in the form that both the launch form and `/projectMember/add`
  // take. The first goes into the launch, the second is the approver's choice, the third joins
  // later.
  const [first, chosen, helper] = people.map(({ id: userId }: { id: string }) => ({ userId }))
  const team = (user: object) => [{ userType: 'PROJECT_MANAGER', userList: [user] }]
  // Returning an empty array from `flatMap` drops members of other roles, so what remains is a
  // flat list of ids in the order of the service. The comparisons below depend on that order.
  const managers = async () =>
    (await client.post('/projectMember/list', { customerId })).data.flatMap(
      (member: { userId: string; userType: string }) => (member.userType === 'PROJECT_MANAGER' ? member.userId : []),
    )
  const processStartInfo = await client.startInfo('PROJECT:1', customerId)
  await client.post('/projectInfo/save', { customerId, name: '样板工地', memberList: team(first), processStartInfo })
  // One lookup is enough here, since nobody refuses the launch and both approvals belong to the
  // same instance.
  const { processInstanceId } = (await client.get('/projectInfo/info/bycustomerid', { customerId })).data
  const agree = async (formData?: object) => {
    // Without form data `formDataJson` stays undefined, so the second approval brings no team of
    // its own that could replace the current one.
    const decision = { taskId: '', processInstanceId, comments: '', formDataJson: formData && JSON.stringify(formData) }
    expect((await client.post('/api/workflow/agree', decision)).status).toBe(true)
  }

  // The start info names the approver by id, but logging in takes a phone number. The page is made
  // large enough to find any of the staff in it.
  const { records: staff } = (await client.post('/user/manager/page', { pageSize: 999 })).data
  const [approver] = processStartInfo.nextActivityUserList[0].userList
  // This switches the session of the shared client, so the approval and the member list that
  // follow are requested as the approver.
  await client.logIn(staff.find(({ id }: { id: string }) => id === approver.id).phone)
  await agree({ memberList: team(chosen) })
  // The approver's team already shows after the first of the two approvals, and `first`, who was
  // named in the launch, is gone from it.
  expect(await managers()).toEqual([chosen.userId])

  await client.logIn(MANAGER)
  // The helper joins between the two approvals. If the last one wrote the team of the form back
  // over the members, this person would be lost.
  await client.post('/projectMember/add', { userType: 'PROJECT_MANAGER', customerId, userList: [helper] })
  await agree()
  expect(await managers()).toEqual([chosen.userId, helper.userId])
})

it('goes by the contract and the approved price on a launched site, from its plan to its account', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  // The decision is built from the first waiting task of whoever is logged in, so it must be
  // called right after starting a process, while that process heads the list. Form data is laid
  // over the document, and without it a bare approval is sent.
  const decide = async (document: object, formData?: object) => {
    const { data } = await client.post('/workflowTaskInfo/pageByCriteria', { auditStatus: '待审核', pageSize: 1 })
    const formDataJson = formData && JSON.stringify({ ...document, ...formData })
    expect((await client.post('/api/workflow/agree', { ...data.records[0], comments: '', formDataJson })).status).toBe(
      true,
    )
  }
  const signed = { pageNo: 1, pageSize: 50, serviceNodeList: ['n_project_start'] }
  const { records } = (await client.post('/customer/page', signed)).data
  const contractOf = async (customerId: string) => (await client.get('/customer/contract/list', { customerId })).data[0]
  const siteOf = async (customerId: string) => (await client.get('/projectInfo/info/bycustomerid', { customerId })).data
  let customerId = ''
  // Looks for a signed customer with an approved contract and no site yet. The contract is only
  // fetched when there is no site, and if several customers fit, the last one is used.
  for (const { id } of records) {
    if (!(await siteOf(id)) && (await contractOf(id)).auditStatus === 'pass') customerId = id
  }

  const launch = { customerId, name: '江景样板工地', memberList: [] }
  const processStartInfo = await client.startInfo('PROJECT:2', customerId)
  const { data: projectId } = await client.post('/projectInfo/save', { ...launch, processStartInfo })
  const { costPackagePrice } = (await client.get('/projectInfo/getProjectCostInfo', { id: projectId })).data
  // The price is set apart from the cost price by an amount with an odd cent. A mix-up of the two,
  // or a sum that loses cents, would then show in the totals at the end.
  const packagePrice = addAmounts([costPackagePrice, 1000.01])
  // The package price is not part of the launch as saved; it comes in with the approval. The
  // account and the plan at the end have to be based on this approved figure.
  await decide({ ...launch, id: projectId }, { constructionMode: 'construction_package', packagePrice })

  const { contractType, contractDeliverDt } = await contractOf(customerId)
  expect(await siteOf(customerId)).toMatchObject({ contractDeliverDt, planFinishDt: 0 })
  // The dates are in milliseconds, and a day has 86,400,000 of them, so this is exactly one week,
  // or 604,800,000 ms, after the agreed delivery.
  const later = contractDeliverDt + 7 * 86_400_000
  const change = { contractType, contractChangeType: 'add', contractAmount: 1000, contractDeliverDt: later }
  const changeApproval = await client.startInfo('PROJECT_MODIFY:1', customerId)
  await client.post('/customer/contract/save', { customerId, ...change, processStartInfo: changeApproval })
  // A saved change of the contract must not move the site's date while its approval is pending.
  // Only after `decide({})` does the site show the later one.
  expect((await siteOf(customerId)).contractDeliverDt).toBe(contractDeliverDt)
  await decide({})
  expect((await siteOf(customerId)).contractDeliverDt).toBe(later)

  const lines = [{ id: '', materialId: 'assistCategory_1_5', quantity: 20 }]
  const order = { projectId, pickingCart: false, pickingOrderMaterials: lines }
  const { data: id } = await client.post('/picking/order/save', order)
  expect((await client.post('/picking/order/checkexcess', { id })).data).toBe(false)
  const { records: chosen } = (await client.post('/customerMaterial/order/page', { customerId, pageSize: 99 })).data
  const asked = { customerId, materialIdList: chosen, saleOrderCheckExcessTypeEnum: 'THIS_ADD_CHECK_EXCESS_TYPE_ENUM' }
  const excesses = (await client.post('/saleOrder/getExcess', asked)).data
  // The set folds all lines into one value, so every line must have an excess of 0. An empty
  // answer would give an empty set and fail too.
  expect(new Set(excesses.map(({ excessQuantity }: { excessQuantity: number }) => excessQuantity))).toEqual(
    new Set([0]),
  )
  // Whoever asks for more while ordering gets no more budget by that.
  const [material] = chosen
  // The stored quantity is raised first, and then the same raised quantity is asked for. If the
  // budget followed the stored quantity the excess would be 0; it has to be the full 900.
  await client.post('/customerMaterial/order/update', { id: material.id, materialQty: material.materialQty + 900 })
  const asksMore = { ...asked, materialIdList: [{ ...material, materialQty: material.materialQty + 900 }] }
  expect((await client.post('/saleOrder/getExcess', asksMore)).data).toMatchObject([{ excessQuantity: 900 }])

  const wages = { type: '6', settlementType: 'mode_package', requestMoney: '3000' }
  const payee = { userId: '1', userName: '王水根', workerType: 'shuidian', requestMoney: '3000' }
  // The approval info is awaited inside the argument, so it is there before the request is posted.
  // The id that comes back is needed for the cost query below.
  const { data: reqfundId } = await client.post('/reqfund/save', {
    ...{ customerId, ...wages, reqfundDetailList: [payee] },
    processStartInfo: await client.startInfo('REQ_FUND:2', customerId),
  })
  const query = { customerId, reqfundType: '6', workType: '水电工', currentReqAmount: 3000 }
  const { settleAmount, ...costs } = (await client.post('/reqfund/reqfundCostInfo', { ...query, reqfundId })).data
  // The request just saved does not count as paid yet. The overpayment is the amount asked for
  // less the settlement, so it is negative here: with a settlement of 5000 it would be 3000 - 5000
  // = -2000.
  expect(costs).toMatchObject({ payAmount: 0, overPayAmount: addAmounts([3000, -settleAmount]) })
  expect(settleAmount).toBeGreaterThan(3000)

  const account = (await client.get('/project/completion/info', { customerId })).data
  const plan = (await client.get('/reqfund/plan/customerDetail', { customerId })).data
  // The plan must add up to exactly the approved package price, while the settlement of the
  // account lies 520 above it.
  expect([account.settleAmount, plan.planTotalAmount]).toEqual([addAmounts([packagePrice, 520]), packagePrice])
})
