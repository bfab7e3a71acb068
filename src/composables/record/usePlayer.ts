import { onUnmounted, reactive } from 'vue'
import { apiCrmAttachmentGetPrivateSignedUrl } from '@/api/file'
import { padTwoDigits } from '@/core/format'
import { currentPage } from '@/core/navigation'
import { dataOf } from '@/core/reply'
import { onPageHide, usePage } from '../page/usePage'

/** Where a stored recording can be heard, which holds only for a while; empty when that could not be found out. */
export const recordingAddress = async (ossKey?: string) =>
  (ossKey && (await dataOf(apiCrmAttachmentGetPrivateSignedUrl({ ossKey })))) || ''

/** The length of a recording in whole seconds; 0 when it can't be played or does not answer in time. */
export function measureRecording(address: string, limitMs = 8000) {
  const audio = new Audio()
  return new Promise<number>((resolve) => {
    const finish = () => {
      clearTimeout(timer)
      resolve(Number.isFinite(audio.duration) ? Math.ceil(audio.duration) : 0)
      audio.removeAttribute('src')
    }
    const timer = setTimeout(finish, limitMs)
    audio.onloadedmetadata = finish
    audio.onerror = finish
    audio.preload = 'metadata'
    audio.src = address
  })
}

/** 187 seconds read 03:07. */
export function playTime(seconds: number) {
  const whole = Math.max(0, Math.floor(seconds) || 0)
  return `${padTwoDigits(Math.floor(whole / 60))}:${padTwoDigits(whole % 60)}`
}

/** Plays recordings, one at a time, for as long as the component lives. */
export function usePlayer(failed: () => unknown = () => {}) {
  const audio = new Audio()
  const page = usePage()
  let isGone = false

  const player = reactive({
    /** The address of the recording that is heard; empty in silence. */
    playing: '',
    /** The same, or the one that is paused. */
    current: '',
    /** In seconds. */
    position: 0,
    /** Begins another recording, or goes on with the same one where it was paused. */
    play(address: string) {
      // Finding the address may have taken longer than the user stayed.
      if (isGone) return
      if (audio.getAttribute('src') !== address) {
        audio.src = address
        player.position = 0
      }
      player.playing = address
      player.current = address
      // Also fails when something else is played before this one has begun.
      audio.play().catch(() => player.playing === address && audio.error && player.stop())
    },
    pause() {
      audio.pause()
      player.playing = ''
    },
    stop() {
      player.pause()
      audio.removeAttribute('src')
      player.position = 0
      player.current = ''
    },
  })
  audio.ontimeupdate = () => (player.position = audio.currentTime)
  audio.onended = player.stop
  audio.onerror = () => {
    player.stop()
    failed()
  }
  // Goes on while the phone sleeps, but not below another page.
  onPageHide(() => currentPage() === page || player.pause())
  onUnmounted(() => {
    isGone = true
    player.stop()
  })
  return player
}
