// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import type { ProjectTask, TodoTask } from '../src/api/plan.ts'
import { PROJECT_MANAGER, TestClient } from './testClient.ts'

let client: TestClient
beforeEach(async () => {
  client = new TestClient()
  await client.logIn(PROJECT_MANAGER)
})

const todos = async (projectTaskStatusList: number[]) =>
  (
    await client.post<{ records: TodoTask[]; total: number }>('/projectTask/myTodoTask', {
      projectTaskStatusList,
      pageNo: 1,
      pageSize: 500,
    })
  ).data
const plan = async (projectId: string) => (await client.post<ProjectTask[]>('/projectTask/list', { projectId })).data

it('moves the site on as its tasks are finished, and back when a finish is taken back', async () => {
  const [first] = (await todos([1])).records
  const openBefore = (await todos([0, 1])).total
  const { projectId } = first!
  const current = (await plan(projectId)).find(({ status }) => status === 1)!
  const siteNode = async () => (await client.get('/projectInfo/info', { id: projectId })).data.currentNodeType
  expect(await siteNode()).toBe(current.nodeType)

  const open = current.childrenList!.filter(({ status }) => status !== 2).map(({ id }) => id!)
  await client.post(
    '/projectTask/updateStatus',
    open.map((id) => ({ id, status: 2 })),
  )
  const next = (await plan(projectId)).find(({ status }) => status !== 2)!
  expect(next.sortNum).toBe(current.sortNum! + 10)
  expect(await siteNode()).toBe(next.nodeType)
  expect((await todos([0, 1])).total).toBeLessThan(openBefore)
  expect(open).toContain((await todos([2])).records[0]!.id)

  await client.post('/projectTask/cancelFinish', { taskIdList: open, projectId })
  expect(await siteNode()).toBe(current.nodeType)
})
