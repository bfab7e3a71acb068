import type { HouseTemplate, SchemeSetup, SpaceTemplate } from '../../src/api/scheme.ts'
import type { Database } from '../database.ts'
import { Refusal } from '../service.ts'
import type { Customer } from './customers.ts'
import { quotaLibrary } from './quotaLibrary.ts'
import { areaOf, FLOOR, roomSchemes, type StoredScheme, type StoredSpace, type StoredView } from './quotationSchemes.ts'

type RoomTemplate = SpaceTemplate & Pick<StoredSpace, 'length' | 'width' | 'height' | 'area' | 'spaceType'>

/** Type, usual area or measures, labels. Rooms with tiled walls are measured, and quoted surface by surface. */
const ROOMS = {
  客餐厅: 'livingroom 32 现代简约,开放式',
  卧室: 'bedroom 14 现代简约',
  厨房: 'kitchen 3.2×2.2×2.4 封闭式',
  卫生间: 'restroom 2.4×1.9×2.4 干湿分离',
  阳台: 'balcony 6 生活阳台',
  书房: 'study 9 原木风',
  衣帽间: 'cloakroom 5 步入式',
}

/** Rooms, some with a name of their own before the template's, some with another area. */
const HOUSES = {
  两房一厅一卫: '客餐厅 26, 主卧=卧室 15, 次卧=卧室 11, 厨房, 卫生间, 阳台',
  两房两厅一卫: '客餐厅 34, 主卧=卧室 16, 次卧=卧室 12, 厨房, 卫生间, 阳台',
  三房两厅一卫: '客餐厅, 主卧=卧室 15, 次卧=卧室 11, 儿童房=卧室 9, 厨房, 卫生间, 阳台',
  三房两厅两卫: '客餐厅 38, 主卧=卧室 17, 次卧=卧室 12, 儿童房=卧室 10, 厨房, 主卫=卫生间, 客卫=卫生间, 阳台',
  四房两厅两卫:
    '客餐厅 42, 主卧=卧室 19, 次卧=卧室 13, 儿童房=卧室 11, 老人房=卧室 13, 衣帽间, 厨房, 主卫=卫生间, 客卫=卫生间, 阳台 8',
}

export const roomTemplates = Object.entries(ROOMS).map(([name, text], index): RoomTemplate => {
  const [spaceType = '', size = '', labels = ''] = text.split(' ')
  const [length, width, height] = size.includes('×') ? size.split('×').map(Number) : []
  return {
    id: `room_${index + 1}`,
    name,
    spaceType,
    labelList: labels.split(',').map((labelValue) => ({ labelValue })),
    ...(length && { length, width, height }),
    area: length ? areaOf({ length, width }) : Number(size),
  }
})

const NUMERALS = '一两三四'
/** Bedrooms, halls and bathrooms, as the name of a template says them. */
const countsIn = (name: string) => [...name].map((sign) => NUMERALS.indexOf(sign) + 1).filter(Boolean)

export const houseTemplates = Object.keys(HOUSES).map((name, index): HouseTemplate => {
  return { id: `house_${index + 1}`, name, roomNum: countsIn(name)[0] }
})

const FACES = { 地面: 'floor', 顶面: 'ceiling', 正面: 'wall', 背面: 'wall', 左面: 'wall', 右面: 'wall' } as const
type Face = keyof typeof FACES

/** The measures that a face of a room has. */
function faceOf(name: Face, { length, width, height }: StoredSpace) {
  if (FACES[name] !== 'wall') return { length, width }
  return name === '左面' || name === '右面' ? { width, height } : { length, height }
}

/** What is done in every room of that type. */
export const usualQuotas = (spaceType: string) =>
  quotaLibrary.filter(({ basis, spaceTypes }) => basis && spaceTypes.includes(spaceType))

/** The same for a room, or for one of its surfaces; what is counted goes with the floor. */
const usualWorks = (db: Database, spaceType: string, surface?: 'floor' | 'ceiling' | 'wall', viewId?: string) =>
  usualQuotas(spaceType)
    .filter(({ basis }) => !surface || (typeof basis === 'number' ? 'floor' : basis) === surface)
    .map(({ id, attributeList = [] }) => ({
      id: db.newId(),
      quotationWorkId: id,
      viewId,
      attributes: Object.fromEntries(attributeList.map((entry) => [entry.attributeName, entry.attributeValue ?? ''])),
    }))

/** Adds a surface with what is usually done on it. */
export function addView(db: Database, space: StoredSpace, view: Omit<StoredView, 'id'>) {
  const id = db.newId()
  space.views.push({ ...view, id, areaNum: view.areaNum || areaOf(view) })
  space.works.push(...usualWorks(db, space.spaceType, FACES[view.viewName as Face] ?? 'wall', id))
  return id
}

/** Takes the room's measures over to its faces, which it gets if it has none. */
export function fitViews(db: Database, space: StoredSpace) {
  for (const view of space.views) {
    if (view.viewType !== 'default') continue
    const measures = faceOf(view.viewName as Face, space)
    Object.assign(view, measures, { areaNum: areaOf(measures) })
  }
  if (space.views.length) return
  const { works } = space
  const extras = works.filter(({ isExtra }) => isExtra)
  space.works = extras
  for (const viewName of Object.keys(FACES) as Face[]) {
    const id = addView(db, space, { viewName, viewType: 'default', ...faceOf(viewName, space) })
    if (viewName === FLOOR) extras.forEach((extra) => (extra.viewId = id))
  }
  // How a work is done has been chosen for the whole room.
  for (const work of space.works) {
    const before = works.find(({ isExtra, quotationWorkId }) => !isExtra && quotationWorkId === work.quotationWorkId)
    if (before && !work.isExtra) work.attributes = { ...before.attributes }
  }
}

function newSpace(db: Database, template: RoomTemplate, spaceName: string, area = template.area): StoredSpace {
  const { id: quotationSpaceId, spaceType, length, width, height } = template
  const space = { id: db.newId(), quotationSpaceId, spaceName, spaceType, length, width, height, area, views: [] }
  const stored: StoredSpace = { ...space, works: usualWorks(db, spaceType) }
  if (length) fitViews(db, stored)
  return stored
}

/** The rooms of a whole home, or those that were chosen one by one. */
function newSpaces(db: Database, houseId: string, chosen: { spaceId: string; spaceNum: number }[]) {
  const house = houseTemplates.find(({ id }) => id === houseId)
  if (house) {
    return HOUSES[house.name as keyof typeof HOUSES].split(', ').map((entry) => {
      const [names = '', area] = entry.split(' ')
      const [name = '', templateName = name] = names.split('=')
      const template = roomTemplates.find((room) => room.name === templateName)!
      return newSpace(db, template, name, Number(area) || undefined)
    })
  }
  return chosen.flatMap(({ spaceId, spaceNum }) => {
    const template = roomTemplates.find(({ id }) => id === spaceId)
    return Array.from({ length: template ? spaceNum : 0 }, (_, index) =>
      newSpace(db, template!, `${template!.name}${spaceNum > 1 ? index + 1 : ''}`),
    )
  })
}

type Rooms = Pick<SchemeSetup, 'quotationHouseId' | 'spaceList'>

export function setUp(db: Database, { quotationHouseId, spaceList }: Rooms) {
  const spaces = newSpaces(db, quotationHouseId, spaceList)
  if (!spaces.length) throw new Refusal('请选择户型模板或空间')
  const schemeHouseName = houseTemplates.find(({ id }) => id === quotationHouseId)?.name ?? '自定义户型'
  return { quotationHouseId, schemeHouseName, spaces }
}

/** A quotation with nothing but its rooms. */
export function beginScheme(db: Database, customerId: string, rooms: Rooms, id = db.newId()) {
  const scheme: StoredScheme = { id, customerId, ...setUp(db, rooms), giftList: [], materialList: [], itemList: [] }
  roomSchemes(db).push(scheme)
  return scheme
}

type Home = Partial<Pick<Customer, 'houseTypeDescription'>>

/** How the customer's home is counted, by types of rooms. */
function countsOf({ houseTypeDescription = '' }: Home = {}): Partial<Record<string, number>> {
  const counts = houseTypeDescription.split(',').map((entry) => entry.split('-'))
  return Object.fromEntries(counts.filter(([type]) => type).map(([type, count]) => [type, Number(count)]))
}

/** How many rooms of each type there are to quote: sitting and dining room are two halls, but one room. */
export function roomsOf(customer?: Home) {
  const counts = countsOf(customer)
  return { ...counts, livingroom: Math.min(counts.livingroom ?? 0, 1) }
}

/** The template that fits the customer's home best, of those with as many bedrooms. */
export function houseFor(customer?: Home) {
  const { bedroom, livingroom = 0, restroom = 0 } = countsOf(customer)
  const misfit = ({ name }: HouseTemplate) => {
    const [, halls = 0, bathrooms = 0] = countsIn(name)
    return Math.abs(halls - livingroom) + Math.abs(bathrooms - restroom)
  }
  const [best] = houseTemplates
    .filter(({ roomNum }) => roomNum === bedroom)
    .sort((one, other) => misfit(one) - misfit(other))
  return best
}
