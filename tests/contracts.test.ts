/*
 * Takes contracts and their changes through approval, from the filled form to the amounts that
 * come out of it. Most steps are done on the screen; ids are looked up on the server, and in the
 * two later tests `taskOf` and `decide` move the approval along without the screen. The steps
 * can't be reordered, since later pages show what earlier ones have saved.
 */
import { BUSY_SITE, expect, GUIDE, MANAGER, test } from './phone.ts'

test('a contract is filed with the plan by which it is paid, corrected by its approver and passed', async ({
  page,
  phone,
}) => {
  await phone.signIn(MANAGER)
  const manager = await phone.as(MANAGER)
  // The customer is found by status instead of a fixed id. If nobody has that status, `records` is
  // empty and reading `customer.id` throws.
  const query = { tableType: 'myManage', customerStatusList: ['customer_deposit'] }
  const [customer] = (await manager.post('/customer/page', query)).records
  await phone.open(`/pages-project/customer-info/index?id=${customer.id}&tab=ContractQuotation&tagsChecked=hetong`)
  await phone.top.getByRole('button', { name: '添加整装合同' }).click()
  await phone.top.getByRole('button', { name: '上传线下纸质合同' }).click()

  await phone.top.getByPlaceholder('请输入合同金额').fill('200000')
  const discount = phone.top.getByPlaceholder('请输入优惠金额')
  await discount.fill('300000')
  const submit = phone.top.getByRole('button', { name: '提交审核' })
  await submit.click()
  // The discount is already too large here, yet the missing plan is reported first. That is why a
  // plan has to be chosen before the check of the discount can be seen.
  await expect(page.getByText('请输入收款计划')).toBeVisible()
  await phone.top.getByText('收款计划', { exact: true }).click()
  // This plan keeps the last payment at 10000, whether the total is 200000 or, after the
  // approver's correction, 180000.
  await phone.top.locator('.van-picker-column__item').getByText('固定尾款').click()
  await phone.top.getByRole('button', { name: '确认' }).click()
  // A slip of the finger is the user's to mend: nothing is sent in its place.
  await submit.click()
  await expect(page.getByText('优惠金额不能大于合同金额')).toBeVisible()
  await expect(discount).toHaveValue('300000')
  await discount.fill('')
  await expect(phone.top.getByRole('row', { name: /^尾款/ })).toContainText('10000.00')
  await phone.top.getByRole('button', { name: '修改首期款比例' }).click()
  await phone.top.getByPlaceholder('请输入比例（正整数）').fill('30')
  await phone.top.getByRole('button', { name: '确定' }).click()
  // The first payment is 30 % of 200000, so 60000, and the last stays 10000. The middle one takes
  // the rest: 200000 - 60000 - 10000 = 130000.
  await expect(phone.top.getByRole('row', { name: /^中期款/ })).toContainText('130000.00')
  await phone.top.getByText('选择审批流').click()
  await page.getByText('合同审核加急审批').click()
  await submit.click()
  await expect(page.getByText('提交审核成功')).toBeVisible()
  await expect(phone.top.getByText('应收：¥60000')).toBeVisible()

  await phone.open('/pages-flow/index')
  // Several such tasks may be waiting, so the topmost is taken; the test relies on that being the
  // contract just sent.
  const task = phone.top.getByRole('button', { name: /提交的合同审核/ }).first()
  await task.click()
  // The approver changes the amount within the approval itself. The new discount has to reach both
  // the contract and its payment plan, which are looked at afterwards.
  await phone.top.getByPlaceholder('请输入优惠金额').fill('20000')
  await phone.top.getByRole('button', { name: '立即审核' }).click()
  await phone.top.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('操作成功')).toBeVisible()

  await phone.open(`/pages-project/customer-info/index?id=${customer.id}&tab=ContractQuotation&tagsChecked=hetong`)
  await expect(phone.top.getByRole('button', { name: '审核通过' })).toBeVisible()
  await expect(phone.top.getByText('￥20000')).toBeVisible()
  // 180000 in all: 30 % at first, 10000 at the end.
  await phone.open(`/pages-project/customer-info/index?id=${customer.id}&tab=PaymentRecords&tagsChecked=collectPlan`)
  await expect(phone.top.getByText('应收：¥54000')).toBeVisible()
  // The middle payment again bears the rest: 180000 - 54000 - 10000 = 116000.
  await expect(phone.top.getByText('应收：¥116000')).toBeVisible()
})

test('a withdrawn contract can be sent anew, even once the app has been loaded anew', async ({ page, phone }) => {
  await phone.signIn(GUIDE)
  // The process id ties the two people's tasks together: the manager's is refused by it, and then
  // the guide's task in the same process is found by it.
  const { processInstanceId } = await phone.taskOf(MANAGER, { auditType: '合同审核', startUser: '林晓彤' })
  await phone.decide({ processInstanceId }, 'refuse')
  const { id } = await phone.taskOf(GUIDE, { processInstanceId })
  await phone.open(`/pages-flow/details?id=${id}`)
  await phone.top.getByRole('button', { name: '重新编辑' }).click()
  await phone.top.getByRole('button', { name: '重新选择审批流程' }).click()
  await page.getByRole('button', { name: '确认作废原流程' }).click()
  await page.getByRole('button', { name: '建新审批' }).click()
  const submit = phone.top.getByRole('button', { name: '提交审核' })
  await expect(submit).toBeVisible()
  // Leaving the new form asks first, and the answer here is to go on filling it in.
  await page.goBack()
  await page.getByRole('button', { name: '继续填写' }).click()

  // A reload drops what the app held in memory, so sending works only if the form can be restored
  // without it. `submit` is a locator and finds the button of the reloaded page.
  await page.reload()
  await submit.click()
  await expect(page.getByText('提交审核成功')).toBeVisible()
})

test('a change of a contract is filed from its site, sent back, corrected and passed', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open(`/pages-project/project-detail/index?id=${BUSY_SITE}&tableType=myManage`)
  await phone.top.getByRole('button', { name: '更多' }).click()
  await page.getByText('项目变更', { exact: true }).click()
  await page.getByRole('button', { name: '继续发起变更' }).click()
  await phone.top.getByText('变更合同类型').click()
  await page.locator('.van-picker-column__item').getByText('整装合同').click()
  await phone.top.getByRole('button', { name: '确认' }).click()
  const submit = phone.top.getByRole('button', { name: '提交' })
  await submit.click()
  await expect(page.getByText('请输入合同金额')).toBeVisible()
  await phone.top.getByPlaceholder('请输入变更金额').fill('4321')
  await submit.click()
  await expect(page.getByText('提交审核成功')).toBeVisible()
  const change = phone.top.locator('li').filter({ hasText: '4321' })
  await expect(change).toContainText('#变更单#')

  // The task is kept for both decisions: it is refused now and agreed to once the corrected change
  // has been sent.
  const returned = await phone.taskOf(MANAGER, { auditType: '项目变更' })
  await phone.decide(returned, 'refuse')
  await phone.open('/pages-flow/index')
  await phone.top
    .getByRole('button', { name: /提交的项目变更/ })
    .first()
    .click()
  await phone.top.getByRole('button', { name: '重新编辑' }).click()
  // The returned form has to bring back the old amount. The new one differs from it, so the last
  // check can't be met by the first filing.
  await expect(phone.top.getByPlaceholder('请输入变更金额')).toHaveValue('4321')
  await phone.top.getByPlaceholder('请输入变更金额').fill('5432')
  await submit.click()
  await expect(page.getByText('提交审核成功')).toBeVisible()
  await phone.decide(returned, 'agree')
  await phone.open(
    `/pages-project/project-detail/index?id=${BUSY_SITE}&tableType=myManage&currentTab=ContractQuotation`,
  )
  await expect(phone.top.locator('li').filter({ hasText: '5432' })).toContainText('#变更报价单生成')
})
