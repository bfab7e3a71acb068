/*
 * Merges materials chosen by the user into the lines of an order. addMaterials opens the picker
 * and hands its result to addToOrder, which changes the given array and its lines in place and
 * returns nothing. Materials without a line there get one from lineOf.
 */
import type { ChosenMaterial } from '@/api/picked'
import type { PickingOrderMaterial } from '@/api/pickingOrder'
import { addAmounts } from '@/core/money'
import { pick } from '../pickers/pick'
import { changeMethod, FROM_STORE, type EditedLine } from './orderLines'

export type PickingLine = PickingOrderMaterial & EditedLine

function lineOf(material: ChosenMaterial): PickingLine {
  const line: PickingLine = {
    id: '',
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
    quantity: material.quantity,
    defaultSupplierId: material.defaultSupplierId,
    defaultSupplierName: material.defaultSupplierName,
  }
  // Comes after the line is filled, because the supplier of a direct delivery is taken from the
  // default supplier set above. An empty method falls back to the store just as a missing one
  // does.
  changeMethod(line, material.purchaseMethods || FROM_STORE)
  return line
}

/** Puts chosen materials on an order: more of those that are on it already, a line for each of the others. */
export function addToOrder(lines: PickingLine[], chosen: ChosenMaterial[]) {
  for (const material of chosen) {
    // Searches the list as it grows, so a new material chosen twice, with 2 and then 3, ends as
    // one line of 5.
    const known = lines.find(({ materialId }) => materialId === material.id)
    if (known) known.quantity = addAmounts([known.quantity, material.quantity])
    else lines.push(lineOf(material))
  }
}

/** Lets the user choose further materials for an order. */
export async function addMaterials(bill: { projectId?: string; lines: PickingLine[] }, customerId: string) {
  const { projectId } = bill
  const chosen = await pick('selectList', 'work-site-blanking-addBlanking', { customerId, projectId })
  if (chosen) addToOrder(bill.lines, chosen)
}
