import { computed, reactive, type MaybeRef } from 'vue'
import type { ProjectInfo } from '@/api/project'
import { provideSiteContext, type SiteContext } from '../record/recordContext'
import type { RecordRights } from '../record/useRecordRights'
import type { SiteNodes } from './useSiteNodes'

/** What may be done with the site, and how it is loaded anew. */
interface Access extends Pick<SiteContext, 'platform' | 'operable' | 'inConsole' | 'isPublic' | 'can' | 'reload'> {
  shopId: MaybeRef<string>
  tableType: MaybeRef<SiteContext['tableType']>
  rights?: RecordRights
}

/** Provides a site to its page. Whoever reads the record is drawn only once there is one. */
export function provideSite(project: () => ProjectInfo | undefined, nodes: SiteNodes, access: Access) {
  const context: SiteContext = reactive({
    from: 'project' as const,
    project: computed(() => project()!),
    house: computed(() => project() ?? {}),
    projectId: computed(() => project()?.id ?? ''),
    customerId: computed(() => project()?.customerId ?? ''),
    customerName: computed(() => project()?.customerName ?? ''),
    customerTel: computed(() => project()?.customerTel ?? ''),
    reloadNodes: () => nodes.load(context.projectId),
    ...access,
  })
  provideSiteContext(context)
  return context
}
