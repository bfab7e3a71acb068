/*
 * Keeps quotations as they were typed and works out their figures anew whenever they are asked
 * for. Pricing goes from the whole to its rooms, from a room to its surfaces, and from there to
 * the single work, whose price and hours come from the quota library; the sums are then made on
 * the way back. Nothing that is worked out is written into the stored quotation, so a change to a
 * measure or a choice needs no other figure to be corrected.
 */
import type { QuotationScheme } from '../../src/api/quotation.ts'
import type {
  SchemeGift,
  SchemeMaterial,
  SchemeOtherItem,
  SchemeSpace,
  SchemeWorkItem,
  SpaceView,
} from '../../src/api/scheme.ts'
import { addAmounts, type Amount } from '../../src/core/money.ts'
import { collection } from '../database.ts'
import { findQuota, priceFactor, tradesOf, type LibraryWork } from './quotaLibrary.ts'

/** What a room's works go by, as long as nobody has typed a quantity. */
interface StoredWork {
  id: string
  /**
   * Has to be an id of the quota library: pricing throws for an unknown one.
   */
  quotationWorkId: string
  /** Of a room with views. */
  viewId?: string
  /** What the customer wants besides. */
  isExtra?: boolean
  /**
   * A typed 0 counts as a quantity too; only a missing one is worked out.
   */
  qty?: number
  /** How it is to be done, by the names of the attributes. */
  attributes: Record<string, string>
}

export type StoredView = Omit<SpaceView, 'areaNum' | 'length' | 'width' | 'height'> & Sizes & { areaNum?: number }
interface Sizes {
  length?: number
  width?: number
  height?: number
}

export interface StoredSpace extends Sizes {
  id: string
  quotationSpaceId: string
  spaceName: string
  spaceType: string
  /** As it was typed; with views it is that of the floor. */
  area: number
  hasAirCondition?: boolean
  hasFreshAir?: boolean
  remark?: string
  views: StoredView[]
  /**
   * Those of the views as well, told apart by their viewId.
   */
  works: StoredWork[]
}

/** A quotation as it is put together. What it comes to is in `priced` alone. */
export interface StoredScheme extends Pick<
  QuotationScheme,
  'hasAirCondition' | 'hasFloorHeating' | 'hasCirculatingWater' | 'planBeginDate'
> {
  id: string
  customerId: string
  quotationHouseId: string
  schemeHouseName: string
  spaces: StoredSpace[]
  giftList: SchemeGift[]
  materialList: SchemeMaterial[]
  itemList: SchemeOtherItem[]
}

export const roomSchemes = collection('roomSchemes', () => [] as StoredScheme[])

const DAY_MS = 86_400_000
/**
 * Turns the hours of all works into days on site.
 */
const HOURS_A_DAY = 8
/**
 * Stands in only for a height that is missing, not for one of 0.
 */
const USUAL_HEIGHT = 2.6
/**
 * The view of this name gives the room its area; if that view is missing or has no area yet, the
 * typed area counts.
 */
export const FLOOR = '地面'

const inCents = (amount: number) => Math.round(amount * 100) / 100
/**
 * Rounds once, after adding, so that the sum carries no stray fractions.
 */
const sum = <Entry>(entries: Entry[], amount: (entry: Entry) => Amount) => inCents(addAmounts(entries.map(amount)))

/** The area that two of the measures give. */
export function areaOf({ length = 0, width = 0, height = 0 }: Sizes) {
  // The first product that isn't 0 counts, and a missing measure makes its products 0. A length of
  // 4 and a height of 2.6 give 10.4; with all three measures it is length by width, and with fewer
  // than two it is 0.
  return inCents(length * width || length * height || width * height)
}

/** Of a room as a whole, unless one of its views is meant. */
function quantityFor({ basis }: LibraryWork, space: StoredSpace, view?: StoredView) {
  if (typeof basis === 'number') return basis
  // Work on request costs nothing until somebody types a quantity.
  if (!basis) return 0
  // A view is one surface already, so its own area counts, whichever surface the work names.
  if (view) return view.areaNum ?? 0
  const { length = 0, width = 0, height = USUAL_HEIGHT } = space
  // Without both sides the room is taken for a square: an area of 16 gives 4 * 4 = 16 around, and
  // at the usual height 41.6 of wall.
  const around = length && width ? 2 * (length + width) : 4 * Math.sqrt(space.area)
  return inCents(basis === 'wall' ? around * height : space.area)
}

export function pricedWork(stored: StoredWork, space: StoredSpace): SchemeWorkItem {
  const quota = findQuota(stored.quotationWorkId)!
  // Finds nothing for a work of the room as a whole, whose quantity then follows from the room's
  // own measures.
  const view = space.views.find(({ id }) => id === stored.viewId)
  const qty = stored.qty ?? quantityFor(quota, space, view)
  // Rounded before it is multiplied, so that the amount agrees with the price shown. A price of
  // 128 with a factor of 1.3 is 166.4, and 16 of them make 2662.4.
  const unitPrice = inCents(quota.unitPrice! * priceFactor(quota, stored.attributes))
  return {
    id: stored.id,
    spaceId: space.id,
    quotationWorkId: quota.id,
    workName: quota.name,
    workCategory: quota.category,
    qty,
    unit: quota.unit,
    unitPrice,
    workHours: inCents(qty * quota.standardWorkHours!),
    workTotalAmount: inCents(qty * unitPrice),
    no: quota.no,
    procedureNo: quota.procedureNo,
    remark: quota.remark,
    attributeList: Object.entries(stored.attributes).map(([attributeName, attributeValue]) => {
      return { attributeName, attributeValue }
    }),
  }
}

const tradesOfWorks = (works: SchemeWorkItem[]) => tradesOf(works.map(({ workCategory }) => workCategory))

/**
 * Without a view it lists only the works that name none, so no work appears both under the room
 * and under one of its surfaces.
 */
function worksOf(space: StoredSpace, viewId?: string) {
  // A missing mark counts as not extra, hence the conversion before comparing.
  const listed = (isExtra: boolean) =>
    space.works
      .filter((work) => !!work.isExtra === isExtra && work.viewId === viewId)
      .map((work) => pricedWork(work, space))
  const [spaceWorkList, addWorkList] = [listed(false), listed(true)]
  return {
    spaceWorkProjectList: tradesOfWorks(spaceWorkList),
    spaceWorkList,
    addWorkProjectList: tradesOfWorks(addWorkList),
    addWorkList,
  }
}

/** Everything that is done in a room, on whichever of its surfaces. */
const allWorks = ({ spaceWorkList = [], addWorkList = [], schemeSpaceviewCOS = [] }: SchemeSpace) =>
  [{ spaceWorkList, addWorkList }, ...schemeSpaceviewCOS].flatMap((lists) => [
    ...(lists.spaceWorkList ?? []),
    ...(lists.addWorkList ?? []),
  ])

const hoursOf = (works: SchemeWorkItem[]) => sum(works, ({ workHours }) => workHours)
const amountOf = (works: SchemeWorkItem[]) => sum(works, ({ workTotalAmount }) => workTotalAmount)

export function pricedSpace(schemeId: string, space: StoredSpace): SchemeSpace {
  // Takes out the stored lists and the typed area, which the result replaces by priced lists and
  // spaceAreaNum; the rest passes through unchanged.
  const { views, works, area, ...said } = space
  const schemeSpaceviewCOS = views.map((view) => {
    const lists = worksOf(space, view.id)
    const done = [...lists.spaceWorkList, ...lists.addWorkList]
    return { ...view, ...lists, schemeId, spaceId: space.id, workHours: hoursOf(done), quotationPrice: amountOf(done) }
  })
  const own = worksOf(space)
  // The room's totals include its surfaces, while the lists of the room itself hold only its own
  // works.
  const usual = [own, ...schemeSpaceviewCOS].flatMap(({ spaceWorkList }) => spaceWorkList)
  const extra = [own, ...schemeSpaceviewCOS].flatMap(({ addWorkList }) => addWorkList)
  return {
    ...said,
    ...own,
    schemeId,
    spaceId: space.id,
    spaceAreaNum: views.find(({ viewName }) => viewName === FLOOR)?.areaNum || area,
    schemeSpaceviewCOS,
    spaceWorkHours: hoursOf(usual),
    spaceWorkTotalAmount: amountOf(usual),
    hasAddWork: works.some(({ isExtra }) => isExtra),
    addWorkHours: hoursOf(extra),
    addWorkTotalAmount: amountOf(extra),
  }
}

/** The quotation with everything that follows from it: whatever has been changed, the figures agree. */
export function priced(scheme: StoredScheme): QuotationScheme {
  const { spaces, ...said } = scheme
  const spaceList = spaces.map((space) => pricedSpace(scheme.id, space))
  const works = spaceList.flatMap(allWorks)
  // Also sets the end of the work, in whole days: 41 hours are 5.125 days and take 6. Without a
  // beginning there is no end either.
  const totalHours = hoursOf(works)
  // Works, gifts, materials and other items, in this order. A gift without a quantity counts once,
  // and one without a price as 0.
  const sums = [
    amountOf(works),
    sum(scheme.giftList, ({ qty = 1, buyPrice = 0 }) => qty * Number(buyPrice)),
    sum(scheme.materialList, ({ salesPrice }) => salesPrice),
    sum(scheme.itemList, ({ totalPrice }) => totalPrice),
  ]
  return {
    ...said,
    schemeName: `${scheme.schemeHouseName}空间报价`,
    quotationType: 'quotation_space',
    spaceList,
    totalAmount: sum(sums, (amount) => amount),
    totalHours,
    planEndDate: scheme.planBeginDate && scheme.planBeginDate + Math.ceil(totalHours / HOURS_A_DAY) * DAY_MS,
    projectHoursList: tradesOfWorks(works).map(({ workCategory, workCategoryName }) => {
      // Each work has one trade, so the entries by trade share out the works without counting one
      // twice.
      const own = works.filter((work) => work.workCategory === workCategory)
      return { workCategoryName, workTotalAmount: amountOf(own), workHours: hoursOf(own) }
    }),
  }
}
