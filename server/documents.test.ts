// @vitest-environment node
import { beforeEach, describe, expect, it } from 'vitest'
import type { ProjectTask } from '../src/api/plan.ts'
import { finishDateOf } from '../src/core/plan/calendar.ts'
import { BUSY_SITE, MANAGER, PROJECT_MANAGER, SITE, STOPPED_SITE, TestClient } from './testClient.ts'

/**
 * Replaced before each test and shared by the helpers below, so a helper that logs in as somebody
 * else changes who makes the calls that follow.
 */
let client: TestClient
beforeEach(async () => {
  client = new TestClient()
  await client.logIn(PROJECT_MANAGER)
})

const page = async (path: string, projectId: string, pageNo = 1, pageSize = 20) =>
  (await client.post(path, { projectId, pageNo, pageSize })).data
const site = async (id: string) => (await client.get('/projectInfo/info', { id })).data
/**
 * An approval is started for a customer, not for a site, so the site is read first to learn whose
 * it is.
 */
const startInfo = async (auditType: string, projectId: string) =>
  client.startInfo(`${auditType}:1`, (await site(projectId)).customerId)

/** Decides what waits for a document, as its approver or as its initiator. */
async function decide(phone: string, processInstanceId: string, verdict: 'agree' | 'refuse') {
  // The list of waiting tasks depends on who is logged in. The large page keeps the wanted task
  // from falling onto a second one, and if nothing waits for this person, reading taskId throws
  // and the test fails. Afterwards the project manager is logged in again, which the tests rely
  // on.
  await client.logIn(phone)
  const { data } = await client.post('/workflowTaskInfo/pageByCriteria', { auditStatus: '待审核', pageSize: 999 })
  const task = data.records.find(
    (entry: { id: string; processInstanceId: string }) => entry.processInstanceId === processInstanceId,
  )
  const reply = await client.post(`/api/workflow/${verdict}`, { taskId: task.taskId, processInstanceId, comments: '' })
  expect(reply.status).toBe(true)
  await client.logIn(PROJECT_MANAGER)
}

it.each([
  '/broadcast/page',
  '/check/page',
  '/inspection/selectInfoPage',
  '/rectification/selectInfoPage',
  '/violationTicket/selectInfoPage',
  '/project/taskDelay/page',
  '/stopReturnWork/selectInfoPage',
])('%s is read page by page, the newest records first', async (path) => {
  // The first call only serves to learn the total. Half of it, rounded up, makes two pages cover
  // everything: 5 records are read as 3 and 2.
  const { total } = await page(path, BUSY_SITE)
  const pageSize = Math.ceil(total / 2)
  const [first, second] = [await page(path, BUSY_SITE, 1, pageSize), await page(path, BUSY_SITE, 2, pageSize)]
  expect(first.records).toHaveLength(pageSize)
  const records = [...first.records, ...second.records] as { id: string; createTime: number }[]
  expect(records.length).toBeGreaterThan(2)
  // As many different ids as the total means that the pages neither overlap nor leave a record
  // out.
  expect(new Set(records.map(({ id }) => id)).size).toBe(total)
  // The default sort compares as text, which is right here because present-day timestamps in
  // milliseconds all have 13 digits.
  expect(records.map(({ createTime }) => createTime)).toEqual(
    records
      .map(({ createTime }) => createTime)
      .sort()
      .reverse(),
  )
})

describe('a postponement', () => {
  const detail = async (id: string) => (await client.post('/project/taskDelay/detail', { id })).data
  const plan = async () => (await client.post('/projectTask/list', { projectId: SITE })).data

  it('moves the plan once it has passed, in the approval that it came back from', async () => {
    const node = (await plan()).find(({ status }: { status: number }) => status === 1)
    const form = {
      nodeId: node.id,
      taskId: '',
      delayType: 1,
      delayDay: '5',
      delayReason: '天气原因',
      content: '雨',
      visible: 1,
    }
    const processStartInfo = await startInfo('PROJECT_TASK_DELAY', SITE)
    const { data: id } = await client.post('/project/taskDelay/save', { ...form, projectId: SITE, processStartInfo })
    const { processInstanceId, auditStatus } = await detail(id)
    expect(auditStatus).toBe('auditing')

    // A task of the last node is marked as done before the postponement passes. Its old start is
    // kept here to show later that the shift leaves finished work where it was.
    const early = (await plan()).at(-1).childrenList[0]
    await client.post('/projectTask/updateStatus', [{ id: early.id, status: 2 }])

    // The manager sends the request back, the project manager changes 5 days to 3 and submits it
    // again by agreeing, and only then does the manager approve. The same process id serves
    // throughout, which is checked below.
    await decide(MANAGER, processInstanceId, 'refuse')
    await client.post('/project/taskDelay/update', { ...form, id, delayDay: '3', processStartInfo })
    await decide(PROJECT_MANAGER, processInstanceId, 'agree')
    // Read just before the final approval, so that the difference measured below is the work of
    // that approval alone.
    const last = (await plan()).at(-1).planFinishDt
    await decide(MANAGER, processInstanceId, 'agree')

    expect(await detail(id)).toMatchObject({ processInstanceId, auditStatus: 'pass', nodeInfo: { name: node.name } })
    const moved = await plan()
    const off = new Set((await client.get('/sys/holidays/currentConfig')).data)
    const workdays = []
    // Walks from the day after the old end to the new end and collects the working days. getDay()
    // % 6 is 0 for Sunday (0) and Saturday (6), and holidays are compared by their local midnight.
    // From a Friday to the next Wednesday without holidays this gives Monday, Tuesday and
    // Wednesday, the 3 days of the corrected request and not the 5 of the first.
    for (let day = last + 86_400_000; day <= moved.at(-1).planFinishDt; day += 86_400_000)
      if (new Date(day).getDay() % 6 && !off.has(new Date(day).setHours(0, 0, 0, 0))) workdays.push(day)
    expect(workdays).toHaveLength(3)
    // The new end must itself be a working day, not a weekend or holiday after the last one.
    expect(workdays.at(-1)).toBe(moved.at(-1).planFinishDt)
    expect(moved.at(-1).childrenList[0].planStartDt, 'what has been done was planned for its day').toBe(
      early.planStartDt,
    )

    // Whoever saves the plan reckons its ends from these.
    const calendar = { constructionHolidays: false, holidays: [...off] as number[] }
    // Nodes and their tasks alike must have an end that follows from start and duration, or saving
    // the plan unchanged would move it.
    for (const { planStartDt, planDuration, planFinishDt } of moved.flatMap((item: ProjectTask) => [
      item,
      ...item.childrenList!,
    ]))
      expect(finishDateOf(planStartDt, planDuration, calendar)).toBe(planFinishDt)
  })
})

it('begins work with a report on it, and takes what was refused for undone', async () => {
  const tasks = async () => {
    const nodes = (await client.post<ProjectTask[]>('/projectTask/list', { projectId: SITE })).data
    return nodes.flatMap(({ childrenList = [] }) => childrenList)
  }
  const stateOf = async (id?: string) => (await tasks()).find((task) => task.id === id)!.status
  // Takes the first task of a kind that has no status yet. The types are positions in the list of
  // task kinds counted from 1, so 1 is a report and 3 an acceptance.
  const next = async (type: number) => (await tasks()).find((task) => task.type === type && !task.status)!.id!

  // A report that does not call the task complete only begins it, hence status 1 and not 2.
  const broadcastItems = [{ taskId: await next(1), complete: false }]
  const processStartInfo = await startInfo('PROJECT_BROADCAST', SITE)
  await client.post('/broadcast/create', { projectId: SITE, status: 1, broadcastItems, processStartInfo })
  expect(await stateOf(broadcastItems[0]!.taskId)).toBe(1)

  const taskId = await next(3)
  const form = { projectId: SITE, status: 1, taskId, checkItems: [] }
  const { data: id } = await client.post('/check/create', {
    ...form,
    processStartInfo: await startInfo('PROJECT_CHECK', SITE),
  })
  // Submitting the acceptance counts the task as done at once, before anybody has approved it. A
  // refusal takes it back to 1.
  expect(await stateOf(taskId)).toBe(2)
  await decide(MANAGER, (await client.get('/check/detail', { id })).data.processInstanceId, 'refuse')
  expect(await stateOf(taskId)).toBe(1)
  // This update carries no processStartInfo and saves the correction only. The approval goes on
  // when the project manager agrees below.
  expect((await client.post('/check/update', { ...form, id })).status).toBe(true)
  expect(await stateOf(taskId), 'corrected, not submitted yet').toBe(1)

  await decide(PROJECT_MANAGER, (await client.get('/check/detail', { id })).data.processInstanceId, 'agree')
  await decide(MANAGER, (await client.get('/check/detail', { id })).data.processInstanceId, 'agree')
  expect(await stateOf(taskId)).toBe(2)
  // A passed acceptance leads to an evaluation, which nobody has filled in yet.
  const { projectEvaluationId } = (await client.get('/check/detail', { id })).data
  expect((await client.post('/project/evaluation/detail', { id: projectEvaluationId })).data.status).toBe('no')
})

it('ends the approval of a returned document that is deleted', async () => {
  const broadcastItems = [{ taskId: (await client.post('/projectTask/list', { projectId: SITE })).data[0].id }]
  const processStartInfo = await startInfo('PROJECT_BROADCAST', SITE)
  const form = { projectId: SITE, status: 1, broadcastItems, processStartInfo }
  const { data: id } = await client.post('/broadcast/create', form)
  // Looks through the tasks of whoever is logged in, by the id of the document. decide has
  // switched back to the project manager, to whom a refused document returns.
  const waits = async () => {
    const { records } = (await client.post('/workflowTaskInfo/pageByCriteria', { pageSize: 999 })).data
    return records.some(({ businessKey }: { businessKey: string }) => businessKey === id)
  }
  await decide(MANAGER, (await client.get('/broadcast/detail', { id })).data.processInstanceId, 'refuse')
  // Without this check the last one would also pass if the task had never been there.
  expect(await waits()).toBe(true)
  expect((await client.post('/broadcast/delete', { id })).status).toBe(true)
  expect(await waits()).toBe(false)
})

it('counts no more than 999 days, which a plan can still be walked through by', async () => {
  const [node] = (await client.post('/projectTask/list', { projectId: SITE })).data
  const { stopWorkId } = await site(STOPPED_SITE)
  const delay = { nodeId: node.id, delayType: 1, delayDay: '1000', delayReason: '天气原因', content: '雨' }
  // The length of a stop is reckoned up to the day of return, so a date 1100 days ahead exceeds
  // the limit even for a stop that begins today. The other two requests exceed it by one day.
  const inThreeYears = Date.now() + 1100 * 86_400_000
  const replies = [
    await client.post('/project/taskDelay/save', { ...delay, projectId: SITE }),
    await client.post('/projectTask/saveBatch', {
      projectInfo: { id: SITE },
      taskList: [{ ...node, planDuration: 1000 }],
      deleteTaskIdList: [],
    }),
    await client.post('/stopReturnWork/returnWork', { stopWorkId, stopReturnDate: inThreeYears, description: '复工' }),
  ]
  expect(replies.map(({ message }) => message)).toEqual([
    '延期天数不能超过999天',
    '施工天数不能超过999天',
    '停工天数不能超过999天',
  ])
})

it('stops a site and lets it go on', async () => {
  const { stopWorkId } = await site(STOPPED_SITE)
  const resumption = {
    projectId: STOPPED_SITE,
    stopWorkId,
    stopReturnDate: Date.now(),
    description: '复工',
    attachments: [],
  }
  expect((await client.post('/stopReturnWork/returnWork', resumption)).status).toBe(true)
  // The same stop cannot be ended twice.
  expect((await client.post('/stopReturnWork/returnWork', resumption)).status).toBe(false)
  expect((await site(STOPPED_SITE)).constructionStatus).toBe(0)
  expect((await client.get('/stopReturnWork/info', { id: stopWorkId })).data.returnWorkCO.description).toBe('复工')

  const form = {
    projectId: STOPPED_SITE,
    reason: 'weather',
    stopReturnDate: Date.now(),
    description: '停工',
    attachments: [],
  }
  const processStartInfo = await startInfo('STOP_WORK', STOPPED_SITE)
  const { data: id } = await client.post('/stopReturnWork/stopWork', { ...form, processStartInfo })
  // The new stop takes effect on the site with its approval: status 5, and the site points to the
  // stop's id. Going on again needs that id, not the earlier one.
  await decide(MANAGER, (await client.get('/stopReturnWork/info', { id })).data.processInstanceId, 'agree')
  expect(await site(STOPPED_SITE)).toMatchObject({ constructionStatus: 5, stopWorkId: id })

  await client.post('/stopReturnWork/returnWork', { ...resumption, stopWorkId: id })
  expect(await site(STOPPED_SITE)).toMatchObject({ constructionStatus: 0, stopWorkId: '' })
})

// The last column is the message where the change is refused, and otherwise the audit state that
// the record has afterwards.
it.each([
  ['refuses', '/project/taskDelay/page', '/project/taskDelay/update', 'auditing', '', '该单据审核中，不能修改'],
  ['refuses', '/project/taskDelay/page', '/project/taskDelay/update', 'pass', '', '该单据已审核通过，不能修改'],
  ['refuses', '/check/page', '/check/update', 'pass', '', '该单据需要审核，请选择审核流程后提交'],
  ['approves anew', '/check/page', '/check/update', 'pass', 'PROJECT_CHECK', 'auditing'],
  ['keeps', '/inspection/selectInfoPage', '/inspection/update', 'pass', '', 'pass'],
  ['keeps', '/stopReturnWork/selectInfoPage', '/stopReturnWork/updateStopWork', 'auto_pass', '', 'auto_pass'],
])('%s what %s lists, changed by %s while it is "%s"', async (_, list, update, state, auditType, outcome) => {
  const read = async (isWanted: (record: { id: string; projectId: string; auditStatus: string }) => boolean) => {
    const { records } = (await client.post(list, { pageNo: 1, pageSize: 999 })).data
    return records.find(isWanted)
  }
  // Takes the first record in the wanted state from whatever site, so the approval is started for
  // that record's own project.
  const record = await read(({ auditStatus }) => auditStatus === state)
  const processStartInfo = auditType ? await startInfo(auditType, record.projectId) : null
  const reply = await client.post(update, { ...record, processStartInfo })
  const { auditStatus } = await read(({ id }) => id === record.id)
  expect(reply.status ? auditStatus : reply.message).toBe(outcome)
  // A refused change must leave the state untouched as well.
  if (!reply.status) expect(auditStatus).toBe(state)
  // Editing a stop that was approved long ago must not stop this site again.
  expect((await site(BUSY_SITE)).constructionStatus).toBe(0)
})

it('counts a fault as open until its repair has been reported', async () => {
  const open = async () => (await site(BUSY_SITE)).todoRectificationNumber
  const before = await open()
  const { records } = await page('/rectification/selectInfoPage', BUSY_SITE)
  const notice = records.find(({ status }: { status: number }) => !status)
  // Only the first item is sent back, with a description of the repair.
  const rectificationItemList = [{ ...notice.rectificationItemList[0], afterContent: '已整改' }]
  const processStartInfo = await startInfo('RECTIFICATION', BUSY_SITE)
  await client.post('/rectification/dealWith', { ...notice, rectificationItemList, processStartInfo })
  // The count falls as soon as the repair is reported, although its approval is still under way.
  expect(await open()).toBe(before - 1)
  expect((await client.post('/rectification/detail', { id: notice.id })).data).toMatchObject({
    status: 2,
    auditStatus: 'auditing',
  })
})
