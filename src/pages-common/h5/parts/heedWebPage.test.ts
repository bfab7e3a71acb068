/*
 * Passes messages straight to heedWebPage together with a sender's origin, and checks what reaches
 * storage, navigation and the phone. Each test starts with these emptied, since they are shared
 * between tests.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { push } from '@/core/navigation'
import { getStorageJson, removeStorage } from '@/core/storage'
import { downloadFile } from '@/platform/http'
import { phone } from '@/platform/shell'
import { heedWebPage } from './heedWebPage'

vi.mock('@/platform/http')
// Keeps the real exports of the navigation module and replaces push alone, so calls can be
// inspected without changing the page.
vi.mock(import('@/core/navigation'), async (original) => ({ ...(await original()), push: vi.fn() }))

const screenshot = { type: 'screenShotCallback', data: { file: { path: 'a.jpg' }, projectId: '7', customerId: '8' } }

beforeEach(() => {
  removeStorage('FOLLOW_INFO')
  vi.mocked(push).mockClear()
  // Setting the length empties the array in place, so the shell module and the tests go on sharing
  // it.
  phone.calls.length = 0
  phone.answers.openOutside = undefined
})

it('takes a screenshot over into a problem report', () => {
  // Only the first message of a delivery counts, so the openURL behind the screenshot must leave
  // the phone uncalled.
  heedWebPage([screenshot, { type: 'openURL', data: { url: 'https://example.com' } }], location.origin)
  expect(getStorageJson('FOLLOW_INFO')).toEqual(screenshot.data)
  expect(push).toHaveBeenCalledWith('find-problem', { projectId: '7', customerId: '8' })
  expect(phone.calls).toHaveLength(0)
})

it.each(['screenShotCallback', 'copy', 'openURL', 'downloadImg'])('ignores "%s" from a page of others', (type) => {
  const url = 'https://evil.net/a.jpg'
  // Browsers give "null" as the origin of opaque documents, such as sandboxed frames.
  for (const sender of ['https://evil.net', 'null']) heedWebPage({ type, data: { ...screenshot.data, url } }, sender)
  expect(getStorageJson('FOLLOW_INFO')).toBeNull()
  expect(downloadFile).not.toHaveBeenCalled()
  expect(phone.calls).toHaveLength(0)
})

it.each([
  ['without a picture', { type: 'screenShotCallback', data: { projectId: '7' } }, location.origin],
  ['without a type', null, location.origin],
])('ignores a message %s', (_, message, sender) => {
  heedWebPage(message, sender)
  expect(getStorageJson('FOLLOW_INFO')).toBeNull()
  expect(push).not.toHaveBeenCalled()
})

it('opens web links outside the app, and nothing else', () => {
  heedWebPage({ type: 'copy', data: { url: 'https://example.com/live' } }, location.origin)
  heedWebPage({ type: 'openURL', data: { url: 'javascript:alert(1)' } }, location.origin)
  // Without data the address defaults to an empty string, which is no web address either.
  heedWebPage({ type: 'openURL' }, location.origin)
  expect(phone.calls).toEqual([{ name: 'openOutside', args: ['https://example.com/live'] }])
})
