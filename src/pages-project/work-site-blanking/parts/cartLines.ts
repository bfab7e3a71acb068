/*
 * Flattens a cart item and its material into one line for the pages, and strips that line again
 * for the order. A line uses the material's id as its own, which `toOrderLine` blanks together
 * with the nested material and the supplier's name; `materialId` and `supplierId` remain to
 * identify them.
 */
import type { Material } from '@/api/material'
import type { PickingCartItem, PickingOrderMaterial } from '@/api/pickingOrder'
import { FROM_STORE } from '@/composables/materials/orderLines'

/** A material in the cart, as it will stand on the order. */
export interface CartLine extends PickingOrderMaterial {
  quantity: number
  material: Material
}

export function cartLine(item: PickingCartItem, remark = ''): CartLine {
  const { materialCO: material, quantity = 0, supplierId, supplierName, purchaseMethods } = item
  // The usual supplier steps in only if the item names none and doesn't come from the store. An
  // item from the store without a supplier therefore gets no default one.
  const takesUsual = !supplierId && purchaseMethods !== FROM_STORE
  return {
    id: material.id,
    materialId: material.id,
    materialName: material.name,
    materialCategory: material.categoryName,
    materialCategoryId: material.categoryId,
    coverImage: material.imageUrl,
    brand: material.brand,
    model: material.model,
    spec: material.spec,
    unit: material.unit,
    no: material.no,
    purchaseMethods: material.purchaseMethods || FROM_STORE,
    supplierId: (takesUsual ? material.defaultSupplierId : supplierId) ?? '',
    supplierName: takesUsual ? material.defaultSupplierName : supplierName,
    quantity,
    remark,
    material,
  }
}

export const isOffered = ({ material }: CartLine) => material.status === 'ENABLE'

/** The line as it is ordered: only the cart knows it by its material. */
export const toOrderLine = (line: CartLine) => ({
  ...line,
  ...{ id: undefined, material: undefined, supplierName: undefined },
})
