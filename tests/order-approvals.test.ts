/*
 * Follows approvals through the details page: one is decided with changed figures, two are
 * corrected by their initiator and sent on. `taskOf` finds the waiting task, whose id opens the
 * page. What the browser sends or the service has stored is compared with what was typed. Those
 * checks come after the page has reported or shown the result, because a direct question to the
 * service is not repeated until it fits.
 */
import { expect, MANAGER, PROJECT_MANAGER, test } from './phone.ts'

test('an approver buys less than was asked for, at a better price', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  // The process instance is kept as well, because it opens the document again once the task is
  // decided.
  const { id, processInstanceId } = await phone.taskOf(MANAGER, { auditType: '采购单' })
  await phone.open(`/pages-flow/details?id=${id}`)
  const quantity = phone.top.getByLabel('采购数量').first()
  const decide = phone.top.getByRole('button', { name: '立即审核' })
  // Neither an empty field nor a lone point is a quantity.
  for (const nothing of ['', '.']) {
    await quantity.fill(nothing)
    await decide.click()
    await expect(page.getByText('请填写采购数量')).toBeVisible()
    // The notice has to go first, or the second round could pass on the notice of the first.
    await expect(page.getByText('请填写采购数量')).toBeHidden()
  }
  await quantity.fill('2.5')
  await phone.top.getByLabel('采购单价').first().fill('1.1')
  // 2.5 × 1.1 = 2.75.
  await expect(phone.top.getByText('小计：¥2.75')).toBeVisible()
  await decide.click()
  const decision = page.waitForRequest('**/api/workflow/agree')
  await phone.top.getByRole('button', { name: '确定' }).click()
  // The form travels as a JSON string inside the JSON body, hence the second parse.
  const { purchaseOrderMaterials, ...order } = JSON.parse((await decision).postDataJSON().formDataJson)
  // The rest of the order has to go along with the changed lines; `receiver` stands as a sample of
  // it.
  expect(order).toMatchObject({ operateType: 1, receiver: expect.any(String) })
  expect(purchaseOrderMaterials[0]).toMatchObject({ quantity: 2.5, purchaseUnitPrice: 1.1 })
  await expect(page.getByText('操作成功')).toBeVisible()

  await phone.open(`/pages-flow/details?processInstanceId=${processInstanceId}&source=view_audit_detail`)
  await expect(phone.top.getByText('小计：¥2.75')).toBeVisible()
  await expect(phone.top.getByLabel('采购数量')).toHaveCount(0)
})

test('an initiator corrects a return in place, but never without the lines of its order', async ({ page, phone }) => {
  await phone.signIn(PROJECT_MANAGER)
  const { id } = await phone.taskOf(PROJECT_MANAGER, { auditType: '辅料退料' })
  await phone.open(`/pages-flow/details?id=${id}`)
  await expect(phone.top.getByText('本次退料').first()).toBeVisible()
  await expect(phone.top.getByRole('button', { name: '编辑明细' })).toHaveCount(0)
  await phone.top.getByRole('button', { name: '重新编辑' }).click()

  const lines = '**/picking/order/material/getAllByPickingOrderId*'
  // The first two requests for the lines fail. Later ones get through, so `点击重试` can succeed.
  await page.route(lines, (route) => route.abort(), { times: 2 })
  await phone.top.getByRole('button', { name: '提交', exact: true }).click()
  await phone.top.getByRole('button', { name: '编辑明细' }).click()
  await expect(phone.top.getByText('加载失败')).toBeVisible()
  // Dispatched, so that the click arrives even if the button is disabled or covered. Confirming
  // must not leave the page while its lines are unknown.
  await phone.top.getByRole('button', { name: '确认' }).dispatchEvent('click')
  await expect(phone.top.getByText('加载失败')).toBeVisible()
  await phone.top.getByText('点击重试').click()

  const quantities = phone.top.getByRole('spinbutton')
  await quantities.first().fill('0.5')
  // `all()` does not wait for elements, but the `fill` before it has waited for the list.
  for (const other of (await quantities.all()).slice(1)) await other.fill('0')
  await phone.top.getByRole('button', { name: '确认' }).click()
  await expect(phone.top.getByText('0.50', { exact: true })).toBeVisible()
  const update = page.waitForRequest('**/picking/order/return/update')
  await phone.top.getByRole('button', { name: '提交', exact: true }).click()
  const { materialReturnList } = (await update).postDataJSON()
  // Lines of zero are dropped before comparing, so it does not matter whether they are sent.
  expect(materialReturnList.map(({ quantity }: { quantity: number }) => quantity).filter(Boolean)).toEqual([0.5])
  await expect(page.getByText('操作成功')).toBeVisible()

  const { get } = await phone.as(MANAGER)
  // The task's `businessKey` is the id of the document it is about.
  const { businessKey } = await get(`/workflowTaskInfo/info?id=${id}`)
  const { pickingOrderReturnMaterials } = await get(`/picking/order/return/info?id=${businessKey}`)
  // An array has to match in length too: the lines set to zero are not among those stored.
  expect(pickingOrderReturnMaterials).toMatchObject([{ quantity: 0.5 }])
})

test('a site’s order that came back is corrected where it belongs, and goes on in its approval', async ({
  page,
  phone,
}) => {
  await phone.signIn(PROJECT_MANAGER)
  const { id, processInstanceId } = await phone.taskOf(PROJECT_MANAGER, { auditType: '工地下料' })
  await phone.open(`/pages-flow/details?id=${id}`)
  await phone.top.getByRole('button', { name: '重新编辑' }).click()

  const quantity = phone.top.getByRole('spinbutton').first()
  await quantity.fill('2.5')
  await phone.top.getByText('下料明细').click()
  await phone.top.getByRole('button', { name: '填写' }).first().click()
  await page.getByPlaceholder('请输入内容').fill('请送至楼层')
  await page.getByRole('button', { name: '确定' }).click()
  await phone.top.getByRole('button', { name: '保存', exact: true }).click()

  await expect(phone.top.getByText('审核日志')).toBeVisible()
  await expect(phone.top.getByRole('button', { name: '重新编辑' })).toHaveCount(0)
  // The same process now waits for the manager. `taskOf` answers undefined if it does not, and the
  // check fails.
  expect(await phone.taskOf(MANAGER, { processInstanceId })).toBeTruthy()
  const { get } = await phone.as(MANAGER)
  const { businessKey } = await get(`/workflowTaskInfo/info?id=${id}`)
  const { pickingOrderMaterials } = await get(`/picking/order/info?id=${businessKey}`)
  expect(pickingOrderMaterials[0]).toMatchObject({ quantity: 2.5, remark: '请送至楼层' })
})
