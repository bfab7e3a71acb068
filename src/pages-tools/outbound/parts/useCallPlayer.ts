import { shallowRef } from 'vue'
import { apiCrmAttachmentGetPrivateSignedUrl } from '@/api/file'
import type { OutboundCall } from '@/api/outbound'
import { usePlayer } from '@/composables/record/usePlayer'
import { showToast, withOverlay } from '@/core/feedback'
import { dataOf } from '@/core/reply'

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
    // The address of a recording holds only for a while: it is asked for when it is needed.
    const ossKey = call.recordFileOsskey ?? ''
    const address = await withOverlay(() => dataOf(apiCrmAttachmentGetPrivateSignedUrl({ ossKey })))
    if (!address) return
    heard.value = call.id
    player.play(address)
  }

  return { isPlaying, toggle, stop: player.stop }
}
