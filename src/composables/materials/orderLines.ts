import type { OrderedMaterial } from '@/api/material'
import { askText, askUser } from '@/core/feedback'
import type { Check } from '../forms/useSubmit'

export const FROM_STORE = 'WAREHOUSE_DIRECT'

/** A line of an order as long as it can be changed. */
export interface EditedLine extends OrderedMaterial {
  quantity?: number
  defaultSupplierId?: string
  defaultSupplierName?: string
}

export const needsSupplier = ({ purchaseMethods }: Pick<OrderedMaterial, 'purchaseMethods'>) =>
  !!purchaseMethods && purchaseMethods !== FROM_STORE

/** Another way to buy a material comes with its usual supplier, unless whoever delivers stays the same. */
export function changeMethod(line: EditedLine, purchaseMethods: string, keepsSupplier = false) {
  line.purchaseMethods = purchaseMethods
  if (keepsSupplier) return
  const isBought = needsSupplier(line)
  line.supplierId = isBought ? line.defaultSupplierId : ''
  line.supplierName = isBought ? line.defaultSupplierName : ''
}

/** Answers whether the user has written another remark. */
export async function writeRemark(line: OrderedMaterial) {
  const remark = await askText({ title: '请输入备注', text: line.remark })
  if (remark !== null) line.remark = remark
  return remark !== null
}

export function leaveOut(order: { lines: EditedLine[] }, line: EditedLine) {
  order.lines = order.lines.filter((other) => other !== line)
}

/** What must be known of each line before it is ordered. */
export const lineChecks = (lines: OrderedMaterial[]): Check[] => [
  [lines.every(({ purchaseMethods }) => purchaseMethods), '请选择采购方式'],
  [lines.every((line) => !needsSupplier(line) || line.supplierId), '请选择供应商'],
]

/** Asks whether to order more than there is in store; true where there is enough. */
export async function confirmStock(
  action: '下单' | '下料',
  lines: { name?: string; quantity?: number; availableInventory?: number }[],
) {
  const short = lines.filter(
    ({ quantity = 0, availableInventory = 0 }) => !availableInventory || availableInventory < quantity,
  )
  if (!short.length) return true
  const names = short.map(({ name }) => `【${name}】`).join('、')
  return askUser({ title: '温馨提示', content: `${names}当前可用库存数量不足，是否继续${action}？` })
}
