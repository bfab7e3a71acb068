// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import type { ProjectTask, TodoTask } from '../src/api/plan.ts'
import { MANAGER, PROJECT_MANAGER, TestClient } from './testClient.ts'

let client: TestClient
beforeEach(async () => {
  client = new TestClient()
  await client.logIn(PROJECT_MANAGER)
})

/**
 * The page is large so that the records hold more than a screenful; total counts beyond the page
 * anyway.
 */
const todos = async (projectTaskStatusList: number[]) =>
  (
    await client.post<{ records: TodoTask[]; total: number }>('/projectTask/myTodoTask', {
      projectTaskStatusList,
      pageNo: 1,
      pageSize: 500,
    })
  ).data
const plan = async (projectId: string) => (await client.post<ProjectTask[]>('/projectTask/list', { projectId })).data

// Finishes all open tasks of a site's current step, then takes just those back, and watches the
// site's node follow both ways.
it('moves the site on as its tasks are finished, and back when a finish is taken back', async () => {
  const [first] = (await todos([1])).records
  const openBefore = (await todos([0, 1])).total
  const { projectId } = first!
  // The step with status 1 is the one under way, and the site must name the same node.
  const current = (await plan(projectId)).find(({ status }) => status === 1)!
  const siteNode = async () => (await client.get('/projectInfo/info', { id: projectId })).data.currentNodeType
  expect(await siteNode()).toBe(current.nodeType)

  // Tasks already finished are left out, so that the undo below reopens only what this test has
  // closed.
  const open = current.childrenList!.filter(({ status }) => status !== 2).map(({ id }) => id!)
  await client.post(
    '/projectTask/updateStatus',
    open.map((id) => ({ id, status: 2 })),
  )
  const next = (await plan(projectId)).find(({ status }) => status !== 2)!
  // Steps are numbered 10 apart, so this proves that the very next one has taken over.
  expect(next.sortNum).toBe(current.sortNum! + 10)
  expect(await siteNode()).toBe(next.nodeType)
  expect((await todos([0, 1])).total).toBeLessThan(openBefore)
  // What was finished just now must head the list of finished tasks.
  expect(open).toContain((await todos([2])).records[0]!.id)

  await client.post('/projectTask/cancelFinish', { taskIdList: open, projectId })
  expect(await siteNode()).toBe(current.nodeType)
})

// Three places tell a delay, and they must agree for every late site.
it('tells the same delay in the list of sites, the report and the to-dos', async () => {
  // Replaces the project manager's login from the setup.
  await client.logIn(MANAGER)
  const delays = { constructionStatus: 0, extensionStatus: [1, 2], tableType: 'myManage', pageNo: 1, pageSize: 99 }
  const { records: late } = (await client.post('/projectInfo/page', delays)).data
  const { doingDelaylist, finishDelaylist } = (await client.post('/project/workStat/constructionStatusList')).data
  const told = new Map([...doingDelaylist, ...finishDelaylist].map(({ projectId, duration }) => [projectId, duration]))
  expect(late).not.toEqual([])
  // Equal sizes, together with the lookup of each site below, show that both sources hold the same
  // sites.
  expect(late.length).toBe(told.size)
  for (const { id, extensionDuration } of late) {
    // Gathers the unfinished tasks of all steps; the longest delay among them must be the site's
    // own.
    const open = (await plan(id)).flatMap(({ childrenList = [] }) => childrenList).filter(({ status }) => status !== 2)
    expect(told.get(id)).toBe(extensionDuration)
    // Where all is done, the site is late alone.
    if (open.length) expect(Math.max(...open.map(({ delayDuration = 0 }) => delayDuration))).toBe(extensionDuration)
  }
})
