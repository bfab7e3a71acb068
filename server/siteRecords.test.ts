// @vitest-environment node
import { expect, it } from 'vitest'
import type { AcceptanceRecord } from '../src/api/siteRecord.ts'
import { MANAGER, TestClient } from './testClient.ts'

it('asks the owner to sign again when what he signed has changed', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const { data: sites } = await client.post('/projectInfo/page', { tableType: 'myManage', pageSize: 50 })
  const pages = await Promise.all(
    sites.records.map(({ id }: { id: string }) => client.post('/check/page', { projectId: id, pageSize: 50 })),
  )
  const signed = pages.flatMap(({ data }) => data.records).filter((record) => record.signaturePicture)
  const save = async (record: AcceptanceRecord, changes: Partial<AcceptanceRecord> = {}) => {
    const { customerId } = (await client.get('/projectInfo/info', { id: record.projectId })).data
    const processStartInfo = await client.startInfo('PROJECT_CHECK:1', customerId)
    expect(await client.post('/check/update', { ...record, ...changes, processStartInfo })).toMatchObject({
      status: true,
    })
    return (await client.get('/check/detail', { id: record.id })).data.signaturePicture
  }

  const [kept, failed, draft] = signed
  const unfolded = kept.checkItems.map((item: object) => ({ ...item, show: true }))
  expect(await save(kept, { visible: 0, checkItems: unfolded })).toEqual(kept.signaturePicture)
  const [point, ...others] = failed.checkItems
  expect(await save(failed, { checkItems: [{ ...point, result: 0 }, ...others] })).toBeUndefined()
  expect(await save(draft, { status: 0 })).toBeUndefined()
})
