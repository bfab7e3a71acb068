// @vitest-environment node
import { expect, it } from 'vitest'
import { periodVerdict } from '../src/core/fundPeriods.ts'
import { MANAGER, PROJECT_MANAGER, SITE, TestClient } from './testClient.ts'

it('takes a request for funds through refusal, correction, approval and voiding, and every total follows', async () => {
  const client = new TestClient()
  await client.logIn(PROJECT_MANAGER)
  const { customerId } = (await client.get('/projectInfo/info', { id: SITE })).data
  // The newest request comes first, so this is the one under test as long as no other is filed.
  const listed = async () =>
    (await client.post('/reqfund/page', { customerId, pageNo: 1, pageSize: 5, permission: true })).data.records[0]
  const total = async () => {
    const query = { customerId, permission: 'true' }
    return (await client.get('/reqfund/statisticsMoney', query)).data.requestMoneyTotal
  }
  // What requests have taken from one period of the plan; it moves at other times than the total
  // does.
  const askedIn = async (planNum: number) => {
    const { planList } = (await client.get('/reqfund/plan/customerDetail', { customerId })).data
    return planList.find((period: { planNum: number }) => period.planNum === planNum).payedAmout
  }
  // Decides the listed request as somebody else. The process is looked up before the login
  // changes, and the project manager is logged in again at the end, because the other helpers use
  // whoever is logged in.
  const decide = async (phone: string, verdict: string, formData?: object) => {
    const { processInstanceId } = await listed()
    await client.logIn(phone)
    const { data } = await client.post('/workflowTaskInfo/pageByCriteria', { auditStatus: '待审核', pageSize: 999 })
    const task = data.records.find((entry: typeof data) => entry.processInstanceId === processInstanceId)
    const formDataJson = formData && JSON.stringify(formData)
    await client.post(`/api/workflow/${verdict}`, {
      ...{ taskId: task.taskId, processInstanceId, comments: '', formDataJson },
    })
    await client.logIn(PROJECT_MANAGER)
  }

  // Both sums are kept from before, since the site has requests of its own; later checks add to
  // these.
  const [before, inPeriod] = [await total(), await askedIn(2)]
  const line = { userId: '1', userName: '王水根', workerType: 'niwa' }
  // The sum stands on the request and on its single line, so that the two agree in each
  // correction.
  const asking = (requestMoney: string) => ({ requestMoney, reqfundDetailList: [{ ...line, requestMoney }] })
  const request = { customerId, type: '6', settlementType: 'mode_own', involvedPeriod: 2, ...asking('1000') }
  const processStartInfo = await client.startInfo('REQ_FUND:2', customerId)
  await client.post('/reqfund/save', { ...request, processStartInfo })
  expect(await listed()).toMatchObject({ auditStatusName: '待审核', requestMoney: 1000, typeName: '工人请款' })
  // A request in approval takes its 1000 from the period at once, but joins the total only after
  // approval.
  expect([await total(), await askedIn(2)]).toEqual([before, inPeriod + 1000])

  await decide(MANAGER, 'refuse')
  const refused = await listed()
  // The refusal gives the period its 1000 back.
  expect([refused.auditStatus, await askedIn(2)]).toEqual(['nopass', inPeriod])

  // The same id is kept, so this corrects the refused request and sends it through approval again.
  await client.post('/reqfund/update', { ...request, id: refused.id, ...asking('800') })
  await decide(PROJECT_MANAGER, 'agree')
  // The second approver cuts the sum while agreeing: 800 was asked for, and 700 is what counts
  // from here on.
  await decide(MANAGER, 'agree', asking('700'))
  expect(await listed()).toMatchObject({ id: refused.id, auditStatus: 'todo_pay', requestMoney: 700 })
  expect([await total(), await askedIn(2)]).toEqual([before + 700, inPeriod + 700])

  // An approved request can't be deleted; it has to be voided first, which takes the 700 out of
  // both sums.
  expect((await client.post('/reqfund/delete', { id: refused.id })).status).toBe(false)
  await client.post('/reqfund/cancel', { id: refused.id, cancelReason: '重复' })
  expect([(await listed()).auditStatus, await total(), await askedIn(2)]).toEqual(['cancel', before, inPeriod])
  await client.post('/reqfund/delete', { id: refused.id })
  // Another request, or none, now heads the list.
  expect((await listed()).id).not.toBe(refused.id)
})

it('files no request that reaches into a period whose time hasn’t come, and says why as the form does', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const { customerId } = (await client.get('/projectInfo/info', { id: '100130065' })).data
  const processStartInfo = await client.startInfo('REQ_FUND:2', customerId)
  // The sum is given on the line alone, so the service has to work out the total from there.
  const save = (requestMoney: string) => {
    const reqfundDetailList = [{ userId: '1', userName: '王水根', requestMoney }]
    return client.post('/reqfund/save', { customerId, type: '2', reqfundDetailList, processStartInfo })
  }
  const { data: verdict } = await client.get('/reqfund/validate/detail', { customerId, requestMoney: '60000' })
  // The expected message is built from the service's own verdict on the same sum, so form and
  // service can't drift apart unnoticed.
  expect(await save('60000')).toMatchObject({ status: false, message: periodVerdict(verdict) })
  // The smaller sum passes with the same process details, which shows that the amount caused the
  // refusal.
  expect(await save('100')).toMatchObject({ status: true })
})
