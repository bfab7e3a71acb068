import type { PickingOrder } from '../../src/api/pickingOrder.ts'
import { auxiliaryMaterials } from '../data/materials.ts'
import { collection, type Database } from '../database.ts'
import { BUSY_SITE } from '../demo.ts'
import type { StoredDocument } from '../documents.ts'
import type { Random } from '../random.ts'
import { deliver, deliveryTo, linesOf, orderStatus, type OrderLine } from './orderLines.ts'
import { occasions, write, type Occasion } from './seed.ts'

/** So long it is weighed whether a site may have more than was meant for it. */
const EXCESS_DAYS = 14

const DELIVERY = [
  ...(['receiver', 'receiverTel', 'receiverRegion', 'receiverAddress', 'expectedDeliveryTime'] as const),
  ...(['remark', 'attachments'] as const),
]
type Delivery = Pick<PickingOrder, (typeof DELIVERY)[number]>

/** Where and when an order is to be delivered, with what was noted about it. */
export const deliveryIn = (order: Delivery) =>
  Object.fromEntries(DELIVERY.map((field) => [field, order[field]])) as Delivery

export interface StoredPickingOrder extends StoredDocument, Delivery, Pick<PickingOrder, 'signForattachmentList'> {
  creator: string
  /** Saved, and not yet sent to the store and the suppliers. */
  isDraft?: boolean
  /** Once it has been; since it was written unless something else is said. */
  placedAt?: number
  /** Ordered though it was known to cost more than was meant for the site. */
  isBeyond: boolean
  lines: OrderLine[]
}

const PLACED = 200
export const statusOf = (order: StoredPickingOrder) => orderStatus(order, PLACED)

/** What is needed at each stage of a site; tools are needed always. */
const NEEDED: Partial<Record<string, string>> = {
  node_plumbing: '水电辅材',
  node_waterproof: '防水辅材',
  node_masonry: '泥瓦辅材',
  node_carpentry: '木作辅材',
  node_painting: '油漆辅材',
}

function orderFor(db: Database, random: Random, { id, site, task, at }: Occasion) {
  const needed = auxiliaryMaterials.filter(({ category }) => category === NEEDED[task.nodeType!])
  const tools = auxiliaryMaterials.filter(({ category }) => category === '五金工具')
  const lines = linesOf(random, id, [...random.some(needed, 3), ...random.some(tools, needed.length ? 1 : 2)])
  return {
    ...deliveryTo(db, site, at),
    remark: random.chance(0.4) ? '请提前一天电话联系，上午送货。' : '',
    attachments: random.chance(0.2) ? [{ name: '用料清单.pdf', suffix: '.pdf', path: 'VELK/files/sample.pdf' }] : [],
    lines,
  }
}

/** What sites have ordered as they went on, and on some of them more than was meant for them. */
export const pickingOrders = collection('pickingOrders', (db, random): StoredPickingOrder[] => {
  const stateOf = ({ site, at, later }: Occasion, isBeyond: boolean) => {
    if (isBeyond) return at > db.day(-EXCESS_DAYS) ? { auditStatus: 'auditing' as const } : {}
    const isBusy = site.id === BUSY_SITE
    // One order is still being written, one has come back.
    if (isBusy && later === 1) return { auditStatus: '' as const, isDraft: true }
    if (isBusy && later === 2) return { auditStatus: 'nopass' as const }
    return {}
  }
  const fieldsOf = (isBeyond: boolean) => (occasion: Occasion) => ({
    isBeyond,
    ...orderFor(db, random, occasion),
    ...stateOf(occasion, isBeyond),
  })
  const usual = occasions(db, random, '41', () => random.whole(1, 3), 9)
  const beyond = occasions(db, random, '42', () => (random.chance(0.6) ? 1 : 0)).filter(({ later }) => !later)
  return [
    ...write(db, random, { auditType: 'PROJECT_MATERIAL', occasions: usual, fields: fieldsOf(false) }),
    ...write(db, random, {
      auditType: 'PROJECT_MATERIAL_EXCESS',
      occasions: beyond,
      fields: fieldsOf(true),
    }),
  ].map(deliver)
})
