import { currentPage } from './navigation'

/** What newer browsers call for "back", "Escape" and whatever else closes a layer. */
declare const CloseWatcher: (new () => EventTarget & { destroy(): void }) | undefined

/** Lets "back" close what lies over a page in place of the page. Call the answer when it has closed. */
export function closeOnBack(close: () => void, page = currentPage()) {
  const hooks = page?.hooks.backPress
  const onBack = () => {
    close()
    return true
  }
  hooks?.add(onBack)
  // Phone browsers ask here first, also when no page lies below the current one.
  const watcher = typeof CloseWatcher === 'undefined' ? null : new CloseWatcher()
  watcher?.addEventListener('close', close)
  return () => {
    hooks?.delete(onBack)
    watcher?.destroy()
  }
}
