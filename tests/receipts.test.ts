/*
 * Books a receipt and a refund on a site and follows them to their end. The receipt matches what
 * an instalment owes, and that instalment counts as paid after the approval, not after the
 * booking. The refund is voided and then deleted from the list. Both are recognised by what was
 * typed, the note or the amount.
 */
import { expect, MANAGER, SITE, test, textOf } from './phone.ts'

const plan = `/pages-project/project-detail/index?id=${SITE}&currentTab=PaymentRecords&momentType=collectPlan`

test('money booked on an instalment is received once its approver has agreed', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open(plan)
  const due = phone.top.getByRole('listitem').filter({ hasText: '待收' }).first()
  // Takes the name up to the first white space and the amount after `待收：¥`: `A 待收：¥800.5` gives
  // `A` and `800.5`. `[^]` matches line breaks too.
  const [, name = '', owed = ''] = (await textOf(due)).match(/^(\S+)[^]*待收：¥([\d.]+)/)!
  // Found by name, because `due` asks for `待收` and would lose the instalment once it is paid.
  const instalment = phone.top.getByRole('listitem').filter({ hasText: name })

  await phone.top.getByRole('button', { name: '录入收款' }).click()
  const submit = phone.top.getByRole('button', { name: '提交审核' })
  await submit.click()
  await expect(page.getByText('请输入收款金额')).toBeVisible()
  // The full amount owed, without which `已收齐` could not be expected at the end.
  await phone.top.getByPlaceholder('请输入', { exact: true }).fill(owed)
  await phone.top.getByPlaceholder('输入收款说明').fill('现金收讫')
  await phone.top.getByText('审核流程').click()
  await page.getByRole('button', { name: '收退款加急审批' }).click()
  await submit.click()
  await expect(page.getByText('提交审核成功')).toBeVisible()
  // Booked but not approved, so the money is still due.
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
  // The note shows that the approval opened from the list is the one booked above.
  await expect(phone.top.getByPlaceholder('输入收款说明')).toHaveValue('现金收讫')
  await phone.top.getByRole('button', { name: '立即审核' }).click()
  await phone.top.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('操作成功')).toBeVisible()

  await phone.open(plan)
  await expect(instalment).toContainText('已收齐')
})

test('a refund booked from the site’s page is seen there, voided and deleted', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open(`/pages-project/project-detail/index?id=${SITE}`)
  await phone.top.locator('footer').getByText('更多').click()
  await page.getByRole('dialog').getByRole('button', { name: '收款', exact: true }).click()
  await phone.top.getByText('退款', { exact: true }).click()
  await phone.top.getByText('款项科目').click()
  await phone.top.getByRole('button', { name: '确认' }).click()
  await phone.top.getByText('退款金额').click()
  // Goes to whatever the click on `退款金额` has made ready for typing; no input is addressed.
  await page.keyboard.type('800.5')
  await phone.top.getByRole('button', { name: '提交审核' }).click()

  const refund = phone.top.locator('article').filter({ hasText: '¥ 800.5' })
  await expect(refund).toContainText('#退款')
  // Counts covered pages too, unlike `phone.top`: the form must not remain in the stack under the
  // list.
  await expect(page.locator('section[data-page]')).toHaveCount(1)
  await refund.getByRole('button', { name: '作废' }).click()
  await page.getByRole('button', { name: '确认作废' }).click()
  await expect(refund.getByRole('button', { name: '已作废' })).toBeVisible()
  await refund.getByRole('button', { name: '删除' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(refund).toHaveCount(0)
})
