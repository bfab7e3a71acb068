import { computed, onScopeDispose, ref } from 'vue'
import { isWebAddress } from '@/core/hosts'

const PATIENCE_MS = 15_000

/** Watches a web page load in a frame. A frame reports even a failed page as loaded, so the server is asked as well. */
export function useFrameLoad() {
  const attempt = ref(0)
  const loaded = ref(false)
  const late = ref(false)
  const unreachable = ref(false)
  let timer: ReturnType<typeof setTimeout> | undefined

  const state = computed(() => {
    if (unreachable.value) return 'error'
    if (loaded.value) return 'ready'
    return late.value ? 'error' : 'loading'
  })

  function start(address: string) {
    const current = ++attempt.value
    loaded.value = late.value = false
    unreachable.value = !isWebAddress(address)
    clearTimeout(timer)
    if (unreachable.value) return
    timer = setTimeout(() => (late.value = true), PATIENCE_MS)
    fetch(new URL(address).origin, { mode: 'no-cors' }).catch(() => {
      if (current === attempt.value) unreachable.value = true
    })
  }

  onScopeDispose(() => clearTimeout(timer))

  return { attempt, state, start, finish: () => (loaded.value = true) }
}
