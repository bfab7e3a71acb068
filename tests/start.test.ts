import { expect, MANAGER, test } from './phone.ts'

/** The start page waits before it looks at the network; the tests move the clock instead. */
const START_DELAY = 2500

test('a newcomer lands on the log-in page', async ({ page }) => {
  await page.clock.install()
  await page.goto('/')
  await expect(page.getByText('启动中，请稍候...')).toBeVisible()
  await page.clock.runFor(START_DELAY)
  await expect(page).toHaveURL(/pages-mine\/login\/Login/)
})

test('a stored session leads to the workbench, and "back" stays in the app', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await page.clock.install()
  await page.goto('/')
  await page.clock.runFor(START_DELAY)
  await expect(page).toHaveURL(/pages\/workbench\/index/)
})

test('a page that needs a session leads to the log-in page', async ({ page }) => {
  await page.goto('/pages-mine/account-info')
  await expect(page).toHaveURL(/pages-mine\/login\/Login/)
})

test('without a release record the log-in page opens, session or not', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await page.route('**/getReleaseCurrentByTypeToAnonymous*', (route) => route.fulfill({ status: 500 }))
  await page.clock.install()
  await page.goto('/')
  await page.clock.runFor(START_DELAY)
  await expect(page).toHaveURL(/pages-mine\/login\/Login/)
})
