import { back, navigation, replace } from '@/core/navigation'
import { emitAppEvent } from '../page/appEvents'
import { usePage } from '../page/usePage'
import type { FeedKind } from '../site/recordKinds'
import { openFeed, showFeed } from '../site/siteForm'

/** Where the saved record is seen: a tab of its customer's or site's page with the tag below it, or a site's feed. */
type Place = { tab: string; tag?: string; feed?: undefined } | { tab?: undefined; tag?: undefined; feed: FeedKind }

/**
 * Leaves a form once it has been saved. The record's page lies below it and shows that place; a form opened from
 * elsewhere makes room for that page, if its parameters ask for it.
 */
export function useLeaveForm(customerId = usePage().query.customerId) {
  const { projectId, tab: askedTab, tagsChecked, pathName, from, noProcessDef } = usePage().query

  async function showBelow(place: { name: string; tag?: string }) {
    await back()
    emitAppEvent('setCurrentTab', place)
  }

  function openAsked(tab: string) {
    const isSite = pathName === 'project-detail'
    const route = isSite ? 'project-detail' : 'customer-info-index'
    const id = isSite ? projectId : customerId
    const below = navigation.stack.at(-2)
    // One that was opened from the record's own page must not leave a second one above it.
    if (below?.route.name === route && below.query.id === id) return showBelow({ name: tab, tag: tagsChecked })
    return replace(route, isSite ? { id, currentTab: tab, momentType: tagsChecked } : { id, tab, tagsChecked })
  }

  return async function leaveForm({ tab, tag, feed }: Place) {
    if (askedTab) return openAsked(askedTab)
    if (tab !== undefined) return showBelow({ name: tab, tag })
    if (from !== 'project-detail' && noProcessDef !== 'yes') return openFeed(projectId!, feed)
    await back()
    showFeed(feed)
  }
}
