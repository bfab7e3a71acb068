/*
 * Covers what can be done with a lead: searching and removing it, and handing it on together with
 * another. Leads are picked through the server, handled on the pages, and the result is read from
 * the list or again from the server. Each test needs leads of the status it asks for.
 */
import { expect, MANAGER, test } from './phone.ts'

test('a lead is searched, opened and removed, and the list stays where it was', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  const manager = await phone.as(MANAGER)
  const query = { pageNo: 1, pageSize: 1, tableType: 'myManage', status: 'customer_not' }
  const [{ id, name }] = (await manager.post('/customer/leads/page', query)).records
  // Evaluated at each use, so it serves both to open the lead and to prove later that it is gone.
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
  // The search word must survive opening and removing the lead, or the user would land in an
  // unfiltered list.
  await expect(phone.top.getByRole('searchbox')).toHaveValue(name)
})

test('the opened lead is handed on together with others, to a guide and a store chosen for all', async ({
  page,
  phone,
}) => {
  await phone.signIn(MANAGER)
  const manager = await phone.as(MANAGER)
  // Takes the first lead of a status. Asking for two different statuses gives two different leads.
  const leadOf = async (status: string) => {
    const query = { pageNo: 1, pageSize: 1, tableType: 'myManage', status }
    return (await manager.post('/customer/leads/page', query)).records[0]
  }
  const [opened, other] = [await leadOf('customer_not'), await leadOf('customer_saved')]
  // Joins store and guide into one string, so that a single comparison checks both as the server
  // has them.
  const ownersOf = async ({ id }: { id: string }) => {
    const { salesman, shopName } = await manager.get(`/customer/leads/info?id=${id}`)
    return `${shopName} ${salesman}`
  }

  await phone.open(`/pages-project/potential/potential-info/index?id=${opened.id}`)
  await phone.top.getByRole('button', { name: '分配' }).click()
  await phone.top.getByRole('button', { name: '请选择' }).first().click()
  await phone.top.getByRole('checkbox', { name: other.name }).click()
  // The figure counts the opened lead as well: it is included from the start, and one more was
  // ticked.
  await phone.top.getByRole('button', { name: '确定(2)' }).click()
  await phone.top.getByText('新归属门店').click()
  await phone.top.getByRole('button', { name: '杭州栖筑装饰工程有限公司' }).click()
  await phone.top.getByRole('button', { name: '营销中心' }).click()
  await phone.top.getByRole('checkbox', { name: '萧山金城路店' }).click()
  await phone.top.getByRole('button', { name: /^确定/ }).click()
  // Confirming with a store but no guide has to be refused, so the first attempt comes before the
  // guide is chosen.
  await phone.top.getByRole('button', { name: '确认修改' }).click()
  await expect(page.getByText('请选择新归属导购', { exact: true })).toBeVisible()

  await phone.top.getByText('新归属导购').click()
  await phone.choosePerson('林晓彤')
  await phone.top.getByRole('button', { name: '确认修改' }).click()
  // Both leads are polled, since the click returns before the server has necessarily stored the
  // change.
  for (const lead of [opened, other]) await expect.poll(() => ownersOf(lead)).toBe('萧山金城路店 林晓彤')
})
