import { expect, test } from './phone'

test("the office's console frames a site, and is told which camera to show", async ({ page }) => {
  await page.setViewportSize({ width: 1280, height: 800 })
  await page.goto('/console')
  await page.getByLabel('工地').selectOption('东新园1幢3单元')
  const site = page.frameLocator('iframe')

  await site.getByRole('button', { name: '查看直播' }).click()
  await expect(page.getByRole('listitem')).toContainText(/camera.*"onlineStatus": "online".*"projectId": "100130070"/s)

  await site.getByRole('button', { name: '查看施工计划' }).click()
  await expect(site.getByRole('columnheader', { name: '实际工期' }).first()).toBeVisible()
  await site.getByRole('button', { name: '返回' }).click()
  await expect(site.getByText('#现场交底')).toBeVisible()
})
