/*
 * Follows one person from lead to launched project in a single long test. Each stage needs the one
 * before: the lead must be filed before it shows among the customers, and it is found there by the
 * name given in the form. The lead comes from the server, the rest is done on the screen.
 */
import { expect, MANAGER, test } from './phone.ts'

test('a lead is called, followed up and filed; a colleague takes the customer over, and the project is launched', async ({
  page,
  phone,
}) => {
  // Triples the time limit, as the whole road is walked in one test.
  test.slow()
  await phone.signIn(MANAGER)
  // There is no telephone to hand a number to: the browser would stop there.
  await page.addInitScript(() =>
    navigation.addEventListener('navigate', (event) => {
      // Cancelling the navigation keeps the app's page in place; addresses other than `tel:` go
      // through untouched.
      if (event.destination.url.startsWith('tel:')) event.preventDefault()
    }),
  )
  const manager = await phone.as(MANAGER)
  const query = { pageNo: 1, pageSize: 1, tableType: 'myManage', status: 'customer_not' }
  const [lead] = (await manager.post('/customer/leads/page', query)).records
  // Exact names keep short ones such as 跟进 from matching longer labels; for a regular expression
  // Playwright ignores `exact`.
  const button = (name: string | RegExp) => phone.top.getByRole('button', { name, exact: true })

  await phone.open('/pages/project/ProjectB?currentTab=potential')
  // The list has to begin with the same lead as the query, or no button of that name is found in
  // the first card.
  await phone.top.getByRole('article').first().getByRole('button', { name: lead.name }).click()
  await button(/^拨打/).click()
  // The tap before has put the full number into the button's name: a 1 and ten more digits.
  await expect(button(/^拨打1\d{10}$/)).toBeVisible()

  await button('跟进').click()
  await phone.top.getByText('跟进类型', { exact: true }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await phone.top.getByPlaceholder('请输入跟进内容').fill('周六到店看样板间')
  await button('提交').click()
  // The form leads back to the talks, of which the call is one.
  await expect(phone.top.getByText('周六到店看样板间')).toBeVisible()
  await expect(phone.top.getByText('其他')).toBeVisible()

  await button('建档').click()
  await phone.top.getByPlaceholder('请输入姓名').fill('顾晓晨')
  await phone.top.getByText('位置信息', { exact: true }).click()
  await page.getByRole('button', { name: /武林广场/ }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await phone.top.getByPlaceholder('请输入楼栋门牌号').fill('3幢1201室')
  await button('保存').click()
  await expect(phone.top.getByText('已建档')).toBeVisible()
  await expect(button('建档')).toBeHidden()
  await page.goBack()

  await phone.top.getByRole('tab', { name: '客户' }).click()
  const customer = phone.top.getByRole('article').filter({ hasText: '顾晓晨' })
  await customer.getByRole('button', { name: '更多' }).click()
  await page.getByRole('button', { name: '分配', exact: true }).click()
  await phone.top.getByText('新归属导购').click()
  await phone.choosePerson('林晓彤')
  await button('确认修改').click()
  await expect(page).toHaveURL(/customer-info\/index\?.*tab=ServiceTeam/)
  await expect(phone.top.getByText('林晓彤').first()).toBeVisible()

  await button('更多').click()
  await page.getByRole('button', { name: '项目发起', exact: true }).click()
  await button('下一步').click()
  await expect(page).toHaveURL(/launchProject\?/)
})
