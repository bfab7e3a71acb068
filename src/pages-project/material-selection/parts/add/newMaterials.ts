/*
 * Turns chosen materials into the records that a selection takes in, and puts them into its tree.
 * A Place tells for whom, of which kind and in which category; findNode looks that category up,
 * and withMaterials builds a new tree around it without touching the old one.
 */
import type { Material } from '@/api/material'
import {
  selectionOf,
  type CustomerMaterial,
  type NewMaterial,
  type PersonalizedType,
  type SelectionTree,
} from '@/api/selection'
import type { ChosenMaterial } from './materialChoice'

export interface Place {
  customerId: string
  personalizedType: PersonalizedType
  /** The category that takes the materials in. */
  parentId: string
}

/** What has been chosen, as the selection takes it in. */
export function newMaterial({ material, templateId, combo }: ChosenMaterial, place: Place): NewMaterial {
  // The card's own marks are set to undefined in materialCO, so JSON leaves them out; the remark
  // travels in its own field.
  return {
    ...selectionOf(place.customerId),
    parentId: place.parentId,
    personalizedType: place.personalizedType,
    type: 2,
    templateId,
    materialId: material.id,
    materialName: material.name,
    materialCO: { ...material, add: undefined, _remark: undefined } as Material,
    remark: material._remark ?? '',
    quantity: 1,
    packageId: combo?.id,
    packageName: combo?.comboName,
    isPackage: combo ? 1 : 0,
  }
}

export function findNode(nodes: CustomerMaterial[], id: string): CustomerMaterial | undefined {
  for (const node of nodes) {
    // A node is tested before what is below it, and the first match ends the search.
    const found = node.id === id ? node : findNode(node.children ?? [], id)
    if (found) return found
  }
  return undefined
}

/** The tree with these materials at the end of that category. */
export const withMaterials = (nodes: CustomerMaterial[], id: string, materials: NewMaterial[]): SelectionTree[] =>
  nodes.map(({ children = [], ...node }) => ({
    ...node,
    children: [...withMaterials(children, id, materials), ...(node.id === id ? materials : [])],
  }))
