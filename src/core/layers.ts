import { watchEffect } from 'vue'
import { currentPage, type PageEntry } from './navigation'

/** What newer browsers call for "back", "Escape" and whatever else closes a layer. */
declare const CloseWatcher: (new () => EventTarget & { destroy(): void }) | undefined

/** Lets "back" close what lies over a page, or without one over all, in place of the page. Call the answer when it has closed. */
export function closeOnBack(close: () => void, page?: PageEntry) {
  const onBack = () => {
    close()
    return true
  }
  return watchEffect(
    (onCleanup) => {
      const below = page ?? currentPage()
      below?.hooks.backPress.add(onBack)
      onCleanup(() => below?.hooks.backPress.delete(onBack))
      // Phone browsers ask here first, also when no page lies below the current one: what lies below another page isn't meant.
      if (typeof CloseWatcher === 'undefined' || below !== currentPage()) return
      const watcher = new CloseWatcher()
      watcher.addEventListener('close', close)
      onCleanup(() => watcher.destroy())
    },
    { flush: 'sync' },
  )
}
