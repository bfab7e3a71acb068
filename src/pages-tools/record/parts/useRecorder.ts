import { onUnmounted, reactive, ref } from 'vue'
import type { NewRecording } from '@/api/topicRecording'
import { onPageHide } from '@/composables/page/usePage'
import { showModalDialog, showToast } from '@/core/feedback'
import { recordSound, type SoundRecording } from '@/platform/recorder'
import { openAppSettings } from '@/platform/runtime'

export interface Take {
  /** The sound's local path. */
  file: string
  seconds: number
  /** How it is filed, once the sound is stored. */
  filing?: NewRecording
}

function explain(error: unknown) {
  if (!String(error).includes('auth')) return showToast('录音失败，请重试')
  showModalDialog({
    title: '提示',
    content: '需要录音权限才能使用此功能，请在设置中开启',
    confirm: () => void openAppSettings().catch(() => showToast('请在手机的系统设置中开启录音权限')),
  })
}

/** Records one take after another, each with a count of its own, while the page is in sight. */
export function useRecorder(taken: (take: Take) => unknown) {
  const isRecording = ref(false)
  const seconds = ref(0)
  let isBusy = false
  let isStopped = false
  let sound: SoundRecording | undefined

  function stop() {
    isStopped = true
    sound?.stop()
  }

  async function listen(): Promise<Take> {
    sound = await recordSound()
    // The user may have left while the phone asked whether the app may listen.
    if (isStopped) sound.stop()
    isRecording.value = true
    const ticker = setInterval(() => (seconds.value += 1), 1000)
    try {
      return { file: await sound.file, seconds: seconds.value }
    } finally {
      clearInterval(ticker)
      isRecording.value = false
      seconds.value = 0
      sound = undefined
    }
  }

  async function start() {
    if (isBusy) return
    isBusy = true
    isStopped = false
    const take = await listen().catch(explain)
    isBusy = false
    if (take) await taken(take)
  }

  onPageHide(stop)
  onUnmounted(stop)
  return reactive({ isRecording, seconds, start, stop })
}
