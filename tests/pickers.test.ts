/*
 * Checks that a list of 300 departments, answered by a route handler instead of the service, keeps
 * its place over a step into a level below and back.
 */
import { expect, MANAGER, test } from './phone.ts'

test('a long list of departments is where it was when one comes back from a level below', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  const below = [{ id: 'below', name: '水电班组' }]
  const data = Array.from({ length: 300 }, (_, at) => ({ id: `${at}`, name: `第${at}部`, children: below }))
  await page.route('**/department/tree', (route) => route.fulfill({ json: { status: true, data } }))
  await phone.open('/pages-common/dept-select/index')
  const department = phone.top.getByText('第120部')
  await phone.top.getByText('第3部').hover()
  // Scrolls on by 1000 pixels and looks for 200 ms, again and again, until `第120部` is in view.
  await expect(async () => {
    await page.mouse.wheel(0, 1000)
    await expect(department).toBeInViewport({ timeout: 200 })
  }).toPass()
  await department.click()
  await expect(phone.top.getByText('水电班组')).toBeVisible()
  await phone.top.getByRole('button', { name: '返回上一层' }).click()
  await expect(department).toBeInViewport()
})
