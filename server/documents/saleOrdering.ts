/*
 * Keeps customers' main-material orders and answers the requests that list, show, save, place,
 * cancel and delete them. A form goes through toOrder, which checks each line, and then through
 * the save that serveDocuments hands back, where the order's lines decide which approvals it
 * needs. Reading goes the other way: showOrder builds the list view from a stored order, and
 * showDetail adds lines, delivery, supplements and returns to it. Supplements are orders of their
 * own that point to their original by id. Creating, updating, placing and cancelling change the
 * records first and call settleOrders afterwards.
 */
import type { ProcessStartInfo } from '../../src/api/approval.ts'
import type {
  ExcessQuery,
  SaleOrder,
  SaleOrderForm,
  SaleOrderMaterial,
  SaleOrderQuery,
} from '../../src/api/saleOrder.ts'
import { addAmounts } from '../../src/core/money.ts'
import { maskPhone } from '../areas/customers.ts'
import { customers, projects } from '../data/customers.ts'
import { findMaterial, suppliers } from '../data/materials.ts'
import { scopeFilter } from '../data/scopes.ts'
import type { Database } from '../database.ts'
import { serveDocuments } from '../documents.ts'
import { mentions, passes, within } from '../filters.ts'
import { findIn } from '../records.ts'
import { pageOf, Refusal, type Call, type Service } from '../service.ts'
import { allowedOf, checkExcess, excessOf, summaryOf } from './mainMaterialControl.ts'
import {
  returnedOf,
  returnedStatusOf,
  saleReturns,
  returnStatusOf,
  supplierReturnedStatusOf,
} from './materialReturns.ts'
import { findChosen, ordersOf, refuseOutdated, settleOrders, STOCK } from './orderableMaterials.ts'
import {
  ALL_SENT,
  ALL_SIGNED,
  approvalsOf,
  deliveryOf,
  describeLine,
  giveUp,
  isStanding,
  PART_SENT,
  PART_SIGNED,
  regionText,
  send,
  totalOf,
  withdrawn,
} from './orderLines.ts'
import { PLACED, saleOrders, statusOf, statusText, type SaleLine, type StoredSaleOrder } from './saleOrders.ts'
import { sharesOf } from './splitOrders.ts'

/**
 * The kinds of approval that approvalsOf chooses from, given an order's lines and whether any
 * material goes beyond what was allowed.
 */
const PLACING = {
  usual: 'SALE_ORDER',
  beyond: 'SALE_ORDER_EXCESS',
  automatic: 'SUPPLIER_DIRECT_PROCUREMENT_AUTOMATED_SALE_ORDER',
} as const
/**
 * The statuses in which showDetail adds the result of sharesOf; in any other status those fields
 * are absent.
 */
const DELIVERED = [PLACED, PART_SENT, ALL_SENT, PART_SIGNED, ALL_SIGNED]

interface Placing {
  processStartInfo?: ProcessStartInfo | null
}

/**
 * Derived from the id whenever it is shown and not stored: id 123 reads ZC123. The keyword search
 * compares against this form too.
 */
const numberOf = ({ id }: { id: string }) => `ZC${id}`

const find = (db: Database, id?: string) => findIn(saleOrders(db), id, '主材单不存在或已删除')

/** What lists show of an order. */
function showOrder(order: StoredSaleOrder, db: Database): SaleOrder {
  // An order without a placing time or placer of its own falls back on when and by whom it was
  // created. For a draft both are left out of the result altogether, so whoever reads orderTime
  // has to cope with its absence.
  const {
    customerId,
    projectId,
    creator,
    createTime,
    isDraft,
    orderTime = createTime,
    orderCreator = creator,
    lines,
  } = order
  const customer = customers(db).find(({ id }) => id === customerId)
  const status = statusOf(order)
  return {
    id: order.id,
    orderNo: numberOf(order),
    orderType: order.orderType ?? 'COMMON_ORDER',
    originalOrderId: order.originalOrderId,
    createSource: order.createSource ?? 'manually_create',
    projectId,
    projectName: projects(db).find(({ id }) => id === projectId)?.name,
    customerId,
    customerName: customer?.name,
    customerTel: customer && maskPhone(customer.tel),
    status,
    statusDesc: statusText(status),
    creator,
    createTime,
    ...(!isDraft && { orderCreator, orderTime }),
    returnedStatus: returnedStatusOf(saleReturns(db), order.id),
    supplierReturnedStatus: supplierReturnedStatusOf(saleReturns(db), lines),
    showForwardSupplierButton: lines.some(({ supplierId }) => supplierId),
  }
}

/**
 * The link is kept on the supplement alone; the original holds no list. Cancelled supplements and
 * drafts are included here, so callers that care about the state filter the result themselves.
 */
const supplementsOf = (db: Database, { id }: StoredSaleOrder) =>
  saleOrders(db).filter(({ originalOrderId }) => originalOrderId === id)

/** Nothing completes an order that is given up. */
function giveUpSupplements(db: Database, order: StoredSaleOrder) {
  // Supplements already cancelled are left out, so they are neither checked nor given up a second
  // time.
  const supplements = supplementsOf(db, order).filter(({ auditStatus }) => auditStatus !== 'cancel')
  // All supplements are checked before the first is given up. If the third of three has been sent,
  // the refusal leaves the other two as they were.
  if (supplements.some(({ lines }) => deliveryOf(lines))) throw new Refusal('该主材单的补单已出库，不能作废')
  for (const supplement of supplements) giveUp(db, supplement)
}

/** How much of a material stands on some orders. */
const quantityOn = (orders: StoredSaleOrder[], materialId: string) =>
  addAmounts(orders.flatMap(({ lines }) => lines.map((one) => (one.materialId === materialId ? one.quantity : 0))))

/**
 * Weighs the order's whole quantity of the material, not one line's: two lines of 3 and 4 count as
 * 7, and both lines then show the same excess.
 */
const excessOn = (db: Database, order: StoredSaleOrder, materialId: string) =>
  excessOf(db, order.customerId ?? '', materialId, quantityOn([order], materialId), order.createTime)

/**
 * Joins what the line stores with what is worked out anew at each reading: supplements still
 * standing, returns, the allowed quantity and the excess. A material without an allowed quantity
 * shows 0. The default supplier comes from the material and may differ from the one chosen on the
 * line.
 */
function showLine(db: Database, order: StoredSaleOrder, line: SaleLine): SaleOrderMaterial {
  const { customerId = '' } = order
  const { materialId, quantity, price } = line
  const { isOffered, materialNo, supplierId } = findMaterial(materialId)
  return {
    ...describeLine(line),
    customerMaterialId: line.customerMaterialId,
    materialNo,
    salesPrice: price,
    materialQty: quantity,
    quantity,
    actualCuttingQuantity: line.sentQuantity,
    actualSupplementaryOrderQuantity: quantityOn(supplementsOf(db, order).filter(isStanding), materialId),
    signedQuantity: line.signedQuantity,
    returnedQuantity: returnedOf(saleReturns(db), line.id),
    costSchemeQuantity: allowedOf(db, customerId, materialId) ?? 0,
    excessQuantity: excessOn(db, order, materialId),
    defaultSupplierId: supplierId,
    defaultSupplierName: suppliers.find(({ id }) => id === supplierId)?.supplierName,
    materialStatus: isOffered ? 1 : 0,
    materialStatusDesc: isOffered ? '启用' : '禁用',
  }
}

function showDetail(order: StoredSaleOrder, db: Database): SaleOrder {
  // sharesOf gets a copy whose createTime is the time of placing, so a draft saved on Monday and
  // placed on Thursday counts from Thursday. Supplements are shown with showOrder rather than
  // showDetail, which keeps them short and stops the nesting at one level. checkInventory is true
  // as soon as one line has no supplier.
  return {
    ...showOrder(order, db),
    expectedDeliveryTime: order.expectedDeliveryTime,
    saleOrderDelivery: {
      id: `${order.id}1`,
      receiver: order.receiver,
      receiverTel: order.receiverTel,
      region: order.receiverRegion,
      regionText: regionText(order.receiverRegion),
      address: order.receiverAddress,
    },
    remark: order.remark,
    attachmentList: order.attachmentList,
    signForattachmentList: order.signForattachmentList,
    checkInventory: order.lines.some(({ supplierId }) => !supplierId),
    saleOrderMaterialList: order.lines.map((line) => showLine(db, order, line)),
    ...(DELIVERED.includes(statusOf(order)) &&
      sharesOf(db, { ...order, createTime: order.orderTime ?? order.createTime })),
    supplementaryOrders: supplementsOf(db, order).map((supplement) => showOrder(supplement, db)),
    saleOrderReturnList: saleReturns(db)
      .filter(({ orderId }) => orderId === order.id)
      .map((entry) => ({ ...entry, status: returnStatusOf(entry) })),
  }
}

/** What a form says about its order, each line checked. */
function toOrder(db: Database, form: SaleOrderForm) {
  // A form without delivery details is accepted; receiver, phone, region and address then stay
  // undefined.
  const { saleOrderMaterialList, saleOrderDelivery = {}, expectedDeliveryTime } = form
  if (!saleOrderMaterialList.length) throw new Refusal('请选择材料')
  const lines = saleOrderMaterialList.map((line): SaleLine => {
    const { materialId = '', materialName, materialQty, remark } = line
    // An empty string counts as not given, hence || and not ??: a line without a purchase method
    // is taken from stock.
    const [purchaseMethods, supplierId] = [line.purchaseMethods || STOCK, line.supplierId || '']
    const material = findMaterial(materialId)
    if (!material) throw new Refusal(`${materialName ?? '物料'}不存在`)
    // Written as a negated comparison so that NaN is refused too. A missing quantity becomes NaN
    // and fails along with 0 and -2, while "2.5" passes and is stored as the number 2.5.
    if (!(Number(materialQty) > 0)) throw new Refusal(`请输入${material.name}的下单数量`)
    if (purchaseMethods !== STOCK && !supplierId) throw new Refusal('请选择供应商')
    // The price comes from the material, never from the form. Each line gets a new id and starts
    // with nothing sent or signed, so updating an order replaces its lines rather than editing
    // them. A stock line drops any supplier the form named, because an empty supplierId is what
    // marks a line as the store's to send.
    return {
      id: db.newId(),
      customerMaterialId: line.customerMaterialId,
      materialId,
      quantity: Number(materialQty),
      price: material.price,
      purchaseMethods,
      supplierId: purchaseMethods === STOCK ? '' : supplierId,
      remark: remark ?? '',
      sentQuantity: 0,
      signedQuantity: 0,
    }
  })
  return {
    lines,
    receiver: saleOrderDelivery.receiver,
    receiverTel: saleOrderDelivery.receiverTel,
    receiverRegion: saleOrderDelivery.region,
    receiverAddress: saleOrderDelivery.address,
    expectedDeliveryTime: expectedDeliveryTime || undefined,
    remark: form.remark,
    attachmentList: form.attachmentList,
  }
}

function matches(order: StoredSaleOrder, query: SaleOrderQuery, db: Database) {
  // Filters work on the values the list shows, so number, names and status match what the user
  // sees. The phone number is the exception: the shown one is masked, so the search takes the full
  // one from the customer. Drafts have no order time and are compared as 0.
  const shown = showOrder(order, db)
  const { orderNo, orderCreator, customerName, projectName, orderTime = 0 } = shown
  const tel = customers(db).find(({ id }) => id === order.customerId)?.tel
  // Every condition must hold. Purchase methods and suppliers are gathered from all lines without
  // repeats, since one order can mix several of them.
  return (
    passes(shown.status, query.status) &&
    passes(shown.status, query.statusList) &&
    (!query.signFor || Number(shown.status) >= PART_SENT) &&
    passes(shown.supplierReturnedStatus, query.supplierReturnedStatus) &&
    passes([...new Set(order.lines.map(({ purchaseMethods }) => purchaseMethods))], query.purchaseMethods) &&
    passes([...new Set(order.lines.map(({ supplierId }) => supplierId))], query.supplierId) &&
    within(orderTime, query.orderTimeStart, query.orderTimeEnd) &&
    mentions([orderNo, orderCreator, customerName, tel, projectName], query.searchKeyword)
  )
}

/** How main materials are ordered: what can be ordered, what that comes to, and what becomes of it. */
export function saleOrderArea(rest: Service) {
  const { save } = serveDocuments(rest, {
    auditType: ['SALE_ORDER', 'SALE_ORDER_EXCESS'],
    approvals(order, db) {
      // One material over its allowance is enough to make the whole order count as beyond.
      const isBeyond = order.lines.some(({ materialId }) => excessOn(db, order, materialId) > 0)
      return approvalsOf(db, PLACING, order.lines, isBeyond)
    },
    records: saleOrders,
    paths: { detail: 'GET /saleOrder/detail' },
    // Only the nested order is taken into the record; customerId and processStartInfo travel
    // beside it in the input of save.
    toRecord: ({ order }: { order: Partial<StoredSaleOrder> }) => order,
    show: showDetail,
    isDraft: ({ isDraft }) => !!isDraft,
    refuseOutdated,
    onPass: send,
    // What nobody orders any more is open again.
    onReturn: (order, db) => settleOrders(db, order.customerId),
  })

  rest.post<SaleOrderQuery>('/saleOrder/page', ({ input, db, user }) => {
    // Without a tableType the list is not narrowed by scope.
    const isInScope = input.tableType ? scopeFilter(db, user, input.tableType) : () => true
    // The comparisons on stored fields come first because matches builds the full list view of
    // each order it tests. Sorting is done on the filtered copy, so the collection keeps its own
    // order.
    const found = saleOrders(db)
      .filter(
        ({ creatorId, customerId = '' }) =>
          passes(customerId, input.customerId) && isInScope({ creatorId, customerId }),
      )
      .filter((order) => matches(order, input, db))
      .sort((one, other) => other.createTime - one.createTime)
    const { records, total } = pageOf(found, input)
    // Only the orders of the requested page are turned into their shown form again.
    return { records: records.map((order) => showOrder(order, db)), total }
  })
  rest.get('/saleOrder/orderPriceSum', ({ input, db }) => totalOf(find(db, input.id).lines))

  // Serves both placing at once and saving a draft; only isDraft differs. The form and the
  // original are checked before save, so a refusal there stores nothing. An order that names no
  // original skips that check.
  const create = (call: Call<SaleOrderForm & Placing>, isDraft: boolean) => {
    const { customerId, orderType, originalOrderId, createSource, processStartInfo } = call.input
    const order = { ...toOrder(call.db, call.input), orderType, originalOrderId, createSource, isDraft }
    const original = originalOrderId && find(call.db, originalOrderId)
    if (original && original.auditStatus === 'cancel') throw new Refusal('原主材单已作废，不能补单')
    const id = save({ ...call, input: { customerId, order, processStartInfo } })
    settleOrders(call.db, customerId)
    return id
  }
  rest.post<SaleOrderForm & Placing>('/saleOrder/createPlaceOrder', (call) => create(call, false))
  rest.post<SaleOrderForm & Placing>('/saleOrder/create', (call) => create(call, true))

  rest.post<SaleOrderForm & { id: string }>('/saleOrder/update', ({ input, ...call }) => {
    const known = find(call.db, input.id)
    // The form's values are spread last and so win over what withdrawn keeps of the known order.
    const order = { ...withdrawn(known), ...toOrder(call.db, input) }
    save({ ...call, input: { id: known.id, order } })
    settleOrders(call.db, known.customerId)
  })
  rest.post<{ id: string } & Placing>('/saleOrder/placeOrder', ({ input, db, ...call }) => {
    // The stored lines are placed as they are; only the placing fields change. createTime stays,
    // which is why orderTime is recorded separately.
    const order = find(db, input.id)
    // One that came back begins anew, in an approval of its own.
    const placed = { isDraft: false, orderTime: Date.now(), orderCreator: call.user.name, processInstanceId: '' }
    save({ ...call, db, input: { ...input, order: placed } })
    settleOrders(db, order.customerId)
  })

  rest.post<{ id: string }>('/saleOrder/cancel', ({ input, db }) => {
    const order = find(db, input.id)
    // Exactly this status is accepted, so an order that is partly sent can't be cancelled any
    // more.
    if (statusOf(order) !== PLACED) throw new Refusal('只能作废已下单且未出库的主材单')
    // Must come before giving up the order itself: it can still refuse, and then nothing has
    // changed.
    giveUpSupplements(db, order)
    giveUp(db, order)
    settleOrders(db, order.customerId)
  })
  rest.post<{ id: string }>('/saleOrder/delete', ({ input, db }) => {
    const order = find(db, input.id)
    // Any status other than 0 refuses.
    if (statusOf(order)) throw new Refusal('只能删除待下单的主材单')
    // Cancelled supplements don't stand in the way; a supplement that is still a draft does.
    if (supplementsOf(db, order).some(({ auditStatus }) => auditStatus !== 'cancel'))
      throw new Refusal('该主材单还有补单，不能删除')
    // Removes the order from the collection in place. indexOf compares by identity, so find has to
    // return the stored object itself and not a copy.
    saleOrders(db).splice(saleOrders(db).indexOf(order), 1)
  })

  rest.post<ExcessQuery>('/saleOrder/getExcess', ({ input, db }) => checkExcess(db, input))
  rest.post<{ customerId: string }>('/saleOrder/order/categorySummary', ({ input, db }) =>
    summaryOf(db, input.customerId),
  )
  rest.get('/saleOrder/getSaleOrderByCustomerMaterialId', ({ input, db }) =>
    ordersOf(db, findChosen(db, input.customerMaterialId)).map((order) => showOrder(order, db)),
  )
}
