import type { Page } from '@playwright/test'
import { expect, MANAGER, test } from './phone.ts'

/** The names of all open dialogs in which one gets with the Tab key, and "page" for whatever lies behind them. */
async function placesOfTab(page: Page) {
  const places = new Set<string>()
  for (let stop = 0; stop < 20; stop++) {
    await page.keyboard.press('Tab')
    const place = await page.evaluate(() => {
      const { activeElement } = document
      // Between the last and the first stop the browser's own buttons come.
      if (activeElement === document.body) return null
      return activeElement?.closest('[role=dialog]')?.getAttribute('aria-label') ?? 'page'
    })
    if (place) places.add(place)
  }
  return [...places]
}

const shades = (page: Page) =>
  page
    .locator('.van-overlay:visible')
    .evaluateAll((all) => all.map((shade) => getComputedStyle(shade).backgroundColor !== 'rgba(0, 0, 0, 0)'))

test('dialogs take the focus, keep it and give it back, one on top of the other', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages/project/ProjectB?currentTab=service')
  const opener = page.getByRole('button', { name: '筛选' })
  await opener.click()
  const drawer = page.getByRole('dialog', { name: '筛选' })
  await expect(drawer).toBeFocused()
  expect(await placesOfTab(page)).toEqual(['筛选'])

  const days = drawer.getByRole('button', { name: '开始时间' }).first()
  await days.click()
  const wheels = page.getByRole('dialog').filter({ hasText: '下一步' })
  await expect(wheels).toBeFocused()
  expect(await placesOfTab(page)).not.toContain('筛选')
  await expect.poll(() => shades(page)).toEqual([false, true])

  await page.keyboard.press('Escape')
  await expect(days).toBeFocused()
  await expect.poll(() => shades(page)).toEqual([true])
  await page.keyboard.press('Escape')
  await expect(opener).toBeFocused()
  await opener.click()
  await expect(drawer).toBeFocused()
})

test('what is picked on another page comes back to its dialog', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages/project/ProjectB?currentTab=service')
  await page.getByRole('button', { name: '筛选' }).click()
  const drawer = page.getByRole('dialog', { name: '筛选' })
  await drawer.getByRole('button', { name: '请选择' }).first().click()
  await expect(phone.top).not.toHaveAttribute('data-page', 'project')
  // Phone browsers mean "back" by it: nothing lies open over the page that is in sight.
  await page.keyboard.press('Escape')
  await page.goBack()
  // What was tapped there keeps the focus where the other page has been in sight for less than a picture.
  await expect.poll(() => drawer.evaluate((dialog) => dialog.contains(document.activeElement))).toBe(true)
})

test('a sheet without a shade leaves its page in use', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages-case/map-case/index')
  const place = page.getByRole('button', { name: '拱墅', exact: true })
  await place.click()
  const sheet = page.getByRole('dialog', { name: '选择国家-省-市-区' })
  await expect(sheet).toBeVisible()
  await place.click()
  await expect(sheet).toBeHidden()
})

test('the second tap on what opens a dialog neither closes it nor chooses anything there', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages/project/ProjectB?currentTab=service')
  await page.getByRole('button', { name: '更多' }).first().dblclick()
  const sheet = page.getByRole('dialog', { name: '更多操作' })
  await sheet.getByRole('button', { name: '取消' }).click()
  await expect(sheet).toBeHidden()
})
