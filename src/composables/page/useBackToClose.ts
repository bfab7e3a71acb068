import { inject, onUnmounted, watch } from 'vue'
import { closeOnBack } from '@/core/layers'
import { pageKey } from './usePage'

/** While something is open over the page, "back" closes it and the page stays. */
export function useBackToClose(isOpen: () => boolean, close: () => void) {
  // The layer may open while another page still lies above its own, which "back" must not miss.
  const page = inject(pageKey, undefined)
  let release = () => {}

  // At once: whoever closes it and then goes back must not be held.
  watch(
    isOpen,
    (open) => {
      release()
      release = open ? closeOnBack(close, page) : () => {}
    },
    { immediate: true, flush: 'sync' },
  )
  onUnmounted(() => release())
}
