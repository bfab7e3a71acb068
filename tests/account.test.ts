/*
 * Drives the app in a browser through the account pages: name, phone number, WeChat binding,
 * cancellation and version check. Each test installs the fake clock before signing in, so the
 * app's timers can be moved on by hand. After a message, `runFor(TOAST_MS)` passes the time of the
 * toast, which would otherwise cover the next button. Failures come from routes that abort a
 * request or from wrong input.
 */
import { expect, MANAGER, PASSWORD, PROJECT_MANAGER, SMS_CODE, test } from './phone.ts'

/** So long a toast covers the page. */
const TOAST_MS = 2000

test('a changed name is shown wherever the user is, also after a restart; a refusal keeps what was typed', async ({
  page,
  phone,
}) => {
  await page.clock.install()
  await phone.signIn(MANAGER)
  await page.goto('/pages-mine/edit-name')
  const save = phone.top.getByRole('button', { name: '确定' })
  await page.getByLabel('请输入姓名').fill('沈嘉')
  // Only the first request is aborted. The second click goes through without typing again, so it
  // can succeed with the new name only if the field kept it.
  await page.route('**/updateOrganizationalUserBasic', (route) => route.abort(), { times: 1 })
  await save.click()
  await expect(page.getByText('请检查网络配置')).toBeVisible()
  await page.clock.runFor(TOAST_MS)
  await save.click()
  await expect(page.getByText('成功')).toBeVisible()
  await page.clock.runFor(TOAST_MS)
  await expect(page).not.toHaveURL(/edit-name/)
  for (const path of ['/pages/mine/B', '/pages-mine/account-info']) {
    // `goto` loads the app anew, so the name cannot come from memory left by the edit page.
    await page.goto(path)
    await expect(phone.top.getByText('沈嘉', { exact: true })).toBeVisible()
  }
})

test('a new phone number takes the place of the old one at the next log-in', async ({ page, phone }) => {
  const number = '13900001234'
  await page.clock.install()
  await phone.signIn(MANAGER)
  await page.goto('/pages-mine/edit-mobile')
  await page.getByLabel('输入手机号').fill(number)
  await page.getByRole('button', { name: '获取验证码' }).click()
  // The countdown takes the place of the button's name and blocks a second request for a code.
  await expect(page.getByRole('button', { name: '60s' })).toBeDisabled()
  await page.getByLabel('输入验证码').fill(SMS_CODE)
  await page.getByRole('button', { name: '确定' }).click()
  // Not typed here: the log-in page has to bring the new number along by itself. Below, only the
  // password is filled in.
  await expect(page.getByPlaceholder('输入手机号')).toHaveValue(number)
  await page.clock.runFor(TOAST_MS)
  await page.getByRole('checkbox').click()
  await page.getByPlaceholder('输入密码').fill(PASSWORD)
  await page.getByRole('button', { name: '立即登录' }).click()
  await expect(page).toHaveURL(/workbench/)
})

test('WeChat is unbound with a code, and the binding page closes once the user follows', async ({ page, phone }) => {
  await page.clock.install()
  await phone.signIn(PROJECT_MANAGER)
  await page.goto('/pages-mine/account-info')
  await page.getByRole('button', { name: '点击解绑' }).click()
  await phone.top.getByRole('button', { name: '获取验证码' }).click()
  await expect(page.getByRole('button', { name: '60s' })).toBeVisible()
  await page.getByLabel('输入验证码').fill(SMS_CODE)
  // The toast about the code has to go before the button under it can be clicked.
  await page.clock.runFor(TOAST_MS)
  await phone.top.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('解绑成功')).toBeVisible()
  await page.clock.runFor(TOAST_MS)
  await page.getByRole('button', { name: '点击绑定' }).click()
  await expect(page.getByAltText('公众号二维码')).toBeVisible()

  // Runs inside the browser through `evaluate`, so it can use nothing from this test's scope.
  // Leaving and returning are sent as a pair, as when the user switches to another app and back.
  const comeBack = () => {
    window.phone.emit('foregroundChange', false)
    window.phone.emit('foregroundChange', true)
  }
  // In place before the user returns, so that the check made then finds the account bound.
  await page.route('**/wechat/check/bind/B', (route) => route.fulfill({ json: { status: true, data: true } }))
  await page.getByAltText('公众号二维码').click()
  await page.evaluate(comeBack)
  await expect(page.getByRole('button', { name: '点击解绑' })).toBeVisible()
})

test('a cancelled account cannot be entered any more', async ({ page, phone }) => {
  await page.clock.install()
  await phone.signIn(PROJECT_MANAGER)
  await page.goto('/pages-mine/settingAndPrivacy')
  await page.getByRole('button', { name: '注销账号' }).click()
  await expect(page.getByText('注销账号是不可恢复的操作')).toBeVisible()
  await page.getByRole('button', { name: '同意注销' }).click()
  const confirm = page.getByRole('button', { name: '确认注销' })
  // Tried with no code, with a wrong one and with the right one; each refusal has its own message,
  // and the page must stay usable after both.
  await confirm.click()
  await expect(page.getByText('请输入验证码')).toBeVisible()
  await page.clock.runFor(TOAST_MS)
  await page.getByLabel('请输入验证码').fill('000000')
  await confirm.click()
  await expect(page.getByText('验证码错误或已过期')).toBeVisible()
  await page.clock.runFor(TOAST_MS)
  await page.getByRole('button', { name: '获取验证码' }).click()
  await page.getByLabel('请输入验证码').fill(SMS_CODE)
  await page.clock.runFor(TOAST_MS)
  await confirm.click()
  await expect(page).toHaveURL(/Login/)
  const token = () => page.evaluate(() => JSON.parse(localStorage.userState).Authorization)
  // Polled, as the store may be written a little after the address changes. The stored value must
  // be null; a missing key would give undefined and fail.
  await expect.poll(token).toBeNull()
  await page.clock.runFor(TOAST_MS)
  await page.getByRole('checkbox').click()
  await page.getByPlaceholder('输入手机号').fill(PROJECT_MANAGER)
  await page.getByPlaceholder('输入密码').fill(PASSWORD)
  await page.getByRole('button', { name: '立即登录' }).click()
  // The refusal reads like that for a wrong password.
  await expect(page.getByText('手机号或密码错误')).toBeVisible()
})

test('the mine tab tells a failed version check from a current version', async ({ page, phone }) => {
  await page.clock.install()
  await phone.signIn(MANAGER)
  await page.goto('/pages/mine/B')
  const check = phone.top.getByRole('button', { name: '检测更新' })
  await check.click()
  await expect(page.getByText('已是最新版本')).toBeVisible()
  await page.clock.runFor(TOAST_MS)
  // Added after the first check, so only the second one fails. The "*" at the end lets a query
  // string follow.
  await page.route('**/getReleaseCurrentByTypeToAnonymous*', (route) => route.abort())
  await check.click()
  await expect(page.getByText('检测更新失败')).toBeVisible()
})
