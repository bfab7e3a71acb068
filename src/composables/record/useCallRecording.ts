/*
 * Finds the address and length of one recording and hands them, as far as they are known, to the
 * analysis page; before find has run, that page gets an empty address and a duration of 0.
 */
import { computed, reactive, ref } from 'vue'
import { push } from '@/core/navigation'
import { measureRecording, playTime, recordingAddress } from './usePlayer'

/** The recording of a call that a record tells of, and the page that shows what was said. Most follow later. */
export function useCallRecording(record: () => { recordFileOssKey?: string }) {
  const ossKey = computed(() => record().recordFileOssKey ?? '')
  return computed(() => callRecording(ossKey.value))
}

export type CallRecording = ReturnType<typeof callRecording>

function callRecording(ossKey: string) {
  const address = ref('')
  // Undefined until measured, which leaves length undefined; a measured 0 shows as a dash.
  const seconds = ref<number>()

  return reactive({
    address,
    length: computed(() => (seconds.value === 0 ? '—' : seconds.value && playTime(seconds.value))),
    // An address once found is kept, while an empty answer lets the next call ask again.
    async find() {
      if (address.value) return
      address.value = await recordingAddress(ossKey)
      if (address.value) seconds.value = await measureRecording(address.value)
    },
    openAnalysis: (analysis?: unknown) =>
      push('followVoiceDetail', {
        json: analysis ? JSON.stringify(analysis) : '',
        recordFileUrl: address.value,
        recordFileOssKey: ossKey,
        duration: String(seconds.value ?? 0),
      }),
  })
}
