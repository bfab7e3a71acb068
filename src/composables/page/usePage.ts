import { inject, onBeforeUnmount, type InjectionKey } from 'vue'
import type { PageEntry } from '@/core/navigation'

export const pageKey: InjectionKey<PageEntry> = Symbol('page')

/** The page that the component belongs to, with its own parameters in `query`, whatever is shown above it. */
export function usePage() {
  const page = inject(pageKey)
  if (!page) throw new Error('usePage is for components inside a page')
  return page
}

function usePageHook(hook: keyof PageEntry['hooks'], run: (payload: never) => unknown) {
  const hooks = usePage().hooks[hook]
  hooks.add(run)
  onBeforeUnmount(() => hooks.delete(run))
}

/** Each time the page comes to the top, or the app to the foreground while it is there. */
export const onPageShow = (run: () => unknown) => usePageHook('show', run)

export const onPageHide = (run: () => unknown) => usePageHook('hide', run)

export const onReachBottom = (run: () => unknown) => usePageHook('reachBottom', run)

export const onPageScroll = (run: (scrollTop: number) => unknown) => usePageHook('scroll', run)

/** A handler that answers true keeps the page: "back" then does nothing. */
export const onBackPress = (run: () => boolean) => usePageHook('backPress', run)
