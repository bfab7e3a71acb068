import type { Component } from 'vue'
import { codeFile } from './composables/page/useCode'
import { wait } from './core/clock'
import { useUserStore } from './stores/userState'
import { routeByName, type AppRoute, type RouteName } from './core/routes'

/** Every page is a file at its route's path; what only that page uses lies in `parts` folders beside it. */
const files = import.meta.glob<{ default: Component }>(['./pages/**/*.vue', './pages-*/**/*.vue', '!**/parts/**'])

/** Where most users go from a page: that code is fetched while they still read. */
const NEXT: Partial<Record<RouteName, RouteName[]>> = {
  // Nothing can be fetched by the time it is needed.
  prepare: ['no-network'],
  login: ['workbench'],
  workbench: ['project'],
  project: ['project-detail', 'customer-info-index'],
}
const READING_MS = 1000

const pages = Object.fromEntries(Object.entries(files).map(([file, load]) => [file, codeFile(load)]))
const load = ({ path }: AppRoute) => pages[`./${path}.vue`]!()

async function fetchNext(name: RouteName) {
  await wait(READING_MS)
  for (const next of NEXT[name] ?? []) await load(routeByName(next))
}

/** What a page may show depends on who looks: nobody in particular is not the same as an answer that is missing. */
async function learnUser() {
  const user = useUserStore()
  if (!(await user.getUserInfo()) && user.isLogined) throw new Error('It is not known who looks at the page')
}

/**
 * The page's component: at once when its code is there, else when it has arrived. A page that needs a session is set up
 * by the user and their rights: those of the last start will do, and while they aren't known each page asks for them.
 */
export function pageOf(route: AppRoute): Component | Promise<Component> {
  const user = useUserStore()
  const page = load(route)
  Promise.resolve(page)
    .then(() => fetchNext(route.name))
    .catch(() => {})
  if (route.noLogin || (user.userInfo && user.permissionButton)) return page
  return (user.userInfo ? user.learnRights() : learnUser()).then(() => page)
}
