import { expect, MANAGER, test } from './phone.ts'

test('a lead is searched, opened and removed, and the list stays where it was', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  const manager = await phone.as(MANAGER)
  const query = { pageNo: 1, pageSize: 1, tableType: 'myManage', status: 'customer_not' }
  const [{ id, name }] = (await manager.post('/customer/leads/page', query)).records
  const found = phone.top.getByRole('article').filter({ hasText: name })

  await phone.open('/pages/project/ProjectB?currentTab=potential')
  await phone.top.getByRole('searchbox').fill(name)
  await page.keyboard.press('Enter')
  await expect(phone.top.getByText('找到1个结果')).toBeVisible()
  await found.getByRole('button', { name }).click()
  await expect(page).toHaveURL(new RegExp(`potential-info/index\\?id=${id}&tableType=myManage`))

  // The trail opens over the file; neither is left over once the lead has gone.
  await phone.top.getByRole('button', { name: '轨迹' }).click()
  await expect(page).not.toHaveURL(/tableType/)
  await phone.top.getByRole('button', { name: '删除' }).click()
  await page.getByRole('button', { name: '确认删除' }).click()
  await expect(page).toHaveURL(/ProjectB/)
  await expect(found).toBeHidden()
  await expect(phone.top.getByRole('searchbox')).toHaveValue(name)
})
