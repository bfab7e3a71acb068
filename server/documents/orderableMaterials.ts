/*
 * Works out which of a customer's chosen materials can still be ordered, and serves them page by
 * page with their quantity and remark open to change. A chosen material is tied to orders of the
 * same customer through the line that stands for it. That link decides whether a second order is
 * refused, which status the customer gets and which figures are shown. It is searched for anew at
 * each call, whereas the status is written to the customer and is only as current as the last run
 * of settleOrders.
 */
import type { CustomerMaterialOrderItem } from '../../src/api/saleOrder.ts'
import { addAmounts } from '../../src/core/money.ts'
import { customerOf, customers } from '../data/customers.ts'
import { findMaterial, suppliers } from '../data/materials.ts'
import { findSelected } from '../data/selections.ts'
import { atBeginning, type Database } from '../database.ts'
import { mentions } from '../filters.ts'
import { findIn } from '../records.ts'
import { pageOf, Refusal, type Service } from '../service.ts'
import { chosenMaterials, type ChosenMaterial } from './chosenMaterials.ts'
import { allowedOf, costOf } from './mainMaterialControl.ts'
import { returnedOf, saleReturns } from './materialReturns.ts'
import { ALL_SENT, ALL_SIGNED, describeLine, offerOf, PART_SENT, PART_SIGNED } from './orderLines.ts'
import { PLACED, saleOrders, statusOf, statusText, type StoredSaleOrder } from './saleOrders.ts'

/** While its order has one of these states, a material cannot be ordered again. */
const ORDERED = [PLACED, 100, 101, PART_SENT, ALL_SENT, PART_SIGNED, ALL_SIGNED]
export const STOCK = 'WAREHOUSE_DIRECT'
const SUPPLEMENT = 'SUPPLEMENTARY_ORDER'

export const findChosen = (db: Database, id?: string) => findIn(chosenMaterials(db), id, '选材已被删除，请刷新后查看')

/** The line of an order that stands for a material of a selection. */
const lineOf = ({ lines }: StoredSaleOrder, { id, materialId, wasOrdered }: ChosenMaterial) =>
  lines.find((line) =>
    line.customerMaterialId ? line.customerMaterialId === id : wasOrdered && line.materialId === materialId,
  )

/** The orders on which a material of a selection stands, the latest first. */
export const ordersOf = (db: Database, chosen: ChosenMaterial) =>
  saleOrders(db)
    .filter((order) => order.customerId === chosen.customerId && ORDERED.includes(statusOf(order)))
    .filter((order) => lineOf(order, chosen))
    .sort((one, other) => other.createTime - one.createTime)

/** The order that keeps a material from being ordered again; others only complete it. */
export const orderOf = (db: Database, chosen: ChosenMaterial) =>
  ordersOf(db, chosen).find(({ orderType }) => orderType !== SUPPLEMENT)

/** What was chosen is ordered once, except to complete an order, and not any more when something else was chosen. */
export function refuseOutdated({ id, orderType, lines }: StoredSaleOrder, db: Database) {
  // Lines without a customerMaterialId have no chosen material to be compared with, so they pass
  // unchecked.
  for (const { customerMaterialId, materialId } of lines.filter((line) => line.customerMaterialId)) {
    const { name } = findMaterial(materialId)
    const chosen = chosenMaterials(db).find((entry) => entry.id === customerMaterialId)
    // One test covers two cases: a chosen material that is gone gives undefined, and one that was
    // replaced under the same id gives another materialId.
    if (chosen?.materialId !== materialId) throw new Refusal(`${name}已不在选材清单中，请从订单中删除`)
    const order = orderType !== SUPPLEMENT && orderOf(db, chosen)
    // The order found may be the very one being checked. Without the comparison of ids, an order
    // that already counts could not be saved again.
    if (order && order.id !== id) throw new Refusal(`${name}已下单，请勿重复下单`)
  }
}

/** The customer's file says whether nothing, some or all of what was chosen has been ordered. */
export function settleOrders(db: Database, customerId?: string) {
  const chosen = chosenMaterials(db).filter((entry) => entry.customerId === customerId)
  const ordered = chosen.filter((entry) => orderOf(db, entry)).length
  const customer = customerOf(db, customerId)
  // With three materials chosen, none ordered gives 0, one gives 1 and three give 2. A customer
  // with nothing chosen gets 0 as well, because the test for no orders comes first; comparing 0
  // with 0 would give 2.
  customer.materialOrderStatus = !ordered ? 0 : ordered < chosen.length ? 1 : 2
}
atBeginning((db) => customers(db).forEach(({ id }) => settleOrders(db, id)))

function showOrderable(db: Database, chosen: ChosenMaterial): CustomerMaterialOrderItem {
  const { id, customerId, materialId, quantity, remark } = chosen
  const { price, supplierId, stock } = findMaterial(materialId)
  const order = orderOf(db, chosen)
  // Returns are added up over supplementary orders too, so these lines come from ordersOf and not
  // just from the order found above.
  const lines = ordersOf(db, chosen).flatMap((entry) => entry.lines.filter((line) => line.materialId === materialId))
  const purchaseMethods = supplierId ? 'SUPPLIER_DIRECT_PROCUREMENT' : STOCK
  // The order may have been corrected since.
  const ordered = order && lineOf(order, chosen)
  // The ordered line is spread over the quantity, price, purchase method and supplier of the
  // selection and the material, while id, materialId and remark follow it and so stay those of the
  // chosen material. If 10 were chosen and the order now says 8, materialQty is 8. Without an
  // order the spread adds nothing and the first values stand.
  return {
    ...describeLine({ quantity, price, purchaseMethods, supplierId, ...ordered, id, materialId, remark }),
    ...offerOf(materialId),
    materialQty: ordered?.quantity ?? quantity,
    space: findSelected(db, id)?.parents[0]?.space,
    costPrice: costOf(materialId),
    availableInventory: stock,
    costMaterialQty: allowedOf(db, customerId, materialId),
    returnedQuantity: addAmounts(lines.map((line) => returnedOf(saleReturns(db), line.id))),
    defaultSupplierId: supplierId,
    defaultSupplierName: suppliers.find((supplier) => supplier.id === supplierId)?.supplierName,
    ...(order && {
      orderId: order.id,
      projectId: order.projectId,
      orderStatus: statusOf(order),
      orderStatusDesc: statusText(statusOf(order)),
    }),
  }
}

/** What of an owner's selection can be ordered. */
export function orderableMaterialArea(rest: Service) {
  rest.post<{ customerId: string; searchKeyword?: string; pageNo: number; pageSize: number }>(
    '/customerMaterial/order/page',
    ({ input, db }) => {
      const found = chosenMaterials(db).filter(({ customerId, materialId }) => {
        const { name, model } = findMaterial(materialId)
        return customerId === input.customerId && mentions([name, model], input.searchKeyword)
      })
      // The page is cut after filtering, so total counts the matches on all pages, and orders are
      // searched just for the records of this one.
      const { records, total } = pageOf(found, input)
      return { records: records.map((chosen) => showOrderable(db, chosen)), total }
    },
  )
  rest.post<{ id: string; materialQty: number }>('/customerMaterial/order/update', ({ input, db }) => {
    const chosen = findChosen(db, input.id)
    if (orderOf(db, chosen)) throw new Refusal('该材料已下单，不能修改数量')
    // The negation also refuses NaN and a missing quantity, which `<= 0` would let through.
    if (!(input.materialQty > 0)) throw new Refusal('数量必须大于0')
    // Keeps the quantity from before the first change: going from 10 to 12 and then to 15 leaves
    // 10 here, since ??= assigns only while nothing is stored.
    chosen.reckonedQuantity ??= chosen.quantity
    chosen.quantity = input.materialQty
  })
  // A remark may still change once the material is ordered, so orderOf isn't asked here.
  rest.post<{ id: string; remark: string }>('/customerMaterial/order/updateRemark', ({ input, db }) => {
    findChosen(db, input.id).remark = input.remark
  })
}
