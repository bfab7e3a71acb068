/*
 * Checks when the guard lets a user ask for another code, with fake timers for the countdown and
 * mocks for the server call and the toasts. Each test starts from a server that accepts, and
 * changes only what it is about.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, reactive } from 'vue'
import { apiAuthSendVerifyCode } from '@/api/account'
import { showToast } from '@/core/feedback'
import { useCodeSendGuard, type CodeSendOptions } from './useCodeSendGuard'

vi.mock('@/api/account')
vi.mock('@/core/feedback')

const sent = vi.mocked(apiAuthSendVerifyCode)

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  sent.mockResolvedValue({ status: true, data: null })
})

function guardOf(given: Partial<CodeSendOptions> = {}) {
  const options = reactive<CodeSendOptions>({ phone: '13800000001', ...given })
  // The countdown registers its clean-up with `onScopeDispose`, which needs an active scope
  // outside a component. The options stay one reactive object, so a test can change the phone
  // number between two sends.
  return { options, ...effectScope().run(() => useCodeSendGuard(() => options))! }
}

it('lets the user ask again when the seconds are over, also after a stay in another app', async () => {
  const { send, label, waiting } = guardOf()
  expect(await send()).toBe(true)
  expect(label.value).toBe('60s')
  vi.advanceTimersByTime(1000)
  expect(label.value).toBe('59s')
  expect(await send()).toBe(false)
  expect(sent).toHaveBeenCalledTimes(1)

  // Timers stand still while the app is in the background, the clock does not.
  vi.setSystemTime(Date.now() + 50_000)
  // 60 seconds less 1, less the jump of 50, less this 1 leaves 8. A countdown that subtracted one
  // for each tick would show 58s.
  vi.advanceTimersByTime(1000)
  expect(label.value).toBe('8s')
  vi.advanceTimersByTime(8000)
  expect(waiting.value).toBe(false)
  expect(label.value).toBe('获取验证码')
})

// One row answers with a false status, the other rejects with a plain object instead of an
// `Error`. Neither starts the countdown.
it.each([
  ['refuses', () => Promise.resolve({ status: false as const, message: '发送过于频繁' })],
  ['cannot be reached', () => Promise.reject({ status: false, message: '请检查网络配置' })],
])('lets the user ask again at once when the server %s', async (_, answer) => {
  sent.mockImplementationOnce(answer)
  const { send, label } = guardOf()
  expect(await send()).toBe(false)
  expect(label.value).toBe('获取验证码')
  expect(await send()).toBe(true)
})

it('sends one code for two quick taps', async () => {
  const { send } = guardOf()
  // The first call sets `sending` before it awaits the server, so the second finds it set and
  // returns false.
  expect(await Promise.all([send(), send()])).toEqual([true, false])
})

it('says what is wrong with the phone number, in the words of its page', async () => {
  const { options, send } = guardOf({ phone: '', phoneTexts: ['没有号码', '号码不对'] })
  await send()
  options.phone = '1380000000'
  await send()
  expect(vi.mocked(showToast).mock.calls).toEqual([['没有号码'], ['号码不对']])
  expect(sent).not.toHaveBeenCalled()
})
