import { reactive } from 'vue'
import { apiProjectTaskList, type ProjectTask } from '@/api/plan'

/** The nodes of the site's construction plan. */
export function useSiteNodes() {
  const nodes = reactive({
    state: 'loading' as 'loading' | 'error' | 'ready',
    tasks: [] as ProjectTask[],
    /** What is shown stays until the answer is there. */
    async load(projectId: string) {
      const reply = await apiProjectTaskList({ projectId }).catch(() => null)
      if (reply?.status) Object.assign(nodes, { state: 'ready', tasks: reply.data ?? [] })
      else if (nodes.state === 'loading') nodes.state = 'error'
    },
  })
  return nodes
}

export type SiteNodes = ReturnType<typeof useSiteNodes>
