/*
 * Runs the recorder inside a mounted component, with a fake clock and a fake phone. Each test
 * settles the sound's promise through `end`, directly or by stopping, and `takes` collects what
 * the recorder hands over. The page entry is provided so that the test can fire the page's hide
 * hook.
 */
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { pageKey } from '@/composables/page/usePage'
import { feedback } from '@/core/feedback'
import { createEntry, runHooks } from '@/core/navigation'
import { routeByName } from '@/core/routes'
import { phone } from '@/platform/shell'
import { useRecorder, type Take } from './useRecorder'

const page = createEntry(routeByName('record-index'), '', 1)
let takes: Take[]
/**
 * Belongs to the latest recording, since every recordSound call replaces it.
 */
let end: { resolve: (file: string) => void; reject: (error: Error) => void }

function openPage() {
  let recorder!: ReturnType<typeof useRecorder>
  // The recorder registers lifecycle hooks, which need a component's setup; the returned function
  // renders nothing.
  const setup = () => {
    recorder = useRecorder((take) => takes.push(take))
    return () => null
  }
  const opened = mount({ setup }, { global: { provide: { [pageKey as symbol]: page } } })
  return { recorder, leave: () => opened.unmount() }
}

beforeEach(() => {
  vi.useFakeTimers()
  takes = []
  phone.answers.recordSound = () => {
    // A promise runs its executor at once, so `end` is already set when the answer is returned.
    const file = new Promise<string>((resolve, reject) => (end = { resolve, reject }))
    return { file, stop: () => end.resolve('blob:talk#/recording.webm') }
  }
})
afterEach(() => void vi.useRealTimers())

/**
 * The extra 10 ms put the clock safely past the last tick and let pending promises settle: pass(5)
 * gives five ticks, pass(0) none.
 */
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000 + 10)

it('counts each take by itself, also after one that broke off', async () => {
  const { recorder } = openPage()
  void recorder.start()
  await pass(5)
  end.reject(new Error('recordSound:fail'))
  await pass(2)
  expect([recorder.isRecording, recorder.seconds]).toEqual([false, 0])

  void recorder.start()
  await pass(3)
  recorder.stop()
  await pass(0)
  void recorder.start()
  await pass(2)
  // The broken take is not handed over, and the third, still running, shows 2 instead of carrying
  // on from 3.
  expect([takes.map(({ seconds }) => seconds), recorder.seconds]).toEqual([[3], 2])
})

it('keeps what was said until the user left the page', async () => {
  const { recorder, leave } = openPage()
  void recorder.start()
  await pass(4)
  // Hiding ends the take but leaves the component mounted, so another can be started; unmounting
  // later ends that one, and its sound is still handed over.
  runHooks(page, 'hide')
  await pass(1)
  void recorder.start()
  await pass(6)
  leave()
  await pass(1)
  expect(takes.map(({ seconds }) => seconds)).toEqual([4, 6])
})

it('leads to the settings when the user does not let the app listen', async () => {
  // The word 'auth' in the message is what leads to the dialog instead of the plain failure toast.
  phone.answers.recordSound = new Error('recordSound:fail auth deny')
  const { recorder } = openPage()
  await recorder.start()
  expect(feedback.modal?.content).toBe('需要录音权限才能使用此功能，请在设置中开启')
})
