import { selections, type SelectionNode } from '../data/selections.ts'
import type { Database } from '../database.ts'

/** A material that was chosen with the owner of a home. */
export interface ChosenMaterial {
  id: string
  customerId: string
  materialId: string
  quantity: number
  reckonedQuantity?: number
  remark: string
  wasOrdered?: boolean
}

/** The materials of all selections. What is written into one stands in its selection. */
export const chosenMaterials = (db: Database): ChosenMaterial[] =>
  selections(db).flatMap(({ spaces }) =>
    spaces.flatMap(({ children }) =>
      children.flatMap((category) => category.children as (SelectionNode & ChosenMaterial)[]),
    ),
  )
