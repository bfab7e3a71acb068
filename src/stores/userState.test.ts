/*
 * Checks the user store together with the request client, storage and navigation, while the
 * network, the push client id and, in two tests, the clock are replaced. `launch` builds a fresh
 * Pinia over the same localStorage, so a second call within a test stands for a restart. Each
 * `fakeServer` call takes over later requests, while those under way keep the answer they were
 * sent to. Tests about late answers rely on this: they hold old requests back, change the session
 * and then release them.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import { back, currentPage, push, replaceAll, startNavigation } from '@/core/navigation'
import { restClient } from '@/core/rest'
import { connectSession } from '@/core/session'
import { getStorageJson, setPhoneStorageJson, setStorageJson } from '@/core/storage'
import { getPushClientId } from '@/platform/push'
import { fakeServer, ok, refused, type SentRequest } from '@/test/fakeServer'
import { useAppStore } from './appState'
import { loginRouteGuard } from './loginRouteGuard'
import { storePersistencePlugin } from './persistence'
import { useUserStore, waitForToken } from './userState'

vi.mock('@/platform/push', () => ({ getPushClientId: vi.fn() }))

const user = { id: '1', userName: 'wang', phone: '13800000001', userType: 'BUSINESS' }
/**
 * `buttonCodes` descends through `children` and keeps the permission of BUTTON nodes alone, so
 * this tree, with its button on the third level, yields ['/project/save'].
 */
const menu = [
  { type: 'MENU', children: [{ type: 'MENU', children: [{ type: 'BUTTON', permission: '/project/save' }] }] },
]
const answers: Record<string, unknown> = {
  '/service/user/getCurrentUser': ok(user),
  '/service/permission/menu': ok(menu),
  '/service/tenant/manager/currentTenant': ok({ id: 't', corpName: '栖筑' }),
}
const answer = ({ path }: SentRequest) => answers[path] ?? ok()

/** What a start of the app does with its stores. */
function launch() {
  // Pinia holds plugins back until it is installed in an app. Without the empty app below, the
  // persistence plugin would never reach the store and nothing would survive a second launch.
  const pinia = createPinia().use(storePersistencePlugin)
  createApp({}).use(pinia)
  setActivePinia(pinia)
  const store = useUserStore()
  connectSession(() => store.settledSession)
  restClient.connect({
    sessionToken: () => store.Authorization,
    endSession: () => store.endSession(),
    logError: () => {},
  })
  return store
}

beforeEach(() => {
  localStorage.clear()
  // Without a client id `userPushBind` stops before it registers, so no registration or heartbeat
  // mixes into what a test counts.
  vi.mocked(getPushClientId).mockRejectedValue(new Error('push:fail not supported'))
})
afterEach(() => vi.useRealTimers())

describe('a session', () => {
  it('begins with the user, the company and what the user may do, and survives a restart', async () => {
    const sent = fakeServer(answer)
    const store = launch()
    expect(store.checkPermissionBtn('/project/save')).toBe(false)
    await store.SET_AUTH_DATA('token')
    expect(sent.every(({ headers }) => headers.get('Authorization') === 'token')).toBe(true)
    await nextTick()

    const restarted = launch()
    expect(restarted).toMatchObject({ isLogined: true, userInfo: user, isBusiness: true, tenantInfo: { id: 't' } })
    expect(restarted.checkPermissionBtn('/project/save')).toBe(true)
    expect(restarted.checkPermissionBtn('/project')).toBe(false)
  })

  it('ends on this phone at once, whatever the server says, and leaves the company known', async () => {
    const sent = fakeServer(answer)
    const store = launch()
    await store.SET_AUTH_DATA('token')
    localStorage.setItem('kova_reminder_shown', '1')
    setStorageJson('handedOver', [{ tel: user.phone }])
    setPhoneStorageJson('agree', 1)
    fakeServer((request) => (sent.push(request), new Error('offline')))
    await store.logout()
    expect(sent.at(-1)).toMatchObject({ path: '/service/auth/logout' })
    // The session is already cleared when this request goes out; the token comes from `leftTokens`
    // and is handed to the log-out call by itself.
    expect(sent.at(-1)!.headers.get('Authorization')).toBe('token')
    expect(store).toMatchObject({ isLogined: false, userInfo: null, permissionButton: null, tenantInfo: { id: 't' } })
    await nextTick()
    expect(JSON.stringify(localStorage)).not.toContain(user.phone)
    // `handedOver` belongs to the session, and `kova_reminder_shown` is among the old keys that
    // `beginSession` removes. What was stored for the phone stays, and so does the store's own
    // entry.
    expect(Object.keys(localStorage).toSorted()).toEqual(['agree', 'userState'])
    expect(currentPage()?.route.name).toBe('login')
  })

  it('takes in no answer that was asked for in an earlier one', async () => {
    const late: (() => void)[] = []
    const other = { ...user, id: '2', phone: '13800000002' }
    // The token decides: requests of the new session are answered at once, those of the old one
    // wait until their resolver in `late` is called.
    fakeServer(async ({ path, headers }) => {
      if (headers.get('Authorization') === 'new') return path.includes('menu') ? ok([]) : ok(other)
      await new Promise<void>((resolve) => late.push(resolve))
      return path.endsWith('/expired') ? refused('令牌过期', '110005') : answers[path]
    })
    const store = launch()
    store.$patch({ Authorization: 'old', userInfo: { id: '1' } })
    const questions = [store.getUserInfo(), store.getPermissionButton(), restClient.get('/expired')]
    await vi.waitFor(() => expect(late).toHaveLength(3))
    await store.logout()
    await store.SET_AUTH_DATA('new')
    // By now the new session has its own data. An old answer taken in here would bring back user 1
    // or the right '/project/save', and the refusal with 110005 would end the new session.
    late.forEach((answerNow) => answerNow())
    await Promise.allSettled(questions)
    expect(store).toMatchObject({ Authorization: 'new', userInfo: other, permissionButton: [] })
  })

  it('keeps its rights when they are refused once, but not those of another company', async () => {
    fakeServer(answer)
    const store = launch()
    await store.SET_AUTH_DATA('token')
    fakeServer((request) => (request.path.includes('menu') ? refused('系统繁忙') : answer(request)))
    await store.getPermissionButton()
    expect(store.checkPermissionBtn('/project/save')).toBe(true)
    // The same token still begins a new session, as after a change of company. That resets the
    // rights to null, and the refused menu can't fill them.
    await store.SET_AUTH_DATA('token')
    expect(store.permissionButton, 'still to be asked for').toBeNull()
    fakeServer(answer)
    expect(await store.learnRights()).toBe(true)
    expect(store.checkPermissionBtn('/project/save')).toBe(true)
  })

  it('takes nothing over from the one before: a company has dictionaries, pages and a name of its own', async () => {
    const company = { id: 't2', corpName: '云汐' }
    const brands = (label: string) => ok([{ code: 'brand', children: [{ label, value: '1' }] }])
    const late: (() => void)[] = []
    fakeServer((request) => (request.path.includes('Dict') ? brands('栖筑') : answer(request)))
    const store = launch()
    const app = useAppStore()
    await store.SET_AUTH_DATA('token')
    await app.getDecorDictMap(['brand'])
    app.setPageParams('customer', { name: '王' })
    setStorageJson('handedOver', [1])
    fakeServer(async ({ path }) => {
      await new Promise<void>((resolve) => late.push(resolve))
      return path.includes('Dict') ? brands('栖筑') : ok()
    })
    const lateAnswer = app.getDecorDictMap(['brand'], true).catch(() => null)
    await vi.waitFor(() => expect(late).toHaveLength(1))

    fakeServer(({ path }) => {
      // The user's record names the company t2 while the request for the company's details is
      // refused. `getUserInfo` sees that the ids t and t2 differ and takes over the record it has.
      if (path.endsWith('getCurrentUser')) return ok({ ...user, tenant: company })
      return path.endsWith('currentTenant') ? refused('系统繁忙') : ok([])
    })
    await store.SET_AUTH_DATA('token')
    late[0]!()
    expect(await lateAnswer).toBeNull()
    expect(store.tenantInfo).toEqual(company)
    fakeServer(() => ok(null))
    await store.getCurrentUserTenantInfo()
    expect(store.tenantInfo).toEqual(company)
    expect(app.getDictItemName('brand', '1')).toBe('')
    expect([app.getPageParams('customer'), getStorageJson('handedOver')]).toEqual([undefined, null])
  })

  it('comes back as it was when the server has been to another company and back', async () => {
    fakeServer(answer)
    const store = launch()
    await store.SET_AUTH_DATA('token')
    setStorageJson('handedOver', [1])
    const rights = store.permissionButton
    fakeServer(() => ok([]))
    const asked = store.getPermissionButton().catch(() => null)
    // Set while the request is under way. `settledSession` turns null, so the empty list must not
    // replace the rights; since `session` keeps its number, the stored values can be read again
    // afterwards.
    store.isMoving = true
    await asked
    expect(getStorageJson('handedOver')).toBeNull()
    store.isMoving = false
    expect([store.permissionButton, getStorageJson('handedOver')]).toEqual([rights, [1]])
  })

  it('that was left without a network is ended as soon as there is one, also after a restart', async () => {
    fakeServer(answer)
    const store = launch()
    await store.SET_AUTH_DATA('left')
    fakeServer(() => new Error('offline'))
    await store.logout()
    await store.endLeftSessions()

    const sent = fakeServer(() => ok())
    const restarted = launch()
    await restarted.endLeftSessions()
    await restarted.endLeftSessions()
    expect(sent.map(({ path, headers }) => [path, headers.get('Authorization')])).toEqual([
      ['/service/auth/logout', 'left'],
    ])
  })

  it('leads to the log-in page once, however many answers say that it is over', async () => {
    const store = launch()
    store.Authorization = 'expired'
    await startNavigation(loginRouteGuard)
    await replaceAll('workbench')
    fakeServer(() => refused('令牌过期', '110005'))
    // Whichever refusal comes first clears the session and marks the log-in page as shown; the
    // other finds that mark and returns.
    await Promise.allSettled([restClient.get('/a'), restClient.get('/b')])
    await vi.waitFor(() => expect(currentPage()?.route.name).toBe('login'))
    const shown = currentPage()!.id
    await restClient.get('/c')
    await vi.waitFor(() => expect(store.isLoginPage).toBe(true))
    expect(currentPage()!.id).toBe(shown)
    expect(store.isLogined).toBe(false)
  })

  it('that is refused while somebody signs in leaves the log-in page and what was typed there', async () => {
    const store = launch()
    await startNavigation(loginRouteGuard)
    await replaceAll('login')
    const shown = currentPage()!.id
    fakeServer(() => refused('令牌过期', '110005'))
    // `beginSession` has set `isLoginPage` back to false here, so it is the log-in page in the
    // navigation stack that keeps `endSession` from opening it anew.
    expect(await store.SET_AUTH_DATA('refused')).toBeNull()
    // Steps run in turn: this one ends after any that the refusal has begun.
    await push('login', { any: 1 })
    await back()
    expect(currentPage()!.id).toBe(shown)
    // Nor does the server's "no" to somebody who has forgotten the password.
    await push('forget-password')
    await restClient.get('/any')
    await back()
    expect(currentPage()!.id).toBe(shown)
  })
})

it('keeps one heartbeat, however often the phone registers', async () => {
  vi.useFakeTimers()
  vi.mocked(getPushClientId).mockResolvedValue('phone-1')
  const sent = fakeServer(answer)
  const store = launch()
  await store.SET_AUTH_DATA('token')
  // `SET_AUTH_DATA` has already started one registration without waiting for it. Each accepted one
  // clears the timer of the one before.
  await store.userPushBind()
  await vi.advanceTimersByTimeAsync(300_000)
  const beats = sent.filter(({ path }) => path.endsWith('/register/heartbeat'))
  // `toMatchObject` compares the length of arrays too, so a second timer, with two beats after 300
  // seconds, would fail.
  expect(beats).toMatchObject([{ method: 'PUT', data: { userId: '1', userName: 'wang', clientId: 'phone-1' } }])
})

it('waits for a token, but not for ever', async () => {
  vi.useFakeTimers()
  const store = launch()
  const inTime = waitForToken()
  // The token is looked for at 0, 100, 200 and 300 ms. Set at 250, it is seen at 300, within the
  // 350 that pass here.
  await vi.advanceTimersByTimeAsync(250)
  store.Authorization = 'token'
  await vi.advanceTimersByTimeAsync(100)
  expect(await inTime).toBe(true)
  store.Authorization = null
  const late = waitForToken(2000)
  // Fifteen waits of 2000 ms reach the limit of 30 000 exactly, and the check before the next wait
  // answers false.
  await vi.advanceTimersByTimeAsync(30_000)
  expect(await late).toBe(false)
})
