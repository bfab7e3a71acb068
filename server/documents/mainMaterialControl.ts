import type { ExcessCheckResult, ExcessQuery, SaleOrderCategorySummary } from '../../src/api/saleOrder.ts'
import { groupRows } from '../../src/core/groups.ts'
import { addAmounts } from '../../src/core/money.ts'
import { schemeOf } from '../data/costControl.ts'
import { findMaterial, showMaterial } from '../data/materials.ts'
import { collection, type Database } from '../database.ts'
import { chosenMaterials } from './chosenMaterials.ts'
import { returnedOf, saleReturns } from './materialReturns.ts'
import { isStanding, priceOf, quantitiesOf, totalOf } from './orderLines.ts'
import { saleOrders } from './saleOrders.ts'

const NOTES: Partial<Record<string, string>> = { 瓷砖: '含5%损耗', 地板: '含5%损耗', 窗帘: '按1.8倍褶皱计算' }

/** How much of each material the cost control has reckoned with, for the customers who were under it from the first. */
const reckoned = collection('reckonedMaterials', (db) => {
  const ordered = saleOrders(db).flatMap(({ customerId = '', lines }) =>
    lines.flatMap(({ materialId, reckonedQuantity: quantity }) =>
      quantity ? { customerId, materialId, quantity } : [],
    ),
  )
  const others = chosenMaterials(db).filter(({ wasOrdered }) => !wasOrdered)
  const controlled = [...ordered, ...others].filter(({ customerId }) => schemeOf(db, customerId))
  return new Map(
    groupRows(controlled, ({ customerId }) => customerId).map(({ key, rows }) => [key, quantitiesOf(rows)]),
  )
})

/** For the others it reckons with what has been chosen. */
const reckonedFor = (db: Database, customerId: string) =>
  reckoned(db).get(customerId) ??
  quantitiesOf(
    chosenMaterials(db)
      .filter((chosen) => chosen.customerId === customerId)
      .map(({ materialId, quantity, reckonedQuantity = quantity }) => ({ materialId, quantity: reckonedQuantity })),
  )

/** What one of it counts for the cost control. */
export const costOf = (materialId: string) => showMaterial(findMaterial(materialId)).costPrice ?? 0

/** What the cost control allows of a material; nothing is known where costs are not controlled. */
export const allowedOf = (db: Database, customerId: string, materialId: string) =>
  schemeOf(db, customerId) && reckonedFor(db, customerId).get(materialId)

/** How much of a material the customer has been ordered, and how much of that has gone back. */
function orderedOf(db: Database, customerId: string, materialId: string, before = Infinity) {
  const lines = saleOrders(db)
    .filter((order) => order.customerId === customerId && isStanding(order))
    .filter(({ createTime }) => createTime < before)
    .flatMap((order) => order.lines.filter((line) => line.materialId === materialId))
  return {
    ordered: addAmounts(lines.map(({ quantity }) => quantity)),
    returned: addAmounts(lines.map(({ id }) => returnedOf(saleReturns(db), id))),
  }
}

/** How far a material goes beyond the cost control with so much more of it, beside what was ordered before that time. */
export function excessOf(db: Database, customerId: string, materialId: string, more: number, before?: number) {
  if (!schemeOf(db, customerId)) return 0
  const { ordered, returned } = orderedOf(db, customerId, materialId, before)
  return Math.max(addAmounts([ordered, -returned, more, -(allowedOf(db, customerId, materialId) ?? 0)]), 0)
}

export function checkExcess(db: Database, query: ExcessQuery): ExcessCheckResult[] {
  const { customerId = '', materialIdList, saleOrderCheckExcessTypeEnum: type } = query
  return groupRows(materialIdList, ({ materialId = '' }) => materialId).flatMap(({ key: materialId, rows }) => {
    const material = findMaterial(materialId)
    if (!material) return []
    const asked = addAmounts(rows.map(({ materialQty }) => materialQty))
    const { ordered, returned } = orderedOf(db, customerId, materialId)
    const isNew = type === 'THIS_ADD_CHECK_EXCESS_TYPE_ENUM'
    const excessQuantity = excessOf(db, customerId, materialId, isNew ? asked : 0)
    return {
      materialId,
      materialName: material.name,
      categoryName: material.category,
      materialQty: asked,
      excessQuantity,
      excessAmount: priceOf({ quantity: excessQuantity, price: costOf(materialId) }),
      costSchemeQuantity: allowedOf(db, customerId, materialId) ?? 0,
      orderedQuantity: ordered,
      returnQuantity: returned,
    }
  })
}

/** What a customer has been ordered of each category, beside what was reckoned with. */
export function summaryOf(db: Database, customerId: string): SaleOrderCategorySummary[] {
  if (!schemeOf(db, customerId)) return []
  const orders = saleOrders(db).filter((order) => order.customerId === customerId)
  const known = reckonedFor(db, customerId).keys()
  const materials = [
    ...new Set([...known, ...orders.flatMap(({ lines }) => lines.map(({ materialId }) => materialId))]),
  ]
  return groupRows(materials, (id) => findMaterial(id).category).map(({ key: categoryName, rows }) => {
    const allowed = rows.map((id) => ({ price: costOf(id), quantity: allowedOf(db, customerId, id) ?? 0 }))
    const used = rows.map((id) => {
      const { ordered, returned } = orderedOf(db, customerId, id)
      return { price: costOf(id), quantity: addAmounts([ordered, -returned]) }
    })
    const count = (lines: { quantity: number }[]) => addAmounts(lines.map(({ quantity }) => quantity))
    return {
      categoryName,
      totalCount: count(allowed),
      totalAmount: totalOf(allowed),
      overCount: addAmounts([count(used), -count(allowed)]),
      overAmount: addAmounts([totalOf(used), -totalOf(allowed)]),
      remark: NOTES[categoryName],
    }
  })
}
