/*
 * Keeps a cart of auxiliary materials for each site. A line is identified by its site and material
 * together, and lineFor is the one way in for requests, so adding the same material twice still
 * leaves one line. Lines store ids and quantities; names and suppliers are looked up each time the
 * cart is shown. takeFromCart serves the delete route here and is exported for use elsewhere.
 */
import type { PickingCartItem } from '../../src/api/pickingOrder.ts'
import { projects } from '../data/customers.ts'
import { auxiliaryMaterials, showMaterial, suppliers } from '../data/materials.ts'
import { collection, type Database } from '../database.ts'
import { BUSY_SITE } from '../demo.ts'
import { mentions } from '../filters.ts'
import { remove } from '../records.ts'
import { Refusal, type Service } from '../service.ts'

const MOST = 10_000

interface CartLine {
  projectId: string
  materialId: string
  quantity: number
  supplierId?: string
}

/** What waits to be ordered for each site. One material has been withdrawn since it was put in. */
const cartLines = collection('pickingCart', (db, random) =>
  projects(db)
    .filter(({ id }) => id === BUSY_SITE)
    .flatMap(({ id: projectId }): CartLine[] => {
      const withdrawn = auxiliaryMaterials.filter(({ isOffered }) => !isOffered)
      // The draw is filtered after it is made, so fewer than 6 may remain. It leaves out withdrawn
      // materials because they are added below, and a second line for one of them would break the
      // rule of one line per material.
      const chosen = random.some(auxiliaryMaterials, 6).filter(({ isOffered }) => isOffered)
      return [...chosen, ...withdrawn].map(({ id }) => ({ projectId, materialId: id, quantity: random.whole(2, 12) }))
    }),
)

interface CartPlace {
  projectId: string
  materialId: string
}

const findLine = (db: Database, { projectId, materialId }: CartPlace) =>
  cartLines(db).find((line) => line.projectId === projectId && line.materialId === materialId)

/** The line of a material, put in if it isn't there yet. */
function lineFor(db: Database, { projectId, materialId }: CartPlace) {
  const known = findLine(db, { projectId, materialId })
  // A known line is returned before the checks, so the quantity of a material withdrawn since can
  // still be changed.
  if (known) return known
  if (!projects(db).some(({ id }) => id === projectId)) throw new Refusal('工地不存在')
  if (!auxiliaryMaterials.some(({ id, isOffered }) => id === materialId && isOffered)) throw new Refusal('该物料已下架')
  // A new line starts with 1; adding a material that is already there leaves its quantity alone.
  const line: CartLine = { projectId, materialId, quantity: 1 }
  cartLines(db).push(line)
  return line
}

/** Takes out what has been ordered for a site. */
export const takeFromCart = (db: Database, projectId: string, materialIds: string[]) =>
  remove(cartLines(db), (line) => line.projectId === projectId && materialIds.includes(line.materialId))

function showLine({ materialId, quantity, supplierId }: CartLine): PickingCartItem {
  // The material must still be in auxiliaryMaterials, even when it is no longer offered:
  // withdrawing one means changing isOffered, not removing its entry.
  const materialCO = showMaterial(auxiliaryMaterials.find(({ id }) => id === materialId)!)
  // No supplier, or one that is no longer known, shows as empty strings.
  const supplier = suppliers.find(({ id }) => id === supplierId)
  return {
    materialCO,
    quantity,
    supplierId: supplier?.id ?? '',
    supplierName: supplier?.supplierName ?? '',
    purchaseMethods: materialCO.purchaseMethods,
  }
}

export function pickingCartArea(rest: Service) {
  rest.get('/picking/cart/getByProjectId', ({ input, db }) =>
    cartLines(db)
      .filter(({ projectId }) => projectId === input.projectId)
      .map(showLine)
      .filter(({ materialCO: { name, no } }) => mentions([name, no], input.searchKeyWord)),
  )
  // void keeps the stored line out of the answer.
  rest.post<CartPlace>('/picking/cart/addByProjectId', ({ input, db }) => void lineFor(db, input))
  rest.post<CartPlace & { quantity: number; supplierId?: string }>(
    '/picking/cart/updateByProjectId',
    ({ input, db }) => {
      // Rounds to two decimals: 1.237 becomes 1.24, and 0.004 becomes 0, which is then refused.
      const quantity = Math.round(Number(input.quantity) * 100) / 100
      // Written as a negation so that NaN, from text that isn't a number, is refused as well. It
      // runs before lineFor, so a bad quantity doesn't put in a new line.
      if (!(quantity > 0 && quantity <= MOST)) throw new Refusal('数量不正确')
      // Object.assign ignores an undefined or empty source, so a request without a supplier keeps
      // the one chosen before.
      Object.assign(lineFor(db, input), { quantity }, input.supplierId && { supplierId: input.supplierId })
    },
  )
  rest.post<CartPlace>('/picking/cart/deleteByProjectId', ({ input, db }) =>
    takeFromCart(db, input.projectId, [input.materialId]),
  )
}
