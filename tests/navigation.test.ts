/*
 * Opens more pages than a browser's history holds and checks that a tab is still reached and that
 * going back from a page above it returns there.
 */
import { expect, MANAGER, test } from './phone.ts'

test('a way of more pages than browsers remember leads back to the tabs all the same', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages/mine/B')
  await expect(phone.top).toHaveAttribute('data-page', 'mine')
  const open = (...paths: string[]) =>
    page.evaluate((paths) => paths.forEach((path) => window.phone.emit('newPath', { path })), paths)
  // Steps 0 to 54 make 55 pages, beyond the roughly 50 entries that browsers keep.
  await open(...Array.from({ length: 55 }, (_, step) => `/pages-mine/edit-name?step=${step}`))
  await page.waitForURL('**?step=54')
  await open('/pages/workbench/index')
  await expect(phone.top).toHaveAttribute('data-page', 'workbench')
  await open('/pages-mine/edit-email')
  await expect(phone.top).toHaveAttribute('data-page', 'edit-email')
  await page.goBack()
  await expect(phone.top).toHaveAttribute('data-page', 'workbench')
})
