import { inject, onBeforeUnmount, watch } from 'vue'
import { closeOnBack } from '@/core/layers'
import type { PageEntry } from '@/core/navigation'
import { pageKey } from './usePage'

/** Begins something whenever a layer opens over the page, and ends it as the layer closes. */
export function whileOpen(isOpen: () => boolean, begin: (page?: PageEntry) => () => void) {
  // The layer may open while another page still lies above its own, which "back" must not miss.
  const page = inject(pageKey, undefined)
  let end = () => {}

  // At once: whoever closes it and then goes back must not be held.
  watch(
    isOpen,
    (open) => {
      end()
      end = open ? begin(page) : () => {}
    },
    { immediate: true, flush: 'sync' },
  )
  onBeforeUnmount(() => end())
}

/** While something is open over the page, "back" closes it and the page stays. */
export const useBackToClose = (isOpen: () => boolean, close: () => void) =>
  whileOpen(isOpen, (page) => closeOnBack(close, page))
