/*
 * Plays the camera's page against the talk-back logic on a fake clock: tests send its reports
 * through heed and read the orders it was given. The state and the loading overlay are checked
 * together, since an overlay left behind would block the page.
 */
import { effectScope, type EffectScope } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { feedback } from '@/core/feedback'
import { useTalkBack } from './useTalkBack'

let isNewDevice: boolean
let told: string[]
let scope: EffectScope
let talk: ReturnType<typeof useTalkBack>
/**
 * Joins the titles of all open overlays, so one too many shows up as well.
 */
const overlay = () => feedback.loading.map(({ title }) => title).join()

beforeEach(() => {
  vi.useFakeTimers()
  feedback.modal = feedback.toast = null
  isNewDevice = true
  told = []
  scope = effectScope()
  talk = scope.run(() =>
    useTalkBack(
      (type) => told.push(type),
      () => isNewDevice,
    ),
  )!
  // Vitest runs a function returned here after the test.
  return () => {
    scope.stop()
    vi.useRealTimers()
  }
})

it('connects, talks and hangs up', () => {
  talk.start()
  expect([talk.state.value, overlay()]).toEqual(['connecting', '连接中'])
  talk.heed.LOADING_HIDE!()
  // The line stands, but talking begins only after the loudspeaker's 2.5 seconds.
  vi.advanceTimersByTime(2500)
  expect([talk.state.value, overlay()]).toEqual(['talking', ''])
  talk.stop()
  // Ignored while the call is ending, so no second START_TALKING is told.
  talk.start()
  expect([told, overlay()]).toEqual([['START_TALKING', 'STOP_TALKING'], '正在结束通话'])
  vi.advanceTimersByTime(3500)
  expect([talk.state.value, overlay()]).toEqual(['idle', ''])
})

it.each(['TALKING_ERROR', 'EXCEED_LIMIT', 'GET_TALK_BACK_URL_ERROR', 'RECORDER_CLOSE'])(
  'leaves the page free after %s, also when the line was just connected',
  (failure) => {
    talk.start()
    talk.heed.LOADING_HIDE!()
    // The wait for the loudspeaker is still running here and must not lead to 'talking' later.
    talk.heed[failure]!()
    vi.advanceTimersByTime(10_000)
    expect([talk.state.value, overlay()]).toEqual(['idle', ''])
  },
)

it('does not begin to talk once the button has been released', () => {
  // An older device goes idle at once, without the 'ending' step.
  isNewDevice = false
  talk.start()
  talk.heed.LOADING_HIDE!()
  talk.stop()
  vi.advanceTimersByTime(10_000)
  expect([talk.state.value, overlay()]).toEqual(['idle', ''])
})

it('gives up on a camera that never answers, and on one whose page is left', () => {
  talk.start()
  vi.advanceTimersByTime(20_000)
  expect([talk.state.value, overlay(), told.at(-1)]).toEqual(['idle', '', 'STOP_TALKING'])
  talk.start()
  // Leaving the page must take the overlay away too.
  scope.stop()
  expect(overlay()).toBe('')
})

it('asks for the microphone instead of connecting without it', () => {
  // Outside a call the loss is only remembered; the user hears of it on the next attempt.
  talk.heed.RECORDER_CLOSE!()
  expect(feedback.modal).toBeNull()
  talk.start()
  expect(feedback.modal?.content).toContain('麦克风')
  expect(told).toEqual([])
})
