/*
 * Covers the wide layout used in the office: the console with a site in its frame, and the site
 * page opened by itself. In the first test, actions inside the frame must reach the surrounding
 * console, which lists what it was told. The second reads sheets and colours, with groundOf
 * finding the background that is really seen behind an element.
 */
import type { Locator } from '@playwright/test'
import { expect, MANAGER, test } from './phone'

test("the office's console frames a site, and is told which camera to show", async ({ page }) => {
  await page.setViewportSize({ width: 1280, height: 800 })
  await page.goto('/console')
  await page.getByLabel('工地').selectOption('东新园1幢3单元')
  const site = page.frameLocator('iframe')

  await site.getByRole('button', { name: '查看直播' }).click()
  // The s flag lets the dots run across line breaks, as the message may be printed over several
  // lines.
  await expect(page.getByRole('listitem')).toContainText(/camera.*"onlineStatus": "online".*"projectId": "100130070"/s)

  await site.getByRole('button', { name: '查看施工计划' }).click()
  await expect(site.getByRole('columnheader', { name: '实际工期' }).first()).toBeVisible()
  await site.getByRole('button', { name: '返回' }).click()
  await expect(site.getByText('#现场交底')).toBeVisible()
})

/** The colour on which an element without one of its own is read. */
const groundOf = (element: Locator) =>
  element.evaluate((read) => {
    const { x, y } = read.getBoundingClientRect()
    // Elements come topmost first, so the first colour that is not fully transparent is the one
    // seen. The point lies one pixel inside the corner to hit the element and not its edge.
    const colours = document.elementsFromPoint(x + 1, y + 1).map((below) => getComputedStyle(below).backgroundColor)
    return colours.find((colour) => colour !== 'rgba(0, 0, 0, 0)')
  })

test('in the console a site is dark to its end, and sheets can be read and closed', async ({ phone, page }) => {
  await page.setViewportSize({ width: 1280, height: 800 })
  await phone.signIn(MANAGER)
  await phone.open('/pages-project-pc/project-detail/index?id=100130071&momentType=rectification')

  await page.getByRole('button', { name: '报备超时' }).click()
  const report = page.getByText('离线开始时间').first()
  await expect(report).toBeVisible()
  await page.getByRole('button', { name: '关闭' }).click()
  await expect(report).toBeHidden()

  await page.getByRole('button', { name: '转发到微信' }).click()
  const cancel = page.getByRole('button', { name: '取消' })
  await expect.poll(() => groundOf(cancel)).toBe('rgb(23, 30, 46)')
  await cancel.click()

  await page.getByRole('button', { name: '播报', exact: true }).click()
  const end = page.getByText('用心到底').filter({ visible: true })
  // elementsFromPoint finds nothing outside the viewport, so the end of the page has to be
  // scrolled in before its ground is read.
  await end.scrollIntoViewIfNeeded()
  expect(await groundOf(end)).toBe('rgb(13, 24, 40)')
})
