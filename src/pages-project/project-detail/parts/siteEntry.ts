import type { DataScope } from '@/api/tenant'
import type { SitePlatform } from '@/composables/record/recordContext'
import { findKind } from '@/composables/site/recordKinds'

/** What the page's parameters ask for. */
export function readSiteEntry(query: Partial<Record<string, string>>) {
  return {
    id: query.id || query.projectId || '',
    customerId: query.customerId ?? '',
    tableType: (query.tableType ?? '') as DataScope | '',
    platform: (query.platform || 'B') as SitePlatform,
    operable: query.inoperable === undefined,
    tab: query.currentTab || 'ProjectMoments',
    // To-dos are called like the kind of record that came of them.
    tag: query.momentType || findKind('name', query.typeDesc) || (query.typeDesc === '收款' ? 'collectPlan' : ''),
    /** Wins over the tab's own choice. */
    forcedTag: query.code || (query.followId && 'inspection') || '',
    view: query.followId ? 'problem' : (query.currentInspectionTab ?? ''),
  }
}

export type SiteEntry = ReturnType<typeof readSiteEntry>
