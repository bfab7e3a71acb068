import { projects } from '../data/customers.ts'
import { mainMaterials } from '../data/materials.ts'
import { collection } from '../database.ts'
import { saleOrders } from './saleOrders.ts'

/** A material that was chosen with the owner of a home. */
export interface ChosenMaterial {
  id: string
  customerId: string
  materialId: string
  quantity: number
  remark: string
}

/** What owners have chosen: what has been ordered for them, and something that has not. */
export const chosenMaterials = collection('chosenMaterials', (db, random): ChosenMaterial[] =>
  projects(db).flatMap(({ customerId }) => {
    const lines = saleOrders(db).flatMap((order) => (order.customerId === customerId ? order.lines : []))
    const ordered = [...new Map(lines.map((line) => [line.materialId, line.quantity]))]
    const others = mainMaterials.filter(({ id }) => !ordered.some(([materialId]) => materialId === id))
    const open = random.some(others, 5).map(({ id, price }) => [id, price < 100 ? 12 : 2] as const)
    return [...ordered, ...open].map(([materialId, quantity], index) => ({
      id: `${customerId}8${String(index + 1).padStart(2, '0')}`,
      customerId,
      materialId,
      quantity,
      remark: random.chance(0.2) ? '业主要求与样板一致' : '',
    }))
  }),
)
