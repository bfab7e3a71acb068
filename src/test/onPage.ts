import type { mount } from '@vue/test-utils'
import { pageKey } from '@/composables/page/usePage'
import { createEntry } from '@/core/navigation'
import { routeByName, type RouteName } from '@/core/routes'

type Global = NonNullable<NonNullable<Parameters<typeof mount>[1]>['global']>

/** For `mount`: puts what is mounted on a page that the app has opened with this query. */
export function onPage(name: RouteName, query = '', global: Global = {}) {
  const page = createEntry(routeByName(name), query, 1)
  return { global: { ...global, provide: { [pageKey as symbol]: page } } }
}
