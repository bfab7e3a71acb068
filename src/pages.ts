import type { Component } from 'vue'
import type { AppRoute } from './core/routes'

type PageFile = () => Promise<{ default: Component }>

/** Every page is a file at its route's path; what only that page uses lies in `parts` folders beside it. */
const files = import.meta.glob<{ default: Component }>(['./pages/**/*.vue', './pages-*/**/*.vue', '!**/parts/**'])
const notBuilt: PageFile = () => import('./components/page-not-built/index.vue')

const loaded = new Map<string, Component>()

/** The page's component: at once when it was shown before, else when its code has arrived. */
export function pageOf({ path }: AppRoute): Component | Promise<Component> {
  const known = loaded.get(path)
  if (known) return known
  const load = files[`./${path}.vue`] ?? notBuilt
  return load().then(({ default: page }) => {
    loaded.set(path, page)
    return page
  })
}
