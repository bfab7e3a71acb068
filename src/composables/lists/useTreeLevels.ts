import { computed, reactive, shallowRef, watch } from 'vue'
import { changeList } from '@/core/doubleTaps'

/** Walks through a tree one level at a time. A tree that is loaded anew is shown from its root. */
export function useTreeLevels<Node>(roots: () => Node[], childrenOf: (node: Node) => Node[]) {
  /** The nodes on the way from the root to the level in sight. */
  const opened = shallowRef<Node[]>([])
  watch(roots, () => (opened.value = []), { flush: 'sync' })
  watch(opened, changeList, { flush: 'sync' })

  return reactive({
    opened,
    /** All levels on the way, so that each can keep its scroll position; the last one is in sight. */
    levels: computed(() => [roots(), ...opened.value.map(childrenOf)]),
    /** False when there is nothing below the node. */
    open(node: Node) {
      if (!childrenOf(node).length) return false
      opened.value = [...opened.value, node]
      return true
    },
    up: () => void (opened.value = opened.value.slice(0, -1)),
  })
}

/** Every node of the trees, each before what is below it. */
export const flattenTree = <Node>(roots: Node[], childrenOf: (node: Node) => Node[]): Node[] =>
  roots.flatMap((node) => [node, ...flattenTree(childrenOf(node), childrenOf)])
