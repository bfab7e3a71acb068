import { apiProjectInfoCheckOperationPermission, type ProjectInfo, type ProjectListItem } from '@/api/project'
import type { DataScope } from '@/api/tenant'
import type { PageParams } from '@/core/navigation'
import { useUserStore } from '@/stores/userState'
import type { CustomerHost } from '../../record/customerGuards'
import { sharedByPage } from '../../page/sharedByPage'
import { useActions, type Action, type ActionHost, type Guard } from '../../record/useActions'
import { useSwitchControl } from '../../record/useSwitchControl'
import { useWhitelist } from '../../record/useWhitelist'

/** What the list of sites and the page of a site tell about themselves. */
interface SitePlace extends Pick<CustomerHost, 'warnOfChangeOrders'> {
  readonly site: ProjectInfo | ProjectListItem
  readonly tableType: DataScope | ''
  /** How questions to the user call the site. */
  readonly called: string
  /** Goes to the forms that are opened for the site. */
  readonly formParams: PageParams
  /** An action has changed the site. */
  changed: () => unknown
}

export interface SiteActionHost extends ActionHost, CustomerHost, SitePlace {
  /** Features that only some companies have. */
  readonly closesProjects: boolean
  readonly controlsBlanking: boolean
}

export type SiteAction = Action<SiteActionHost>
export type SiteGuard = Guard<SiteActionHost>

const useCompanyRules = sharedByPage(() => {
  const switches = useSwitchControl({
    category: 'project_completion_restrictions',
    checkPermissionApi: apiProjectInfoCheckOperationPermission,
    businessIdKey: 'projectId',
  })
  const closing = useWhitelist('PROJECT_COMPLETED')
  const blanking = useWhitelist('CUTTING_STATUS')
  void switches.initConfig()
  void closing.fetchWhitelist()
  void blanking.fetchWhitelist()
  return { switches, closesProjects: closing.whitelistExists, controlsBlanking: blanking.whitelistExists }
})

/** The actions of one site. */
export function useSiteActions(table: SiteAction[], getPlace: () => SitePlace) {
  const { switches, closesProjects, controlsBlanking } = useCompanyRules()
  const store = useUserStore()

  const actions = useActions(table, (): SiteActionHost => {
    const place = getPlace()
    const { site, tableType } = place
    const { id, customerId, customerName } = site
    const codes = `/project/project/${tableType}/`
    return {
      ...place,
      id,
      customerId,
      switches,
      closesProjects: closesProjects.value,
      controlsBlanking: controlsBlanking.value,
      can: (permission) => !!tableType && (!permission || store.checkPermissionBtn(codes + permission)),
      formParams: {
        ...place.formParams,
        projectId: id,
        departmentId: storeOf(site),
        customerId,
        customerName,
        tableType,
      },
      changed() {
        switches.clearRowCache(id)
        return place.changed()
      },
    }
  })
  return { ...actions, switches }
}

/** Either field may be the one that is set. */
export const storeOf = ({ deptId, departmentId }: SitePlace['site']) => deptId || departmentId || ''
