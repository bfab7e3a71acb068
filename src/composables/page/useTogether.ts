import { ref, watchPostEffect } from 'vue'

/** Nobody waits longer than that for the sake of a steady page. */
const PATIENCE_MS = 5000

/**
 * Whether a part is shown: it comes together with the answers that stand above it, so that they don't push it down.
 * Once it is there it stays, whatever is asked anew.
 */
export function useTogether(isKnown: () => boolean) {
  const isShown = ref(false)
  // By then it has been asked what one answer leads to.
  watchPostEffect(() => void (isShown.value ||= isKnown()))
  setTimeout(() => (isShown.value = true), PATIENCE_MS)
  return isShown
}
