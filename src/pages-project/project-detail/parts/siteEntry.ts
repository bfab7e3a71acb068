import type { DataScope } from '@/api/tenant'
import type { SitePlatform } from '@/composables/record/recordContext'

/** Kinds of record as to-dos call them. */
const TAGS_BY_KIND: Partial<Record<string, string>> = {
  播报: 'broadcast',
  巡检: 'inspection',
  验收: 'acceptance',
  收款: 'collectPlan',
}

/** What the page's parameters ask for. */
export function readSiteEntry(query: Partial<Record<string, string>>) {
  const kind = query.typeDesc && (TAGS_BY_KIND[query.typeDesc] ?? 'broadcast')
  return {
    id: query.id || query.projectId || '',
    customerId: query.customerId ?? '',
    tableType: (query.tableType ?? '') as DataScope | '',
    platform: (query.platform || 'B') as SitePlatform,
    operable: query.inoperable === undefined,
    tab: query.currentTab || 'ProjectMoments',
    tag: query.momentType || kind || '',
    /** Wins over the tab's own choice. */
    forcedTag: query.code || (query.followId && 'inspection') || '',
    view: query.followId ? 'problem' : (query.currentInspectionTab ?? ''),
  }
}

export type SiteEntry = ReturnType<typeof readSiteEntry>
