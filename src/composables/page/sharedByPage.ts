import type { PageEntry } from '@/core/navigation'
import { usePage } from './usePage'

/** Makes a composable whose state all components of a page have in common, and no other page. */
export function sharedByPage<State extends object>(create: () => State) {
  const states = new WeakMap<PageEntry, State>()
  return () => {
    const page = usePage()
    if (!states.has(page)) states.set(page, create())
    return states.get(page)!
  }
}
