import { ref, watch } from 'vue'

const recoveries = ref(0)

/**
 * One retry serves the whole page: once something that was missing has come, what is still missing is asked for too,
 * once, whatever comes of it. Answers how to tell that this is here after all.
 */
export function useRecovery(isMissing: () => boolean, ask: () => Promise<unknown>) {
  let isFollowing = false
  watch(recoveries, async () => {
    if (isFollowing || !isMissing()) return
    isFollowing = true
    await ask()
    isFollowing = false
  })
  return () => void (isFollowing || recoveries.value++)
}
