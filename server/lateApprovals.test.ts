// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import type { ProjectTask } from '../src/api/plan.ts'
import { MANAGER, SITE, TestClient } from './testClient.ts'

/**
 * Replaced before each test; the helpers below read both when they are called, not when they are
 * defined.
 */
let client: TestClient
let customerId: string
beforeEach(async () => {
  client = new TestClient()
  await client.logIn(MANAGER)
  // Needs the login above, since site() asks as the current user.
  customerId = (await site()).customerId
})

const site = async () => (await client.get('/projectInfo/info', { id: SITE })).data
const plan = async () => (await client.post<ProjectTask[]>('/projectTask/list', { projectId: SITE })).data
/**
 * Sends the plan as a whole. The list of deletions stays empty, so a test removes an entry by
 * leaving it out of taskList.
 */
const savePlan = (taskList: ProjectTask[]) =>
  client.post('/projectTask/saveBatch', { taskList, deleteTaskIdList: [], projectInfo: { id: SITE } })

/**
 * Marks the phases as well as the tasks below them as done (status 2), whatever state they were
 * in.
 */
async function finishAll() {
  const tasks = (await plan()).flatMap((node) => [node, ...node.childrenList!])
  await client.post(
    '/projectTask/updateStatus',
    tasks.map(({ id }) => ({ id, status: 2 })),
  )
}

/**
 * Gives back the whole answer: data holds the new document's id, which decide() takes, and message
 * the reason for a refusal.
 */
const file = async (path: string, approval: string, form: object) =>
  client.post(path, { projectId: SITE, ...form, processStartInfo: await client.startInfo(approval, customerId) })
const stop = () => {
  const form = { reason: 'weather', stopReturnDate: Date.now(), description: '停工' }
  return file('/stopReturnWork/stopWork', 'STOP_WORK:1', form)
}
const complete = () => file('/projectInfo/completed', 'COMPLETED:2', { completedDt: Date.now() })

/**
 * Finds the open approval by the id of its document and agrees unless told otherwise. The large
 * page size matters, as the approvals that the service begins with are in the same list.
 */
async function decide(businessKey: string, verdict = 'agree', formData?: object) {
  const { records } = (await client.post('/workflowTaskInfo/pageByCriteria', { pageSize: 999 })).data
  const task = records.find((entry: { businessKey: string }) => entry.businessKey === businessKey)
  return client.post(`/api/workflow/${verdict}`, { ...task, comments: '', formDataJson: JSON.stringify(formData) })
}

it('stops no site that has been completed meanwhile, and none twice', async () => {
  // Left undecided on purpose, so that its approval comes after the site's completion.
  const { data: late } = await stop()
  expect((await stop()).message).toBe('当前工地已发起停工审核，请勿重复发起流程')
  await finishAll()
  const { data: report } = await complete()
  expect((await complete()).message).toBe('竣工报告正在审核中，请勿重复提交')
  expect((await decide(report)).status).toBe(true)

  // Agreeing is judged by the site as it is now, not as it was when the stop was filed. Refusing
  // stays possible, or the approval could never be closed.
  expect((await decide(late)).message).toBe('当前工地已竣工，不能申请停工，请选择不通过')
  expect((await site()).constructionStatus).toBe(2)
  expect((await decide(late, 'refuse')).status).toBe(true)
})

it('completes no site on which work was taken up again, and forgets a completion that was taken back', async () => {
  const completion = async () => (await client.get('/project/completed/getByProjectId', { projectId: SITE })).data
  expect((await complete()).message).toMatch(/^还有\d+个节点未完工，不能竣工$/)
  await finishAll()
  const { data: report } = await complete()
  // One task of the first phase is reopened while the report waits, which is why the message
  // counts exactly 1.
  const { id } = (await plan())[0]!.childrenList![0]!
  await client.post('/projectTask/cancelFinish', { taskIdList: [id], projectId: SITE })
  expect((await decide(report)).message).toBe('还有1个节点未完工，不能竣工，请选择不通过')
  expect((await site()).constructionStatus).toBe(0)

  await finishAll()
  // The same report passes once everything is done again; the failed attempt has not used it up.
  expect((await decide(report)).status).toBe(true)
  expect((await savePlan(await plan())).message).toBe('当前工地已竣工，不能修改施工计划')
  expect(await completion()).toMatchObject({ id: report })
  // Taking the completion back also makes the lookup by site forget the report.
  await client.post('/projectInfo/cancelFinish', { id: SITE })
  expect(await completion()).toBeFalsy()
})

it('asks nobody to correct a refused completion or stop once the site is finished', async () => {
  const { data: refusedStop } = await stop()
  await decide(refusedStop, 'refuse')
  await finishAll()
  const { data: refused } = await complete()
  await decide(refused, 'refuse')
  // A refused completion doesn't stand in the way of another, unlike one that is still being
  // checked.
  await decide((await complete()).data)
  // Both refused documents go from waiting for correction to cancelled when the second completion
  // passes.
  expect((await client.get('/project/completed/info', { id: refused })).data.auditStatus).toBe('cancel')
  expect((await client.get('/stopReturnWork/info', { id: refusedStop })).data.auditStatus).toBe('cancel')
})

it('opens no work on a completed site again, until its completion is taken back', async () => {
  const last = (await plan()).at(-1)!
  // The acceptance is the task of type 3 in the last phase.
  const acceptance = last.childrenList!.find(({ type }) => type === 3)!
  const { data: report } = await file('/check/create', 'PROJECT_CHECK:1', { taskId: acceptance.id, status: 1 })
  await finishAll()
  await decide((await complete()).data)
  const state = async () => (await plan()).at(-1)!.status
  // The refusal itself succeeds, but the phase stays done (2) for as long as the site is
  // completed.
  expect([(await decide(report, 'refuse')).status, await state()]).toEqual([true, 2])
  await client.post('/projectInfo/cancelFinish', { id: SITE })
  // The refused acceptance takes effect now: the phase is open again (1).
  expect(await state()).toBe(1)
})

it('postpones nothing that has been taken out of the plan, and still knows what records are about', async () => {
  const nodes = await plan()
  const last = nodes.at(-1)!
  // With an empty taskId, the delay is about the phase as a whole.
  const form = { nodeId: last.id, taskId: '', delayType: 1, delayDay: '3', delayReason: '天气原因', content: '雨' }
  const { data: id } = await file('/project/taskDelay/save', 'PROJECT_TASK_DELAY:1', form)
  const { data: notice } = await client.post('/rectification/save', {
    ...{ projectId: SITE, taskIdList: [last.id], rectificationDate: Date.now() },
    ...{ receiverList: [{ receiverId: '1' }], rectificationItemList: [{ beforeContent: '漏水' }] },
  })
  // Drops the last phase, which both the delay and the rectification notice refer to.
  expect((await savePlan(nodes.slice(0, -1))).status).toBe(true)
  // The app sends along what the approver could have corrected.
  expect((await decide(id, 'agree', form)).message).toBe('延期的节点任务已从施工计划中删除，请选择不通过')
  expect((await decide(id, 'refuse', form)).status).toBe(true)
  const { nodeInfo } = (await client.post('/project/taskDelay/detail', { id })).data
  const { taskInfoList } = (await client.post('/rectification/detail', { id: notice })).data
  // The names can no longer come from the plan, yet both records still show them.
  expect([nodeInfo, taskInfoList]).toEqual([{ name: last.name }, [{ id: last.id, name: last.name }]])
})

it('is done with a phase once nothing open is left of it in the plan', async () => {
  const nodes = await plan()
  const node = nodes.find(({ status }) => status === 1)!
  // Drops the tasks with status 0, those not yet begun; the rest are then finished, so that
  // nothing open is left.
  const begun = node.childrenList!.filter(({ status }) => status)
  await client.post(
    '/projectTask/updateStatus',
    begun.map(({ id }) => ({ id, status: 2 })),
  )
  await savePlan(nodes.map((entry) => (entry === node ? { ...node, childrenList: begun } : entry)))
  expect((await plan()).find(({ id }) => id === node.id)!.status).toBe(2)
  // The site moves on to the phase that follows in the plan.
  expect((await site()).currentNodeType).toBe(nodes[nodes.indexOf(node) + 1]!.nodeType)
})

it('saves a plan that was opened before work on it went on, but never without that work', async () => {
  // A snapshot that grows stale: the task finished below is still unbegun in it.
  const opened = await plan()
  const node = opened.find(({ status }) => status === 1)!
  const task = node.childrenList!.find(({ status }) => !status)!
  await client.post('/projectTask/updateStatus', [{ id: task.id, status: 2 }])
  const { finishDt } = (await plan()).flatMap(({ childrenList = [] }) => childrenList).find(({ id }) => id === task.id)!
  // The stale plan is accepted, but the task keeps its status 2 and its finishing time instead of
  // falling back to 0.
  expect((await savePlan(opened)).status).toBe(true)
  const saved = (await plan()).flatMap(({ childrenList = [] }) => childrenList).find(({ id }) => id === task.id)
  expect(saved).toMatchObject({ status: 2, finishDt })

  // Leaving out a task that has begun meanwhile is refused, whereas merely knowing less about it
  // was not.
  const others = node.childrenList!.filter(({ id }) => id !== task.id)
  const without = opened.map((entry) => (entry === node ? { ...node, childrenList: others } : entry))
  expect((await savePlan(without)).message).toBe(`${task.name}已开工，不能删除，请重新打开施工计划`)
})

it('begins with nothing in approval that can’t pass any more', async () => {
  const { records } = (await client.post('/workflowTaskInfo/pageByCriteria', { pageSize: 999 })).data
  // Keeps the loop from passing on an empty or nearly empty list.
  expect(records.length).toBeGreaterThan(99)
  // One after another, because an approval can change the site on which a later one is judged.
  for (const task of records) {
    const { status, message } = await client.post('/api/workflow/agree', { ...task, comments: '' })
    // The task is merged in so that a failure shows which approval was turned down, and with what
    // message.
    expect({ ...task, status, message }).toMatchObject({ status: true })
  }
})
