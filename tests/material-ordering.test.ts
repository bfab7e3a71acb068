/*
 * Orders a selected material in a quantity above the cost control, has the excess approved and
 * looks for the order among the records. A material that can still be ordered is found through the
 * server, then ordered on the page. The excess shown there is remembered and compared with the one
 * that the approver sees.
 */
import { expect, MANAGER, SITE, test } from './phone.ts'

test('selected materials are ordered beyond the cost control, approved, and stand among the orders', async ({
  phone,
  page,
}) => {
  await phone.signIn(MANAGER)
  const manager = await phone.as(MANAGER)
  const { customerId } = await manager.get(`/projectInfo/info?id=${SITE}`)
  // A page size of 500 is meant to bring the materials in one answer, as only this answer is
  // searched.
  const { records } = await manager.post('/customerMaterial/order/page', { customerId, pageNo: 1, pageSize: 500 })
  const isFree = (row: { orderId?: string; materialStatus: string }) => !row.orderId && row.materialStatus === 'ENABLE'
  // Needs at least one material that is enabled and has no order; otherwise find returns undefined
  // and this line throws.
  const { materialName: name } = records.find(isFree)
  await phone.open(
    `/pages-project/material-selection/materialSelectionOrdering?customerId=${customerId}&showType=service`,
  )

  const search = phone.top.getByPlaceholder('物料名称/型号')
  await search.fill(name)
  await search.press('Enter')
  // Waits until cards without the name are gone, so that the next steps don't act on the
  // unfiltered list.
  await expect(phone.top.locator('article').filter({ hasNotText: name })).toHaveCount(0)

  // Who asks for a quantity wants the material.
  const material = phone.top.locator('article').filter({ hasText: '未下单' }).first()
  // The value is the dd directly after its dt label.
  const excess = material.locator('dt', { hasText: '超额数' }).locator('+ dd')
  await material.getByRole('spinbutton').fill('900')
  await material.getByRole('spinbutton').blur()
  await expect(material.getByRole('checkbox')).toBeChecked()
  // The excess has to be worked out before it is read, or 0 could be remembered.
  await expect(excess).not.toHaveText('0')
  const told = Number(await excess.textContent())

  await phone.top.getByRole('button', { name: '确认下单(1)' }).click()
  // The questions come one after another in this order, and each must be confirmed before the next
  // appears.
  for (const question of ['当前可用库存数量不足', '请再次确认所有物料的采购方式', '下单已超额']) {
    await expect(page.getByText(question)).toBeVisible()
    await page.getByRole('button', { name: '确定' }).click()
  }
  // Checks only that some digit was filled in beforehand, as the number itself depends on the
  // customer.
  await expect(phone.top.getByPlaceholder('请输入电话号码')).toHaveValue(/\d/)
  await phone.top.getByRole('button', { name: '确认下单', exact: true }).click()
  await phone.top.getByText('主材超额下单标准审批').click()
  await page.getByText('主材超额下单加急审批').click()
  await phone.top.getByRole('button', { name: '提交审核' }).click()
  await expect(page.getByText('主材单创建成功')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(phone.top.locator('article').filter({ hasText: '审核中' })).toContainText(name)

  const task = await phone.taskOf(MANAGER, { auditType: '主材超额下单' })
  await phone.open(`/pages-flow/details?id=${task.id}`)
  await expect(phone.top.locator('dt', { hasText: '超额数量' }).locator('+ dd')).toHaveText(String(told))
  await phone.decide(task, 'agree')

  await phone.open(`/pages-project/material-selection/materialSelectionOrdering?customerId=${customerId}`)
  await phone.top.getByRole('tab', { name: '下单记录' }).click()
  const order = phone.top.locator('article').first()
  await expect(order).toContainText('已下单')
  await order.getByRole('button', { name: '查看' }).click()
  await expect(phone.top.getByText(name)).toBeVisible()
})
