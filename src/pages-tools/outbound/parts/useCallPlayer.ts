import { shallowRef } from 'vue'
import type { OutboundCall } from '@/api/outbound'
import { recordingAddress, usePlayer } from '@/composables/record/usePlayer'
import { showToast, withOverlay } from '@/core/feedback'

/** Plays the recordings of calls, one at a time. */
export function useCallPlayer() {
  const player = usePlayer(() => showToast('音频播放失败'))
  const heard = shallowRef('')
  const isPlaying = ({ id }: OutboundCall) => !!player.playing && heard.value === id

  /** Starts a call's recording, or stops it. */
  async function toggle(call: OutboundCall) {
    const wasPlaying = isPlaying(call)
    player.stop()
    if (wasPlaying) return
    const address = await withOverlay(() => recordingAddress(call.recordFileOsskey))
    if (!address) return
    heard.value = call.id
    player.play(address)
  }

  return { isPlaying, toggle, stop: player.stop }
}
