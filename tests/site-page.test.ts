/*
 * Changes a site's name and its project managers, and checks how its page loads the feed. Both
 * tests let a request fail once and expect the page to recover, by a second press in the first and
 * by itself in the second.
 */
import { expect, MANAGER, test } from './phone.ts'

const SITE = '/pages-project/project-detail/index?id=100130074'

test('a site takes a new name and a new project manager, and lets both go again', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open(`${SITE}&currentTab=ServiceTeam`)
  const header = phone.top.locator('header').filter({ hasText: '业主' })

  await phone.top.getByLabel('修改项目名称').click()
  await page.getByPlaceholder('请输入项目名称').fill('滨盛名庭样板间')
  await page.route('**/updateProjectName', (route) => route.abort(), { times: 1 })
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('请检查网络配置')).toBeVisible()
  // Waiting until the message has gone separates the failed attempt from the second press, which
  // goes through because the route applies once.
  await expect(page.getByText('请检查网络配置')).toBeHidden()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(header.getByRole('heading')).toHaveText('滨盛名庭样板间')

  await phone.top.getByLabel('添加项目经理').click()
  await phone.top.getByText('当前企业').click()
  await phone.top.getByText(/^杭州栖筑/).click()
  await phone.top.getByText('工程中心').click()
  await phone.top.getByText('赵国强').click()
  await phone.top.getByRole('button', { name: /^确/ }).click()
  await expect(header.getByText('项目经理')).toHaveCount(2)

  const managers = phone.top.locator('section').filter({ hasText: /^项目经理/ })
  // The manager added last is taken as the last in the list, so the count returns from two to one.
  await managers.getByLabel('移除成员').last().click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(header.getByText('项目经理')).toHaveCount(1)
})

test('a site’s feed is asked for together with the site, and again where it did not come', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  let asked = 0
  // The counter is 0 at the first request, which is therefore aborted; later ones pass.
  await page.route('**/broadcast/page', (route) => (asked++ ? route.continue() : route.abort()))
  await page.route('**/projectInfo/info*', async (route) => {
    // The site's record is held back until the feed was asked for. A page that waited for the
    // record first would never get it, and the poll would fail.
    await expect.poll(() => asked).toBe(1)
    await route.continue()
  })
  await phone.open(SITE)
  await expect(phone.top.locator('article').first()).toBeVisible()
  expect(asked).toBe(2)
})
