/*
 * Mocks the picker and checks what addMaterials puts on a bill, read through lineToSend as it
 * would be saved.
 */
import { expect, it, vi } from 'vitest'
import { toSaleBill } from '@/composables/documents/saleBill'
import { addMaterials, lineToSend } from './saleLines'

const { pick } = vi.hoisted(() => ({ pick: vi.fn() }))
vi.mock('@/composables/pickers/pick', () => ({ pick }))

it('adds no material of the selection that is on the order already, and each as it was chosen', async () => {
  const bought = { purchaseMethods: 'SUPPLIER_DIRECT_PROCUREMENT', supplierId: 's' }
  const chosen = ['tiles', 'doors'].map((id) => ({ id, materialId: `m-${id}`, materialQty: 3, ...bought }))
  pick.mockResolvedValue(chosen)
  const bill = toSaleBill({ id: '9' })
  // Tiles are here with 2 while the picker offers 3; the expected 2 shows that the existing line
  // is neither doubled nor overwritten.
  bill.lines = [{ id: 'l', customerMaterialId: 'tiles', quantity: 2 }]
  await addMaterials(bill)
  expect(bill.lines.map(lineToSend)).toMatchObject([
    { customerMaterialId: 'tiles', materialQty: 2 },
    { customerMaterialId: 'doors', materialId: 'm-doors', materialQty: 3, ...bought },
  ])
})
