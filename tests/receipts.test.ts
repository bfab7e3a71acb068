import { expect, MANAGER, SITE, test } from './phone.ts'

const plan = `/pages-project/project-detail/index?id=${SITE}&currentTab=PaymentRecords&momentType=collectPlan`

test('money booked on an instalment is received once its approver has agreed', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open(plan)
  const due = phone.top.getByRole('listitem').filter({ hasText: '待收' }).first()
  const [, name = '', owed = ''] = (await due.innerText()).match(/^(\S+)[^]*待收：¥([\d.]+)/)!
  const instalment = phone.top.getByRole('listitem').filter({ hasText: name })

  await phone.top.getByRole('button', { name: '录入收款' }).click()
  const submit = phone.top.getByRole('button', { name: '提交审核' })
  await submit.click()
  await expect(page.getByText('请输入收款金额')).toBeVisible()
  await phone.top.getByPlaceholder('请输入', { exact: true }).fill(owed)
  await phone.top.getByPlaceholder('输入收款说明').fill('现金收讫')
  await phone.top.getByText('审核流程').click()
  await page.getByRole('button', { name: '收退款加急审批' }).click()
  await submit.click()
  await expect(page.getByText('提交审核成功')).toBeVisible()
  await expect(instalment).toContainText('待收')

  await phone.top.getByRole('button', { name: '收退款明细' }).click()
  const receipt = phone.top.locator('article').filter({ hasText: '现金收讫' })
  await expect(receipt).toContainText(`¥ ${owed}`)
  await expect(receipt.getByRole('button', { name: '审核中' })).toBeVisible()

  await phone.open('/pages-flow/index')
  await phone.top
    .getByRole('button', { name: /提交的收退款/ })
    .first()
    .click()
  await expect(phone.top.getByPlaceholder('输入收款说明')).toHaveValue('现金收讫')
  await phone.top.getByRole('button', { name: '立即审核' }).click()
  await phone.top.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('操作成功')).toBeVisible()

  await phone.open(plan)
  await expect(instalment).toContainText('已收齐')
})
