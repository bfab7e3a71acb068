/*
 * Walks down a small tree and up again, swaps its roots on the way, and checks the flat listing of
 * nested nodes.
 */
import { describe, expect, it } from 'vitest'
import { ref } from 'vue'
import { flattenTree, useTreeLevels } from './useTreeLevels'

describe('useTreeLevels', () => {
  interface Node {
    id: string
    below?: Node[]
  }
  const leaf: Node = { id: 'leaf' }
  const branch: Node = { id: 'branch', below: [leaf] }
  const childrenOf = ({ below = [] }: Node) => below

  it('opens and leaves levels, and starts at the root of a new tree', () => {
    const roots = ref<Node[]>([{ id: 'root', below: [branch] }, { id: 'other' }])
    const tree = useTreeLevels(() => roots.value, childrenOf)
    tree.open(roots.value[0]!)
    tree.open(branch)
    // A leaf adds no level, so the one that holds it stays in sight.
    expect(tree.open(leaf)).toBe(false)
    expect(tree.levels.at(-1)).toEqual([leaf])
    tree.up()
    expect(tree.levels.at(-1)).toEqual([branch])
    // The watcher on the roots is synchronous and empties the way at once, so the levels can be
    // read without nextTick.
    roots.value = [branch]
    expect(tree.levels).toEqual([[branch]])
  })

  it('lists every node before what is below it', () => {
    expect(flattenTree([branch, { id: 'last' }], childrenOf).map(({ id }) => id)).toEqual(['branch', 'leaf', 'last'])
  })
})
