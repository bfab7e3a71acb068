/*
 * Checks what a page shows when the user comes back to it: changes made by the user or a colleague
 * must appear, while the place in the list and anything that can't be renewed stay. Tests leave a
 * page, change something on the server or break its answers, and return with goBack. The last one
 * stays on the workbench and retries after an outage.
 */
import { expect, GUIDE, MANAGER, SITE, test, textOf } from './phone.ts'

test('what the user has done counts at once, in the list that led there and on the workbench', async ({
  page,
  phone,
}) => {
  await phone.signIn(GUIDE)
  await phone.open('/pages/workbench/index')
  const counter = phone.top.getByRole('button', { name: '待跟进' })
  // Waits for a number other than zero, because the count is compared later and there has to be a
  // customer to follow up.
  await expect(counter).toContainText(/[1-9]/)
  // parseInt stops at the first character that is no digit, so "7 待跟进" gives 7 and the last line
  // then expects "6 待跟进".
  const count = parseInt(await textOf(counter))
  await phone.top.getByRole('button', { name: '客户', exact: true }).click()
  const late = phone.top
    .getByRole('article')
    .filter({ hasText: /(待|超时)跟进/ })
    .first()
  const name = await textOf(late.getByRole('button').first())
  await late.click({ position: { x: 200, y: 150 } })
  await phone.top.getByRole('button', { name: '更多' }).click()
  await page.getByRole('button', { name: '跟进', exact: true }).click()
  await phone.top.getByText('跟进类型', { exact: true }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await phone.top.getByPlaceholder('请输入跟进内容').fill('周六到店看样板间')
  await phone.top.getByRole('button', { name: '提交' }).click()
  await expect(phone.top).toHaveAttribute('data-page', 'customer-info-index')
  await page.goBack()
  await expect(phone.top.getByRole('article').filter({ hasText: name }).first()).toContainText('已跟进')
  await phone.top.getByRole('button', { name: '工作台' }).click()
  await expect(counter).toHaveText(`${count - 1} 待跟进`)
})

test('what a colleague has done shows when the user comes back, who stands where they were', async ({
  page,
  phone,
}) => {
  await phone.signIn(MANAGER)
  const colleague = await phone.as(MANAGER)
  await phone.open('/pages/project/ProjectB?currentTab=worksite')
  const sites = phone.top.getByRole('article')
  await expect(sites).toHaveCount(10)
  await sites.last().scrollIntoViewIfNeeded()
  await expect(sites).toHaveCount(20)
  // Sites come in tens, so the thirteenth belongs to the second load. It can only be in view again
  // if the list returns with all twenty and its scroll position.
  const site = sites.nth(12)
  await site.click()
  await expect(phone.top).toHaveAttribute('data-page', 'project-detail')
  const id = new URL(page.url()).searchParams.get('id')!
  // The name is changed through a session of its own, so the open page can't know of it without
  // asking the server.
  const rename = (name: string) => colleague.post('/projectInfo/updateProjectName', { id, name })

  await rename('云栖里')
  await page.goBack()
  await expect(site).toContainText('云栖里')
  await expect(site).toBeInViewport()
  await expect(sites).toHaveCount(20)

  await site.click()
  await expect(phone.top.getByText('云栖里').first()).toBeVisible()
  // Puts the messages on top of the site without a tap, so that going back leads to the site and
  // not to the list.
  await page.evaluate(() => window.phone.emit('newPath', { path: '/pages-mine/message/index' }))
  await expect(phone.top).toHaveAttribute('data-page', 'message-index')
  await rename('桂语江南')
  await page.goBack()
  await expect(phone.top.getByText('桂语江南').first()).toBeVisible()
})

test('what stands on a page stays when it can’t be had anew as the user comes back', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open(`/pages-project/project-plan/index?id=${SITE}&tableType=myManage`)
  const tasks = phone.top.getByRole('table')
  await expect(tasks).toContainText('水电工程')
  await phone.top.getByRole('button', { name: '编辑' }).click()
  await expect(phone.top).toHaveAttribute('data-page', 'project-plan-edit')

  // Two kinds of failure at once: this answer arrives and reports an error, while the next route
  // gives no answer at all.
  await page.route('**/projectInfo/info?*', (route) => route.fulfill({ json: { status: false, message: '系统繁忙' } }))
  await page.route('**/projectTask/list', (route) => route.abort())
  const asked = page.waitForRequest('**/projectTask/list')
  await page.goBack()
  // Makes sure that the page has tried to renew its table; otherwise the old rows would prove
  // nothing.
  await asked
  // So long a page that has nothing to show would wait before it closes.
  await page.waitForTimeout(2500)
  await expect(phone.top).toHaveAttribute('data-page', 'project-plan')
  await expect(tasks).toContainText('水电工程')
})

test('one retry after an outage brings back all that the page lacks', async ({ page, phone }) => {
  const outage = /workbenches|myTodoTask|message/i
  await phone.signIn(MANAGER)
  // The pattern could also match scripts whose address contains one of these words. Only fetch
  // requests are cut off, so the page itself still loads.
  await page.route(outage, (route) => (route.request().resourceType() === 'fetch' ? route.abort() : route.continue()))
  await phone.open('/pages/workbench/index')
  const counter = phone.top.getByRole('button', { name: '设备在线' })
  await expect(counter).toContainText('-')
  await phone.top.getByRole('button', { name: '点击重试' }).waitFor()

  await page.unroute(outage)
  await phone.top.getByRole('button', { name: '点击重试' }).click()
  await expect(phone.top.getByRole('button', { name: '去办理' }).first()).toBeVisible()
  await expect(counter).toContainText(/\d/)
  await expect(phone.top).toContainText(/\d条未读/)
})
