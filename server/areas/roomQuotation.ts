import type { HouseSettings, SchemeOtherItem, SchemeSetup, SchemeSpace } from '../../src/api/scheme.ts'
import { customers } from '../data/customers.ts'
import { pricedSpace, priced, roomSchemes, type StoredSpace } from '../data/quotationSchemes.ts'
import { fitViews, houseTemplates, newSpaces, roomTemplates } from '../data/roomTemplates.ts'
import type { Database } from '../database.ts'
import { schemeToEdit } from '../documents/quotationSchemes.ts'
import { Refusal, type Service } from '../service.ts'

/** A room of some quotation; `mayChange` refuses those whose quotation has been submitted. */
export function findSpace(db: Database, isMeant: (space: StoredSpace) => boolean, mayChange = true) {
  const scheme = roomSchemes(db).find(({ spaces }) => spaces.some(isMeant))
  const space = scheme?.spaces.find(isMeant)
  if (!scheme || !space) throw new Refusal('空间不存在或已删除')
  if (mayChange) schemeToEdit(db, scheme.id)
  return { scheme, space }
}

/** How many rooms of each type the customer's home has. */
function roomsOf(db: Database, customerId?: string): Record<string, number> {
  const { houseTypeDescription = '' } = customers(db).find(({ id }) => id === customerId) ?? {}
  const counts = houseTypeDescription.split(',').map((entry) => entry.split('-'))
  return Object.fromEntries(counts.filter(([type]) => type).map(([type, count]) => [type, Number(count)]))
}

function setUp(db: Database, { quotationHouseId, spaceList }: SchemeSetup) {
  const spaces = newSpaces(db, quotationHouseId, spaceList)
  if (!spaces.length) throw new Refusal('请选择户型模板或空间')
  const schemeHouseName = houseTemplates.find(({ id }) => id === quotationHouseId)?.name ?? '自定义户型'
  return { quotationHouseId, schemeHouseName, spaces }
}

function templateArea(rest: Service) {
  rest.get('/quotation/house/matchHouseByCustomerId', ({ input, db }) => {
    const matchHouseTypeMap = roomsOf(db, input.customerId)
    const house = houseTemplates.find(({ roomNum }) => roomNum === matchHouseTypeMap.bedroom)
    return { matchHouseTypeMap, quotationHouseId: house?.id }
  })
  rest.get('/quotation/house/list', () => houseTemplates)
  rest.get('/quotation/space/list', () => roomTemplates)
}

function schemeArea(rest: Service) {
  rest.post<SchemeSetup & { customerId: string }>('/quotation/scheme/init', ({ input, db }) => {
    const { customerId } = input
    if (!customers(db).some(({ id }) => id === customerId)) throw new Refusal('客户不存在')
    const scheme = { id: db.newId(), customerId, ...setUp(db, input), giftList: [], materialList: [], itemList: [] }
    roomSchemes(db).push(scheme)
    return { id: scheme.id }
  })
  rest.post<SchemeSetup & { schemeId: string }>('/quotation/scheme/updateHouseType', ({ input, db }) => {
    const scheme = schemeToEdit(db, input.schemeId)
    // What was chosen for the rooms goes with them.
    Object.assign(scheme, setUp(db, input), { materialList: [] })
    return { id: scheme.id }
  })
  rest.post<HouseSettings & { schemeId: string }>('/quotation/scheme/update', ({ input, db }) => {
    const { schemeId, ...settings } = input
    Object.assign(schemeToEdit(db, schemeId), settings)
  })
}

function spaceArea(rest: Service) {
  rest.get('/quotation/scheme/space/list', ({ input, db }) => {
    const scheme = roomSchemes(db).find(({ id }) => id === input.schemeId)
    return scheme ? priced(scheme).spaceList : []
  })
  rest.get('/quotation/scheme/space/info', ({ input, db }) => {
    const { scheme, space } = findSpace(db, ({ id }) => id === input.id, false)
    return pricedSpace(scheme.id, space)
  })
  rest.post<{ id: string; spaceAreaNum: number }>('/quotation/scheme/space/updateArea', ({ input, db }) => {
    findSpace(db, ({ id }) => id === input.id).space.area = input.spaceAreaNum
  })
  rest.post<SchemeSpace & { needUpdateSpaceView?: boolean }>('/quotation/scheme/space/update', ({ input, db }) => {
    const { needUpdateSpaceView, ...said } = input
    const { space } = findSpace(db, ({ id }) => id === input.id)
    Object.assign(space, said)
    if (needUpdateSpaceView) fitViews(db, space)
  })
}

/** What is paid for besides the works. */
function itemArea(rest: Service) {
  const find = (db: Database, itemId: string) => {
    const scheme = roomSchemes(db).find(({ itemList }) => itemList.some(({ id }) => id === itemId))
    if (!scheme) throw new Refusal('费用不存在或已删除')
    return schemeToEdit(db, scheme.id).itemList
  }
  rest.get('/quotation/scheme/item/list', ({ input, db }) =>
    roomSchemes(db)
      .find(({ id }) => id === input.schemeId)
      ?.itemList.filter(({ type }) => type === input.type),
  )
  rest.post<SchemeOtherItem>('/quotation/scheme/item/save', ({ input, db }) => {
    schemeToEdit(db, input.schemeId).itemList.push({ ...input, id: db.newId() })
  })
  rest.post<SchemeOtherItem>('/quotation/scheme/item/update', ({ input, db }) => {
    const items = find(db, input.id)
    Object.assign(
      items.find(({ id }) => id === input.id)!,
      input,
    )
  })
  rest.post<{ id: string }>('/quotation/scheme/item/delete', ({ input, db }) => {
    const items = find(db, input.id)
    items.splice(
      items.findIndex(({ id }) => id === input.id),
      1,
    )
  })
}

/** Quotations that are put together room by room. */
export function roomQuotationArea(rest: Service) {
  templateArea(rest)
  schemeArea(rest)
  spaceArea(rest)
  itemArea(rest)
}
