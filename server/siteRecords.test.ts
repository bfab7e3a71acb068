// @vitest-environment node
import { expect, it } from 'vitest'
import type { AcceptanceRecord } from '../src/api/siteRecord.ts'
import { BUSY_SITE as SITE, MANAGER, TestClient } from './testClient.ts'

it('asks the owner to sign again when what he signed has changed', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const { data: sites } = await client.post('/projectInfo/page', { tableType: 'myManage', pageSize: 50 })
  // One site may hold too few signed acceptances, so the pages of all the manager's sites are read
  // at once and joined.
  const pages = await Promise.all(
    sites.records.map(({ id }: { id: string }) => client.post('/check/page', { projectId: id, pageSize: 50 })),
  )
  const signed = pages.flatMap(({ data }) => data.records).filter((record) => record.signaturePicture)
  // Saves a record with its approval, then reads the detail again to see whether the signature
  // survived. The customer is looked up for each record, as the signed ones may lie on different
  // sites.
  const save = async (record: AcceptanceRecord, changes: Partial<AcceptanceRecord> = {}) => {
    const { customerId } = (await client.get('/projectInfo/info', { id: record.projectId })).data
    const processStartInfo = await client.startInfo('PROJECT_CHECK:1', customerId)
    expect(await client.post('/check/update', { ...record, ...changes, processStartInfo })).toMatchObject({
      status: true,
    })
    return (await client.get('/check/detail', { id: record.id })).data.signaturePicture
  }

  // Two separate records are used, so the first save cannot affect the second check.
  const [kept, failed] = signed
  // How the items are displayed, and `visible`, are no part of what was signed: the signature
  // stays.
  const unfolded = kept.checkItems.map((item: object) => ({ ...item, show: true }))
  expect(await save(kept, { visible: 0, checkItems: unfolded })).toEqual(kept.signaturePicture)
  const [point, ...others] = failed.checkItems
  // A changed result on a single point is enough to drop the signature.
  expect(await save(failed, { checkItems: [{ ...point, result: 0 }, ...others] })).toBeUndefined()
})

it.each([
  ['a draft of a submitted acceptance', '/check', { status: 0 }, '已提交的单据不能再存为草稿'],
  ['a draft of a submitted broadcast', '/broadcast', { status: 0 }, '已提交的单据不能再存为草稿'],
  ['the acceptance of another node of it', '/check', { taskId: '1001300801' }, '已提交的验收不能更换节点'],
])('does not make %s', async (_, kind, changes, message) => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const read = async () => (await client.post(`${kind}/page`, { projectId: SITE, pageSize: 50 })).data.records
  const record = (await read()).findLast(({ auditStatus }: AcceptanceRecord) => auditStatus === 'auto_pass')
  // The update names tasks by `taskId`, while the list gives them as `id`. Acceptances have no
  // such items, and the undefined field vanishes from the JSON.
  const broadcastItems = record.broadcastItems?.map(({ id }: { id: string }) => ({ taskId: id, complete: true }))
  expect(await client.post(`${kind}/update`, { ...record, broadcastItems, ...changes })).toMatchObject({ message })
  // A refusal must leave the stored record exactly as it was read before.
  expect(await read()).toContainEqual(record)
})
