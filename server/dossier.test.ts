// @vitest-environment node
import { expect, it } from 'vitest'
import { MANAGER, SITE, TestClient } from './testClient.ts'

it.each([
  ['tip', 'page', { content: '请走货梯', isCustomerView: true, attachments: [] }],
  ['file', 'page', { remark: '押金收据', fileType: 'CustomerFile', attachments: [] }],
  ['draw', 'list', { remark: '初尺图', type: 'chuchi', imageAttachmentList: [] }],
])('files, changes and deletes a customer’s %s', async (kind, list, fields) => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const { customerId } = (await client.get('/projectInfo/info', { id: SITE })).data
  const path = `/customer/${kind}`
  // A "page" answers with records inside an object, a "list" with the bare array. The large page
  // size keeps the count from being cut off at one page.
  const all = async () => {
    const { data } = await client.get(`${path}/${list}`, { customerId, pageSize: '500' })
    return (data.records ?? data) as { id: string; remark?: string }[]
  }
  const before = (await all()).length

  await client.post(`${path}/save`, { ...fields, id: '', customerId })
  // Relies on the newest entry coming first.
  const [filed] = await all()
  expect(filed).toMatchObject(fields)
  await client.post(`${path}/update`, { ...filed, remark: '已更正' })
  expect((await client.get(`${path}/info`, { id: filed!.id })).data).toMatchObject({ remark: '已更正', customerId })

  // Drawings are deleted by GET, the other two kinds by POST.
  if (kind === 'draw') await client.get(`${path}/delete`, { id: filed!.id })
  else await client.post(`${path}/delete`, { id: filed!.id })
  // Compared with the count from the start, as the customer may have had entries already.
  expect(await all()).toHaveLength(before)
})
