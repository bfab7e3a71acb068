import { onUnmounted, watch } from 'vue'
import { closeOnBack } from '@/core/layers'

/** While something is open over the page, "back" closes it and the page stays. */
export function useBackToClose(isOpen: () => boolean, close: () => void) {
  let release = () => {}

  // At once: whoever closes it and then goes back must not be held.
  watch(
    isOpen,
    (open) => {
      release()
      release = open ? closeOnBack(close) : () => {}
    },
    { immediate: true, flush: 'sync' },
  )
  onUnmounted(() => release())
}
