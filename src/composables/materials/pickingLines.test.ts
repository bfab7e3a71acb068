/*
 * Checks addToOrder with one material that is on the order already and two that are not: the first
 * must raise the quantity of its line and keep the remark, the others must become lines of their
 * own.
 */
import { expect, it } from 'vitest'
import { addToOrder, type PickingLine } from './pickingLines'

const material = { id: 'm2', name: '水泥', categoryId: 'c', categoryName: '泥瓦辅材', imageUrl: 'cement.png' }
const direct = {
  purchaseMethods: 'SUPPLIER_DIRECT_PROCUREMENT',
  defaultSupplierId: 's',
  defaultSupplierName: '润筑建材',
}

it('adds to what is ordered already, and a line for everything else', () => {
  // In plain floating point 0.1 + 0.2 gives 0.30000000000000004, so the expected 0.3 holds only if
  // the quantities are added as decimals.
  const lines: PickingLine[] = [{ id: '1', materialId: 'm1', quantity: 0.1, remark: '请送至楼层' }]
  addToOrder(lines, [
    { ...material, id: 'm1', quantity: 0.2 },
    { ...material, ...direct, quantity: 3 },
    { ...material, id: 'm3', quantity: 5 },
  ])
  expect(lines).toMatchObject([
    { id: '1', quantity: 0.3, remark: '请送至楼层' },
    { id: '', materialId: 'm2', materialName: '水泥', quantity: 3, supplierId: 's', supplierName: '润筑建材' },
    { id: '', materialId: 'm3', materialCategory: '泥瓦辅材', coverImage: 'cement.png', quantity: 5, supplierId: '' },
  ])
  expect(lines[2]!.purchaseMethods).toBe('WAREHOUSE_DIRECT')
})
