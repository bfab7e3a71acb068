/*
 * Opens the map of sites without access to the user's position and goes from an estate to one of
 * its sites.
 */
import { expect, PROJECT_MANAGER, test } from './phone.ts'

test('who keeps their position to themselves still finds the company’s sites on the map', async ({ page, phone }) => {
  // Withdraws the permissions granted to the browser context before the app is opened, so the map
  // can't count on a position.
  await page.context().clearPermissions()
  await phone.signIn(PROJECT_MANAGER)
  await phone.open('/pages/home/Home')
  await phone.top.getByRole('button', { name: '智慧工地大屏' }).click()
  await page.getByRole('button', { name: '取消' }).click()
  await expect(phone.top.getByText('累计工地')).toBeVisible()

  await phone.top.getByText('钱塘帝景').click()
  await expect(phone.top.getByRole('heading', { name: '钱塘帝景' })).toBeVisible()
  const sites = phone.top.getByRole('button', { name: /^施工中.*钱塘帝景/ })
  await sites.first().click()
  await expect(phone.top).toHaveAttribute('data-page', 'project-detail-pc')
  await expect(phone.top.getByText('钱塘帝景').first()).toBeVisible()
})
