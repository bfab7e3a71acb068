/*
 * Lets materials that were signed for go back, for picking orders and sale orders alike. Both
 * kinds run through serveReturns and differ only in the ReturnKind they pass: their collections,
 * their path and the names in their answers. A return stores the ids and quantities of order
 * lines, while descriptions and prices are joined from the order when it is shown. What can still
 * go back is never stored but reckoned from the line's signed quantity and the existing returns.
 * The status functions derive their answers from the same returns, so these must keep pointing to
 * lines that exist.
 */
import type { AuditType } from '../../src/api/approval.ts'
import type {
  MaterialReturn,
  NewReturn,
  ReturnableLine,
  ReturnedMaterial,
  ReturnQuery,
  ReturnUpdate,
} from '../../src/api/materialReturn.ts'
import { addAmounts } from '../../src/core/money.ts'
import { maskPhone } from '../areas/customers.ts'
import { customerOf, projects, siteOf } from '../data/customers.ts'
import { siteTasks } from '../data/plan.ts'
import { collection, type Database } from '../database.ts'
import { BUSY_SITE } from '../demo.ts'
import { serveDocuments, type StoredDocument } from '../documents.ts'
import { mentions, passes, within } from '../filters.ts'
import { cancelProcess, isAgreed } from '../processes.ts'
import type { Random } from '../random.ts'
import { findIn } from '../records.ts'
import { pageOf, Refusal, type Service } from '../service.ts'
import { ALL_SIGNED, deliveryOf, describeLine, offerOf, priceOf, totalOf, type OrderLine } from './orderLines.ts'
import { pickingOrders } from './pickingOrders.ts'
import { saleOrders } from './saleOrders.ts'
import { write, type Occasion } from './seed.ts'

const DAY_MS = 86_400_000
/** So long after an order it shows what has been too much. */
const SURPLUS_AFTER = 14
/** So long it is weighed whether materials are taken back. */
const WEIGHING_DAYS = 10

export interface StoredReturn
  extends StoredDocument, Pick<MaterialReturn, 'returnMethod' | 'supplierId' | 'attachments' | 'remark'> {
  creator: string
  /**
   * The number of the return itself, which begins with TL; the order is found through orderId.
   */
  orderNo: string
  orderId: string
  /** How much of which of the order's lines. */
  materials: { orderMaterialId: string; quantity: number }[]
}

interface Order extends StoredDocument {
  lines: OrderLine[]
}

/** What was too much on some of the orders that have been signed for; all of a return goes back to one place. */
function seedReturns(db: Database, random: Random, auditType: AuditType, orders: Order[]) {
  // Only orders signed for in full qualify: all of those on the busy site, and a random share of
  // the others. The newest come first, and the count of later returns below relies on that order.
  const signed = orders
    .filter(({ lines }) => deliveryOf(lines) === ALL_SIGNED)
    .filter(({ projectId }) => projectId === BUSY_SITE || random.chance(0.3))
    .sort((one, other) => other.createTime - one.createTime)
  // A return's id is its order's id with a 6 in front, so order 123 gives 6123. The map leads from
  // that id back to the order when the fields are filled in.
  const sources = new Map(signed.map((order) => [`6${order.id}`, order]))
  const occasions = [...sources].map(([id, { projectId, createTime }], index) => {
    const site = siteOf(db, projectId)
    // A return comes 14 days after its order, but no later than a cap in the past. The cap moves
    // with the index, so that returns of recent orders don't all fall on the same moment.
    const at = Math.min(createTime + SURPLUS_AFTER * DAY_MS, db.day(-1, 17, -20 * index))
    // Counts the newer returns of the same project: 0 for its newest, 1 for the one before.
    const later = signed.slice(0, index).filter((order) => order.projectId === projectId).length
    return { id, site, task: siteTasks(db, site.id)[0]!, at, later }
  })
  // On the busy site the newest return has come back and the second newest is being decided. All
  // others go by age: those within the weighing time get a random open state, with auditing listed
  // twice to outweigh nopass, and older ones have passed.
  const stateOf = ({ site, at, later }: Occasion) => {
    // There is always one to decide, and one that has come back.
    if (site.id === BUSY_SITE && later < 2) return later ? 'auditing' : 'nopass'
    return at > db.day(-WEIGHING_DAYS) ? random.pick(['auditing', 'auditing', 'nopass'] as const) : 'pass'
  }
  return write(db, random, {
    auditType,
    author: auditType === 'SALE_ORDER_RETURN' ? 'SALES_PERSON' : 'PROJECT_MANAGER',
    occasions,
    fields(occasion) {
      const { id } = occasion
      const { id: orderId, lines } = sources.get(id)!
      const { supplierId } = lines[0]!
      // The first line decides where the return goes, and at most two lines of that same supplier,
      // or of the store, are taken. An order signed for in full has at least one line, so reading
      // the first one holds. A signed quantity of 10 divided by 3 is rounded up to 4.
      const surplus = lines.filter((line) => line.supplierId === supplierId && line.signedQuantity).slice(0, 2)
      return {
        orderNo: `TL${id}`,
        orderId,
        supplierId,
        returnMethod: supplierId ? ('RETURN_TO_SUPPLIER' as const) : ('RETURN_TO_WAREHOUSE' as const),
        remark: random.pick(['现场用量少于预估，余料完好未拆封。', '与样板有色差，申请退回。']),
        attachments: [{ name: '退料照片.png', suffix: '.png', path: 'VELK/images/sites/node_masonry-2.png' }],
        materials: surplus.map((line) => ({
          orderMaterialId: line.id,
          quantity: Math.ceil(line.signedQuantity / random.whole(2, 4)),
        })),
        auditStatus: stateOf(occasion),
      }
    },
  })
}

export const pickingReturns = collection('pickingReturns', (db, random): StoredReturn[] =>
  seedReturns(db, random, 'PICKING_ORDER_RETURN', pickingOrders(db)),
)
export const saleReturns = collection('saleReturns', (db, random): StoredReturn[] =>
  seedReturns(db, random, 'SALE_ORDER_RETURN', saleOrders(db)),
)

/** How much of a line is back, or on its way. */
export function returnedOf(returns: StoredReturn[], lineId: string, states = ['pass', 'auto_pass']) {
  // By default only agreed returns count. Callers that must also hold back what is still being
  // decided pass auditing among the states.
  const counted = returns.filter(({ auditStatus }) => states.includes(auditStatus ?? ''))
  const materials = counted.flatMap((entry) => entry.materials)
  return addAmounts(materials.filter((one) => one.orderMaterialId === lineId).map(({ quantity }) => quantity))
}

/** One that has come back from its approval is still under way: it is submitted again, or given up. */
export const returnStatusOf = ({ auditStatus }: StoredReturn) =>
  auditStatus === 'cancel' ? 'INVALID' : isAgreed({ auditStatus }) ? 'RETURNED' : 'REFUND_IN_PROGRESS'

/** Whether something of an order goes back, or has. What has not been signed for by then never is. */
export function returnedStatusOf(returns: StoredReturn[], orderId: string) {
  const states = returns.filter((entry) => entry.orderId === orderId).map(returnStatusOf)
  // The order of this list sets the priority: one return under way outweighs any number of
  // finished ones. Cancelled returns are INVALID, match neither entry and leave WITHOUT.
  return (['REFUND_IN_PROGRESS', 'RETURNED'] as const).find((state) => states.includes(state)) ?? 'WITHOUT'
}

/** How much of what suppliers have brought they have taken back. */
export function supplierReturnedStatusOf(returns: StoredReturn[], lines: OrderLine[]) {
  // Lines from the company's store have an empty supplierId and are left out. Only agreed returns
  // count, measured against the ordered quantity: of 10 bought, 4 back gives PART_RETURNED and 10
  // back gives RETURNED.
  const bought = lines.filter(({ supplierId }) => supplierId)
  const back = addAmounts(bought.map(({ id }) => returnedOf(returns, id)))
  if (!back) return 'WITHOUT'
  return back < addAmounts(bought.map(({ quantity }) => quantity)) ? 'PART_RETURNED' : 'RETURNED'
}

/**
 * What is waiting for approval is already held back, so that two returns can't claim the same
 * units. With 10 signed for, 3 under approval and 2 returned, 5 are left. A return in state nopass
 * holds nothing back, so its own quantities don't stand in the way when it is corrected.
 */
const returnable = (returns: StoredReturn[], line: OrderLine): ReturnableLine => ({
  ...describeLine(line),
  ...offerOf(line.materialId),
  price: line.price,
  quantity: line.quantity,
  signedQuantity: line.signedQuantity,
  refundableQuantity: addAmounts([
    line.signedQuantity,
    -returnedOf(returns, line.id, ['auditing', 'pass', 'auto_pass']),
  ]),
})

/**
 * What sets one kind of return apart from the other. Both functions must belong together, since
 * each return's orderId and line ids are looked up in what orders gives.
 */
interface ReturnKind {
  auditType: AuditType
  path: string
  returns: (db: Database) => StoredReturn[]
  orders: (db: Database) => Order[]
  /** The document as its own kind names its order and its materials. */
  show: (order: Order, materials: ReturnedMaterial[]) => Partial<MaterialReturn>
}

function serveReturns(rest: Service, { auditType, path, returns, orders, show }: ReturnKind) {
  const findOrder = (db: Database, id?: string) => findIn(orders(db), id, '订单不存在或已删除')

  // The stored materials are taken out of the record and come back, with description and price,
  // under the name that the kind's show gives them. The price is the one on the order line, not
  // today's: 3 units at 12.5 settle at 37.5.
  function showReturn(record: StoredReturn, db: Database): MaterialReturn {
    const { materials: returned, ...rest } = record
    const order = findOrder(db, record.orderId)
    const site = projects(db).find(({ id }) => id === record.projectId)
    const customer = customerOf(db, record.customerId)
    const materials = returned.map(({ orderMaterialId, quantity }) => {
      // toRecord accepts only lines of this order, which is what the assertion rests on. If such a
      // line were removed from the order, showing the return would throw.
      const line = order.lines.find(({ id }) => id === orderMaterialId)!
      const { price } = line
      const settlementPrice = priceOf({ quantity, price })
      return { ...describeLine(line), ...offerOf(line.materialId), orderMaterialId, quantity, price, settlementPrice }
    })
    return {
      ...rest,
      status: returnStatusOf(record),
      quantity: addAmounts(materials.map(({ quantity }) => quantity)),
      settlementPrice: totalOf(materials),
      projectName: site?.name,
      customerName: customer.name,
      customerTel: maskPhone(customer.tel),
      ...show(order, materials),
    }
  }

  // Only the update path is registered here. The first save has its own route below, which
  // completes the input and then calls the save handed back.
  const { save } = serveDocuments(rest, {
    auditType,
    records: returns,
    paths: { detail: `GET ${path}/info`, save: [`${path}/update`] },
    toRecord(form: NewReturn | ReturnUpdate, { db, known }) {
      // A correction stays with the order it was made for, whatever ids the form sends.
      const order = findOrder(db, known?.orderId ?? orderIdOf(form as NewReturn))
      // The form spreads its materials over four lists, one for each way they were delivered. They
      // are joined and lines with a quantity of 0 or none are dropped, so a form with nothing but
      // zeros is refused.
      const materials = [
        ...form.materialReturnList,
        ...form.outboundMaterialReturnList,
        ...form.purchaseOrderDeliverMaterialReturnList,
        ...form.warehouseDirectMaterialReturnList,
      ].flatMap(({ orderMaterialId, quantity = 0 }) => (quantity ? { orderMaterialId, quantity } : []))
      if (!materials.length) throw new Refusal('本次退料数量不能全部为0')
      const lines = materials.map(({ orderMaterialId, quantity }) => {
        const line = order.lines.find(({ id }) => id === orderMaterialId)
        // The limit is reckoned afresh from the stored returns, not taken from the form. A line
        // that isn't on the order, a negative quantity or one above the limit refuses the whole
        // return.
        const most = line ? returnable(returns(db), line).refundableQuantity! : 0
        if (!line || quantity < 0 || quantity > most) throw new Refusal('退料数量超过可退数量')
        return line
      })
      const changed = { remark: form.remark, attachments: form.attachmentList, materials }
      // A correction changes only remark, attachments and materials; order, number and destination
      // are set at the first save. The number joins the order's id and the count of all returns of
      // this kind: order 123 with 7 returns stored gives TL1237.
      return known
        ? changed
        : { ...changed, orderId: order.id, orderNo: `TL${order.id}${returns(db).length}`, ...wayBack(lines) }
    },
    show: showReturn,
  })
  /** The order tells whose materials they are. */
  rest.post<NewReturn>(`${path}/save`, ({ input, ...call }) => {
    // Project and customer are read from the order and placed after the input, so they replace
    // whatever the form says about them.
    const { projectId, customerId } = findOrder(call.db, orderIdOf(input))
    return save({ ...call, input: { ...input, projectId, customerId } })
  })
  rest.post<ReturnQuery>(`${path}/page`, ({ input, db }) => {
    // Time, project, customer and status are filtered on the stored records first. The keyword has
    // to wait until after showReturn, as that is what adds the project's and the customer's names.
    // The filters yield a new array, so sorting it leaves the collection in its own order.
    const found = returns(db)
      .filter(({ createTime }) => within(createTime, input.createTimeStart, input.createTimeEnd))
      .filter(({ projectId }) => passes(projectId, input.projectId))
      .filter(({ customerId }) => passes(customerId, input.customerId))
      .filter((record) => passes(returnStatusOf(record), input.status))
      .map((record) => showReturn(record, db))
      .filter(({ orderNo, creator, projectName, customerName }) =>
        mentions([orderNo, creator, projectName, customerName], input.searchKeyWord ?? input.searchKeyword),
      )
    return pageOf(
      found.sort((one, other) => other.createTime! - one.createTime!),
      input,
    )
  })
  rest.post<{ id: string }>(`${path}/cancel`, ({ input, db }) => {
    const record = findIn(returns(db), input.id)
    cancelProcess(db, record.processInstanceId!)
  })
}

const orderIdOf = ({ pickingOrderId, saleOrderId }: NewReturn) => pickingOrderId ?? saleOrderId

/** A supplier takes back what it alone has brought; everything else goes to the store. */
function wayBack(lines: OrderLine[]) {
  // The set holds each supplier once, with an empty id for the store. Lines from 7 and 7 leave one
  // supplier, who takes them back; 7 and 8, or 7 and the store, leave others, so everything goes
  // to the warehouse.
  const [supplierId = '', ...others] = new Set(lines.map((line) => line.supplierId))
  return supplierId && !others.length
    ? { supplierId, returnMethod: 'RETURN_TO_SUPPLIER' as const }
    : { supplierId: '', returnMethod: 'RETURN_TO_WAREHOUSE' as const }
}

export function materialReturnArea(rest: Service) {
  serveReturns(rest, {
    auditType: 'PICKING_ORDER_RETURN',
    path: '/picking/order/return',
    returns: pickingReturns,
    orders: pickingOrders,
    show: ({ id }, pickingOrderReturnMaterials) => ({
      pickingOrderId: id,
      pickingOrderNo: `LL${id}`,
      pickingOrderReturnMaterials,
    }),
  })
  rest.get('/picking/order/material/getAllByPickingOrderId', ({ input, db }) => {
    const order = pickingOrders(db).find(({ id }) => id === input.pickingOrderId)
    // For an unknown order the list is undefined rather than a refusal; the route for sale orders
    // answers with empty lists instead.
    return { pickingOrderMaterials: order?.lines.map((line) => returnable(pickingReturns(db), line)) }
  })

  serveReturns(rest, {
    auditType: 'SALE_ORDER_RETURN',
    path: '/saleOrder/return',
    returns: saleReturns,
    orders: saleOrders,
    show: ({ id }, saleOrderReturnMaterials) => ({ saleOrderId: id, saleOrderNo: `ZC${id}`, saleOrderReturnMaterials }),
  })
  // Main materials go back delivery by delivery.
  rest.get('/saleOrder/getAllBySaleOrderId', ({ input, db }) => {
    const order = saleOrders(db).find(({ id }) => id === input.saleOrderId)
    const lines = order?.lines.map((line) => returnable(saleReturns(db), line)) ?? []
    // Lines without a supplier left the store, the rest were delivered by suppliers. The latter
    // rename quantity, signedQuantity and price, while refundableQuantity keeps its name in both
    // lists.
    return {
      outboundOrderMaterials: lines.filter(({ supplierId }) => !supplierId),
      purchaseOrderDeliverMaterials: lines
        .filter(({ supplierId }) => supplierId)
        .map(({ quantity, signedQuantity, price, ...line }) => ({
          ...line,
          deliverQuantity: quantity,
          receivedQuantity: signedQuantity,
          unitPrice: price,
        })),
    }
  })
}
