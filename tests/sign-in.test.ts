/*
 * Goes through the ways into the app, by password, by SMS code, with several companies or an
 * unbound one, and through what may stand in between, such as a puzzle, a new password or
 * greetings. openLogin() loads the log-in page and ticks its checkbox, which logIn() and enter()
 * take for granted. Tests that wait for toasts or countdowns install a fake clock before the page
 * loads and then advance it by hand. Elsewhere requests are aborted or left open to see that the
 * user can still go on.
 */
import type { Page } from '@playwright/test'
import { bindMall, expect, GUIDE, MANAGER, NEWCOMER, PASSWORD, SMS_CODE, test, textOf } from './phone.ts'

/** So long a toast covers the page. */
const TOAST_MS = 2000
const FOUNDER = '13800000006'
/** With a password that is easily guessed. */
const CARELESS = '13800000005'
const FIRST_COMPANY = '杭州栖筑装饰工程有限公司'
const SECOND_COMPANY = '杭州云汐整体家居有限公司'

/**
 * Presses the button without touching the fields, so it also repeats an attempt with what is
 * already filled in.
 */
const enter = (page: Page) => page.getByRole('button', { name: '立即登录' }).click()

async function openLogin(page: Page) {
  await page.goto('/pages-mine/login/Login')
  await page.getByRole('checkbox').click()
}

async function logIn(page: Page, phone: string, password = PASSWORD) {
  await page.getByPlaceholder('输入手机号').fill(phone)
  await page.getByPlaceholder('输入密码').fill(password)
  await enter(page)
}

const atWorkbench = (page: Page) => expect(page).toHaveURL(/pages\/workbench\/index/)
const atLogin = (page: Page) => expect(page).toHaveURL(/pages-mine\/login\/Login/)

/** Drops the puzzle's piece so many px beside its outline. */
async function drag(page: Page, offset = 0) {
  const thumb = (await page.locator('[data-thumb]').boundingBox())!
  // The outline's left style is its distance in px. With "120px" and an offset of 15 the mouse
  // travels 135 px and the piece lands beside it; with an offset of 0 it travels 120 and fits.
  const distance = await page.locator('[data-target]').evaluate((target: HTMLElement) => parseFloat(target.style.left))
  // The mouse takes hold 20 px inside the thumb. The same 20 are in the end point, so they do not
  // alter the distance.
  await page.mouse.move(thumb.x + 20, thumb.y + 20)
  await page.mouse.down()
  await page.mouse.move(thumb.x + 20 + distance + offset, thumb.y + 20, { steps: 5 })
  await page.mouse.up()
}

test('by password: a refusal frees the form, a success leaves nothing to go back to', async ({ page }) => {
  // The clock has to be installed before the page loads, or the app's timers would be real ones
  // that runFor() cannot advance.
  await page.clock.install()
  await openLogin(page)
  await logIn(page, MANAGER, 'wrong')
  await expect(page.getByText('手机号或密码错误')).toBeVisible()
  // The toast has to be gone before the button below it can be pressed again.
  await page.clock.runFor(TOAST_MS)
  // Fails a single attempt, so that the log-in further down reaches the server.
  await page.route('**/auth/login', (route) => route.abort(), { times: 1 })
  await enter(page)
  await expect(page.getByText('请检查网络配置')).toBeVisible()
  await page.clock.runFor(TOAST_MS)

  await logIn(page, MANAGER)
  await atWorkbench(page)
  await page.goBack()
  // The log-in page must have been replaced in the history, not just covered by the next one.
  await expect(page).not.toHaveURL(/Login/)

  await page.goto('/pages-mine/login/Login')
  // A fresh load remembers the number but never the password.
  await expect(page.getByPlaceholder('输入手机号')).toHaveValue(MANAGER)
  await expect(page.getByPlaceholder('输入密码')).toHaveValue('')
})

test('a log-in whose answer got lost leaves the way between the pages around it open', async ({ page }) => {
  await openLogin(page)
  // The password is accepted here, but the user's data never arrive, so the log-in stays half
  // done.
  await page.route('**/getCurrentUser', (route) => route.abort())
  await logIn(page, MANAGER)
  await expect(page.getByText('请检查网络配置', { exact: true })).toBeVisible()
  await page.getByRole('button', { name: '忘记密码？' }).click()
  await expect(page).toHaveURL(/ForgetPassword/)
  // Both directions are tried, since a half-finished log-in could block the way out as well as the
  // way back.
  await page.goBack()
  await atLogin(page)
})

test('by SMS code: the second code asks for the puzzle', async ({ page }) => {
  await page.clock.install()
  await openLogin(page)
  await page.getByRole('tab', { name: '验证码登录' }).click()
  await page.getByPlaceholder('输入手机号').fill(MANAGER)
  await page.getByRole('button', { name: '获取验证码' }).click()
  await expect(page.getByRole('button', { name: '60s' })).toBeDisabled()
  // Runs the countdown from 60s to its end, which enables the button for the second code.
  await page.clock.runFor(60_000)

  await page.getByRole('button', { name: '获取验证码' }).click()
  await expect(page.getByText('滑动校验')).toBeVisible()
  // A piece dropped 15 px off is refused with a hint, and the puzzle stays open for another try.
  await drag(page, 15)
  await expect(page.getByText('请将左侧透明滑块拖进白色框内')).toBeVisible()
  await drag(page)
  await expect(page.getByText('滑动校验')).toBeHidden()
  // The countdown has started again, so the second code was sent once the puzzle was solved.
  await expect(page.getByRole('button', { name: '60s' })).toBeVisible()

  // The field for the code has the focus by now.
  await page.keyboard.type(SMS_CODE)
  await enter(page)
  await atWorkbench(page)
})

test('a phone number that two companies know chooses one and can change to the other', async ({ page }) => {
  await openLogin(page)
  await logIn(page, GUIDE)
  // Part of the name is enough to narrow the list, and the match is chosen without a click.
  await page.getByPlaceholder('请输入企业名称').fill('云汐')
  await expect(page.getByRole('radio', { name: SECOND_COMPANY })).toBeChecked()
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await atWorkbench(page)

  await page.goto('/pages-mine/switch-account')
  // The company in use stands first, so the order of the list tells which one was entered, both
  // here and after the change.
  await expect(page.getByRole('radio').first()).toHaveText(SECOND_COMPANY)
  await page.getByRole('radio', { name: FIRST_COMPANY }).click()
  await page.getByRole('button', { name: '登录' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await atWorkbench(page)
  await page.goto('/pages-mine/switch-account')
  await expect(page.getByRole('radio').first()).toHaveText(FIRST_COMPANY)
})

test('a company without a mall opens only after it has been bound', async ({ page }) => {
  await page.clock.install()
  await openLogin(page)
  await logIn(page, FOUNDER)
  await expect(page.getByText('请关联 KOVA 商场')).toBeVisible()
  // The password was right, yet no session may be stored as long as the company is not bound.
  expect(await page.evaluate(() => localStorage.Authorization)).toBeUndefined()
  await bindMall(page)
  await expect(page.getByText('绑定成功')).toBeVisible()
  await page.clock.runFor(TOAST_MS)
  await atLogin(page)
  // The form still holds number and password, so the button alone is enough.
  await enter(page)
  await atWorkbench(page)
})

test('a company that may not be entered yet is left again until it has been bound', async ({ page, phone }) => {
  await phone.signIn(GUIDE)
  await page.goto('/pages-mine/switch-account')
  const own = await textOf(page.getByRole('radio', { checked: true }))
  // With the session's token the test can ask the server directly which company it is in, whatever
  // the page shows.
  const Authorization = await page.evaluate(() => localStorage.Authorization as string)
  const serverCompany = async () => {
    const answer = await page.request.get('/service/tenant/manager/currentTenant', { headers: { Authorization } })
    return (await answer.json()).data.corpName
  }
  await page.route('**/checkTenantVarnelOrgRelation*', (route) => route.fulfill({ json: { status: false } }))
  await page.getByRole('radio', { checked: false }).click()
  const other = await textOf(page.getByRole('radio', { checked: true }))
  await page.getByRole('button', { name: '登录' }).click()
  // The network fails on the way back: nobody works on until the server is there.
  let moves = 0
  // Counts the switches: the first goes to the other company, the second is the way back and
  // fails, and the third comes from the retry button and gets through.
  await page.route('**/switchTenant*', (route) => (++moves === 2 ? route.abort() : route.continue()))
  await page.getByRole('button', { name: '确定' }).click()
  await page.getByRole('button', { name: '重试' }).click()
  await expect(page.getByText('请关联 KOVA 商场')).toBeVisible()
  // The binding is offered after the server has returned to the user's own company, so leaving the
  // app now would not strand the session in the other one.
  expect(await serverCompany()).toBe(own)

  await bindMall(page)
  await atWorkbench(page)
  // Binding completes the change, and the server has to follow just as the page does.
  expect(await serverCompany()).toBe(other)
})

test('a session that ends in the middle of a form leads to the log-in page, and back in', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await page.goto('/pages-mine/edit-password')
  await page.getByPlaceholder('输入验证码').fill(SMS_CODE)
  await page.getByPlaceholder('输入新密码').fill('Home2028')
  await page.getByPlaceholder('再次确定密码').fill('Home2028')
  const Authorization = await page.evaluate(() => localStorage.Authorization as string)
  // Ends the session behind the page's back. The app learns of it when the form is sent, and has
  // to lead to the log-in page from there.
  await page.request.post('/service/auth/logout', { headers: { Authorization } })
  await page.getByRole('button', { name: '修改密码' }).click()
  await atLogin(page)
  await page.getByRole('checkbox').click()
  await logIn(page, MANAGER)
  await atWorkbench(page)
})

test('the way out: "back" from the log-in page does not lead in again', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await page.goto('/pages/mine/B')
  await phone.top.getByText(MANAGER).click()
  await phone.top.getByRole('button', { name: '退出登录' }).click()
  await atLogin(page)
  // Emits the phone's own back key, which is a different way from the browser's back tried below.
  // Neither may reopen a page of the ended session.
  await page.evaluate(() => window.phone.emit('deviceBack', undefined))
  await expect(phone.top.getByRole('button', { name: '立即登录' })).toBeVisible()
  await page.goBack()
  // The pattern "pages/" does not match "pages-mine/", so account-info is named separately.
  await expect(page).not.toHaveURL(/pages\/|account-info/)
  // Typing the address of an inner page leads to the log-in page as well.
  await page.goto('/pages-mine/account-info')
  await atLogin(page)
})

test('whoever must set a password does so first, on whatever page the app opens', async ({ page }) => {
  await openLogin(page)
  await page.getByRole('tab', { name: '验证码登录' }).click()
  await page.getByPlaceholder('输入手机号').fill(NEWCOMER)
  await page.getByRole('button', { name: '获取验证码' }).click()
  await page.getByRole('textbox', { name: '输入验证码' }).fill(SMS_CODE)
  await enter(page)
  await atWorkbench(page)
  await page.goto('/pages-mine/account-info')
  const dialog = page.getByRole('dialog')
  // The demand shows up on an ordinary page too, after a full load, and not just at the workbench.
  await expect(dialog).toContainText('设置登录密码')
  await page.goBack()
  // Going back must not be a way round the dialog.
  await expect(dialog).toBeVisible()
})

test('what greets the user comes one after the other, at the workbench only, whatever answer is missing', async ({
  page,
}) => {
  // This request never gets an answer, and the greetings have to appear without it.
  await page.route('**/user/info*', () => {})
  await openLogin(page)
  await logIn(page, MANAGER)
  await atWorkbench(page)
  // The wait begins before the user leaves the workbench, so the answer arrives while another page
  // is open.
  const asked = page.waitForResponse('**/newPopupVersion')
  await page.getByRole('button', { name: '我的审核' }).click()
  await asked
  const dialog = page.getByRole('dialog')
  await expect(page).toHaveURL(/pages-flow/)
  // The greeting is known by now but has to be held back until the user returns to the workbench.
  await expect(dialog).toHaveCount(0)
  await page.goBack()
  await expect(dialog).toContainText('更新日志')
  await dialog.getByRole('button', { name: '我已知晓' }).click()
  // The second greeting appears once the first has been closed, never both together.
  await expect(dialog).toContainText('春季家装节')
  await dialog.getByRole('button', { name: '知道了' }).click()
  await expect(dialog).toHaveCount(0)
})

test('what the server tells but once is asked for when nothing stands before it any more', async ({ page }) => {
  const asked: string[] = []
  // exec() answers null for other requests, which adds nothing. A match is an array of one name,
  // as the pattern has no groups.
  page.on('request', (request) => asked.push(...(/updatePassword|newPopupVersion/.exec(request.url()) ?? [])))
  await page.clock.install()
  await openLogin(page)
  await logIn(page, CARELESS)
  const dialog = page.getByRole('dialog')
  await expect(dialog).toContainText('密码安全风险提醒')
  // Gives the app ten seconds in which it could ask for the greeting too early, while the password
  // dialog is still open.
  await page.clock.runFor(10_000)
  await dialog.getByPlaceholder('请输入新密码').fill('Home2028')
  await dialog.getByPlaceholder('请再次输入新密码').fill('Home2028')
  await dialog.getByRole('button', { name: '确认修改' }).click()
  await expect(dialog).toContainText('更新日志')
  // The order proves that the greeting was requested after the password had been changed, and the
  // length that it was requested once.
  expect(asked).toEqual(['updatePassword', 'newPopupVersion'])
})
