import { expect, MANAGER, test } from './phone.ts'

test('what has failed can be tried again at once, below the words that tell of it', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await page.route('**/versions/page', (route) => route.abort(), { times: 1 })
  await page.goto('/pages-mine/update-log')
  await expect(page.getByRole('alert')).toContainText('请检查网络配置')
  await phone.top.getByRole('button', { name: '点击重试' }).click({ timeout: 1000 })
  await expect(phone.top.getByText('1.0.0').first()).toBeVisible()
})
