import { expect, MANAGER, test } from './phone.ts'

test('an approver buys less than was asked for, at a better price', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  const { id, processInstanceId } = await phone.taskOf(MANAGER, { auditType: '采购单' })
  await phone.open(`/pages-flow/details?id=${id}`)
  const quantity = phone.top.getByLabel('采购数量').first()
  const decide = phone.top.getByRole('button', { name: '立即审核' })
  for (const nothing of ['', '.']) {
    await quantity.fill(nothing)
    await decide.click()
    await expect(page.getByText('请填写采购数量')).toBeVisible()
    await expect(page.getByText('请填写采购数量')).toBeHidden()
  }
  await quantity.fill('2.5')
  await phone.top.getByLabel('采购单价').first().fill('1.1')
  await expect(phone.top.getByText('小计：¥2.75')).toBeVisible()
  await decide.click()
  const decision = page.waitForRequest('**/api/workflow/agree')
  await phone.top.getByRole('button', { name: '确定' }).click()
  const { purchaseOrderMaterials, ...order } = JSON.parse((await decision).postDataJSON().formDataJson)
  expect(order).toMatchObject({ operateType: 1, receiver: expect.any(String) })
  expect(purchaseOrderMaterials[0]).toMatchObject({ quantity: 2.5, purchaseUnitPrice: 1.1 })
  await expect(page.getByText('操作成功')).toBeVisible()

  await phone.open(`/pages-flow/details?processInstanceId=${processInstanceId}&source=view_audit_detail`)
  await expect(phone.top.getByText('小计：¥2.75')).toBeVisible()
  await expect(phone.top.getByLabel('采购数量')).toHaveCount(0)
})
