// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { BUSY_SITE, MANAGER, SITE, TestClient, UNPLANNED_SITE } from './testClient.ts'

/**
 * Replaced before each test along with its service, so that what one test binds or deletes does
 * not reach the next.
 */
let client: TestClient
beforeEach(async () => {
  client = new TestClient()
  await client.logIn(MANAGER)
})

const camerasOf = async (businessId: string) => (await client.get('/device/camera/list', { businessId })).data
/**
 * The site's own record repeats the state of its cameras, and the pair lets one assertion check
 * both fields.
 */
const bindingOf = async (id: string) => {
  const { deviceBindStatus, cameraOnlineStatus } = (await client.get('/projectInfo/info', { id })).data
  return [deviceBindStatus, cameraOnlineStatus]
}

it('binds a camera of the right brand to one site, until it is unbound', async () => {
  const form = { deviceNo: 'YT778899', businessId: UNPLANNED_SITE, businessType: 'project_relation' }
  // The number is the one that binds below; only the platform differs, so the refusal is due to
  // that alone.
  const wrong = await client.post('/device/camera/bind', { ...form, devicePlatform: 'platform_mokan' })
  expect(wrong).toMatchObject({ status: false, message: expect.stringContaining('不存在') })

  const right = { ...form, devicePlatform: 'platform_yingtu' }
  expect((await client.post('/device/camera/bind', right)).status).toBe(true)
  const [camera] = await camerasOf(UNPLANNED_SITE)
  expect(camera).toMatchObject({ deviceNo: 'YT778899', onlineStatus: 'online' })
  expect(await bindingOf(UNPLANNED_SITE)).toEqual(['BING', 'online'])

  const { deviceNo, devicePlatform } = right
  const bindings = await client.get('/device/camera/listRelationByDeviceNo', { deviceNo, devicePlatform })
  expect(bindings.data).toMatchObject([{ projectId: UNPLANNED_SITE }])
  // While the first binding stands, the same camera is refused for a second site.
  expect((await client.post('/device/camera/bind', { ...right, businessId: SITE })).status).toBe(false)

  // Unbinding takes the camera's `id` from the list, not the `deviceNo` with which it was bound.
  await client.post('/device/camera/unbind', { businessId: UNPLANNED_SITE, deviceId: camera.id })
  expect(await camerasOf(UNPLANNED_SITE)).toEqual([])
  expect(await bindingOf(UNPLANNED_SITE)).toEqual(['UN_BING', ''])
})

it('knows whether a camera was reported to be off', async () => {
  // Reads the list anew at each call, because the report status changes with the reports while the
  // camera stays offline.
  const offlineOf = async () =>
    (await camerasOf(BUSY_SITE)).find(({ onlineStatus }: { onlineStatus: string }) => onlineStatus === 'offline')
  const { relationId, offlineReportStatus } = await offlineOf()
  expect(offlineReportStatus).toBe('已报备')

  const reports = async () =>
    (await client.post('/device/offlineReport/page', { relationId, pageNo: 1, pageSize: 100 })).data
  // Clears every report on the first page of 100, so the camera counts as unreported and the
  // report created below is the only one left.
  for (const { id } of (await reports()).records) await client.post('/device/offlineReport/delete', { id })
  expect((await offlineOf()).offlineReportStatus).toBe('')

  // The report starts two hours ago and lasts one (7,200,000 ms back, then 3,600,000 ms on), so it
  // ended an hour ago while the camera is still off: it has run out.
  const offlineStartTime = Date.now() - 7_200_000
  const report = { relationId, offlineStartTime, offlineEndTime: offlineStartTime + 3_600_000, remark: '停电' }
  await client.post('/device/offlineReport/create', report)
  expect((await offlineOf()).offlineReportStatus).toBe('报备超时')

  const [{ id }] = (await reports()).records
  // With its end moved to an hour from now, the same report covers the present again.
  await client.post('/device/offlineReport/update', { ...report, id, offlineEndTime: Date.now() + 3_600_000 })
  expect((await offlineOf()).offlineReportStatus).toBe('已报备')
})

it('tells of a problem who has followed it up first', async () => {
  const list = async (status: number) =>
    (await client.post('/device/business/problem/page', { projectId: SITE, status, pageNo: 1, pageSize: 99 })).data
  const [{ id }] = (await list(0)).records
  const followUp = (followupType: string) => client.post('/device/business/problem/followup', { id, followupType })
  // Only the first follow-up is accepted; a second one with another type is refused.
  expect((await followUp('问题已跟进')).status).toBe(true)
  expect((await followUp('纠正，无需处理')).status).toBe(false)
  const { data: user } = await client.get('/user/getCurrentUser')
  // The general update is a second way in: it may move the problem to status 1, but the type sent
  // along must not replace the one from the first follow-up.
  await client.post('/device/business/problem/update', { id, status: 1, followupType: '罚单', followupId: user.id })
  const told = (await list(1)).records.find((problem: { id: string }) => problem.id === id)
  expect(told.followupType).toBe('问题已跟进')
})
