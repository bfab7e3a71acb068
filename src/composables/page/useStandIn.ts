import { computed, shallowRef, watch } from 'vue'
import type { Loaded } from './useLoad'

/**
 * The answer or, while another one is awaited, the last that there was: that keeps its place on the page, so that
 * nothing below moves, but must not be read. Draw it with the class `awaited` meanwhile.
 */
export function useStandIn<T>(answer: Loaded<T>) {
  const last = shallowRef<T>()
  watch(
    () => answer.data,
    (known) => {
      if (known !== undefined) last.value = known
    },
    { flush: 'sync', immediate: true },
  )
  return computed(() => answer.data ?? (answer.state === 'loading' ? last.value : undefined))
}
