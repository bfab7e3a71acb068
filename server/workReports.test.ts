// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import type { AcceptanceRecord } from '../src/api/siteRecord.ts'
import type { ProjectTask } from '../src/api/plan.ts'
import { BUSY_SITE as SITE, managerOf, TestClient } from './testClient.ts'

const [BROADCAST, INSPECTION] = [1, 2]
/**
 * The numbers are the states as the service sends them. `TO_DO` is 0 and therefore falsy, which a
 * check below makes use of.
 */
const [TO_DO, UNDER_WAY, DONE] = [0, 1, 2]

let client: TestClient
let customerId: string
beforeEach(async () => void ({ client, customerId } = await managerOf(SITE)))

const plan = async () => (await client.post<ProjectTask[]>('/projectTask/list', { projectId: SITE })).data
/**
 * The plan is a list of phases with their tasks inside; a phase without any adds nothing.
 */
const tasks = async () => (await plan()).flatMap(({ childrenList = [] }) => childrenList)
const stateOf = async (id: string) => (await tasks()).find((task) => task.id === id)!.status
/**
 * Throws when no task has this type and state, so a test cannot go on with the wrong one.
 */
const find = async (type: number, status: number) =>
  (await tasks()).find((task) => task.type === type && task.status === status)!.id!
const turnBack = (taskId: string) => client.post('/projectTask/cancelFinish', { taskIdList: [taskId], projectId: SITE })
const finish = (id: string) => client.post('/projectTask/updateStatus', [{ id, status: DONE }])

/** Submits a report to the manager, and answers what refuses it. */
async function submit(path: string, auditType: string, report: object) {
  // The approval starts along with the report. What comes back is a function that refuses it
  // later, so a test can look at the plan in between.
  const processStartInfo = await client.startInfo(`${auditType}:1`, customerId)
  const reply = await client.post(path, { projectId: SITE, status: 1, ...report, processStartInfo })
  expect(reply).toMatchObject({ status: true })
  return async () => {
    const { records } = (await client.post('/workflowTaskInfo/pageByCriteria', { pageSize: 999 })).data
    // The approval is found by the id that the report got when it was saved, which keeps several
    // open reports apart.
    const task = records.find(({ businessKey }: { businessKey: string }) => businessKey === reply.data)
    expect(await client.post('/api/workflow/refuse', { ...task, comments: '' })).toMatchObject({ status: true })
  }
}
const broadcast = (taskId: string, complete: boolean) =>
  submit('/broadcast/create', 'PROJECT_BROADCAST', { broadcastItems: [{ taskId, complete }] })
const inspect = (taskId: string) =>
  submit('/inspection/save', 'PROJECT_INSPECTION', { taskIdList: [taskId], durationInspection: 'MEET_THE_SCHEDULE' })

async function passedAcceptance(): Promise<AcceptanceRecord> {
  const { records } = (await client.post('/check/page', { projectId: SITE, pageSize: 99 })).data
  return records.find(({ auditStatus }: AcceptanceRecord) => auditStatus === 'pass' || auditStatus === 'auto_pass')
}

it('does nothing again for a correction, and undoes nothing when that is refused', async () => {
  const report = await passedAcceptance()
  // This report has passed before, so its task is done already; refusing the correction must not
  // reopen it.
  const refuse = await submit('/check/update', 'PROJECT_CHECK', { ...report, description: '改了一个字' })
  await refuse()
  expect(await stateOf(report.taskId)).toBe(DONE)

  const another = await passedAcceptance()
  // The task is opened by hand before the correction is sent. Were a correction to finish its task
  // like a new report, the state would jump back to done.
  await turnBack(another.taskId)
  await submit('/check/update', 'PROJECT_CHECK', { ...another, description: '改了一个字' })
  expect(await stateOf(another.taskId)).toBe(UNDER_WAY)
})

it('opens the task and the phase again whose report is deleted', async () => {
  const { id, taskId } = await passedAcceptance()
  const phase = async () => (await plan()).find(({ childrenList }) => childrenList!.some((task) => task.id === taskId))
  expect((await phase())!.status).toBe(DONE)
  await client.post('/check/delete', { id })
  // Deleting the report reopens the task, and with it the phase, which cannot stay done around an
  // open task.
  expect([await stateOf(taskId), (await phase())!.status]).toEqual([UNDER_WAY, UNDER_WAY])
})

it('forgets a report on the wrong task with all that it has begun, once that is deleted', async () => {
  const task = (await tasks()).findLast(({ type }) => type === BROADCAST)!
  const states = async () => (await plan()).map(({ status }) => status)
  // The states of all phases are kept, because a report on a task may also set its phase going.
  const before = await states()
  const report = { broadcastItems: [{ taskId: task.id, complete: true }] }
  const refuse = await submit('/broadcast/create', 'PROJECT_BROADCAST', report)
  // The report takes effect when it is submitted, before anybody has decided on it.
  expect(await stateOf(task.id!)).toBe(DONE)
  await refuse()
  // Refusal only takes back the finish; the task counts as begun for as long as the refused report
  // exists.
  expect(await stateOf(task.id!)).toBe(UNDER_WAY)
  const { records } = (await client.post('/broadcast/page', { projectId: SITE, pageSize: 1 })).data
  await client.post('/broadcast/delete', { id: records[0].id })
  // Deletion removes the beginning too, in the task and in the phases.
  expect([await stateOf(task.id!), await states()]).toEqual([TO_DO, before])
})

// Each row gives a kind of report and the state its task has beforehand; the refusal must lead
// back to that state.
it.each<[done: string, report: (taskId: string) => Promise<() => Promise<void>>, type: number, before: number]>([
  ['what had been finished before', (taskId) => broadcast(taskId, true), BROADCAST, DONE],
  ['what an earlier one has found done', inspect, INSPECTION, DONE],
  ['what had begun before', (taskId) => broadcast(taskId, false), BROADCAST, UNDER_WAY],
  ['what has not begun otherwise', (taskId) => broadcast(taskId, false), BROADCAST, TO_DO],
])('leaves %s as it was when a report is refused', async (_, report, type, before) => {
  const taskId = await find(type, before)
  const refuse = await report(taskId)
  // A report on a task not yet begun starts it: 0 || 1 gives 1, while 1 and 2 stay as they are.
  expect(await stateOf(taskId)).toBe(before || UNDER_WAY)
  await refuse()
  expect(await stateOf(taskId)).toBe(before)
})

it.each([
  ['opens a task again, also one that was a to-do and ticked off', finish, UNDER_WAY],
  ['leaves a task done of which another report says the same', inspect, DONE],
])('%s, when the report that finished it is refused', async (_, confirm, after) => {
  const taskId = await find(INSPECTION, DONE)
  // The task is reopened first, so that the inspection sent next is what finishes it.
  await turnBack(taskId)
  const refuse = await inspect(taskId)
  // A second confirmation follows, by hand or by another inspection. Only the latter still counts
  // once the first report is refused.
  await confirm(taskId)
  await refuse()
  expect(await stateOf(taskId)).toBe(after)
})

it('tells of an old broadcast what it has said, whatever the plan says now', async () => {
  const { records } = (await client.post('/broadcast/page', { projectId: SITE, pageSize: 99 })).data
  // Pairs what the text said when it was written with what the item's status tells now; the two
  // must agree.
  const said = records.map(({ content, broadcastItems }: { content: string; broadcastItems: { status: number }[] }) => [
    content.includes('进行中'),
    broadcastItems[0]!.status !== DONE,
  ])
  // At least one broadcast has to speak of work under way, or the comparison would only cover
  // finished tasks.
  expect(said.filter(([underWay]: [boolean]) => underWay)).not.toEqual([])
  for (const [written, told] of said) expect(told).toBe(written)
})
