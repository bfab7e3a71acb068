/*
 * Joins a table of actions to one site. The caller says through getPlace where the site is shown;
 * from that and the company's rules a target is put together, which useRecordActions receives as a
 * function along with the table and the switches. The rules are loaded through sharedByPage and
 * reach the target as plain booleans.
 */
import { apiProjectInfoCheckOperationPermission, type ProjectInfo, type ProjectListItem } from '@/api/project'
import { sharedByPage } from '../../page/sharedByPage'
import type { CustomerTarget } from '../../record/actionGuards'
import { useRecordActions, type Action, type ActionTarget, type Guard } from '../../record/useRecordActions'
import { useSwitchControl } from '../../record/useSwitchControl'
import { useWhitelist } from '../../record/useWhitelist'

/** What the list of sites and the page of a site tell about themselves. */
interface SitePlace extends Pick<ActionTarget, 'tableType' | 'params' | 'changed'> {
  /**
   * A union, so only fields that both types have can be read without a check.
   */
  readonly site: ProjectInfo | ProjectListItem
  /** How questions to the user call the site. */
  readonly called: string
  /** Shows the sheet in which the user clocks in. */
  clockIn: (projectId: string) => unknown
}

export interface SiteTarget extends CustomerTarget, SitePlace {
  /** Features that only some companies have. */
  readonly closesProjects: boolean
  /**
   * Copied from a ref when the target is built; a target that is kept doesn't follow later
   * changes.
   */
  readonly controlsBlanking: boolean
}

export type SiteAction = Action<SiteTarget>
export type SiteGuard = Guard<SiteTarget>

const useCompanyRules = sharedByPage(() => {
  const switches = useSwitchControl({
    category: 'project_completion_restrictions',
    checkPermissionApi: apiProjectInfoCheckOperationPermission,
    businessIdKey: 'projectId',
  })
  const closing = useWhitelist('PROJECT_COMPLETED')
  const blanking = useWhitelist('CUTTING_STATUS')
  // None of the three requests is awaited, so setup stays synchronous and the refs are handed out
  // before the answers are there.
  void switches.initConfig()
  void closing.fetchWhitelist()
  void blanking.fetchWhitelist()
  return { switches, closesProjects: closing.whitelistExists, controlsBlanking: blanking.whitelistExists }
})

/** The actions of one site. */
export function useSiteActions(table: SiteAction[], getPlace: () => SitePlace) {
  const { switches, closesProjects, controlsBlanking } = useCompanyRules()

  // Asks getPlace anew on each call, so the target reflects the site as it is then.
  function target(): SiteTarget {
    const place = getPlace()
    const { site, tableType, params } = place
    const { id, customerId, customerName = '' } = site
    // The place is spread first, because params and changed below must override its own.
    return {
      ...place,
      id,
      customerId,
      customerName,
      closesProjects: closesProjects.value,
      controlsBlanking: controlsBlanking.value,
      params: { ...params, projectId: id, customerId, customerName, tableType },
      // The switches' cached answers for this site go first, so that whatever the place reloads
      // can't meet those from before the change.
      changed() {
        switches.clearRowCache(id)
        return place.changed()
      },
    }
  }

  return { ...useRecordActions({ list: 'project', table, target, switches }), switches }
}
