import type { MaterialCatalogNode } from '@/api/material'
import { asList } from '@/core/reply'

function findNode(nodes: MaterialCatalogNode[] | undefined, id: string): MaterialCatalogNode | undefined {
  for (const node of asList(nodes)) {
    const found = node.id === id ? node : findNode(node.children, id)
    if (found) return found
  }
}

/** The folders in which a material lies; those that are gone from the catalogue are left out. */
export const catalogPaths = (tree: MaterialCatalogNode[] | undefined, ids: string[] | undefined) =>
  asList(ids)
    .flatMap((id) => findNode(tree, id)?.namePath ?? [])
    .join('，')
