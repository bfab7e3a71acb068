/*
 * Breaks the network or single answers on purpose and checks how the app recovers. Every test
 * signs in, opens a page, lets one request or a group of them fail, and then uses only what the
 * user has: the retry button, the way back, a dialog. Where a failure is set up matters, because
 * what was fetched before it is not touched by it.
 */
import { expect, MANAGER, PROJECT_MANAGER, SITE, test } from './phone.ts'

test('what has failed can be tried again at once, below the words that tell of it', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  // With times: 1 the abort hits the first request only, so the retry reaches the server.
  await page.route('**/versions/page', (route) => route.abort(), { times: 1 })
  await page.goto('/pages-mine/update-log')
  await expect(page.getByRole('alert')).toContainText('请检查网络配置')
  // A click waits until nothing covers the button. One second is the limit, so words of failure
  // lying over it for longer fail the test.
  await phone.top.getByRole('button', { name: '点击重试' }).click({ timeout: 1000 })
  await expect(phone.top.getByText('1.0.0').first()).toBeVisible()
})

test('who goes back below the words of success can go on at once', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await page.goto('/pages-mine/account-info')
  await expect(phone.top.getByText('切换账号')).toBeVisible()
  await page.evaluate(() => window.phone.emit('newPath', { path: '/pages-mine/edit-email' }))
  await phone.top.getByRole('textbox').fill('shen@qizhu.cn')
  await phone.top.getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('alert')).toHaveText('成功')
  await page.goBack()
  await phone.top.getByText('切换账号').click({ timeout: 1000 })
  await expect(phone.top).toHaveAttribute('data-page', 'switch-account')
})

test('a page whose file went with an older release opens at a retry', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await page.goto('/pages/mine/B')
  let isLoadedAnew = false
  // Registered after the goto, so that this first load doesn't count. The flag stays true from the
  // next navigation on: until then the file answers 404, and only loading the whole document anew
  // brings it back.
  page.on('request', (request) => (isLoadedAnew ||= request.isNavigationRequest()))
  await page.route('**/assets/account-info-*.js', (route) =>
    isLoadedAnew ? route.continue() : route.fulfill({ status: 404 }),
  )
  await phone.top.getByText(MANAGER).click()
  await phone.top.getByRole('button', { name: '点击重试' }).click()
  await expect(phone.top.getByText('切换账号')).toBeVisible()
  await phone.top.getByRole('button', { name: '返回' }).click()
  await expect(phone.top.getByText(MANAGER)).toBeVisible()
})

test('without a network a page that is not there yet leaves the way back open', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await page.goto('/pages/mine/B')
  // What the open page still fetches must arrive first, or going offline would break that page
  // too.
  await page.waitForLoadState('networkidle')
  await page.context().setOffline(true)
  const retry = phone.top.getByRole('button', { name: '点击重试' })
  await phone.top.getByText(MANAGER).click()
  await retry.click()
  // The second click proves that the button is still there after a retry has failed.
  await retry.click()
  await phone.top.getByRole('button', { name: '返回' }).click()
  await phone.top.getByRole('button', { name: '数据' }).click()
  await expect(retry).toBeVisible()
  await phone.top.getByRole('button', { name: '我的' }).click()
  await expect(phone.top.getByText(MANAGER)).toBeVisible()
})

test('what has been typed is not lost for a page that went with an older release', async ({ page, phone }) => {
  await phone.signIn(PROJECT_MANAGER)
  await page.goto(`/pages-project/work-site/postpone/index?projectId=${SITE}`)
  await phone.top.getByPlaceholder('输入延期说明').fill('连日下雨')
  // Set only once the form is open and filled, so that just the scripts fetched from here on are
  // gone.
  await page.route('**/assets/*.js', (route) => route.fulfill({ status: 404 }))
  await phone.top.getByText('延期节点任务').click()
  await phone.top.getByRole('button', { name: '点击重试' }).click()
  await expect(page.getByRole('dialog')).toContainText('还没有保存的内容会丢失')
  await page.getByRole('button', { name: '取消' }).click()
  await phone.top.getByRole('button', { name: '返回' }).click()
  await expect(phone.top.getByPlaceholder('输入延期说明')).toHaveValue('连日下雨')
})
