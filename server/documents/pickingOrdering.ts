/*
 * Takes orders for auxiliary materials from draft to approval, and lists, cancels and deletes
 * them. Forms become lines through toLine and toOrder, and the routes hand the result to the save
 * function that serveDocuments returns, so drafts and placed orders are stored the same way.
 * Saving and placing are separate calls: an order must exist before processstart can measure it
 * against the budget and submit it. Amounts, returns and statuses are worked out from the stored
 * lines and returns whenever an order is shown.
 */
import type { ProcessStartInfo } from '../../src/api/approval.ts'
import type {
  PickingOrder,
  PickingOrderForm,
  PickingOrderMaterial,
  PickingOrderQuery,
} from '../../src/api/pickingOrder.ts'
import { addAmounts } from '../../src/core/money.ts'
import { takeFromCart } from '../areas/pickingCart.ts'
import { customers, projects, siteOf } from '../data/customers.ts'
import { enumerations } from '../data/enumerations.ts'
import { findMaterial, showMaterial } from '../data/materials.ts'
import { scopeFilter } from '../data/scopes.ts'
import type { Staff } from '../data/staff.ts'
import type { Database } from '../database.ts'
import { serveDocuments } from '../documents.ts'
import { mentions, passes, within } from '../filters.ts'
import { findIn } from '../records.ts'
import { pageOf, Refusal, type Service } from '../service.ts'
import {
  pickingReturns,
  returnedOf,
  returnedStatusOf,
  returnStatusOf,
  supplierReturnedStatusOf,
} from './materialReturns.ts'
import {
  approvalsOf,
  deliveryOf,
  describeLine,
  giveUp,
  offerOf,
  PART_SENT,
  priceOf,
  send,
  totalOf,
  withdrawn,
  type OrderLine,
} from './orderLines.ts'
import { costsWith } from './pickingCosts.ts'
import { deliveryIn, pickingOrders, statusOf, type StoredPickingOrder } from './pickingOrders.ts'
import { giveUpPurchases } from './purchaseOrders.ts'
import { sharesOf } from './splitOrders.ts'

/**
 * Statuses are compared by size as well as by equality: `>= PLACED` takes in 200 and whatever lies
 * above it, while a withdrawn order, at -1, lies even below a draft.
 */
const [DRAFT, AUDITING, REFUSED, WITHDRAWN, PLACED] = [0, 100, 101, -1, 200]
const PLACING = {
  usual: 'PROJECT_MATERIAL',
  beyond: 'PROJECT_MATERIAL_EXCESS',
  automatic: 'SUPPLIER_DIRECT_PROCUREMENT_AUTOMATED_PICKING_ORDER',
} as const
/**
 * A line with this method keeps no supplier, and a line with another method must name one; toLine
 * enforces both.
 */
const FROM_STORE = 'WAREHOUSE_DIRECT'

const find = (db: Database, id: string) => findIn(pickingOrders(db), id, '领料单不存在或已删除')

/**
 * A Set keeps the order of first appearance, so the joined texts follow the order of the lines.
 */
const distinct = (texts: string[]) => [...new Set(texts)]
const methodName = (code: string) => enumerations.PurchaseMethodsEnum!.find(({ name }) => name === code)?.desc ?? ''

function showLine(db: Database, line: OrderLine) {
  const { id, quantity, price } = line
  const returnedQuantity = returnedOf(pickingReturns(db), id)
  const settlementPrice = priceOf(line)
  // Of 10 ordered and 4 returned, settlementPrice is the price of 10 and this the price of 6. The
  // returned price is the difference of the two, not a third calculation, so the parts add up to
  // the whole.
  const actualSettlementPrice = priceOf({ price, quantity: addAmounts([quantity, -returnedQuantity]) })
  const { costPrice, defaultSupplierId, defaultSupplierName } = showMaterial(findMaterial(line.materialId))
  return {
    ...describeLine(line),
    ...offerOf(line.materialId),
    ...{ costPrice, defaultSupplierId, defaultSupplierName },
    quantity,
    actualCuttingQuantity: line.sentQuantity,
    signedQuantity: line.signedQuantity,
    returnedQuantity,
    returnQuantity: returnedQuantity,
    settlementPrice,
    actualSettlementPrice,
    returnedSettlementPrice: addAmounts([settlementPrice, -actualSettlementPrice]),
    status: deliveryOf([line]),
  } satisfies PickingOrderMaterial
}

/** What lists show of an order. */
function showOrder(order: StoredPickingOrder, db: Database): PickingOrder {
  // An order that has no placedAt goes by its creation time. Drafts get the same fallback, which
  // is why the person and time of placing are left out for them below.
  const { id, lines, projectId, customerId, createTime, isDraft, placedAt = createTime } = order
  const returns = pickingReturns(db)
  const shown = lines.map((line) => showLine(db, line))
  return {
    id,
    pickingOrderNo: `LL${id}`,
    projectId,
    projectName: projects(db).find((project) => project.id === projectId)?.name,
    customerId,
    status: statusOf(order),
    ...(!isDraft && { materialCuttingPersonnel: order.creator, materialCuttingTime: placedAt }),
    returnedStatus: returnedStatusOf(returns, id),
    supplierReturnedStatus: supplierReturnedStatusOf(returns, lines),
    deliveryMethod: distinct(lines.map(({ purchaseMethods }) => methodName(purchaseMethods))).join('、'),
    materialCategory: distinct(shown.map(({ materialCategory = '' }) => materialCategory)).join('、'),
    settlementPrice: totalOf(lines),
    actualSettlementPrice: addAmounts(shown.map((line) => line.actualSettlementPrice)),
    returnedSettlementPrice: addAmounts(shown.map((line) => line.returnedSettlementPrice)),
    showForwardSupplierButton: lines.some(({ supplierId }) => supplierId),
  }
}

function showDetail(order: StoredPickingOrder, db: Database): PickingOrder {
  // The shares are given placedAt in place of createTime, so they are reckoned from the moment of
  // placing and not from that of the first draft. They are added only once the status has reached
  // PLACED.
  const { lines, createTime, placedAt = createTime } = order
  const { signForattachmentList, auditStatus, processInstanceId } = order
  // The fields checkInventory and initiateProcurement are exact opposites: a single line without a
  // supplier sets the first and clears the second.
  return {
    ...showOrder(order, db),
    ...deliveryIn(order),
    ...{ signForattachmentList, auditStatus, processInstanceId },
    checkInventory: lines.some(({ supplierId }) => !supplierId),
    initiateProcurement: lines.every(({ supplierId }) => supplierId),
    pickingOrderMaterials: lines.map((line) => showLine(db, line)),
    ...(statusOf(order) >= PLACED && sharesOf(db, { ...order, createTime: placedAt })),
    pickingOrderReturns: pickingReturns(db)
      .filter(({ orderId }) => orderId === order.id)
      .map((entry) => ({ ...entry, status: returnStatusOf(entry) })),
  }
}

/**
 * Turns a line of a form into a stored line, with the line of the same id in the saved order as
 * its memory. A known line keeps its id and price: saved at 12, it stays at 12 even if the
 * material costs 15 by now. A new line gets a fresh id and today's price. Sent and signed
 * quantities start from zero either way.
 */
function toLine(db: Database, line: PickingOrderMaterial, known: OrderLine[] = []): OrderLine {
  const { materialId = '', materialName, quantity, remark = '' } = line
  const [purchaseMethods, supplierId] = [line.purchaseMethods || FROM_STORE, line.supplierId || '']
  const material = findMaterial(materialId)
  if (!material) throw new Refusal(`${materialName ?? '物料'}不存在`)
  // Number turns numeric text into a number, and the negation refuses zero, negative numbers and
  // NaN alike.
  if (!(Number(quantity) > 0)) throw new Refusal(`请输入${material.name}的下料数量`)
  if (purchaseMethods !== FROM_STORE && !supplierId) throw new Refusal('请选择供应商')
  const before = known.find(({ id }) => id === line.id)
  return {
    id: before?.id ?? db.newId(),
    materialId,
    quantity: Number(quantity),
    price: before?.price ?? material.price,
    purchaseMethods,
    supplierId: purchaseMethods === FROM_STORE ? '' : supplierId,
    remark,
    sentQuantity: 0,
    signedQuantity: 0,
  }
}

/** What a form says about its order. */
function toOrder(db: Database, form: PickingOrderForm, known?: StoredPickingOrder) {
  // An order without lines is refused here, and toLine refuses faulty ones. The routes build the
  // order before they call save, so a refusal leaves nothing half stored by it.
  if (!form.pickingOrderMaterials?.length) throw new Refusal('请选择材料')
  return {
    ...deliveryIn(form),
    lines: form.pickingOrderMaterials.map((line) => toLine(db, line, known?.lines)),
  }
}

function matching(db: Database, user: Staff, query: PickingOrderQuery) {
  // Without a tableType no scope is applied, and orders of all creators and customers go on to the
  // other filters.
  const isInScope = query.tableType ? scopeFilter(db, user, query.tableType) : () => true
  return pickingOrders(db)
    .filter(({ projectId }) => passes(projectId, query.projectId))
    .filter(({ creatorId, customerId = '' }) => isInScope({ creatorId, customerId }))
    .filter((order) => {
      // The status is worked out once and tested against three separate fields of the query; an
      // order has to pass all of them.
      const status = statusOf(order)
      const { placedAt = order.createTime, lines } = order
      // A draft's placedAt is merely its creation time, so a query with a date leaves drafts out
      // instead of matching them by a day on which nothing was placed.
      const isDated = query.materialCuttingTimeStart || query.materialCuttingTimeEnd
      return (
        passes(status, query.status) &&
        passes(status, query.statusList) &&
        passes(status, query.pickingOrderStatusList) &&
        (!query.signFor || status >= PART_SENT) &&
        passes(distinct(lines.map(({ purchaseMethods }) => purchaseMethods)), query.purchaseMethods) &&
        passes(distinct(lines.map(({ supplierId }) => supplierId)), query.supplierId) &&
        passes(supplierReturnedStatusOf(pickingReturns(db), lines), query.supplierReturnedStatus) &&
        (!isDated || !order.isDraft) &&
        within(placedAt, query.materialCuttingTimeStart, query.materialCuttingTimeEnd)
      )
    })
    .sort((one, other) => other.createTime - one.createTime)
}

/**
 * Both searches use these words, so a keyword finds the same materials in the list of orders and
 * in the list of lines.
 */
const wordsOf = ({ materialId }: OrderLine) => {
  const { name, materialNo, model } = findMaterial(materialId)
  return [name, materialNo, model]
}

/** What has gone back is left out, as settlements have it. */
const usedPart = (line: ReturnType<typeof showLine>) => ({
  ...line,
  quantity: addAmounts([line.quantity, -line.returnedQuantity]),
  settlementPrice: line.actualSettlementPrice,
})

/** How sites order auxiliary materials, and what becomes of their orders. */
export function pickingOrderArea(rest: Service) {
  // No path for saving is given here. The routes below call save themselves, because each has to
  // prepare the order first.
  const { save } = serveDocuments(rest, {
    auditType: ['PROJECT_MATERIAL', 'PROJECT_MATERIAL_EXCESS'],
    // The isBeyond stored with the order counts here, so processstart has to put its new value
    // into the same save that submits the order.
    approvals: ({ lines, isBeyond }, db) => approvalsOf(db, PLACING, lines, isBeyond),
    records: pickingOrders,
    paths: { detail: 'GET /picking/order/info' },
    // The routes wrap their changes in `order`, and this unwraps them. The changes may be partial:
    // processstart passes no lines.
    toRecord: ({ order }: { order: Partial<StoredPickingOrder> }) => order,
    show: showDetail,
    isDraft: ({ isDraft }) => !!isDraft,
    onPass: send,
  })

  rest.post<PickingOrderQuery>('/picking/order/page', ({ input, db, user }) => {
    const found = matching(db, user, input).filter(({ id, projectId, customerId, creator, lines }) => {
      const site = projects(db).find((project) => project.id === projectId)
      const customer = customers(db).find((entry) => entry.id === customerId)
      // One keyword is looked for in the order's number, its people, its site and its materials.
      // The number is written with its LL prefix, as lists show it.
      const words = [`LL${id}`, creator, site?.name, customer?.name, customer?.tel, ...lines.flatMap(wordsOf)]
      return mentions(words, input.searchKeyWord)
    })
    const { records, total } = pageOf(found, input)
    return { records: records.map((order) => showOrder(order, db)), total }
  })
  rest.post<PickingOrderQuery>('/picking/order/material/page', ({ input, db, user }) => {
    // Drafts, refused and withdrawn orders don't count as material in use; those awaiting approval
    // do.
    const counted = matching(db, user, input).filter(
      (order) => statusOf(order) === AUDITING || statusOf(order) >= PLACED,
    )
    const lines = counted
      .flatMap((order) => order.lines)
      .filter((line) => mentions(wordsOf(line), input.searchKeyWord))
      .map((line) => showLine(db, line))
    // With a pickingOrderStatusList each line shrinks to what was kept: 10 ordered and 4 returned
    // show as 6, and a line returned in full drops out as 0. This happens before the page is cut,
    // so dropped lines don't count in the total.
    return pageOf(input.pickingOrderStatusList ? lines.map(usedPart).filter(({ quantity }) => quantity) : lines, input)
  })

  rest.post<PickingOrderForm>('/picking/order/save', ({ input, ...call }) => {
    const { id, projectId, pickingCart } = input
    const known = id ? find(call.db, id) : undefined
    // A new order starts as a draft within budget. A saved one starts from what withdrawn makes of
    // it, and the fields of the form are laid over that.
    const state = known ? withdrawn(known) : { isDraft: true, isBeyond: false }
    const order = { ...state, ...toOrder(call.db, input, known) }
    const savedId = save({ ...call, input: { id, projectId, order } })
    // What a saved order holds waits in the cart no longer: nobody orders it a second time.
    const ordered = order.lines.map(({ materialId }) => materialId)
    // The cart is emptied after save, so a refused order leaves it as it was. Editing a saved
    // order doesn't touch the cart, whose contents may have been added since.
    if (pickingCart && !known) takeFromCart(call.db, projectId, ordered)
    return savedId
  })
  rest.post<PickingOrderForm & { id: string }>('/picking/order/update', ({ input, ...call }) => {
    const known = find(call.db, input.id)
    save({ ...call, input: { id: known.id, order: { ...withdrawn(known), ...toOrder(call.db, input, known) } } })
  })

  // The order's own lines count once, whether or not it is already among the placed ones, because
  // costsWith adds only lines whose ids it hasn't found there. With a budget of 1000, other orders
  // of 800 and this one of 300, the excess is 100 either way: 300 against 200 left, or 0 against
  // -100. One category in excess is enough.
  const isBeyond = (db: Database, { projectId = '', lines }: StoredPickingOrder) =>
    costsWith(db, projectId, lines).some(({ excess }) => excess > 0)
  rest.post<{ id: string }>('/picking/order/checkexcess', ({ input, db }) => isBeyond(db, find(db, input.id)))
  rest.post<{ id: string; processStartInfo: ProcessStartInfo | null }>(
    '/picking/order/processstart',
    ({ input: { id, processStartInfo }, ...call }) => {
      const { db } = call
      const order = find(db, id)
      // Checked at placing only, so a draft can still be saved and edited while the site is closed
      // to orders.
      if (!siteOf(db, order.projectId).cuttingStatus) {
        throw new Refusal('该工地已经禁止下料，如有疑问请联系管理员。')
      }
      // One that came back begins anew, in an approval of its own.
      const placed = { isDraft: false, isBeyond: isBeyond(db, order), placedAt: Date.now(), processInstanceId: '' }
      // The excess was measured just before, as the budget may have been used up by other orders
      // since checkexcess was asked.
      save({ ...call, input: { id, processStartInfo, order: placed } })
    },
  )

  rest.post<{ id: string }>('/picking/order/cancel', ({ input, db }) => {
    const order = find(db, input.id)
    // PLACED is matched exactly, so an order with a later delivery status can't be cancelled, nor
    // can one that awaits approval. Drafts are deleted instead.
    if (![REFUSED, WITHDRAWN, PLACED].includes(statusOf(order))) throw new Refusal('当前状态的领料单不能作废')
    giveUpPurchases(db, order.id)
    giveUp(db, order)
  })
  rest.post<{ id: string }>('/picking/order/delete', ({ input, db }) => {
    const order = find(db, input.id)
    if (statusOf(order) !== DRAFT) throw new Refusal('只能删除待下料的领料单')
    giveUpPurchases(db, order.id)
    // The order must be the stored object itself: for a copy indexOf would give -1, and splice
    // would then remove the last order of the collection.
    pickingOrders(db).splice(pickingOrders(db).indexOf(order), 1)
  })
}
