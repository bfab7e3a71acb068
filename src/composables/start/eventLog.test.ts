/*
 * Tests the event log against a fake server and a fake clock. What the logger sends is collected
 * in `sent` and read back through `events`, so the cases judge the finished request. They cover
 * when an event is built, what it must leave out, and that logging neither fails, blocks nor
 * disturbs its caller.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import type { EventLogRecord } from '@/api/eventLog'
import { attempt, attempts } from '@/core/attempts'
import { navigation, push, replaceAll, startNavigation } from '@/core/navigation'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok } from '@/test/fakeServer'
import { eventLogger, logError, logUploadError, sendPageView } from './eventLog'

let sent: ReturnType<typeof fakeServer>
/**
 * A function, because requests are added while a test runs; each call reads them anew.
 */
const events = () => sent.map(({ data }) => data as unknown as EventLogRecord)

// Each test gets empty storage, a new store and its own list of requests, so no event is counted
// twice.
beforeEach(() => {
  localStorage.clear()
  setActivePinia(createPinia())
  sent = fakeServer(() => ok())
  vi.useFakeTimers()
})
afterEach(() => vi.useRealTimers())

it('names the pages that are shown when the event is sent', async () => {
  await startNavigation({ before: () => null, after: () => {} })
  await replaceAll('workbench')
  const view = sendPageView()
  await push('todo-index')
  expect(sent).toHaveLength(0)
  await vi.advanceTimersByTimeAsync(2000)
  await view
  // `map` makes a new array, so reversing it leaves the navigation's stack as it is.
  const [top, below] = navigation.stack.map(({ route }) => route.path).reverse()
  expect(sent[0]!.path).toBe('/gateway/collections/anonymous/bi/collector')
  expect(events()[0]).toMatchObject({ actionCode: '1027', page: top, pagePre: below, title: `/${top}`, userInfo: {} })
  expect(events()[0]!.actionInfo).toEqual({ opCollectId: top })
  expect(events()[0]).not.toHaveProperty('kovaId')
})

it('knows the installation by one mark and lets no event leak into the next', async () => {
  void logError('first', { only: 'here' })
  void logError('second', new Error('upload broke'))
  void logUploadError({ name: 'a.png' }, 'refused')
  // Moves no time, but lets pending promises run, so that the three calls nobody awaits have sent
  // their events.
  await vi.advanceTimersByTimeAsync(0)
  const [first, second, third] = events()
  expect(first!.behaviorId).toMatch(/^[0-9a-f]{32}-\d{13}$/)
  // The first 33 characters are the 32 hexadecimal digits and the hyphen; the 13 digits after them
  // may differ.
  expect(second!.behaviorId.slice(0, 33)).toBe(first!.behaviorId.slice(0, 33))
  expect(second!.actionInfo).toMatchObject({ opCollectId: 'second', error: { message: 'upload broke' } })
  expect(second!.actionInfo).not.toHaveProperty('only')
  expect(third!.actionInfo).toEqual({ name: 'a.png', error: 'refused', opCollectId: 'reportUploadError' })
})

it('lets its caller go on though the collector never answers', async () => {
  // Takes the place of the server set up before each test, with one whose answer stays pending.
  fakeServer(() => new Promise(() => {}))
  const logged = logError('any')
  // The caller has to be released within these 100 ms, as the fake clock doesn't move on by itself
  // afterwards.
  await vi.advanceTimersByTimeAsync(100)
  await expect(logged).resolves.toBeUndefined()
})

it('does not fail where nothing may be stored: the failure would be reported, and fail again', async () => {
  // Replaced on the prototype, where `localStorage` finds its `getItem`.
  vi.spyOn(Storage.prototype, 'getItem').mockImplementation(() => {
    throw new Error('Access is denied for this document.')
  })
  await expect(eventLogger.submit({ actionCode: '1029' })).resolves.toBeUndefined()
})

describe('what must never leave the phone', () => {
  // Holds no character that URL encoding or JSON would change, so a plain text search finds it at
  // any depth of nesting.
  const secret = 'S3cret'

  it.each([
    ['a request that failed', { url: '/auth/login', data: { phone: '1', password: secret, verifyCode: secret } }],
    ['a form text', { data: `identifier=1&credential=${secret}&x=1` }],
    ['a deep record', { a: [{ b: { newPassword: secret, Btoken: secret, headers: { Authorization: secret } } }] }],
    ['an address', { page: `/pages-common/h5/index?url=x&token=${secret}` }],
    ['a JSON text', { body: JSON.stringify({ data: { securityToken: secret, accessSecret: secret } }) }],
    ['an address inside another', { page: `/h5?url=${encodeURIComponent(`https://x.example/?token=${secret}&a=1`)}` }],
    ['a JSON text inside another', { body: JSON.stringify({ data: JSON.stringify({ password: `a, ${secret}` }) }) }],
    ['an error', new Error(`failed: https://x.example/?authToken=${secret}#a`)],
  ])('is left out of %s', async (_case, information) => {
    // `setStrongPasswords` has "password" in its name but holds no secret: it must survive, while
    // `password` itself must go.
    useUserStore().userInfo = { id: '1', setStrongPasswords: true, password: secret } as never
    void logError('any', information)
    await vi.advanceTimersByTimeAsync(0)
    // Searches the whole event as text, so a leak in an unexpected field fails too.
    expect(JSON.stringify(events()[0])).not.toContain(secret)
    expect(events()[0]!.userInfo).toEqual({ id: '1', setStrongPasswords: true })
  })
})

it('takes no part in what the user attempts: another try stays one', async () => {
  fakeServer(() => new Error('offline'))
  // Makes a new attempt each time and returns the key it gets for 'save'.
  const keyOfTry = () => attempt(async () => attempts().keyOf('save'))
  const key = await keyOfTry()
  attempts().missAnswer(key)
  // An attempt that only logs, placed between the two tries; a different key afterwards would mean
  // that logging had counted as something the user did.
  await attempt(async () => void logError('the form could not be read'))
  expect(await keyOfTry()).toBe(key)
})
