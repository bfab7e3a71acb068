/*
 * Launches a project from a customer's file, lets the approver change its name and manager, and
 * finds it among the sites. The customer comes from the server, the forms are filled in on the
 * page, and the approval is reached through the task that the launch created.
 */
import { expect, MANAGER, test } from './phone.ts'

test('a project is launched once the needs are known, corrected by its approver, and stands as a site', async ({
  page,
  phone,
}) => {
  await phone.signIn(MANAGER)
  const manager = await phone.as(MANAGER)
  const quoted = { pageSize: 1, serviceNodeList: ['n_hetongqianding'], customerDemandList: ['decoration'] }
  const [customer] = (await manager.post('/customer/page', quoted)).records
  const button = (name: string | RegExp) => phone.top.getByRole('button', { name, exact: true })

  await phone.open(`/pages-project/customer-info/index?id=${customer.id}`)
  await button('更多').click()
  await page.getByRole('button', { name: '项目发起', exact: true }).click()

  // evaluateAll doesn't wait for elements, so all 21 groups must be there before the answers are
  // clicked.
  await expect(phone.top.getByRole('radiogroup')).toHaveCount(21)
  const answers = phone.top.locator('[role=radio]:last-child')
  // Clicks within the browser in one go, choosing in each group the radio that is the last child
  // of its parent.
  await answers.evaluateAll((radios: HTMLElement[]) => radios.forEach((radio) => radio.click()))
  await button('下一步').click()
  await expect(page.getByText('保存成功')).toBeVisible()
  // Only the start of the name is matched, which leaves room for whatever follows it.
  await button(/^修改防水施工的工程量/).click()
  await page.getByPlaceholder('请输入工程量').fill('6.5')
  await page.getByRole('button', { name: '确定', exact: true }).click()
  await expect(button(/^修改防水施工的工程量/)).toHaveText('6.5')
  await button('下一步').click()

  await button('选择项目经理').click()
  await phone.choosePerson('胡志远')
  await phone.top.getByText('审核流程').click()
  await page.getByText('项目发起加急审批').click()
  await expect(phone.top.getByText('沈嘉明')).toBeVisible()
  await button('提交审核').click()

  // Back in the customer's file, where the launch waits for its approval.
  await expect(button('审核中')).toBeAttached()
  await button('项目信息').click()
  await expect(phone.top.getByText('胡志远')).toBeVisible()

  const { id } = await phone.taskOf(MANAGER, { auditType: '项目发起' })
  await phone.open(`/pages-flow/details?id=${id}`)
  await phone.top.getByPlaceholder('请输入项目名称').fill('江景样板工地')
  // The manager chosen at the launch is removed and an earlier choice filled in, so the site must
  // show another name at the end.
  await button('移除胡志远').click()
  await button('代入上次选择').first().click()
  await button('立即审核').click()
  await button('确定').click()

  await phone.open('/pages/project/ProjectB?currentTab=worksite')
  await phone.top.getByText('江景样板工地').click()
  await expect(phone.top.getByText('待开工')).toBeVisible()
  await expect(phone.top.getByText('陈立军')).toBeVisible()
})
