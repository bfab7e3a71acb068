import type { SaleOrder } from '../../src/api/saleOrder.ts'
import { schemeOf } from '../data/costControl.ts'
import { enumerations } from '../data/enumerations.ts'
import { mainMaterials } from '../data/materials.ts'
import { FINISHED, type Project } from '../data/projects.ts'
import { collection, type Database } from '../database.ts'
import type { StoredDocument } from '../documents.ts'
import type { Random } from '../random.ts'
import { deliver, deliveryTo, linesOf, orderStatus, type OrderLine } from './orderLines.ts'
import { occasions, write, type Occasion } from './seed.ts'

/** So long it is weighed whether a customer may have more than was reckoned with. */
const EXCESS_DAYS = 14

export interface SaleLine extends OrderLine {
  /** The material of the customer's selection that it orders. Orders of the seed name the material alone. */
  customerMaterialId?: string
  /** How much of it the cost control had reckoned with when the company's records began. */
  reckonedQuantity?: number
}

export interface StoredSaleOrder
  extends
    StoredDocument,
    Partial<ReturnType<typeof deliveryTo>>,
    Pick<SaleOrder, 'remark' | 'attachmentList' | 'createSource' | 'orderType' | 'originalOrderId'> {
  creator: string
  signForattachmentList?: SaleOrder['signForattachmentList']
  /** When it was placed and by whom, where that was not at once. */
  orderTime?: number
  orderCreator?: string
  /** Saved, to be placed later. */
  isDraft?: boolean
  lines: SaleLine[]
}

export const PLACED = 10

export const statusOf = (order: StoredSaleOrder) => orderStatus(order, PLACED)
export const statusText = (status: number) =>
  enumerations.SaleOrderStatusEnum!.find(({ value }) => value === status)?.desc

const CATEGORIES = [...new Set(mainMaterials.map(({ category }) => category))]
const isBuilt = ({ constructionStatus }: Project) => constructionStatus === FINISHED

function orderFor(db: Database, random: Random, { site, at, id, later }: Occasion, isBeyond: boolean) {
  // What a home consists of was ordered in two parts, by the time it is done.
  const categories =
    isBuilt(site) && !isBeyond
      ? CATEGORIES.filter((_, index) => index % 2 === later)
      : random.some(CATEGORIES, random.whole(2, 3))
  const materials = categories.flatMap((name) =>
    random.some(
      mainMaterials.filter(({ category }) => category === name),
      random.whole(1, 2),
    ),
  )
  return {
    ...(isBuilt(site) && { auditStatus: 'pass' as const }),
    ...deliveryTo(db, site, at),
    remark: random.chance(0.4) ? '瓷砖请与样板核对色号后发货。' : '',
    attachmentList: random.chance(0.2)
      ? [{ name: '选材确认单.pdf', suffix: '.pdf', path: 'VELK/files/sample.pdf' }]
      : [],
    lines: linesOf(random, id, materials).map((line, index) => {
      const more = isBeyond && index < 2 ? random.whole(1, Math.ceil(line.quantity / 3)) : 0
      return { ...line, reckonedQuantity: line.quantity, quantity: line.quantity + more }
    }),
  }
}

/** The main materials that were ordered for customers with a site, for some of them more than was reckoned with. */
export const saleOrders = collection('saleOrders', (db, random): StoredSaleOrder[] => {
  const usual = occasions(db, random, '44', (site) => (isBuilt(site) ? 2 : random.whole(1, 2)), 3)
  const beyond = occasions(db, random, '45', () => (random.chance(0.5) ? 1 : 0)).filter(({ later }) => !later)
  const drafts = occasions(db, random, '46', (site) => (!isBuilt(site) && random.chance(0.3) ? 1 : 0)).filter(
    ({ later }) => !later,
  )
  return [
    ...write(db, random, {
      auditType: 'SALE_ORDER',
      author: 'SALES_PERSON',
      occasions: usual,
      fields: (occasion) => orderFor(db, random, occasion, false),
    }),
    ...write(db, random, {
      auditType: 'SALE_ORDER_EXCESS',
      author: 'SALES_PERSON',
      occasions: beyond.filter(({ site }) => schemeOf(db, site.customerId)),
      fields: (occasion) => ({
        ...orderFor(db, random, occasion, true),
        ...(occasion.at > db.day(-EXCESS_DAYS) && { auditStatus: 'auditing' as const }),
      }),
    }),
    ...write(db, random, {
      auditType: 'SALE_ORDER',
      author: 'SALES_PERSON',
      occasions: drafts,
      fields: (occasion) => ({ ...orderFor(db, random, occasion, false), isDraft: true, auditStatus: '' as const }),
    }),
  ].map(deliver)
})
