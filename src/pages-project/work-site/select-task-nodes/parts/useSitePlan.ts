/*
 * Loads a site's plan and flattens it into rows that carry a disabled flag for the chosen purpose.
 * Fetching first settles the data scope, then asks for the nodes. The rows are computed from the
 * list, the scope and the user's permissions, so they follow when the scope changes.
 */
import { computed, ref } from 'vue'
import { apiProjectTaskList, type PickedTask, type ProjectTask } from '@/api/plan'
import { apiDataScopeBelong, type DataScope } from '@/api/tenant'
import { usePagedList, wholeList } from '@/composables/lists/usePagedList'
import { dataOf } from '@/core/reply'
import { getStorageJson } from '@/core/storage'
import { useUserStore } from '@/stores/userState'
import { isChoosable, type Purpose } from './choosable'

/** A site's plan as one list, each node before its tasks, with what the user may choose of it. */
export function useSitePlan(projectId: string, purpose: Purpose) {
  const user = useUserStore()
  /** Null when it could not be learnt: then the user has no rights to the site. */
  const scope = ref<DataScope | null>(null)

  async function loadScope() {
    // A stored scope wins, and the server is asked only where there is none.
    scope.value = getStorageJson<DataScope>('tableType')
    if (scope.value) return
    scope.value = (await dataOf(apiDataScopeBelong({ type: 'project', id: projectId }))) ?? null
  }

  const list = usePagedList<ProjectTask>({
    fetch: async () => {
      await loadScope()
      return wholeList(apiProjectTaskList({ projectId, type: null }), (nodes) => nodes)
    },
  })

  // Without a scope every action is refused, which disables all items that have a type.
  const isAllowed = (action: string) =>
    !!scope.value && user.checkPermissionBtn(`/project/project/${scope.value}/${action}`)

  function listed(item: ProjectTask, node?: ProjectTask): PickedTask {
    const names = node && { parentName: node.name }
    // A task is named with its node, as in "泥瓦工程 --- 墙地砖铺贴"; a node keeps its own name.
    const allName = node ? `${node.name} --- ${item.name}` : item.name
    return {
      ...item,
      ...names,
      ...(purpose.completeSelect && { allName }),
      id: item.id!,
      disabled: !isChoosable(item, purpose, isAllowed),
    }
  }

  const items = computed(() =>
    list.rows.flatMap((node) => {
      const childrenList = (node.childrenList ?? []).map((task) => listed(task, node))
      // A node with two tasks gives three rows. The tasks after it are the same objects as in its
      // childrenList, not copies.
      return [{ ...listed(node), childrenList }, ...childrenList]
    }),
  )

  return { list, scope, items }
}
