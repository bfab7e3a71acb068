/*
 * Routes for quotations that hold rooms, each room carrying its own surfaces and works. A
 * quotation is begun from a house set-up, after which rooms, surfaces and works are changed one at
 * a time by id. Requests about a room, surface or work go through findSpace, which searches the
 * schemes for the owner and returns live objects that the handlers write to directly. Readers pass
 * false for mayChange, so a submitted quotation can still be shown. Prices are worked out when
 * something is read.
 */
import type { HouseSettings, NewView, SchemeSetup, SchemeSpace } from '../../src/api/scheme.ts'
import { customers } from '../data/customers.ts'
import { priced, pricedSpace, pricedWork, roomSchemes, type StoredSpace } from '../data/quotationSchemes.ts'
import {
  addView,
  beginScheme,
  fitViews,
  houseFor,
  houseTemplates,
  roomsOf,
  roomTemplates,
  setUp,
} from '../data/roomTemplates.ts'
import type { Database } from '../database.ts'
import { schemeToEdit } from '../documents/quotationSchemes.ts'
import { Refusal, type Service } from '../service.ts'

/** A room of some quotation; `mayChange` refuses those whose quotation has been submitted. */
export function findSpace(db: Database, isMeant: (space: StoredSpace) => boolean, mayChange = true) {
  // The test is given by the caller, so a room can be found by its own id, by a view in it or by a
  // work in it.
  const scheme = roomSchemes(db).find(({ spaces }) => spaces.some(isMeant))
  const space = scheme?.spaces.find(isMeant)
  if (!scheme || !space) throw new Refusal('空间不存在或已删除')
  // Called for its refusal only, its result is dropped. It runs before anything is returned, so
  // callers may write to the room without a check of their own.
  if (mayChange) schemeToEdit(db, scheme.id)
  return { scheme, space }
}

function templateArea(rest: Service) {
  rest.get('/quotation/house/matchHouseByCustomerId', ({ input, db }) => {
    const customer = customers(db).find(({ id }) => id === input.customerId)
    return { matchHouseTypeMap: roomsOf(customer), quotationHouseId: houseFor(customer)?.id }
  })
  rest.get('/quotation/house/list', () => houseTemplates)
  rest.get('/quotation/space/list', () => roomTemplates)
}

function schemeArea(rest: Service) {
  rest.post<SchemeSetup & { customerId: string }>('/quotation/scheme/init', ({ input, db }) => {
    const { customerId } = input
    // Checked before beginScheme, so no quotation is started for an unknown customer.
    if (!customers(db).some(({ id }) => id === customerId)) throw new Refusal('客户不存在')
    return { id: beginScheme(db, customerId, input).id }
  })
  rest.post<SchemeSetup & { schemeId: string }>('/quotation/scheme/updateHouseType', ({ input, db }) => {
    const scheme = schemeToEdit(db, input.schemeId)
    // What was chosen for the rooms goes with them.
    Object.assign(scheme, setUp(db, input), { materialList: [] })
    return { id: scheme.id }
  })
  rest.post<HouseSettings & { schemeId: string }>('/quotation/scheme/update', ({ input, db }) => {
    // The id only tells which scheme is meant; it is split off so that it does not end up as a
    // field of the stored scheme.
    const { schemeId, ...settings } = input
    Object.assign(schemeToEdit(db, schemeId), settings)
  })
}

function spaceArea(rest: Service) {
  rest.get('/quotation/scheme/space/list', ({ input, db }) => {
    // An unknown scheme gives an empty list here, whereas asking for a single unknown room is
    // refused.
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
    // The flag is an instruction for this request and not a property of the room, so it is kept
    // out of what gets stored.
    const { needUpdateSpaceView, ...said } = input
    const { space } = findSpace(db, ({ id }) => id === input.id)
    // Fields that were not sent keep their stored values. This has to come before fitViews, which
    // is handed the room with its new values.
    Object.assign(space, said)
    if (needUpdateSpaceView) fitViews(db, space)
  })
}

/** Rooms whose surfaces are quoted one by one. */
function viewArea(rest: Service) {
  rest.post<NewView>('/quotation/scheme/spaceview/save', ({ input, db }) => {
    const { space } = findSpace(db, ({ id }) => id === input.spaceId)
    // Measures may come as text: '3.5' becomes 3.5. Missing, empty, zero and non-numeric input all
    // become undefined, so NaN is not stored.
    const [length, width, height, areaNum] = [input.length, input.width, input.height, input.areaNum].map(
      (measure) => Number(measure) || undefined,
    )
    const { viewName, type } = input
    addView(db, space, { viewName, type, viewType: 'customize', length, width, height, areaNum })
  })
  rest.post<{ id: string }>('/quotation/scheme/spaceview/delete', ({ input, db }) => {
    // The request names only the surface, so the room is found through its views.
    const { space } = findSpace(db, ({ views }) => views.some(({ id }) => id === input.id))
    space.views = space.views.filter(({ id }) => id !== input.id)
    // Works that belong to the surface go with it, otherwise their viewId would point to a view
    // that no longer exists. Other works of the room stay.
    space.works = space.works.filter(({ viewId }) => viewId !== input.id)
  })
}

function workArea(rest: Service) {
  const find = (db: Database, workId?: string, mayChange = true) => {
    const found = findSpace(db, ({ works }) => works.some(({ id }) => id === workId), mayChange)
    // The assertion holds because findSpace has just matched this room by the same work id, and
    // has thrown if there was none.
    return { ...found, work: found.space.works.find(({ id }) => id === workId)! }
  }
  rest.get('/quotation/scheme/work/info', ({ input, db }) => {
    const { space, work } = find(db, input.id, false)
    return pricedWork(work, space)
  })
  rest.post<{ id: string; qty: number | string }>('/quotation/scheme/work/update', ({ input, db }) => {
    const qty = Number(input.qty)
    // Refused before the work is looked up, so the stored quantity stays as it was. Text such as
    // '12.5' passes and is stored as the number 12.5.
    if (Number.isNaN(qty)) throw new Refusal('用量必须为数字')
    find(db, input.id).work.qty = qty
  })
  rest.post<{ id: string }>('/quotation/scheme/work/deleteById', ({ input, db }) => {
    const { space, work } = find(db, input.id)
    space.works = space.works.filter((other) => other !== work)
  })
  rest.post<{ businessId: string; attributeList: { attributeName: string; attributeValue: string }[] }>(
    '/quotation/scheme/updateAttr',
    ({ input, db }) => {
      // The list replaces all earlier attributes, so one that is left out is lost. If a name
      // occurs twice, the last value wins.
      find(db, input.businessId).work.attributes = Object.fromEntries(
        input.attributeList.map(({ attributeName, attributeValue }) => [attributeName, attributeValue]),
      )
    },
  )
  // Prices follow from what is stored whenever they are asked for.
  rest.post('/quotation/scheme/work/updateAfterTechnology', () => null)
}

/** Quotations that are put together room by room. */
export function roomQuotationArea(rest: Service) {
  templateArea(rest)
  schemeArea(rest)
  spaceArea(rest)
  viewArea(rest)
  workArea(rest)
}
