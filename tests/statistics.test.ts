/*
 * Takes one manager through the statistics page: the ranking, the customer board after a failed
 * request, the figures for the whole period and those for a narrower range. The steps build on
 * each other, since the last check compares with the count read before the range was set.
 */
import { expect, MANAGER, test } from './phone.ts'

test('a manager reads how customers fare, in one store and after a failure', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages/statistics/index')
  await expect(page.getByText('排名第').first()).toBeVisible()

  // Only the first request is dropped, so the tap on retry gets a real answer.
  await page.route('**/bulletin/board/customerCount', (route) => route.abort(), { times: 1 })
  await page.getByRole('tab', { name: '客户看板' }).click()
  await page.getByText('点击重试').click()
  await page.getByRole('button', { name: '本月' }).click()
  await page.locator('.van-picker-column__item', { hasText: '全部' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  // A locator is looked up anew at each expectation, so this one also reads the count shown after
  // the range has changed.
  const customers = page.locator('dl > div', { has: page.getByText('客户', { exact: true }) }).locator('dd')
  await expect(customers).toHaveText('120')
  await expect(page.locator('.board-chart svg')).toHaveCount(2)

  await page.getByRole('button', { name: '数据范围' }).click()
  for (const department of ['杭州栖筑装饰工程有限公司', '营销中心', '滨江旗舰店']) {
    await phone.top.getByText(department).last().click()
  }
  await phone.top.getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('button', { name: '清除数据范围' })).toBeVisible()
  await expect(customers).not.toHaveText('120')
})
