// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import type { AuditType, ProcessStartInfo } from '../src/api/approval.ts'
import { auditTypes, processSteps } from './data/auditTypes.ts'
import { customers } from './data/customers.ts'
import { staff, type Staff } from './data/staff.ts'
import { Group } from './database.ts'
import { cancelProcess, decideTask, onDecided, processes, startProcess, waitingTask } from './processes.ts'
import { GUIDE, MANAGER, PROJECT_MANAGER, TestClient } from './testClient.ts'

// Takes one order through a refusal, a second round and its approval, then withdraws another. The
// hook's calls and the process's log are compared whole, so a step too many fails as well as one
// too few.
it('moves a document through its steps, back to its initiator and around again', () => {
  const db = new Group('').databases[0]!
  const holder = (position: string) => staff(db).find((user) => user.position.type === position)!
  // Picked by position, in the order in which the process asks them: the administrator decides
  // first, finance second.
  const [initiator, first, second] = ['ProjectManager', 'SystemAdministrator', 'Finance'].map(holder) as Staff[]
  const followed: unknown[] = []
  // `correct` hands the form data back unchanged. `follow` notes everything but the database: the
  // document's key, its new status and the form data.
  onDecided('PURCHASE', {
    correct: (_db, _user, _id, formData) => formData,
    follow: (_, ...moved) => followed.push(moved),
  })

  const startInfo = {
    processDefinitionId: 'PURCHASE:1',
    nextActivityUserList: processSteps(db, 'PURCHASE:1')!,
    comment: '急用',
  }
  const start = () => startProcess(db, initiator!, { businessKey: 'order' }, ['PURCHASE'], startInfo)
  const id = start()
  const decide = (user: Staff, agrees: boolean, formDataJson = '') =>
    decideTask(db, user, { taskId: '', processInstanceId: id, comments: '', formDataJson }, agrees)

  // Finance belongs to the process, but may not decide while the administrator's step is waiting.
  expect(() => decide(second!, true)).toThrow('您不是当前审核人')
  // The form data brings a `status` along, yet the first entry expected below holds only the
  // remark: an approver can't set the document's status this way.
  decide(first!, true, '{"remark":"少订一箱","status":0}')
  // A refusal doesn't end the process. It goes back to `root`, where the initiator alone can send
  // it on.
  decide(second!, false)
  const process = processes(db).find((entry) => entry.id === id)!
  expect(waitingTask(process)).toMatchObject({ activityId: 'root', userIds: [initiator!.id] })
  // The initiator's agreement submits the document again, and the round starts over: the
  // administrator has to decide once more, although only finance had refused.
  decide(initiator!, true)
  decide(first!, true)
  decide(second!, true)
  expect(() => decide(second!, true)).toThrow('该任务已处理')

  // One entry for each of the five decisions. A refusal gives `nopass` and the last approval
  // `pass`; every step between, the new submission too, gives `auditing`. Neither the start nor
  // the rejected attempts call the hook.
  expect(followed).toEqual([
    ['order', 'auditing', { remark: '少订一箱' }],
    ['order', 'nopass', undefined],
    ['order', 'auditing', undefined],
    ['order', 'auditing', undefined],
    ['order', 'pass', undefined],
  ])
  // The start writes two entries and each of the five decisions one, seven in all.
  expect(process.log.map(({ name }) => name)).toEqual([
    ...['流程开始', '提交审核', '系统管理员', '财务', '重新提交', '系统管理员', '财务'],
  ])

  // A withdrawn process is over: it can be neither withdrawn again nor decided.
  const withdrawn = start()
  cancelProcess(db, withdrawn)
  expect(followed.at(-1)).toEqual(['order', 'cancel', undefined])
  expect(() => cancelProcess(db, withdrawn)).toThrow('审批已结束')
  expect(() => decideTask(db, first!, { taskId: '', processInstanceId: withdrawn, comments: '' }, true)).toThrow(
    '该任务已处理',
  )
})

it('starts only with a process of the document’s kind, and with people who decide in it', () => {
  const [db, smallCompany] = new Group('').databases
  const [initiator] = staff(db!)
  const start = (auditType: AuditType, startInfo: Partial<ProcessStartInfo> | null, company = db!) =>
    startProcess(company, initiator!, { businessKey: 'order' }, [auditType], startInfo as ProcessStartInfo | null)
  // The first company insists on an approval for this order, while the second takes the same order
  // without start info.
  expect(() => start('PURCHASE', null)).toThrow('需要审核')
  expect(start('PURCHASE', null, smallCompany)).toBe('')
  // `CONTRACT:1` belongs to another kind of document; `PURCHASE:9` and a missing id meet the same
  // refusal. The id is also handed to `expect` as its message, so a failure tells which one it
  // was.
  for (const processDefinitionId of ['CONTRACT:1', 'PURCHASE:9', undefined]) {
    expect(() => start('PURCHASE', { processDefinitionId }), processDefinitionId).toThrow('流程已变更')
  }
  const [first, second] = processSteps(db!, 'PURCHASE:1')!
  // Keeps the first step but puts the second step's people into it. They do decide in this
  // process, only not here, so they are refused just like an empty list of steps or a step without
  // people.
  const stranger = { ...first!, userList: second!.userList }
  for (const nextActivityUserList of [[], [stranger], [{ ...first!, userList: [] }]]) {
    expect(() => start('PURCHASE', { processDefinitionId: 'PURCHASE:1', nextActivityUserList })).toThrow('审核人')
  }
  // The first step's people are enough for a start; the second step needn't be sent.
  expect(start('PURCHASE', { processDefinitionId: 'PURCHASE:1', nextActivityUserList: [first!] })).toBeTruthy()
})

it('has the document of everything that is being approved', () => {
  for (const db of new Group('').databases) {
    const approvals = processes(db)
    // Gathers every list of the database except the approvals themselves, which are told apart by
    // identity. An approval whose `businessKey` is in none of them would ask for a decision on
    // something that can't be opened.
    const documents = [...db.records.values()].filter((records) => Array.isArray(records) && records !== approvals)
    const ids = new Set((documents.flat() as { id: string }[]).map(({ id }) => id))
    // Comparing with an empty list makes a failure print the approvals concerned.
    expect(approvals.filter(({ businessKey }) => !ids.has(businessKey))).toEqual([])
  }
})

let client: TestClient
// Holds for the whole file, so it runs before the tests above too; they work on the data directly
// and don't use the client.
beforeEach(async () => {
  client = new TestClient()
  await client.logIn(MANAGER)
})

it('takes every document to its end by people whose accounts are told', async () => {
  const [db] = new Group('').databases
  const told = staff(db!).filter(({ phone }) => [PROJECT_MANAGER, MANAGER, GUIDE].includes(phone))
  // Every step needs at least one of the three accounts among its people. A step without a list
  // has nobody and so fails.
  const canEnd = (definitionId: string, customerId?: string) =>
    processSteps(db!, definitionId, customerId)!.every(({ userList = [] }) =>
      userList.some(({ id }) => told.some((user) => user.id === id)),
    )
  // Covers the processes that are under way in the data; the loops below cover those that could be
  // started.
  const open = processes(db!).filter(waitingTask)
  expect(open.filter(({ definitionId, customerId }) => !canEnd(definitionId, customerId))).toEqual([])

  const path = '/workflowAuditConfig/getWorkflowAuditConfigByCustomerId'
  // A later customer of the same store replaces the earlier one, which leaves one customer per
  // store. Each kind of document is thus tried once per store and not once per customer.
  const ofEachStore = new Map(customers(db!).map(({ shopId, id }) => [shopId, id]))
  for (const auditType of auditTypes) {
    for (const customerId of ofEachStore.values()) {
      const { processDefinitionId } = (await client.get(path, { auditType, customerId })).data
      expect(canEnd(processDefinitionId, customerId), processDefinitionId).toBe(true)
    }
  }
})

it('counts what the lists show, and takes decided tasks out of them', async () => {
  const waiting = async (query = {}) =>
    (await client.post('/workflowTaskInfo/pageByCriteria', { auditStatus: '待审核', pageSize: 200, ...query })).data
  // Taken before anything is decided, as the count on the dashboard and the total after the
  // refusal are both held against it.
  const before = await waiting()
  const { data: counts } = await client.get('/workflowTaskInfo/dashboard')
  expect(counts.todoCount).toBe(before.total)

  const { taskId, processInstanceId, customerId, processInstanceName } = before.records[0]
  // The keyword is the customer's phone number, fetched by a request of its own. Other tasks may
  // match it as well, so the test only asks that this one is among them.
  const { data: tel } = await client.post('/decrypt/tel', { customerId })
  const found = await waiting({ searchKeyword: tel })
  expect(found.records.map((row: { taskId: string }) => row.taskId)).toContain(taskId)

  await client.post('/api/workflow/refuse', { taskId, processInstanceId, comments: '请补充' })
  expect((await waiting()).total).toBe(before.total - 1)
  // The decided task has to be the first row, so the latest decision leads the list. Its status is
  // that of the process, which the refusal has changed.
  const { data: decided } = await client.post('/workflowTaskInfo/pageByCriteria', { auditStatus: '已审核' })
  expect(decided.records[0]).toMatchObject({ taskId, processInstanceName, processStatus: '审核不通过' })
})

it('offers a returned document to its initiator also where it is opened from its file', async () => {
  const { data: customers } = await client.post('/customer/page', { customerStatusList: ['customer_deposit'] })
  const customerId: string = customers.records[0].id
  const total = async () => (await client.get('/customer/contract/summaryStatistics', { customerId })).data.totalAmount
  // Read first, because the customer may have contracts already: only the difference tells what
  // the new one does.
  const owed = await total()
  await client.post('/customer/contract/save', {
    ...{ customerId, contractType: 'contract_custom', contractAmount: 9000 },
    processStartInfo: await client.startInfo('CONTRACT:2', customerId),
  })
  // A contract counts towards the total while it still waits for approval, and no longer once it
  // is refused, as the check further down shows.
  expect(await total()).toBe(owed + 9000)

  const { data: tasks } = await client.post('/workflowTaskInfo/pageByCriteria', { pageSize: 1 })
  // With a page size of 1 this relies on the newest task coming first, which is the contract just
  // saved.
  const { taskId, processInstanceId } = tasks.records[0]
  const opened = async () =>
    (await client.get('/workflowProcessInstance/infoByProcessInstanceId', { processInstanceId })).data
  await client.post('/api/workflow/refuse', { taskId, processInstanceId, comments: '金额不对' })
  expect(await total()).toBe(owed)
  // The manager both submitted and refused this contract, so the returned task is the manager's
  // again.
  expect(await opened()).toMatchObject({ activityId: 'root', auditStatus: '待审核' })
  await client.logIn(PROJECT_MANAGER)
  // Somebody else may open the same process but gets no task id, and so has nothing to decide.
  expect(await opened()).not.toHaveProperty('taskId')
})

it('tells whose document waits or has passed', async () => {
  const [{ id: customerId, name }] = (await client.post('/customer/page', { customerStatusList: ['customer_deposit'] }))
    .data.records
  const processStartInfo = await client.startInfo('CONTRACT:2', customerId)
  const contract = { customerId, contractType: 'contract_custom', contractAmount: 9000, processStartInfo }
  await client.post('/customer/contract/save', contract)
  const news = async () => (await client.post('/common/messagePageByCriteria', {})).data.records[0].content
  // The manager submits and approves here, so both the request and the later result arrive in the
  // same account, each as its newest message.
  expect(await news()).toBe(`【${name}】沈嘉明提交的合同审核待您审核。`)
  const [{ taskId, processInstanceId }] = (await client.post('/workflowTaskInfo/pageByCriteria', {})).data.records
  const lastStep = async () =>
    (await client.get('/api/workflow/getProcessInstanceComment', { processInstanceId })).data.at(-1)
  // While a step waits, the last comment holds a name and a person and nothing more, which
  // `toEqual` makes sure of. After the approval, the step that was decided stands in its place.
  expect(await lastStep()).toEqual({ name: '待审核', assigneeName: '沈嘉明' })
  await client.post('/api/workflow/agree', { taskId, processInstanceId, comments: '' })
  expect(await news()).toBe(`【${name}】您提交的合同审核已通过。`)
  expect(await lastStep()).toMatchObject({ name: '系统管理员' })
})

it('lists the open approvals of a site, with whom each waits for', async () => {
  // The id is read before the account changes, since the request answers for whoever is logged in.
  // The project manager's list has to name the manager as the one it waits for.
  const { data: user } = await client.get('/user/getCurrentUser')
  const { data: tasks } = await client.post('/workflowTaskInfo/pageByCriteria', {})
  const { projectId, taskId } = tasks.records[0]
  await client.logIn(PROJECT_MANAGER)
  const listed = async (processInstanceStatus: string) => {
    const query = { projectId, processInstanceStatus, pageSize: 50 }
    return (await client.post('/workflowTaskInfo/manager/pageByCriteria', query)).data.records
  }
  // Rows hold more than these two fields. The same matcher has to hit among the open approvals and
  // miss among the refused, which shows that the status really filters.
  const task = expect.objectContaining({ taskId, currentUserId: user.id })
  expect(await listed('APPLYING')).toContainEqual(task)
  expect(await listed('REFUSE')).not.toContainEqual(task)
})
