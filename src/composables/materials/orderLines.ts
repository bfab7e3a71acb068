import type { OrderedMaterial } from '@/api/material'
import type { Supplier } from '@/api/purchaseOrder'
import { askText, askUser, showToast } from '@/core/feedback'
import type { Check } from '../forms/useSubmit'
import { pick } from '../pickers/pick'

export const FROM_STORE = 'WAREHOUSE_DIRECT'
const MOST_SUPPLIERS = 10
const TOO_MANY_SUPPLIERS = `选择的不同供应商数量不能超过${MOST_SUPPLIERS}个`

/** A line of an order as long as it can be changed. */
export interface EditedLine extends OrderedMaterial {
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

/**
 * Lets the user choose who delivers some lines of an order. With `limited` no order asks more than ten suppliers,
 * which the user is told.
 */
export async function chooseSupplier(targets: OrderedMaterial[], lines: OrderedMaterial[], { limited = true } = {}) {
  const supplier = await pick('select-supplier', 'work-site-select-supplier')
  if (supplier) applySupplier(supplier, targets, lines, { limited })
}

export function applySupplier(
  { id, supplierName }: Supplier,
  targets: OrderedMaterial[],
  lines: OrderedMaterial[],
  { limited = true } = {},
) {
  const others = lines.filter((line) => !targets.includes(line)).map(({ supplierId }) => supplierId)
  const suppliers = new Set([...others, id].filter(Boolean))
  if (limited && suppliers.size > MOST_SUPPLIERS) return showToast(TOO_MANY_SUPPLIERS)
  for (const line of targets) Object.assign(line, { supplierId: id, supplierName })
}

/** What must be known of each line before it is ordered. */
export const lineChecks = (lines: OrderedMaterial[]): Check[] => [
  [lines.every(({ purchaseMethods }) => purchaseMethods), '请选择采购方式'],
  [lines.every((line) => !needsSupplier(line) || line.supplierId), '请选择供应商'],
]

/** The store counts as one more supplier. */
export const supplierCheck = (lines: OrderedMaterial[]): Check => [
  new Set(lines.map(({ supplierId }) => supplierId || '')).size <= MOST_SUPPLIERS,
  TOO_MANY_SUPPLIERS,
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
