// @vitest-environment node
import { expect, it } from 'vitest'
import { MANAGER, TestClient } from './testClient.ts'

it('moves everything that counts a door when somebody notes what was seen there', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const estate = async () => {
    const query = { pageNo: 1, pageSize: 99, tableType: 'myManage', page: 'manage' }
    return (await client.post('/re/statistics/page', query)).data.records[0]
  }
  const { businessId: estateId, noDecorateCount, customerCount, totalHouseholds } = await estate()
  const [building] = (await client.get(`/re/statistics/buildings/${estateId}`, { showAll: 'true' })).data
  const floors = async (searchType: string) =>
    (await client.get(`/re/customer/list/${building.businessId}`, { searchType })).data
  const [floor] = (await floors('none')).slice(-1)
  const door = floor.customerList[0]

  const owner = { id: door.id, name: '陈立军', tel: '13812345678', whetherFiling: '1', whetherSyncTrovo: 0 }
  const update = { ...owner, detailSaveCmd: { decorateStatus: 'no_decorate' } }
  expect((await client.post('/re/customer/update', update)).status).toBe(true)
  expect(await estate()).toMatchObject({ noDecorateCount: noDecorateCount + 1, customerCount: customerCount + 1 })
  const seen = (await client.get('/re/customer/info', { id: door.id })).data
  expect(seen).toMatchObject({ tel: '138****5678', existDetail: true, decorateStatus: 'no_decorate' })
  expect((await client.get('/customer/info', { id: seen.ccustomerId })).data).toMatchObject({ name: '陈立军' })

  await client.post('/re/customer/deleteRoomNumber', { id: door.id })
  expect((await estate()).totalHouseholds).toBe(totalHouseholds - 1)
})
