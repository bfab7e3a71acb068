// @vitest-environment node
import { expect, it } from 'vitest'
import type { SalesmanRankRow, ScannedBuilding } from '../src/api/canvassing.ts'
import { MANAGER, TestClient } from './testClient.ts'

it('moves everything that counts a door when somebody notes what was seen there', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  // Reads the first estate of the statistics afresh on each call, so the figures before and after
  // a change can be compared.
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

  // Filing the owner also creates a customer, which is why customerCount rises along with
  // noDecorateCount and the door then has a ccustomerId to look up.
  const owner = { id: door.id, name: '陈立军', tel: '13812345678', whetherFiling: '1', whetherSyncTrovo: 0 }
  const update = { ...owner, detailSaveCmd: { decorateStatus: 'no_decorate' } }
  expect((await client.post('/re/customer/update', update)).status).toBe(true)
  expect(await estate()).toMatchObject({ noDecorateCount: noDecorateCount + 1, customerCount: customerCount + 1 })
  const seen = (await client.get('/re/customer/info', { id: door.id })).data
  // The door shows the number masked: the first three and last four digits stay, the middle four
  // become asterisks.
  expect(seen).toMatchObject({ tel: '138****5678', existDetail: true, decorateStatus: 'no_decorate' })
  expect((await client.get('/customer/info', { id: seen.ccustomerId })).data).toMatchObject({ name: '陈立军' })

  // Removing the door takes it out of the estate's total, compared with the figure read before the
  // visit.
  await client.post('/re/customer/deleteRoomNumber', { id: door.id })
  expect((await estate()).totalHouseholds).toBe(totalHouseholds - 1)
})

/** An estate with buildings of two floors, two doors each. */
async function newEstate(numbers = ['3幢']) {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const { id: principalId } = (await client.get('/user/getCurrentUser')).data
  const size = { floor: 2, householdsPerFloor: 2, operatorIdList: [principalId] }
  const buildingList = numbers.map((number) => ({ ...size, number }))
  const estate = { name: '云栖里', address: '湖墅南路186号', region: '330105002000', principalId }
  const { data: id } = await client.post('/re/realEstate/save', { ...estate, buildingList })
  const buildings = async () => (await client.get('/re/realEstate/info', { id })).data.buildingList
  const [building] = await buildings()
  const doors = async () => {
    const floors = (await client.get(`/re/customer/list/${building.id}`)).data
    return floors.flatMap(({ customerList }: { customerList: { id: string; houseNo: string }[] }) => customerList)
  }
  const numbersOf = async () => (await doors()).map(({ houseNo }: { houseNo: string }) => houseNo)
  // Spreads the building as it was when the estate was made, not as last saved. After save({
  // number: '5幢' }), save({ floor: 3 }) therefore sends the number 3幢 again along with the new
  // height.
  const save = (changes: object) => client.post('/re/building/update', { ...building, ...changes })
  return { client, estate: { ...estate, id }, building, buildings, doors, numbersOf, save }
}

it('keeps the doors of a building as they are, but for floors and places that come or go', async () => {
  // The building starts with 101, 102, 201 and 202. The steps below delete 101, rename 102 to 102A
  // and add 109 and 209 by hand.
  const { client, building, doors, numbersOf, save } = await newEstate()
  const [first, second] = await doors()
  await client.post('/re/customer/deleteRoomNumber', { id: first.id })
  await client.post('/re/customer/update', { id: second.id, name: '沈一诺', houseNo: '102A', whetherFiling: '0' })
  for (const [floorNumber, houseNo] of [
    ['1F', '109'],
    ['2F', '209'],
  ]) {
    await client.post('/re/customer/saveRoomNumber', { buildingId: building.id, floorNumber, houseNo })
  }
  const kept = await doors()
  await save({ number: '5幢' })
  // A new number for the building must change nothing about its doors but buildingNumber.
  expect(await doors()).toEqual(kept.map((door: object) => ({ ...door, buildingNumber: '5幢' })))
  await save({ floor: 3 })
  // The third floor brings 301 and 302, while the deleted 101 does not come back, because its
  // place was there before the change.
  expect(await numbersOf()).toEqual(['102A', '109', '201', '202', '209', '301', '302'])
  const [owner] = (await doors()).slice(-1)
  const filed = { name: '顾晓晨', tel: '13812345678', houseNo: '302A', whetherFiling: '1' }
  await client.post('/re/customer/update', { id: owner.id, ...filed })
  // Shrinks to one floor with one place. 102A goes, since its owner was never filed, and 209 goes
  // with its floor; 109 was added by hand to the floor that remains, and 302A has a filed
  // customer.
  await save({ floor: 1, householdsPerFloor: 1 })
  expect(await numbersOf(), 'customers stay').toEqual(['109', '302A'])
  // This save has two places per floor again. 102 returns as a new door, and 302A still fills the
  // second place of its floor, so no 302 is added beside it. 101 stays deleted, as the first place
  // of the first floor was never taken away.
  await save({ floor: 3 })
  expect(await numbersOf(), 'in their places').toEqual(['102', '109', '201', '202', '301', '302A'])
})

it('gives no number to two buildings of an estate', async () => {
  const { client, estate, building, buildings, save } = await newEstate(['3幢', '4幢'])
  const taken = { status: false, message: '楼盘已有4楼号，不能新增重复的楼号' }
  // Written without 幢, the 4 still has to clash with the existing 4幢.
  const another = { ...building, number: '4' }
  expect(await save({ number: '4' })).toMatchObject(taken)
  // One taken number refuses the whole batch: the free 5幢 must not be stored either, as the last
  // check of the buildings shows.
  expect(await client.post('/re/building/save', [{ ...another, number: '5幢' }, another])).toMatchObject(taken)
  // Here the two clash with each other inside a new estate, with no stored building involved.
  const twins = { ...estate, name: '云栖外', buildingList: [another, another] }
  expect(await client.post('/re/realEstate/save', twins)).toMatchObject(taken)
  expect((await buildings()).map(({ number }: { number: string }) => number)).toEqual(['3幢', '4幢'])
})

it('refuses the owner of a door at which a colleague has filed another one meanwhile', async () => {
  const { client, doors } = await newEstate()
  const [{ id }] = await doors()
  const visit = { detailSaveCmd: { decorateStatus: 'no_decorate' } }
  // Each call notes a visit at the same door. The phone number decides who the owner is: another
  // number is refused once someone is filed, while the same number under another name is accepted
  // and renames the owner.
  const meet = (name: string, tel: string, whetherFiling = '1') =>
    client.post('/re/customer/update', { id, name, tel, whetherFiling, ...visit })
  expect(await meet('顾晓晨', '13812345678')).toMatchObject({ status: true })
  expect(await meet('沈一诺', '13912345678')).toMatchObject({ status: false })
  expect(await meet('顾先生', '13812345678'), 'the same one').toMatchObject({ status: true })
  expect((await doors())[0]).toMatchObject({ name: '顾先生' })
})

it('knows the owner of a door by the number that their file has now', async () => {
  const { client, doors } = await newEstate()
  const [{ id }] = await doors()
  await client.post('/re/customer/update', { id, name: '顾晓晨', tel: '13812345678', whetherFiling: '1' })
  const { ccustomerId } = (await client.get('/re/customer/info', { id })).data
  const { data: file } = await client.get('/customer/info', { id: ccustomerId })
  // Changes the number only in the customer's file, not at the door, so the decrypted number must
  // be looked up there.
  await client.post('/customer/update', { ...file, tel: '13912340000', tagIds: [] })
  expect((await client.post('/decrypt/tel', { realestateCustomerId: id })).data).toBe('13912340000')
})

it('counts a door for whoever walks it now, in an estate as it is called now, with all that was ever seen there', async () => {
  const { client, estate, doors, save } = await newEstate()
  const [{ id: reCustomerId }] = await doors()
  const note = (record: object) => client.post('/re/customerDetail/save', { reCustomerId, ...record })
  // Two notes at one door: the first names a decorator, the second says there is none. The later
  // one must not erase the earlier from the decorators' ranking.
  await note({ decorateStatus: 'decorated', decorateType: 'other_company', decorator: '云上装饰' })
  await note({ decorateStatus: 'none' })
  // An estate from the second page supplies another principal, to whom the building is handed over
  // below.
  const { data: other } = await client.post('/re/statistics/page', { tableType: 'myManage', pageNo: 2 })
  const { principal, principalId } = (await client.get('/re/realEstate/info', { id: other.records[0].businessId })).data
  await save({ operatorIdList: [principalId], number: '5幢' })
  await client.post('/re/realEstate/update', { ...estate, name: '云栖府' })

  const ranking = async (path: string) =>
    (await client.get(`/re/realEstate/dashboard/${path}`, { pageSize: '99' })).data.records
  // Two floors of two doors make 4 households; both notes were taken at one door, so only 1 counts
  // as scanned.
  const walked = { realEstateName: '云栖府', buildingNumber: '5幢', totalHouseholds: 4, scannedCount: 1 }
  const walks = (await ranking('operatorTopPage')).flatMap(({ operatorName, detailList }: SalesmanRankRow) =>
    detailList!.map((building) => ({ operatorName, ...building })),
  )
  // The prefix fits both the old name 云栖里 and the new 云栖府, so a row left under the old name or the
  // former operator would make the comparison fail.
  const own = walks.filter(({ realEstateName }: ScannedBuilding) => realEstateName?.startsWith('云栖'))
  expect(own).toEqual([{ operatorName: principal, ...walked }])
  // The door counts once for the decorator, although its latest state is 'none'.
  expect(await ranking('tenantTopPage')).toContainEqual(
    expect.objectContaining({
      decorator: '云上装饰',
      detailList: [{ realEstateName: '云栖府', totalHouseholds: 1 }],
    }),
  )
  const { data } = await client.get('/re/customer/info', { id: reCustomerId })
  expect(data.detailList[0]).toMatchObject({ reCustomerFullHouseNo: '云栖府5幢101室' })
})

it('files an owner with the place of the estate, however the building’s number is written', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const { id: principalId } = (await client.get('/user/getCurrentUser')).data
  const place = { address: '湖墅南路186号', region: '330105002000' }
  // One number comes without its suffix and one with it: the first must be filed as 3幢, the second
  // stay A幢 without a second suffix.
  const buildingList = ['3', 'A幢'].map((number) => ({
    number,
    floor: '1',
    householdsPerFloor: '1',
    operatorIdList: [],
  }))
  // Saves an estate, files an owner at the only door of each building and returns the customer
  // files. Promise.all keeps them in the order of the buildings.
  const ownersIn = async (estate: object) => {
    const form = { ...place, principalId, buildingList, ...estate }
    const { data: realEstateId } = await client.post('/re/realEstate/save', form)
    const { data: buildings } = await client.get(`/re/statistics/buildings/${realEstateId}`, { showAll: 'true' })
    const files = buildings.map(async ({ businessId }: { businessId: string }) => {
      const [{ customerList }] = (await client.get(`/re/customer/list/${businessId}`)).data
      const { id } = customerList[0]
      await client.post('/re/customer/update', { id, name: '顾晓晨', tel: '13812345678', whetherFiling: '1' })
      const { ccustomerId } = (await client.get('/re/customer/info', { id })).data
      return (await client.get('/customer/info', { id: ccustomerId })).data
    })
    return Promise.all(files)
  }
  const house = {
    ...place,
    regionName: '中国.浙江省.杭州市.拱墅区.湖墅街道',
    addressLng: '120.15',
    addressLat: '30.28',
  }
  // The coordinates go in as numbers and are expected in the customer's file as strings.
  expect(await ownersIn({ name: '云栖里', lng: 120.15, lat: 30.28 })).toMatchObject([
    { ...house, houseProjectName: '云栖里', houseNum: '3幢101室' },
    { ...house, houseNum: 'A幢101室' },
  ])
  const [{ addressLng, addressLat }] = await ownersIn({ name: '未上图的小区', lng: null, lat: null })
  // Without coordinates of its own, the estate's owners are placed by its region; one decimal
  // place allows less than 0.05 degrees of difference.
  expect([Number(addressLng), Number(addressLat)], 'amid the region').toEqual([
    expect.closeTo(120.15, 1),
    expect.closeTo(30.28, 1),
  ])
})
