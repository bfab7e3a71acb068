// @vitest-environment node
import { beforeAll, expect, it } from 'vitest'
import type { AuditType } from '../src/api/approval.ts'
import { auditTypeNames } from './data/enumerations.ts'
import { MANAGER, TestClient } from './testClient.ts'

/**
 * One client serves all the rows, so what a row changes stays for the next. They don't disturb
 * each other because each decides a task of a different kind.
 */
const client = new TestClient()
beforeAll(() => client.logIn(MANAGER))

interface Task {
  taskId: string
  processInstanceId: string
  businessKey: string
  auditType: string
}

/**
 * Tasks carry the display name of their kind, so the key is translated before the search. Without
 * a waiting task of that kind the result is undefined in spite of the type.
 */
async function taskOf(auditType: AuditType) {
  const { data } = await client.post('/workflowTaskInfo/pageByCriteria', { auditStatus: '待审核', pageSize: 999 })
  return (data.records as Task[]).find((task) => task.auditType === auditTypeNames[auditType])!
}

// A detail path that begins with GET is read with that method; a bare path is posted to.
it.each<[kind: AuditType, detail: string, corrections: object, problem: string]>([
  ['CONTRACT', 'GET /customer/contract/info', { planGroupId: '', planList: [] }, '请选择收款计划'],
  ['PROJECT_MODIFY', 'GET /customer/contract/info', { contractAmount: '' }, '请输入正确的变更金额'],
  ['RECEIPT', 'GET /customer/receipt/info', { receiptAmount: '-5' }, '请输入正确的收款金额'],
  ['REQ_FUND', 'GET /reqfund/detail', { requestMoney: 9, reqfundDetailList: [] }, '请选择打款对象'],
  ['PROJECT_TASK_DELAY', '/project/taskDelay/detail', { delayDay: '1.5' }, '延期天数必须是大于0的整数'],
  ['STOP_WORK', 'GET /stopReturnWork/info', { description: '' }, '请输入停工说明'],
  ['PROJECT_INSPECTION', 'GET /inspection/info', { durationInspection: '' }, '请选择工期检查'],
  ['PROJECT_MEMBER_REVIEW', 'GET /project/member/review/info', { designerList: [] }, '请选择设计师'],
])('passes no %s that its approver has spoilt, and keeps what was refused as it was', async (kind, path, ...spoilt) => {
  const [corrections, problem] = spoilt
  const { businessKey: id, ...task } = await taskOf(kind)
  const read = async () => {
    const { data } = await (path.startsWith('GET ') ? client.get(path.slice(4), { id }) : client.post(path, { id }))
    // Reads the status and just those fields that the row spoils.
    return [data.auditStatus, ...Object.keys(corrections).map((field) => data[field])]
  }
  const before = await read()
  const decision = { ...task, comments: '', formDataJson: JSON.stringify(corrections) }
  expect(await client.post('/api/workflow/agree', decision)).toMatchObject({ status: false, message: problem })
  // The failed approval has changed neither the status nor the fields, and the same task still
  // waits.
  expect([await read(), (await taskOf(kind)).taskId]).toEqual([before, task.taskId])
  // A refusal goes through even with the spoilt values, but must not store them: the status alone
  // changes.
  expect((await client.post('/api/workflow/refuse', decision)).status).toBe(true)
  expect(await read()).toEqual(['nopass', ...before.slice(1)])
})
