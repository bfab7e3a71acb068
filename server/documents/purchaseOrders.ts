/*
 * Keeps what is bought from suppliers for the picking orders of sites, and serves it as whole
 * purchases or split by supplier. Seeded purchases copy the supplier lines of agreed picking
 * orders, while those saved through the service are marked isExtra, which keeps the split from
 * counting the same goods twice. A new purchase is tied to its picking order and takes the site
 * from it; a correction by approvers can change only quantities and prices. Sums, regions and
 * offers are not stored but worked out when a purchase is shown.
 */
import type {
  PurchaseOrder,
  PurchaseOrderForm,
  PurchaseOrderMaterial,
  PurchaseOrderSub,
} from '../../src/api/purchaseOrder.ts'
import { groupRows } from '../../src/core/groups.ts'
import { addAmounts } from '../../src/core/money.ts'
import { check, isAmount } from '../checks.ts'
import { siteOf } from '../data/customers.ts'
import { findMaterial, suppliers } from '../data/materials.ts'
import { siteTasks } from '../data/plan.ts'
import { collection, type Database } from '../database.ts'
import { serveDocuments, type StoredDocument } from '../documents.ts'
import { passes } from '../filters.ts'
import { isAgreed } from '../processes.ts'
import { Random } from '../random.ts'
import { findIn } from '../records.ts'
import { pageOf, Refusal, type Service } from '../service.ts'
import {
  deliveryOf,
  describeLine,
  giveUp,
  offerOf,
  PART_SIGNED,
  priceOf,
  regionText,
  totalOf,
  type OrderLine,
} from './orderLines.ts'
import { deliveryIn, pickingOrders } from './pickingOrders.ts'
import { saleOrders } from './saleOrders.ts'
import { write } from './seed.ts'

const HOUR_MS = 3_600_000
/** So long it is weighed from whom to buy, and at which price. */
const APPROVAL_DAYS = 7
/** What was bought longer ago is of no interest any more. */
const OLDEST_DAYS = 45

/**
 * Left out of the stored purchase because showOrder derives them from creator, createTime,
 * receiverRegion and lines, or, for the id, because the stored document brings its own.
 */
type Unstored = 'id' | 'purchasePersonnel' | 'purchaseTime' | 'receiverRegionText' | 'purchaseOrderMaterials'

interface StoredPurchaseOrder extends StoredDocument, Omit<PurchaseOrder, Unstored> {
  creator: string
  /** The site's order for which it is bought. */
  orderId: string
  /** Bought besides what the order's own lines ask suppliers for. */
  isExtra?: boolean
  lines: OrderLine[]
}

/** What suppliers are asked to bring for the orders of sites. */
export const purchaseOrders = collection('purchaseOrders', (db, random): StoredPurchaseOrder[] => {
  // Agreed orders of the last 45 days with at least one line that has a supplier, newest first.
  // The count of later orders below depends on this order; the filters have made a new array, so
  // sorting leaves the collection as it was.
  const placed = pickingOrders(db)
    .filter(isAgreed)
    .filter(({ createTime, lines }) => createTime > db.day(-OLDEST_DAYS) && lines.some(({ supplierId }) => supplierId))
    .sort((one, other) => other.createTime - one.createTime)
  // The purchase's id is the order's with a 5 in front, so order 12 is bought by purchase 512. The
  // map leads back from that id to the order when the fields are filled in.
  const sources = new Map(placed.map((order) => [`5${order.id}`, order]))
  const occasions = [...sources].map(([id, { projectId, createTime }], index) => {
    const site = siteOf(db, projectId)
    // Whatever stands before this order in the list is newer, so this counts the newer orders of
    // the same site: 0 for its latest one.
    const later = placed.slice(0, index).filter((order) => order.projectId === projectId).length
    // The time is some 20 hours after the order, moved by atWork and never later than now. It
    // comes from a Random of its own made from the id, so it takes no draw from the shared one.
    return {
      id,
      site,
      task: siteTasks(db, site.id)[0]!,
      at: Math.min(new Random(id).atWork(createTime + 20 * HOUR_MS), Date.now()),
      later,
    }
  })
  return write(db, random, {
    auditType: 'PURCHASE',
    occasions,
    fields({ id, at }) {
      const { id: orderId, lines, ...order } = sources.get(id)!
      // Only lines with a supplier are bought, under ids of their own, so that changes to them are
      // not mistaken for changes to the order's lines. Purchases of the last 7 days are still
      // being approved; for older ones no auditStatus is set here.
      return {
        orderId,
        purchaseOrderNo: `CG${orderId}`,
        receiverMode: 'PROJECT',
        warehouseId: '',
        ...deliveryIn(order),
        lines: lines.filter(({ supplierId }) => supplierId).map((line) => ({ ...line, id: `5${line.id}` })),
        ...(at > db.day(-APPROVAL_DAYS) && { auditStatus: 'auditing' as const }),
      }
    },
  })
})

/** Nothing is bought for an order that is given up. */
export function giveUpPurchases(db: Database, orderId: string) {
  for (const purchase of purchaseOrders(db)) {
    // Purchases that are cancelled already are passed over, so they are not given up twice.
    if (purchase.orderId === orderId && purchase.auditStatus !== 'cancel') giveUp(db, purchase)
  }
}

function showOrder({ lines, orderId, creator, createTime, ...order }: StoredPurchaseOrder): PurchaseOrder {
  return {
    ...order,
    purchasePersonnel: creator,
    purchaseTime: createTime,
    receiverRegionText: regionText(order.receiverRegion),
    purchaseOrderMaterials: lines.map((line): PurchaseOrderMaterial => ({
      ...describeLine(line),
      ...offerOf(line.materialId),
      quantity: line.quantity,
      purchaseUnitPrice: line.price,
      purchasePrice: priceOf(line),
      orderType: 'PICKING_ORDER',
      orderId,
    })),
  }
}

/**
 * A purchase that was sent back still counts as being approved. A status not listed here, such as
 * a passed one, leaves it to the delivery to tell the state.
 */
const STATES: Partial<Record<string, string>> = { auditing: 'AUDITING', nopass: 'AUDITING', cancel: 'CANCEL' }

/** What each supplier is asked for, in documents of their own. */
function partsOf({ id, createTime, lines, auditStatus = '' }: StoredDocument & { lines: OrderLine[] }) {
  const bought = lines.filter(({ supplierId }) => supplierId)
  // One part for each supplier, numbered from 1 in the order of the groups: document 512 with two
  // suppliers gives CG512-1 and CG512-2. The ids are derived and not stored, so they hold only as
  // long as the grouping stays the same.
  return groupRows(bought, ({ supplierId }) => supplierId).map(({ key, rows }, index): PurchaseOrderSub => {
    // Nothing brought means PURCHASED, anything below PART_SIGNED means DELIVERED, and from
    // PART_SIGNED on it is RECEIVED. The approval's state goes before all of these.
    const brought = deliveryOf(rows)
    return {
      id: `${id}${index + 1}`,
      purchaseOrderSubNo: `CG${id}-${index + 1}`,
      status: STATES[auditStatus] ?? (brought >= PART_SIGNED ? 'RECEIVED' : brought ? 'DELIVERED' : 'PURCHASED'),
      createTime,
      supplierName: suppliers.find((supplier) => supplier.id === key)?.supplierName,
      purchaseQuantity: addAmounts(rows.map(({ quantity }) => quantity)),
      purchasePrice: totalOf(rows),
    }
  })
}

/** Orders of sites and customers go to their suppliers by themselves; more can be bought for those of sites. */
function partArea(rest: Service) {
  rest.get('/purchaseOrderSub/getByPurchaseOrderId', ({ input, db }) =>
    purchaseOrders(db)
      .filter(({ id }) => id === input.purchaseOrderId)
      .flatMap(partsOf),
  )
  // The order's own lines already tell what its suppliers are asked for. Seeded purchases repeat
  // those lines, so only extra ones are added here; without the isExtra test the same goods would
  // appear twice.
  rest.get('/purchaseOrderSub/getByPickingOrderId', ({ input, db }) => [
    ...purchaseOrders(db)
      .filter(({ orderId, isExtra }) => isExtra && orderId === input.pickingOrderId)
      .flatMap(partsOf),
    ...pickingOrders(db)
      .filter(({ id }) => id === input.pickingOrderId)
      .flatMap(partsOf),
  ])
  rest.get('/purchaseOrderSub/getBySaleOrderId', ({ input, db }) =>
    saleOrders(db)
      .filter(({ id }) => id === input.saleOrderId)
      .flatMap(partsOf),
  )
}

/** As it is written, and as its approvers correct it. */
interface PurchaseForm extends Omit<PurchaseOrderForm, 'purchaseOrderMaterials'> {
  purchaseOrderMaterials: (Omit<PurchaseOrderMaterial, 'id'> & { id: string | null })[]
}

/** An approver may buy more or less, or at another price, and also nothing of it or for nothing. */
function correctLine(line: OrderLine, corrected: PurchaseForm['purchaseOrderMaterials'] = []): OrderLine {
  // Matched by id alone, so a row without a known id adds nothing, and a line the approver did not
  // send stays as it was.
  const changed = corrected.find(({ id }) => id === line.id)
  if (!changed) return line
  const { quantity, purchaseUnitPrice } = changed
  check([
    [isAmount(quantity), '请填写采购数量'],
    [isAmount(purchaseUnitPrice), '请填写采购单价'],
  ])
  return { ...line, quantity: Number(quantity), price: Number(purchaseUnitPrice) }
}

function toLine(db: Database, line: PurchaseForm['purchaseOrderMaterials'][number]): OrderLine {
  const { materialId = '', materialName = '', supplierId = '', remark = '' } = line
  const [quantity, price] = [Number(line.quantity), Number(line.purchaseUnitPrice)]
  if (!findMaterial(materialId)) throw new Refusal(`${materialName || '物料'}不存在`)
  // Put as a negation so that text which is no number is refused too: NaN > 0 is false. Unlike a
  // correction, a new line may not have a quantity or price of 0.
  if (!(quantity > 0)) throw new Refusal('请填写采购数量')
  if (!(price > 0)) throw new Refusal('请输入采购单价')
  if (!suppliers.some(({ id }) => id === supplierId)) throw new Refusal('请选择供应商')
  const purchaseMethods = 'SUPPLIER_DIRECT_PROCUREMENT'
  const delivery = { sentQuantity: 0, signedQuantity: 0 }
  return { id: db.newId(), materialId, quantity, price, purchaseMethods, supplierId, remark, ...delivery }
}

export function purchaseOrderArea(rest: Service) {
  const { save } = serveDocuments(rest, {
    auditType: 'PURCHASE',
    records: purchaseOrders,
    isCorrected: true,
    paths: { detail: 'GET /purchase/order/info' },
    toRecord({ purchaseOrderMaterials, ...form }: PurchaseForm, { db, known }): Partial<StoredPurchaseOrder> {
      // For a known purchase only the lines are returned, so an approver's form cannot change the
      // order, the number or the delivery.
      if (known) return { lines: known.lines.map((line) => correctLine(line, purchaseOrderMaterials)) }
      return {
        orderId: form.pickingOrderId,
        isExtra: true,
        purchaseOrderNo: `CG${db.newId()}`,
        receiverMode: 'PROJECT',
        ...deliveryIn(form),
        lines: purchaseOrderMaterials.map((line) => toLine(db, line)),
      }
    },
    show: showOrder,
  })
  rest.post<PurchaseOrderForm>('/purchase/order/save', ({ input, ...call }) => {
    const order = findIn(pickingOrders(call.db), input.pickingOrderId, '领料单不存在或已删除')
    if (order.auditStatus === 'cancel') throw new Refusal('领料单已作废，不能采购')
    // The site is taken from the picking order and put after the input, so it wins over any
    // projectId that was sent.
    return { id: save({ ...call, input: { ...input, projectId: order.projectId } }) }
  })
  partArea(rest)
  rest.get('/supplier/page', ({ input }) =>
    pageOf(
      suppliers.filter(({ status }) => passes(status, input.status)),
      input,
    ),
  )
}
