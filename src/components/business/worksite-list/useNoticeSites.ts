/*
 * Lists the unqualified sites of one batch through the common list page and, without waiting for
 * it, asks the store for the names of the node types.
 */
import { apiMsgConfigUnqualifiedProjects, type ProjectListItem } from '@/api/project'
import { useListPage } from '@/composables/lists/useListPage'
import { NODE_TYPES } from '@/composables/site/siteFilters'
import { useAppStore } from '@/stores/appState'

/** The sites that a notice names by its batch. */
export function useNoticeSites(batchId: string) {
  void useAppStore().getDecorDictMap([NODE_TYPES])
  return useListPage<ProjectListItem, { batchId: string }>({
    fetch: apiMsgConfigUnqualifiedProjects,
    query: () => ({ batchId }),
  })
}
