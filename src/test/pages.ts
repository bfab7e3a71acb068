import { flushPromises, type mount, type VueWrapper } from '@vue/test-utils'
import { pageKey } from '@/composables/page/usePage'
import { createEntry } from '@/core/navigation'
import { routeByName, type RouteName } from '@/core/routes'

type Global = NonNullable<NonNullable<Parameters<typeof mount>[1]>['global']>

/** For `mount`: puts what is mounted on a page that the app has opened with this query. */
export function onPage(name: RouteName, query = '', global: Global = {}) {
  const page = createEntry(routeByName(name), query, 1)
  return { global: { ...global, provide: { [pageKey as symbol]: page } } }
}

/** Taps the first button of that name, and lets follow what follows at once. */
export async function tapOn(wrapper: Pick<VueWrapper, 'findAll'>, name: string) {
  await wrapper
    .findAll('button')
    .find((button) => button.text() === name)!
    .trigger('click')
  await flushPromises()
}
