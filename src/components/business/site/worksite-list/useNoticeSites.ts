/*
 * Lists the unqualified sites of one batch through the common list page, with the request wrapped
 * in withNames for the node types.
 */
import { apiMsgConfigUnqualifiedProjects, type ProjectListItem } from '@/api/project'
import { useListPage } from '@/composables/lists/useListPage'
import { withNames } from '@/composables/record/withNames'
import { NODE_TYPES } from '@/core/plan/types'

/** The sites that a notice names by its batch. */
export function useNoticeSites(batchId: string) {
  return useListPage<ProjectListItem, { batchId: string }>({
    fetch: withNames([NODE_TYPES], apiMsgConfigUnqualifiedProjects),
    query: () => ({ batchId }),
  })
}
