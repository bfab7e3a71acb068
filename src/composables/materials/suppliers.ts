import type { OrderedMaterial } from '@/api/material'
import { apiSupplierPage } from '@/api/purchaseOrder'
import { showToast } from '@/core/feedback'
import type { Check } from '../forms/useSubmit'
import { pick } from '../pickers/pick'

/** All from whom materials can be bought now. */
export const loadSuppliers = () => apiSupplierPage({ status: 1, pageNo: 1, pageSize: 9999 })

const MOST_SUPPLIERS = 10
const TOO_MANY_SUPPLIERS = `选择的不同供应商数量不能超过${MOST_SUPPLIERS}个`

/**
 * Lets the user choose who delivers some lines of an order. With `limited` no order asks more than ten suppliers,
 * which the user is told.
 */
export async function chooseSupplier(targets: OrderedMaterial[], lines: OrderedMaterial[], { limited = true } = {}) {
  const supplier = await pick('select-supplier', 'work-site-select-supplier')
  if (!supplier) return
  const { id, supplierName } = supplier
  const others = lines.filter((line) => !targets.includes(line)).map(({ supplierId }) => supplierId)
  const suppliers = new Set([...others, id].filter(Boolean))
  if (limited && suppliers.size > MOST_SUPPLIERS) return showToast(TOO_MANY_SUPPLIERS)
  for (const line of targets) Object.assign(line, { supplierId: id, supplierName })
}

/** The store counts as one more supplier. */
export const supplierCheck = (lines: OrderedMaterial[]): Check => [
  new Set(lines.map(({ supplierId }) => supplierId || '')).size <= MOST_SUPPLIERS,
  TOO_MANY_SUPPLIERS,
]
