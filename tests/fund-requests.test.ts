/*
 * Takes a request for funds through its whole life: filled in on the site's file, refused, edited,
 * sent again and approved, until it waits for payment. Pages and server calls alternate, as the
 * task for the approval is looked up through phone.taskOf and then opened by its id. A second test
 * covers a finished site, where the form offers nothing to submit.
 */
import { expect, MANAGER, SITE, test } from './phone.ts'

test('a request for funds is refused, written anew and passed, and then waits for its money', async ({
  page,
  phone,
}) => {
  await phone.signIn(MANAGER)
  // The option exact applies to names given as strings; Playwright ignores it for a regular
  // expression such as /^确定/.
  const button = (name: string | RegExp) => phone.top.getByRole('button', { name, exact: true })
  const amount = phone.top.getByPlaceholder('请输入', { exact: true })
  const choose = async (row: string, option: string) => {
    await phone.top.getByText(row, { exact: true }).click()
    // Restricting to visible pickers keeps out those that are in the document but closed.
    await page.locator('.van-picker:visible').getByText(option, { exact: true }).click()
    await page.locator('.van-picker:visible').getByText('确认').click()
  }
  const file = `/pages-project/project-detail/index?id=${SITE}&currentTab=PaymentRecords&momentType=requestFunds`

  await phone.open(file)
  await button('更多').click()
  await page.getByRole('button', { name: '项目请款', exact: true }).click()
  // On this site each request names its period.
  await expect(phone.top.getByText('选择请款计划后才能提交')).toBeVisible()
  await choose('请款计划', '2期')
  await expect(phone.top.getByText('您可以申请请款！')).toBeVisible()
  await choose('工资类型', '泥瓦工')
  await phone.top.getByText('施工任务').click()
  await page.getByRole('checkbox', { name: '墙地砖铺贴' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await amount.fill('900000')
  // Leaving the field brings up the warning about the excess, which has to be dismissed before a
  // smaller amount is entered.
  await amount.blur()
  await expect(page.getByText(/本次请款将超出成控金额[\d.]+元/)).toBeVisible()
  await page.getByText('知道了').click()
  await amount.fill('9000.5')
  await phone.top.getByText('打款对象').click()
  await phone.top.getByRole('checkbox', { name: '王水根' }).click()
  await button(/^确定/).click()
  await phone.top.getByText('审核流程').click()
  await page.getByText('项目请款加急审批').click()
  await button('提交审核').click()

  // Back in the site's file.
  const request = phone.top.locator('article').first()
  // The locator is evaluated at each use, so the same constant finds the first card again after
  // the approval, then with 8000.
  await expect(request).toContainText('¥ 9000.5')
  await expect(request).toContainText('待审核')

  const { id, processInstanceId } = await phone.taskOf(MANAGER, { auditType: '项目请款' })
  await phone.open(`/pages-flow/details?id=${id}`)
  await expect(phone.top.getByLabel('施工任务')).toHaveText('墙地砖铺贴')
  await phone.decide({ processInstanceId }, 'refuse')

  // The id is looked up anew after each step, while processInstanceId stays the same and ties the
  // refused, edited and approved request together.
  const returned = await phone.taskOf(MANAGER, { processInstanceId })
  await phone.open(`/pages-flow/details?id=${returned.id}`)
  await button('重新编辑').click()
  // The form must come back with the earlier amount before it is overwritten, which shows that
  // editing starts from the refused request.
  await expect(amount).toHaveValue('9000.5')
  await amount.fill('8000')
  await button('提交').click()
  await expect(page.getByText('提交成功')).toBeVisible()

  const again = await phone.taskOf(MANAGER, { processInstanceId })
  await phone.open(`/pages-flow/details?id=${again.id}`)
  await expect(amount).toHaveValue('8000')
  await button('立即审核').click()
  await button('确定').click()
  await expect(page.getByText('操作成功')).toBeVisible()

  await phone.open(file)
  await expect(request).toContainText('¥ 8000')
  await expect(request).toContainText('待打款')
})

test('a finished site, for which nothing is left to request, says so', async ({ phone }) => {
  await phone.signIn(MANAGER)
  const finished = { tableType: 'myManage', constructionStatus: 2, pageNo: 1, pageSize: 1 }
  // One record is enough, but there must be one: without a finished site records[0] is undefined
  // and the next line throws.
  const { records } = await (await phone.as(MANAGER)).post('/projectInfo/page', finished)
  await phone.open(`/pages-project/request-funds/index?customerId=${records[0].customerId}`)
  await expect(phone.top.getByText('您暂时无法申请请款！')).toBeVisible()
  await expect(phone.top.getByRole('button', { name: /^提交/ })).toHaveCount(0)
})
