import { onScopeDispose } from 'vue'
import { push } from '@/core/navigation'
import type { RouteName } from '@/core/routes'

interface MultiTapOptions {
  routeName: RouteName
  clickCount?: number
  /** The longest pause between two taps, in ms. */
  timeout?: number
}

/** Opens a page that has no visible entry after a number of quick taps. */
export function useMultiTapShortcut({ routeName, clickCount = 3, timeout = 300 }: MultiTapOptions) {
  let taps = 0
  let pause: ReturnType<typeof setTimeout> | undefined

  function resetCount() {
    clearTimeout(pause)
    taps = 0
  }

  function handleClick() {
    clearTimeout(pause)
    taps += 1
    if (taps < clickCount) {
      pause = setTimeout(resetCount, timeout)
    } else {
      resetCount()
      void push(routeName)
    }
  }

  onScopeDispose(resetCount)
  return { handleClick, resetCount }
}
