/*
 * Browser tests of the ways into the app: the start page, a direct address, a second tab, the
 * upgrade page and a tapped notification. Where a session is wanted, it is signed in first; faked
 * answers, init scripts and the clock are then put in place before the navigation they are meant
 * for. Most tests judge the outcome by the address the browser ends up at. The two helpers near
 * the middle stand in for the phone's shell and for the service's answer about a release.
 */
import type { Page } from '@playwright/test'
import { expect, MANAGER, Phone, PROJECT_MANAGER, test } from './phone.ts'

/** The start page waits before it looks at the network; the tests move the clock instead. */
const START_DELAY = 2500

test('a newcomer lands on the log-in page', async ({ page }) => {
  // Installed before the navigation, so that the timers the page sets while loading already belong
  // to the faked clock and runFor can fire them.
  await page.clock.install()
  await page.goto('/')
  await expect(page.getByText('启动中，请稍候...')).toBeVisible()
  await page.clock.runFor(START_DELAY)
  await expect(page).toHaveURL(/pages-mine\/login\/Login/)
})

test('a stored session leads to the workbench, and "back" never to the start again', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await page.clock.install()
  await page.goto('/')
  await page.clock.runFor(START_DELAY)
  await expect(page).toHaveURL(/pages\/workbench\/index/)
  // From here on the test no longer steps the time, so the page's timers have to run by
  // themselves.
  await page.clock.resume()
  await phone.top.getByRole('button', { name: '我的审核' }).click()
  await expect(page).toHaveURL(/pages-flow/)
  await page.goBack()
  await expect(phone.top).toHaveAttribute('data-page', 'workbench')
  await page.goBack()
  // A new tab begins at about:blank. Reaching it with the second step back shows that the start
  // page left no entry of its own in the history.
  await expect(page, 'nothing of the app lies below').toHaveURL('about:blank')
})

test('a page that needs a session leads to the log-in page', async ({ page }) => {
  await page.goto('/pages-mine/account-info')
  await expect(page).toHaveURL(/pages-mine\/login\/Login/)
})

test('without a release record the log-in page opens, session or not', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  // The manager is signed in, so a missing session can't be what leads to the log-in page here;
  // the failed answer is.
  await page.route('**/getReleaseCurrentByTypeToAnonymous*', (route) => route.fulfill({ status: 500 }))
  await page.clock.install()
  await page.goto('/')
  await page.clock.runFor(START_DELAY)
  await expect(page).toHaveURL(/pages-mine\/login\/Login/)
})

test('a page opened by its address knows from the start what the user may do', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  // The first two requests for the menu fail and later ones pass, so the page first has to offer
  // its retry button and can then succeed.
  await page.route('**/permission/menu*', (route) => route.abort(), { times: 2 })
  await page.goto('/pages/project/ProjectB?currentTab=worksite')
  await phone.top.getByRole('button', { name: '重试' }).click()
  await expect(phone.top.getByText('我管理的')).toBeVisible()
})

test('the tabs of a browser share one session: who signs in last is the user of all', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await page.goto('/pages/mine/B')
  await expect(phone.top.getByText(MANAGER)).toBeVisible()
  // A page of the same context shares cookies and local storage with the first one, as two tabs of
  // one browser do.
  const other = new Phone(await page.context().newPage())
  await other.signIn(PROJECT_MANAGER)
  await other.open('/pages/mine/B')
  // Nothing touches the first tab after the other sign-in; it has to move by itself within ten
  // seconds.
  await expect(page).toHaveURL(/pages\/workbench\/index/, { timeout: 10_000 })
  await page.goto('/pages/mine/B')
  await expect(phone.top.getByText(PROJECT_MANAGER)).toBeVisible()
})

/** The app in the shell of a phone, which can do no more than is answered here. */
const inShell = (page: Page, answers = {}) =>
  page.addInitScript((phone) => Object.assign(window, { phone }), { answers })

/**
 * The fields of `release` are spread last, so a test can add to the defaults or replace them, the
 * version 101 included.
 */
const offerRelease = (page: Page, release: object) =>
  page.route('**/getReleaseCurrentByTypeToAnonymous*', (route) =>
    route.fulfill({ json: { status: true, data: { version: 101, versionName: '1.1.0', ...release } } }),
  )

test('a package that leaves the app as old as it was is installed once', async ({ page, phone, baseURL }) => {
  await phone.signIn(MANAGER)
  await offerRelease(page, { updateType: 0, releaseWgtUrl: `${baseURL}/bucket/VELK/images/homes/home-1.png` })
  await inShell(page, { installPackage: null })
  await page.goto('/')
  // The goto has already waited for one load, so this is a second one: the page has been loaded
  // again after the installation, while the same release is still on offer.
  await page.waitForEvent('load')
  await expect(page).toHaveURL(/pages\/workbench\/index/, { timeout: 15_000 })
})

test('a browser that has been held up by an upgrade finds its way on', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  // An init script runs before the page's own scripts, so the entry is there when the upgrade page
  // looks for the key named in its address.
  await page.addInitScript(() => {
    localStorage.release = JSON.stringify({
      widgetInfo: { versionCode: '100' },
      finalFullUpdateReleaseCO: { version: 101 },
    })
  })
  await page.goto('/pages-common/upgrade/index?local_storage_key=release')
  await expect(page).toHaveURL(/pages\/workbench\/index/)
})

test('an upgrade that cannot be had does not lock the user out', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  // Without answers, the shell has nothing to reply to an installation with.
  await inShell(page)
  await offerRelease(page, { finalFullUpdateReleaseCO: { version: 101 } })
  await page.clock.install()
  await page.goto('/')
  await page.clock.runFor(START_DELAY)
  await expect(page).toHaveURL(/upgrade/)
  // The faked clock covers the upgrade page too, so its time has to be stepped as well.
  await page.clock.runFor(1500)
  await page.getByRole('button', { name: '立即升级' }).click()
  await page.getByRole('button', { name: '暂不更新' }).click()
  await expect(page).toHaveURL(/pages\/workbench\/index/)
})

test('a page that the phone has loaded anew opens what a tapped notification is about', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await page.goto('/pages/mine/B')
  const payload = JSON.stringify({ businessId: 'newTask_1' })
  // The freshly loaded page may not listen yet, and an event without a listener is lost. It is
  // therefore sent again until the address changes, with half a second for each attempt.
  await expect(async () => {
    await page.evaluate((payload) => window.phone.emit('pushMessage', { type: 'click', data: { payload } }), payload)
    await expect(page).toHaveURL(/todo/, { timeout: 500 })
  }).toPass()
})
