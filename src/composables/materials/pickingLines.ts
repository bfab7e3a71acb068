import type { ChosenMaterial } from '@/api/picked'
import type { PickingOrderMaterial } from '@/api/pickingOrder'
import { addAmounts } from '@/core/money'
import { pick } from '../pickers/pick'
import { changeMethod, FROM_STORE, type EditedLine } from './orderLines'

export type PickingLine = PickingOrderMaterial & EditedLine

/** The line of an order that a chosen material makes. */
function lineOf({ materialCO, ...chosen }: ChosenMaterial, materialId: string, quantity: number): PickingLine {
  const { name, imageUrl, brand, model, spec, unit, no, ...material } = { ...chosen, ...materialCO }
  const line: PickingLine = {
    id: '',
    materialId,
    materialName: name,
    materialCategory: chosen.categoryName ?? material.categoryName,
    materialCategoryId: chosen.categoryId ?? material.categoryId,
    coverImage: imageUrl,
    brand,
    model,
    spec,
    unit,
    no,
    quantity,
    defaultSupplierId: material.defaultSupplierId,
    defaultSupplierName: material.defaultSupplierName,
  }
  changeMethod(line, material.purchaseMethods || FROM_STORE)
  return line
}

/** Puts chosen materials on an order: more of those that are on it already, a line for each of the others. */
export function addToOrder(lines: PickingLine[], chosen: ChosenMaterial[]) {
  for (const material of chosen) {
    const materialId = material.materialId || material.id || material.materialCO?.id || ''
    const more = material.num ?? material.quantity ?? material.materialCO?.quantity ?? 1
    const known = lines.find((line) => line.materialId === materialId)
    if (known) known.quantity = addAmounts([known.quantity, more])
    else lines.push(lineOf(material, materialId, more))
  }
}

/** Lets the user choose further materials for an order. */
export async function addMaterials(bill: { projectId?: string; lines: PickingLine[] }, customerId: string) {
  const { projectId } = bill
  const chosen = await pick('selectList', 'work-site-blanking-addBlanking', { customerId, projectId })
  if (chosen) addToOrder(bill.lines, chosen)
}
