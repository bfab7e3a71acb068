/*
 * Takes rows from the picker onto a bill and reduces a bill's lines to the fields that are saved.
 * Both rely on customerMaterialId, which links a line to the selected row it came from.
 */
import type { SaleOrderMaterial } from '@/api/saleOrder'
import type { SaleBill } from '@/composables/documents/saleBill'
import { FROM_STORE } from '@/composables/materials/orderLines'
import { pick } from '@/composables/pickers/pick'

/** Lets the user choose further materials of the customer's selection. */
export async function addMaterials(bill: SaleBill) {
  const params = { pageType: 'add', customerId: bill.customerId }
  // A picker that answers null or undefined counts as nothing chosen, and the lines stay as they
  // were.
  const chosen = (await pick('CHOOSE-MATERIAL', 'material-selection-ordering', params)) ?? []
  // Compared with the id of the chosen row, not with the line's own id, which is a different one
  // for lines already on the order.
  const known = new Set(bill.lines.map(({ customerMaterialId }) => customerMaterialId))
  const added = chosen
    .filter(({ id }) => !known.has(id))
    .map((row) => ({
      ...row,
      customerMaterialId: row.id,
      quantity: row.materialQty,
      purchaseMethods: row.purchaseMethods || FROM_STORE,
    }))
  // Existing lines keep their place and the new ones follow.
  bill.lines = [...bill.lines, ...added]
}

/** A line as it is saved: without its id, which the server gives anew. */
export const lineToSend = (line: SaleOrderMaterial) => ({
  materialId: line.materialId,
  materialQty: line.quantity,
  remark: line.remark,
  materialName: line.materialName,
  materialCategory: line.materialCategory,
  brand: line.brand,
  coverImage: line.coverImage,
  model: line.model,
  materialNo: line.materialNo,
  salesPrice: line.salesPrice,
  spec: line.spec,
  unit: line.unit,
  updater: line.updater,
  creator: line.creator,
  catalogNamePath: line.catalogNamePath,
  type: line.type,
  purchaseMethods: line.purchaseMethods,
  supplierId: line.supplierId,
  customerMaterialId: line.customerMaterialId,
})
