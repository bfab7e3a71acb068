/*
 * Walks through the workbench and the lists of sites, comparing the numbers on counters and tabs
 * with what is really listed. The counts are read from the page at run time, so the tests do not
 * depend on fixed totals, though they need enough sites and to-dos to work with.
 */
import type { Page } from '@playwright/test'
import { expect, MANAGER, PROJECT_MANAGER, test, textOf } from './phone.ts'

const chosenTabs = (page: Page) => page.getByRole('tab', { selected: true })
const found = (count: number | string) => `找到${count}个结果`

test('a counter of the workbench leads to what it counts, and on to a site', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages/workbench/index')
  const counter = page.getByRole('button', { name: '施工延期' })
  // The counter may be drawn before its number. Reading it without a digit would give NaN.
  await expect(counter).toContainText(/\d/)
  const count = parseInt(await textOf(counter))

  await counter.click()
  await expect(chosenTabs(page)).toHaveText(['工地', '我管理的', /施工中/, `施工延期(${count})`])
  await expect(page.getByText(found(count))).toBeVisible()
  await expect(page.getByText(/^施工延期 \d+天$/)).toHaveCount(count)

  await page.getByRole('button', { name: '筛选' }).click()
  await page.getByRole('button', { name: '防水工程' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  // The old count has to vanish, so at least one delayed site must lie outside the chosen stage.
  await expect(page.getByText(found(count))).toBeHidden()
  const sites = page.getByRole('article')
  await expect(sites.first()).toContainText('防水工程')
  const name = await textOf(sites.first().getByRole('button').first())

  await sites.first().click()
  await expect(phone.top).toHaveAttribute('data-page', 'project-detail')
  await expect(phone.top.getByText(name).first()).toBeVisible()
  await page.goBack()
  await expect(sites.first()).toBeVisible()
})

test('a page of sites that failed is asked for again, not skipped', async ({ page, phone }) => {
  await phone.signIn(PROJECT_MANAGER)
  await page.route('**/projectInfo/page', (route) =>
    route.request().postDataJSON().pageNo === 2 ? route.abort() : route.continue(),
  )
  await phone.open('/pages/project/ProjectB')
  const sites = page.getByRole('article')
  await expect(sites).toHaveCount(10)
  await sites.last().scrollIntoViewIfNeeded()
  await expect(page.getByText('加载失败')).toBeVisible()
  await page.unroute('**/projectInfo/page')
  await page.getByText('点击重试').click()
  // Each round scrolls to the last site and gives the end mark 200 ms to appear. Rounds repeat
  // until no further page is loaded.
  await expect(async () => {
    await sites.last().scrollIntoViewIfNeeded()
    await expect(page.getByText('用心到底')).toBeVisible({ timeout: 200 })
  }).toPass()
  // Three characters stand before the number: 全部(23) becomes 23), and parseInt stops at the
  // bracket.
  const total = parseInt((await textOf(page.getByRole('tab', { name: '全部' }))).slice(3))
  await expect(sites).toHaveCount(total)
})

test('a to-do that is done leaves the workbench', async ({ page, phone }) => {
  await phone.signIn(PROJECT_MANAGER)
  await phone.open('/pages/workbench/index')
  // The pattern waits for a count above zero. It needs two to-dos at least, because a tab reading
  // 全部(0) would no longer be found at the end.
  const all = page.getByRole('tab', { name: /^全部\([1-9]/ })
  await all.click()
  const count = parseInt((await textOf(all)).slice(3))
  await page.getByRole('button', { name: '我已完成' }).first().click()
  await page.getByRole('button', { name: '确认完成' }).click()
  await expect(all).toHaveText(`全部(${count - 1})`)
})
