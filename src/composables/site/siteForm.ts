import type { ProjectMember } from '@/api/project'
import { apiTenantParamList } from '@/api/tenant'
import { currentPage, replace } from '@/core/navigation'
import { useUserStore } from '@/stores/userState'
import { emitAppEvent } from '../page/appEvents'
import { pick } from '../pickers/pick'
import { usePage } from '../page/usePage'
import type { FeedKind } from './recordKinds'

/** What the forms about a site are opened with. */
export function useSiteQuery() {
  const { query } = usePage()
  const { projectId = '', customerId = '', taskId, taskName: name = '', from } = query
  // A returned document comes with its approval task under the same name.
  const isTodo = !!taskId && query.noProcessDef !== 'yes'
  return {
    projectId,
    customerId,
    from,
    isFromSite: from === 'project-detail',
    /** The task of the plan that the form reports on, when it was opened from a to-do. */
    todo: isTodo ? { taskId, name } : null,
  }
}

/** Lets the user choose among the nodes and tasks of the site's plan; null when nothing was chosen. */
export async function pickNodes(
  params: Record<'projectId' | 'title' | 'checkedIds', string> &
    Partial<Record<'workType' | 'single' | 'selectNodeAfterSelectTask' | 'completeSelect', string>>,
) {
  // Also a site that the user doesn't serve can be met, in the list of those that colleagues do.
  const tableType = currentPage()?.query.tableType
  const chosen = await pick('select-task-nodes', 'work-site-select-task-nodes', { ...params, tableType })
  return chosen?.length ? chosen : null
}

/** Members of the site's team whom a record is meant for. */
export type Receivers = { receiverId: string; receiverName: string }[]

/** Those who answer for the site: what is wrong there is theirs to see to, unless somebody else is named. */
export const siteManagers = (members: ProjectMember[] = []): Receivers =>
  members
    .filter(({ userType, deleted }) => userType === 'PROJECT_MANAGER' && !deleted)
    .map(({ userId, userName }) => ({ receiverId: userId, receiverName: userName }))

/** Lets the user choose them; null when nobody was chosen. */
export async function pickReceivers(projectId: string, receivers: Receivers = []): Promise<Receivers | null> {
  const selectedIds = receivers.map(({ receiverId }) => receiverId).join()
  const params = { title: '选择团队人员', projectId, selectedIds }
  const chosen = await pick('refresh_select_user_list', 'select-team-member', params)
  return chosen && chosen.map(({ id, name }) => ({ receiverId: id, receiverName: name }))
}

/** The text with which the company begins such records, or else the built-in one. */
export async function contentTemplate(paramCode: string, builtIn: string) {
  const tenantId = useUserStore().tenantInfo.id ?? ''
  const query = { type: 'CONTENT_TEMPLATE', paramCode, status: 'ENABLE', tenantId } as const
  try {
    const reply = await apiTenantParamList(query)
    const { content } = JSON.parse((reply.status && reply.data?.[0]?.paramValue) || '{}') as { content?: string }
    return content || builtIn
  } catch {
    return builtIn
  }
}

/** Leaves a form for the site's page, open at the feed of that kind. */
export const openFeed = (projectId: string, kind: FeedKind) =>
  replace('project-detail', { id: projectId, currentTab: 'ProjectMoments', momentType: kind })

/** Makes the site's page show its feed of that kind. */
export function showFeed(kind: FeedKind) {
  emitAppEvent('setCurrentTab', 'ProjectMoments')
  emitAppEvent('setTagCodes', kind)
}
