import { expect, MANAGER, SITE, test } from './phone.ts'

test('a site’s materials go from the library through the cart to an order', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  const { customerId } = await (await phone.as(MANAGER)).get(`/projectInfo/info?id=${SITE}`)
  const place = `projectId=${SITE}&customerId=${customerId}&tableType=myManage`
  await phone.open(`/pages-project/work-site-blanking/index?${place}`)

  await phone.top.getByRole('tab', { name: '从物料库选' }).click()
  await phone.top.getByRole('button', { name: '防水辅材' }).click()
  const material = phone.top.locator('article').filter({ hasText: '堵漏王' })
  await material.getByRole('button', { name: '添加堵漏王' }).click()
  await material.getByRole('spinbutton').fill('2.5')
  await material.getByRole('spinbutton').blur()
  const cart = phone.top.getByRole('button', { name: '选料清单' })
  await expect(cart).toHaveText('2.5')

  await cart.click()
  await expect(phone.top.getByRole('spinbutton')).toHaveValue('2.50')
  await phone.top.getByRole('checkbox', { name: '全选' }).click()
  await expect(phone.top.getByText('合计：')).toHaveText('合计：¥46.25')
  await phone.top.getByRole('button', { name: '去下料' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(phone.top.getByRole('button', { name: '确认下料' })).toBeVisible()
})
