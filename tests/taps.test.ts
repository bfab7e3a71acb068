/*
 * Checks that repeated taps have a single effect, once across a lost answer and once for two taps
 * in quick succession. The first test counts the entries in the list of receipts, the second the
 * update requests that leave the page.
 */
import type { Locator, Route } from '@playwright/test'
import { expect, MANAGER, SITE, test } from './phone.ts'

test('a receipt whose answer got lost is booked once by another tap', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  const details = `/pages-project/project-detail/index?id=${SITE}&currentTab=PaymentRecords&momentType=collectPlan`
  await phone.open(details)
  await phone.top.getByRole('button', { name: '录入收款' }).click()
  await phone.top.getByPlaceholder('请输入', { exact: true }).fill('500')
  await phone.top.getByPlaceholder('输入收款说明').fill('现金收讫')

  // The fetch lets the service handle the request before the connection is cut, so the receipt is
  // booked while the page sees a failure.
  const loseAnswer = async (route: Route) => (await route.fetch(), await route.abort('connectionreset'))
  // The second attempt passes untouched, so the service is sent the receipt twice and yet must
  // list it once.
  await page.route('**/customer/receipt/save', loseAnswer, { times: 1 })
  const submit = phone.top.getByRole('button', { name: '提交审核' })
  await submit.click()
  await expect(page.getByText('请检查网络配置').first()).toBeVisible()
  await submit.click()
  await expect(page.getByText('提交审核成功')).toBeVisible()

  await phone.top.getByRole('button', { name: '收退款明细' }).click()
  await expect(phone.top.locator('article').filter({ hasText: '现金收讫' })).toHaveCount(1)
})

test('the second tap of a double tap doesn’t reach the list or the page that has come', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open(`/pages-project/project-detail/index?id=${SITE}&currentTab=ServiceTeam`)
  const tapTwice = async (button: Locator) => {
    // Measured once, before the first tap: the second lands on the same spot 150 ms later,
    // whatever lies there by then.
    const { x, y, width, height } = (await button.boundingBox())!
    const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2)
    await tap()
    await page.waitForTimeout(150)
    await tap()
  }
  await phone.top.getByRole('button', { name: '更换成员' }).first().click()
  await phone.top.getByText('请选择').click()
  const department = phone.top.getByRole('button', { name: /^总经办/ })
  await expect(department).toBeVisible()
  await tapTwice(department)
  await phone.top.getByRole('checkbox').first().click()

  const changes: string[] = []
  // Listens before the double tap, so that an update set off by the second tap would be recorded.
  page.on('request', (request) => request.url().includes('/projectMember/update') && changes.push(request.url()))
  await tapTwice(phone.top.getByRole('button', { name: /^确定/ }))
  const replace = phone.top.getByRole('button', { name: '确认改派' })
  await expect(replace).toBeVisible()
  await expect(phone.top).not.toContainText('请选择')
  // Still empty, although the button that confirms the change is now in view: the second tap has
  // not pressed it.
  expect(changes).toEqual([])

  await replace.click()
  await expect(page.getByText(/^修改.*成功$/)).toBeVisible()
  expect(changes).toHaveLength(1)
})
