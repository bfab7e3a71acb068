/*
 * Follows the app through changes of company, ended sessions and log-outs, and checks that nothing
 * of the old session lives on in memory, in the storage, in open dialogs or in the browser's
 * history. open() sends the app to a path by a phone event, which keeps its memory, whereas
 * page.goto() and reload() start it afresh; the tests depend on that difference. changeCompany()
 * merely confirms the change, so that the caller can wait for success, a retry or a binding.
 * Routes that lose, block or refuse answers have to be set before the step they disturb.
 */
import type { Page, Route } from '@playwright/test'
import { bindMall, expect, GUIDE, MANAGER, PASSWORD, PROJECT_MANAGER, test, textOf, type Phone } from './phone.ts'

/** As the phone's system does: the app goes on with all that it holds in memory. */
const open = (page: Page, path: string) => page.evaluate((path) => window.phone.emit('newPath', { path }), path)
const atWorkbench = (page: Page) => expect(page).toHaveURL(/pages\/workbench\/index/, { timeout: 20_000 })
const atLogin = (page: Page) => expect(page).toHaveURL(/pages-mine\/login\/Login/)

/** The server has done it, and its answer gets lost. */
async function loseAnswer(route: Route) {
  // The request really reaches the server here, and just the page is left without an answer. An
  // abort alone would leave the server unchanged.
  await route.fetch()
  await route.abort()
}

/** The app hears from the server that it no longer accepts the session. */
async function endSession(page: Page) {
  const refusal = { status: false, code: '110005' }
  // The refusal is given once, so that a later log-in can read its rights normally.
  await page.route('**/permission/menu*', (route) => route.fulfill({ json: refusal }), { times: 1 })
  // Coming to the foreground is the event that makes the app ask for its rights and so receive the
  // refusal.
  await page.evaluate(() => window.phone.emit('foregroundChange', true))
}

/** Answers the name of the other company. */
async function changeCompany({ page, top }: Phone) {
  await open(page, '/pages-mine/switch-account')
  // A click fails if its locator matches several elements, so this expects exactly one company
  // that is not chosen yet. After the click that one is the checked radio, whose name is read
  // next.
  await top.getByRole('radio', { checked: false }).click()
  const name = await textOf(top.getByRole('radio', { checked: true }))
  await top.getByRole('button', { name: '登录' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  return name
}

test('another company means another session: nothing that was learnt in the old one is used', async ({
  page,
  phone,
  baseURL,
}) => {
  // An init script runs before the page's own scripts at every load, so the app finds the push id
  // as soon as it starts.
  await page.addInitScript(() => Object.assign(window, { phone: { answers: { getPushClientId: 'phone-1' } } }))
  await phone.signIn(GUIDE)
  // Collects the last part of each request's path: /a/b/enums is kept as "enums". As a set does
  // not show repetitions, it has to be emptied before a second round can prove anything.
  const sent = new Set<string>()
  page.on('request', (request) => sent.add(new URL(request.url()).pathname.split('/').pop()!))
  // Visits a project page and an embedded mall page, and waits until the dictionary, the enums and
  // the mall's token have been requested.
  async function learn() {
    await open(page, '/pages/project/ProjectB')
    await open(page, `/pages-common/h5/index?isUc=1&url=${encodeURIComponent(`${baseURL}/gateway/mall/`)}`)
    await expect
      .poll(() => [...sent])
      .toEqual(expect.arrayContaining(['selectDictTreeByType', 'enums', 'unifiedToken']))
  }
  await page.goto('/pages/mine/B')
  await learn()
  const registered = page.waitForRequest(
    (request) => request.url().endsWith('/register/online') && request.postDataJSON().userId === '10021001',
  )
  // From here on the names have to be earned again. If the app went on using what it had learnt
  // before, the second learn() would time out.
  sent.clear()
  await changeCompany(phone)
  await registered
  await atWorkbench(page)
  await learn()
})

test('a change of company that was cut off in the middle is found out at the next start', async ({ page, phone }) => {
  await phone.signIn(GUIDE)
  // The change is cut at two places: when the server has switched but the app has not heard of it,
  // and when the new user's data fail to arrive.
  for (const lost of ['**/switchTenant*', '**/getCurrentUser']) {
    await test.step(lost, async () => {
      await page.goto('/pages/mine/B')
      await page.waitForLoadState('networkidle')
      await page.route(lost, loseAnswer)
      const company = await changeCompany(phone)
      await page.getByRole('button', { name: '重试' }).waitFor()
      // Without this the fresh start would lose the same answer again.
      await page.unroute(lost)
      await page.reload()
      await atWorkbench(page)
      await open(page, '/pages-mine/switch-account')
      // The current company stands first in the list. It is the one the server switched to,
      // although the page never saw the change completed.
      await expect(phone.top.getByRole('radio').first()).toHaveText(company)
    })
  }
})

test('a company that is bound is entered, whatever page the phone has opened meanwhile', async ({ page, phone }) => {
  await phone.signIn(GUIDE)
  await page.goto('/pages/mine/B')
  // This answer says that the company is not bound yet, which brings up the binding instead of the
  // workbench.
  await page.route('**/checkTenantVarnelOrgRelation*', (route) => route.fulfill({ json: { status: false } }))
  const company = await changeCompany(phone)
  await bindMall(page)
  await open(page, '/pages/mine/B')
  await atWorkbench(page)
  // The address alone does not tell which company was entered, so the stored one is compared, with
  // retries as it may be written later.
  await expect.poll(() => page.evaluate(() => JSON.parse(localStorage.userState).tenantInfo.corpName)).toBe(company)
})

test('a public page that is opened after a cut-off change of company lets the next page learn who the user is', async ({
  page,
  phone,
}) => {
  await phone.signIn(GUIDE)
  await page.goto('/pages/mine/B')
  await page.route('**/switchTenant*', loseAnswer)
  await changeCompany(phone)
  await page.getByRole('button', { name: '重试' }).waitFor()
  const rights = page.waitForResponse('**/permission/menu*')
  // A full load, so the app starts on a page that needs no user while the change is still
  // unsettled. The rights must be requested nevertheless.
  await page.goto('/pages/home/Home')
  await rights
  await open(page, '/pages/mine/B')
  await expect(phone.top.getByText(GUIDE)).toBeVisible()
})

test('what the old session was busy with ends with it, and leaves the log-in page alone', async ({ page, phone }) => {
  await phone.signIn(GUIDE)
  await page.goto('/pages/mine/B')
  await page.waitForLoadState('networkidle')
  // The change gets stuck at this request, and the question whether to retry is still open when
  // the session ends.
  await page.route('**/getCurrentUser', (route) => route.abort())
  await changeCompany(phone)
  await page.getByRole('button', { name: '重试' }).waitFor()
  await endSession(page)
  await atLogin(page)
  await expect(page.getByRole('dialog')).toBeHidden()
  // The number serves as a mark: if the push message or the new path replaced the log-in page, the
  // field would be empty afterwards.
  await page.getByPlaceholder('输入手机号').fill(MANAGER)
  const payload = JSON.stringify({ businessId: 'newTask_1' })
  await page.evaluate((payload) => window.phone.emit('pushMessage', { type: 'click', data: { payload } }), payload)
  await open(page, '/pages/mine/B')
  // There is nothing to wait for when nothing should happen, so a wrong move simply gets half a
  // second to show itself.
  await page.waitForTimeout(500)
  await expect(page.getByRole('textbox', { name: '输入手机号' })).toHaveValue(MANAGER)
  expect(await page.evaluate(() => JSON.parse(localStorage.userState).Authorization)).toBeNull()
})

test('nobody waits at the log-in page for what the old session was waiting for', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await page.goto('/pages-mine/edit-name')
  // A handler that does nothing leaves the request pending for good, and with it the loading sign.
  await page.route('**/updateOrganizationalUserBasic', () => {})
  await phone.top.getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('status')).toBeVisible()
  await endSession(page)
  await atLogin(page)
  await expect(page.getByRole('status')).toBeHidden()
})

test('a picture that is looked at closes with the session', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await page.goto('/pages-mine/login/ContactUs')
  await phone.top.getByRole('img').first().click()
  const viewer = page.getByRole('dialog', { name: '图片预览' })
  await expect(viewer).toBeVisible()
  await endSession(page)
  await atLogin(page)
  await expect(viewer).toBeHidden()
})

test('a company that may not be entered is not entered by a reload either', async ({ page, phone }) => {
  await phone.signIn(GUIDE)
  await page.goto('/pages/mine/B')
  const check = '**/checkTenantVarnelOrgRelation*'
  let isAnswered = false
  // While the flag is false the check stays unanswered, so the reload happens in the middle of the
  // change. The next check is then answered with a refusal.
  await page.route(check, (route) => isAnswered && route.fulfill({ json: { status: false } }))
  const asked = page.waitForRequest(check)
  await changeCompany(phone)
  await asked
  isAnswered = true
  await page.reload()
  await expect(page).toHaveURL(/pages-mine\/login\/Login/, { timeout: 20_000 })
})

test('a log-out leaves nothing to whoever comes next, in the storage or by "forward"', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await page.goto('/pages/project/ProjectB')
  // Both values are read while the user is signed in, to be searched for in the storage after the
  // session has ended.
  const { nickName, phone: number } = await page.evaluate(() => JSON.parse(localStorage.userState).userInfo)
  await open(page, '/pages-mine/edit-name')
  await expect(phone.top).toHaveAttribute('data-page', 'edit-name')
  // Going back leaves edit-name as the entry that "forward" would lead to.
  await page.goBack()
  await expect(phone.top).toHaveAttribute('data-page', 'project')
  // The server has ended the session, and a question is open when the app hears of it.
  await page.evaluate(() => window.phone.emit('newPath', { path: '/pages-mine/message/index' }))
  await page.getByText('全部已读').click()
  await expect(page.getByRole('dialog')).toBeVisible()
  await endSession(page)
  await atLogin(page)
  await expect(page.getByRole('dialog')).toBeHidden()
  const stored = await page.evaluate(() => JSON.stringify(localStorage))
  for (const secret of [nickName, number, 'Authorization\":\"']) expect(stored).not.toContain(secret)

  await page.getByRole('checkbox').click()
  // Somebody else logs in, to whom the former user's pages must not open.
  await page.getByPlaceholder('输入手机号').fill(PROJECT_MANAGER)
  await page.getByPlaceholder('输入密码').fill(PASSWORD)
  await page.getByRole('button', { name: '立即登录' }).click()
  await atWorkbench(page)
  // Nothing may change here, so the pause comes before the check; otherwise the workbench would be
  // seen before a late navigation.
  await page.evaluate(() => history.forward())
  await page.waitForTimeout(500)
  await expect(phone.top).toHaveAttribute('data-page', 'workbench')
  await atWorkbench(page)
})
