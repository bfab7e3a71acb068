import { onScopeDispose, ref } from 'vue'

/** Whole seconds down to 0. They go by the clock, so they are right when the user comes back from another app. */
export function useCountdown() {
  const left = ref(0)
  let end = 0
  let ticking: ReturnType<typeof setInterval> | undefined

  function tick() {
    left.value = Math.max(0, Math.ceil((end - Date.now()) / 1000))
    if (!left.value) clearInterval(ticking)
  }

  function start(seconds: number) {
    clearInterval(ticking)
    end = Date.now() + seconds * 1000
    left.value = seconds
    ticking = setInterval(tick, 1000)
  }

  onScopeDispose(() => clearInterval(ticking))
  return { left, start }
}
