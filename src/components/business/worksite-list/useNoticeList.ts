/*
 * Loads the unqualified sites of one batch as a paged list, starting at once, and gives the page a
 * refresh and the user's scope with it.
 */
import { apiMsgConfigUnqualifiedProjects, type ProjectListItem } from '@/api/project'
import { resolveScope } from '@/composables/lists/listScopes'
import { usePagedList } from '@/composables/lists/usePagedList'
import { useAppStore } from '@/stores/appState'
import { useUserStore } from '@/stores/userState'
import { NODE_TYPES } from './siteFilters'

/** The sites that a notice names by its batch. */
export function useNoticeList(batchId: string) {
  const { userInfo, permissionButton } = useUserStore()
  const list = usePagedList<ProjectListItem, { batchId: string }>({
    fetch: apiMsgConfigUnqualifiedProjects,
    query: () => ({ batchId }),
  })
  void useAppStore().getDecorDictMap([NODE_TYPES])
  void list.reload()
  // The scope is worked out once, from the user's position and permissions at the time of the
  // call.
  return {
    list,
    scope: resolveScope('project', userInfo?.position?.type ?? '', permissionButton ?? []),
    refresh: () => list.refresh(),
  }
}
