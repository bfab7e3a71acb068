// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { MANAGER, TestClient, UNPLANNED_SITE } from './testClient.ts'

let client: TestClient
beforeEach(async () => {
  client = new TestClient()
  await client.logIn(MANAGER)
})

/**
 * Returns the records together with the total, since the tests need both a site to work on and the
 * number in that state.
 */
const sites = async (constructionStatus: number) =>
  (await client.post('/projectInfo/page', { tableType: 'myManage', constructionStatus })).data
const detail = async (id: string) => (await client.get('/projectInfo/info', { id })).data

it('moves a site through its states, and the lists follow', async () => {
  const { records, total } = await sites(1)
  // Starting needs a plan, so a site with a construction template is picked.
  const { id: projectId } = records.find((site: { constructionTemplateId: string }) => site.constructionTemplateId)
  expect((await client.get('/projectInfo/start', { projectId })).status).toBe(true)
  // The second start is refused because the first has already moved the site from state 1 to 0.
  expect((await client.get('/projectInfo/start', { projectId })).status).toBe(false)
  expect((await sites(1)).total).toBe(total - 1)
  expect((await detail(projectId)).constructionStatus).toBe(0)

  const finished = (await sites(2)).records[0]
  await client.post('/projectInfo/cancelFinish', { id: finished.id })
  // Taking back the finish also has to clear its date, or the site would be under way and finished
  // at once.
  expect(await detail(finished.id)).toMatchObject({ constructionStatus: 0, finishDt: null })
})

it('does not start a site without a plan', async () => {
  expect((await client.get('/projectInfo/start', { projectId: UNPLANNED_SITE })).code).toBe(1200001)
})

it('completes a site only once its nodes are done', async () => {
  const [{ id: projectId, customerId }] = (await sites(0)).records
  const mayComplete = async () => (await client.get('/project/completed/canCompleted', { projectId })).status
  expect(await mayComplete()).toBe(false)
  const nodes = (
    await client.post<{ id: string; childrenList: { id: string }[] }[]>('/projectTask/list', { projectId })
  ).data
  // All tasks go into a single request, so the service has to judge them together and not one
  // after another.
  const finish = (tasks: { id: string }[]) =>
    client.post(
      '/projectTask/updateStatus',
      tasks.map(({ id }) => ({ id, status: 2 })),
    )
  // The nodes alone can't be finished while tasks below them are open, and the refusal leaves the
  // site not ready to complete.
  expect((await finish(nodes)).message).toMatch(/还有未完工的任务：/)
  expect(await mayComplete()).toBe(false)
  // Each node stands before its own children in the batch. It must still pass, because the
  // children are finished in the same request.
  await finish(nodes.flatMap((node) => [node, ...node.childrenList]))
  expect(await mayComplete()).toBe(true)
  const processStartInfo = await client.startInfo('COMPLETED:1', customerId)
  await client.post('/projectInfo/completed', { projectId, processStartInfo })
  // Once completion has been applied for, it can't be applied for again.
  expect(await mayComplete()).toBe(false)
})

it('locks some actions of a closed project', async () => {
  const [{ id }] = (await sites(0)).records
  // Asked anew after each change, since closing and reopening the project must both take effect at
  // once.
  const allowed = async () =>
    (await client.post('/projectInfo/checkOperationPermission', { projectId: id, switchType: 'x' })).data.allowed
  await client.post('/projectInfo/completeProject', { id })
  expect(await allowed()).toBe(false)
  await client.post('/projectInfo/cancelCompleteProject', { id })
  expect(await allowed()).toBe(true)
})
