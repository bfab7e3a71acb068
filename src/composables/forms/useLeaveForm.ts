import { back, replace } from '@/core/navigation'
import { emitAppEvent } from '../page/appEvents'
import { usePage } from '../page/usePage'
import { openFeed, showFeed, type FeedKind } from '../site/siteForm'

/** Where the saved record is seen: a tab of its customer's or site's page with the tag below it, or a site's feed. */
type Place = { tab: string; tag?: string; feed?: undefined } | { tab?: undefined; feed: FeedKind }

/**
 * Leaves a form once it has been saved. The record's page lies below it and shows that place; a form opened from
 * elsewhere makes room for that page, if its parameters ask for it.
 */
export function useLeaveForm(customerId = usePage().query.customerId) {
  const { projectId, tab: customerTab, from, noProcessDef } = usePage().query

  return async function leaveForm({ tab, feed, ...place }: Place) {
    if (customerTab) return replace('customer-info-index', { id: customerId, tab: customerTab })
    if (feed && from !== 'project-detail' && noProcessDef !== 'yes') return openFeed(projectId!, feed)
    await back()
    if (feed) showFeed(feed)
    else emitAppEvent('setCurrentTab', { name: tab!, ...place })
  }
}
