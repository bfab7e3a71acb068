import { apiMsgConfigUnqualifiedProjects, type ProjectListItem } from '@/api/project'
import { useListPage } from '@/composables/lists/useListPage'
import { useAppStore } from '@/stores/appState'
import { NODE_TYPES } from './siteFilters'

/** The sites that a notice names by its batch. */
export function useNoticeSites(batchId: string) {
  void useAppStore().getDecorDictMap([NODE_TYPES])
  return useListPage<ProjectListItem, { batchId: string }>({
    fetch: apiMsgConfigUnqualifiedProjects,
    query: () => ({ batchId }),
  })
}
