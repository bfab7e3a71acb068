import { collection, type Database } from '../database.ts'
import type { StoredDocument } from '../documents.ts'
import { Refusal, type Service } from '../service.ts'
import { deliveriesOf, orderStatus, type OrderLine, type PlacedOrder } from './orderLines.ts'
import { pickingOrders } from './pickingOrders.ts'
import { saleOrders } from './saleOrders.ts'

const PLACED = 1
const isWaiting = (order: StoredDocument & { lines: OrderLine[] }) => orderStatus(order, PLACED) === PLACED

/** Placed orders that could not be split among the store and the suppliers: one of each kind. */
const unsplit = collection('unsplitOrders', (db) => {
  const orders = [saleOrders(db).find(isWaiting), pickingOrders(db).find(isWaiting)]
  return new Set(orders.map((order) => order?.id))
})

/** How the store and the suppliers share a placed order. */
export const sharesOf = (db: Database, order: PlacedOrder) =>
  unsplit(db).has(order.id) ? { splitOrderFailure: true } : deliveriesOf(order)

export function splitOrderArea(rest: Service) {
  rest.get('/splitOrderFailure/reSplitSaleOrder', ({ input, db }) => {
    if (!unsplit(db).delete(input.id)) throw new Refusal('该订单已拆单，请刷新后查看')
  })
}
