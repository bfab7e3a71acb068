import { expect, MANAGER, test } from './phone.ts'

test('a case of the content tab is kept among the favourites and shared with a customer', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages/home/Home')
  await phone.top.getByRole('button', { name: '北欧原木复式' }).click()
  await expect(phone.top.getByRole('heading', { name: '北欧原木复式' })).toBeVisible()
  const star = phone.top.getByRole('button', { name: '收藏' })
  await star.click()
  await expect(star).toHaveAttribute('aria-pressed', 'true')

  await page.evaluate(() => (window.phone.answers.shareToWechat = true))
  await phone.top.getByRole('button', { name: '分享' }).click()
  await phone.top.getByRole('button', { name: '小程序分享' }).click()
  const shared = () =>
    page.evaluate(() => window.phone.calls.filter(({ name }) => name === 'shareToWechat').map(({ args }) => args[0]))
  await expect
    .poll(shared)
    .toMatchObject([{ title: '北欧原木复式', path: expect.stringMatching(/^pages-case\/case-detail\/index\?/) }])

  await page.goto('/pages-mine/collect/index')
  await phone.top.getByRole('button', { name: '北欧原木复式' }).click()
  await expect(phone.top.getByRole('button', { name: '收藏' })).toHaveAttribute('aria-pressed', 'true')
})
