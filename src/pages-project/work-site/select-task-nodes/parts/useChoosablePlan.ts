import { computed } from 'vue'
import { apiProjectTaskList, type PickedTask, type ProjectTask } from '@/api/plan'
import type { DataScope } from '@/api/tenant'
import { usePagedList, wholeList } from '@/composables/lists/usePagedList'
import { useRecordRights } from '@/composables/record/useRecordRights'
import { isChoosable, type Purpose } from './choosable'

interface Opening extends Purpose {
  /** The data scope in which the user met the site; that of the server where none is told. */
  tableType?: string
}

/** A site's plan as one list, each node before its tasks, with what the user may choose of it. */
export function useChoosablePlan(projectId: string, { tableType = '', ...purpose }: Opening) {
  const { state, learn, can } = useRecordRights('project', tableType as DataScope | '')
  const isLost = computed(() => state.value === 'error')

  const list = usePagedList<ProjectTask>({
    fetch: async () => {
      const plan = wholeList(apiProjectTaskList({ projectId, type: null }), (nodes) => nodes)
      const [reply] = await Promise.all([plan, learn(projectId)])
      return reply
    },
  })

  function listed(item: ProjectTask, node?: ProjectTask): PickedTask {
    const names = node && { parentName: node.name }
    const allName = node ? `${node.name} --- ${item.name}` : item.name
    return {
      ...item,
      ...names,
      ...(purpose.completeSelect && { allName }),
      id: item.id!,
      disabled: !isChoosable(item, purpose, can),
    }
  }

  const items = computed(() =>
    list.rows.flatMap((node) => {
      const childrenList = (node.childrenList ?? []).map((task) => listed(task, node))
      return [{ ...listed(node), childrenList }, ...childrenList]
    }),
  )

  /** Nothing can be chosen, for want of rights alone. */
  const isDenied = computed(
    () =>
      !isLost.value &&
      items.value.every(({ disabled }) => disabled) &&
      items.value.some((item) => isChoosable(item, purpose, () => true)),
  )

  return { list, items, isLost, isDenied }
}
