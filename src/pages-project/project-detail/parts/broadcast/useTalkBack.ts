/*
 * Steers a call as a small state machine: idle, connecting, talking, ending and back to idle.
 * Orders go out to the camera's page through tell, and its reports come back through heed. Every
 * change of state passes through go, which holds the one timer, so a step never competes with the
 * timeout of an earlier one. The overlay simply follows the state.
 */
import { onScopeDispose, ref, watch } from 'vue'
import { hideLoading, showLoading, showModalDialog, showToast } from '@/core/feedback'
import { systemInfo } from '@/platform/system'

type TalkState = 'idle' | 'connecting' | 'talking' | 'ending'

const OVERLAYS: Partial<Record<TalkState, string>> = { connecting: '连接中', ending: '正在结束通话' }
/** The camera's own loudspeaker needs a moment more than its line. */
const SPEAKER_MS = 2500
const ENDING_MS = 3500
const PATIENCE_MS = 20_000

function tellOfMicrophone() {
  const content =
    systemInfo().osName === 'ios'
      ? '麦克风权限已被您禁用，请退出当前页面，重新进入并授权允许麦克风权限'
      : '当前设备禁止该APP使用麦克风权限，请前往手机设置中授权后再尝试'
  showModalDialog({ title: '温馨提示', content, showCancel: false })
}

/** Talks to the people on the site through the camera, whose page holds the line. */
export function useTalkBack(tell: (type: string) => unknown, isNewDevice: () => boolean) {
  const state = ref<TalkState>('idle')
  // Once lost, the microphone stays lost for this instance.
  let hasMicrophone = true
  let timer: ReturnType<typeof setTimeout> | undefined

  watch(
    state,
    (now, _, onCleanup) => {
      if (!OVERLAYS[now]) return
      const overlay = showLoading(OVERLAYS[now])
      // Runs before the next change of state is handled and when the scope ends, so no overlay
      // stays behind.
      onCleanup(() => hideLoading(overlay))
    },
    { flush: 'sync' },
  )

  /** What was to follow the step before is called off. */
  function go(next: TalkState, ms = 0, then = () => {}) {
    // Going to the state that already holds only swaps the timer: the watcher doesn't run, and the
    // overlay stays without a flicker.
    clearTimeout(timer)
    state.value = next
    if (ms) timer = setTimeout(then, ms)
  }
  onScopeDispose(() => clearTimeout(timer))

  const isOpen = () => state.value === 'connecting' || state.value === 'talking'

  function breakOff(tellWhy: () => void) {
    // An 'ending' call is left alone, since its own timer brings it to idle.
    if (isOpen()) go('idle')
    tellWhy()
  }

  function giveUp() {
    tell('STOP_TALKING')
    breakOff(() => showToast('连接超时，请稍后重试'))
  }

  function start() {
    if (state.value === 'ending') return
    if (!hasMicrophone) return tellOfMicrophone()
    // The state comes before the order, so that even an immediate report finds the call
    // connecting.
    go('connecting', PATIENCE_MS, giveUp)
    tell('START_TALKING')
  }

  function stop() {
    // Also keeps a second release from sending STOP_TALKING again.
    if (!isOpen()) return
    tell('STOP_TALKING')
    if (!isNewDevice()) return go('idle')
    go('ending', ENDING_MS, () => {
      go('idle')
      showToast('通话结束')
    })
  }

  /** What the camera's page reports of the line. */
  const heed: Record<string, () => void> = {
    LOADING_HIDE() {
      // A report that comes after the button was released must not revive the call.
      if (state.value !== 'connecting') return
      // Still 'connecting', but the 20 seconds of patience give way to the 2.5 of the loudspeaker.
      go('connecting', SPEAKER_MS, () => {
        go('talking')
        showToast('连接成功，开始通话')
      })
    },
    EXCEED_LIMIT: () => breakOff(() => showToast('语音时长超过限制，请重新喊话')),
    TALKING_ERROR: () => breakOff(tellOfMicrophone),
    GET_TALK_BACK_URL_ERROR: () => breakOff(() => showToast('无法连接通话，请稍后重试')),
    RECORDER_CLOSE() {
      // Remembered even when idle, so that start can refuse before anything is told to the camera.
      hasMicrophone = false
      if (isOpen()) breakOff(tellOfMicrophone)
    },
  }

  return { state, start, stop, heed }
}
