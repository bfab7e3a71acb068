import { ref, watch } from 'vue'

const recoveries = ref(0)

/** Something that could not be had is here after all. */
export const announceRecovery = () => void recoveries.value++

/** One retry serves the whole page: once something that was missing has come, what is still missing is asked for too. */
export const useRecovery = (isMissing: () => boolean, ask: () => unknown) =>
  watch(recoveries, () => void (isMissing() && ask()))
