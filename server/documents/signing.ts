/*
 * Records what has arrived on site of picking orders and main-material orders, and tells what is
 * still to be signed for or sent. Both kinds of order pass through the same signFor, which raises
 * signedQuantity on the stored lines and never lets it exceed sentQuantity. The lists of unsigned
 * lines, the count for a person and the question whether the store still owes something read those
 * same lines, so a signature shows in the lists and the count at once.
 */
import type { UploadedFile } from '../../src/api/file.ts'
import type { MaterialSignFor, UnsignedLine } from '../../src/api/materialSigning.ts'
import { addAmounts } from '../../src/core/money.ts'
import { scopeFilter } from '../data/scopes.ts'
import type { Staff } from '../data/staff.ts'
import type { Database } from '../database.ts'
import type { StoredDocument } from '../documents.ts'
import { isAgreed } from '../processes.ts'
import { Refusal, type Service } from '../service.ts'
import { pickingReturns, returnedStatusOf, saleReturns, type StoredReturn } from './materialReturns.ts'
import { ALL_SENT, deliveryOf, describeLine, PART_SENT, PART_SIGNED, type OrderLine } from './orderLines.ts'
import { pickingOrders } from './pickingOrders.ts'
import { saleOrders } from './saleOrders.ts'

/**
 * The part that picking orders and sale orders have in common, so that one set of functions serves
 * both.
 */
interface Order extends StoredDocument {
  lines: OrderLine[]
  signForattachmentList?: UploadedFile[]
}

/** What has been sent of an order, and nobody has signed for yet. */
const waitingLines = ({ lines }: Order) =>
  lines.filter(({ sentQuantity, signedQuantity }) => sentQuantity > signedQuantity)

const describe = (line: OrderLine): UnsignedLine => {
  const { id, materialName, purchaseMethods } = describeLine(line)
  return { id, materialName, purchaseMethods, quantity: line.quantity, signedQuantity: line.signedQuantity }
}

/** Takes down what has arrived of an order, with the pictures that show it. */
function signFor(order: Order | undefined, form: MaterialSignFor, returns: StoredReturn[]) {
  // find gives undefined for an unknown id, and the refusal is made here for both routes.
  if (!order) throw new Refusal('订单不存在或已删除')
  // Any return on the order, under way or finished, blocks signing for all its lines.
  if (returnedStatusOf(returns, order.id) !== 'WITHOUT') throw new Refusal('当前订单已退货或正在退货，不能签收')
  // The form spreads its lines over four lists, but lines are found by id alone, so it makes no
  // difference which list an entry is in. Each must be an array, empty where unused.
  const entries = [
    ...form.materialSignForList,
    ...form.outboundOrderMaterials,
    ...form.purchaseOrderDeliverMaterials,
    ...form.warehouseDirectMaterialReturnList,
  ]
  // First pass: works out the new totals without writing them, so one bad entry leaves the whole
  // order unchanged.
  const signed = entries.map(({ id, signForQuantity }) => {
    const line = order.lines.find((entry) => entry.id === id)
    const signedQuantity = line && addAmounts([line.signedQuantity, signForQuantity])
    // With 10 sent and 6 signed, signing for 4 gives 10 and passes, while 5 gives 11 and is
    // refused. Zero is allowed. An id that is not on this order gets the same refusal.
    if (!line || signForQuantity < 0 || signedQuantity! > line.sentQuantity) throw new Refusal('签收数量超过待签收数量')
    return { line, signedQuantity: signedQuantity! }
  })
  // These are the order's own line objects, so assigning here changes the stored order.
  for (const { line, signedQuantity } of signed) line.signedQuantity = signedQuantity
  // Pictures are added to the earlier ones, as an order can arrive in several deliveries.
  order.signForattachmentList = [...(order.signForattachmentList ?? []), ...form.attachmentList]
}

/** Something of it is on its way, or waits for a signature. */
export const isUnsigned = ({ lines }: Order) => [PART_SENT, ALL_SENT, PART_SIGNED].includes(deliveryOf(lines))

/** Such orders in a person's scope. */
export function countUnsigned(db: Database, user: Staff, scope: unknown) {
  const isInScope = scopeFilter(db, user, scope)
  return [...pickingOrders(db), ...saleOrders(db)].filter(
    (order) => isUnsigned(order) && isInScope({ creatorId: order.creatorId, customerId: order.customerId ?? '' }),
  ).length
}

/** Whether the store still has to send something that a site has ordered. */
export const waitsForStore = (db: Database, site: string) =>
  [...pickingOrders(db), ...saleOrders(db)].some(
    ({ projectId, auditStatus, lines }) =>
      projectId === site &&
      isAgreed({ auditStatus }) &&
      lines.some(({ supplierId, quantity, sentQuantity }) => !supplierId && sentQuantity < quantity),
  )

/**
 * Returns undefined rather than refusing, which lets the reading routes answer for an unknown
 * order.
 */
const find = (orders: Order[], wanted?: string) => orders.find(({ id }) => id === wanted)

export function signingArea(rest: Service) {
  rest.get('/picking/order/material/getPickingOrderUnsignedMaterials', ({ input, db }) => {
    const order = find(pickingOrders(db), input.pickingOrderId)
    // For an unknown order the field is undefined, not an empty list.
    return {
      pickingOrderMaterials: order && waitingLines(order).map((line) => ({ ...describe(line), cancelQuantity: 0 })),
    }
  })
  rest.post<MaterialSignFor>('/picking/order/material/signFor', ({ input, db }) =>
    signFor(find(pickingOrders(db), input.pickingOrderId), input, pickingReturns(db)),
  )

  // Main materials are signed for delivery by delivery.
  rest.get('/saleOrder/getSaleOrderUnsignedMaterials', ({ input, db }) => {
    const order = find(saleOrders(db), input.saleOrderId)
    // An unknown order yields two empty lists here.
    const lines = order ? waitingLines(order) : []
    // Lines without a supplier come from the store, the others from suppliers. Both report the
    // total sent, not the remainder: with 8 sent and 3 signed, the answer says 8 and 3, and 5 are
    // left to sign for.
    return {
      outboundOrderMaterials: lines
        .filter(({ supplierId }) => !supplierId)
        .map((line) => ({ ...describe(line), outboundQuantity: line.sentQuantity })),
      purchaseOrderDeliverMaterials: lines
        .filter(({ supplierId }) => supplierId)
        .map((line) => ({
          ...describe(line),
          deliverQuantity: line.sentQuantity,
          receivedQuantity: line.signedQuantity,
        })),
    }
  })
  rest.post<MaterialSignFor>('/saleOrder/signFor', ({ input, db }) =>
    signFor(find(saleOrders(db), input.saleOrderId), input, saleReturns(db)),
  )
}
