import { onUnmounted, watch } from 'vue'
import { currentPage } from '@/core/navigation'

/** While something is open over the page, "back" closes it and the page stays. */
export function useBackToClose(isOpen: () => boolean, close: () => void) {
  const onBack = () => {
    close()
    return true
  }
  let release = () => {}

  // At once: whoever closes it and then goes back must not be held.
  watch(
    isOpen,
    (open) => {
      release()
      const hooks = open ? currentPage()?.hooks.backPress : undefined
      hooks?.add(onBack)
      release = () => void hooks?.delete(onBack)
    },
    { immediate: true, flush: 'sync' },
  )
  onUnmounted(() => release())
}
