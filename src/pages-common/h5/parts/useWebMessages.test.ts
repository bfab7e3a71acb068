/*
 * Sends real message events to the window and checks that useWebMessages heeds those from the
 * shown frame with the app's own origin. The composable runs in an effect scope, which takes the
 * place of a component and is stopped after each test.
 */
import { effectScope, shallowRef } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { push } from '@/core/navigation'
import { getStorageJson, removeStorage } from '@/core/storage'
import { phone } from '@/platform/shell'
import { useWebMessages } from './useWebMessages'

vi.mock(import('@/core/navigation'), async (original) => ({ ...(await original()), push: vi.fn() }))

/**
 * An empty object will do, since the window only has to be told apart from another one.
 */
const shownPage = {} as Window
const screenshot = { type: 'screenShotCallback', data: { file: { path: 'a.jpg' }, projectId: '7', customerId: '8' } }

function post(data: unknown, { source = shownPage, origin = location.origin } = {}) {
  const event = new MessageEvent('message', { data, origin })
  // On MessageEvent, source is a getter without a setter; an own property shadows it and lets a
  // plain object act as the window.
  Object.defineProperty(event, 'source', { value: source })
  dispatchEvent(event)
}

beforeEach(() => {
  const scope = effectScope()
  removeStorage('FOLLOW_INFO')
  vi.mocked(push).mockClear()
  phone.calls.length = 0
  phone.answers.openOutside = undefined
  scope.run(() => useWebMessages(shallowRef({ contentWindow: shownPage } as HTMLIFrameElement)))
  // Vitest calls the returned function after the test. Without it, listeners of earlier tests
  // would handle later messages as well.
  return () => scope.stop()
})

it('takes a screenshot over into a problem report', () => {
  post([screenshot, { type: 'openURL', data: { url: 'https://example.com' } }])
  expect(getStorageJson('FOLLOW_INFO')).toEqual(screenshot.data)
  expect(push).toHaveBeenCalledWith('find-problem', { projectId: '7', customerId: '8' })
  expect(phone.calls).toHaveLength(0)
})

it.each([
  ['from another window', screenshot, { source: {} as Window }],
  ['from a page of others', screenshot, { origin: 'https://evil.net' }],
  ['without a picture', { type: 'screenShotCallback', data: { projectId: '7' } }, {}],
  ['without a type', null, {}],
])('ignores a message %s', (_, message, sender) => {
  // Each row spoils one thing, while the defaults of post keep the rest valid.
  post(message, sender)
  expect(getStorageJson('FOLLOW_INFO')).toBeNull()
  expect(push).not.toHaveBeenCalled()
})

it('opens web links outside the app, and nothing else', () => {
  post({ type: 'copy', data: { url: 'https://example.com/live' } })
  // Refused for its scheme, so just the first link may show up in the calls.
  post({ type: 'openURL', data: { url: 'javascript:alert(1)' } })
  post({ type: 'openURL' })
  expect(phone.calls).toEqual([{ name: 'openOutside', args: ['https://example.com/live'] }])
})
