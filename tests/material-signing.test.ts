/*
 * Follows one delivery from signing to return. It is signed for in two parts, then a quarter of a
 * unit is sent back and the return approved. The pages do the work, while the server's count of
 * deliveries waiting and the state of the order confirm it. The quantity read at the start, sent,
 * is what the later amounts are measured against.
 */
import { expect, MANAGER, test, textOf } from './phone.ts'
import { takePhoto } from './siteForms.ts'

test('a delivery is signed for in two parts, and some of it goes back', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  const manager = await phone.as(MANAGER)
  // Asks the server at each call, so it can be compared with before and also polled.
  const waiting = async () => (await manager.post('/workbenches/project/count', { tableType: 'myManage' })).daiQianShou
  const before = await waiting()
  await phone.open('/pages-project/material-sign/index?queryForm=1&statusList=301&tableType=myManage')
  await phone.top.getByText('主材单').click()
  const order = phone.top
    .locator('.order-card')
    .filter({ has: page.getByRole('button', { name: '签收' }) })
    .first()
  const orderNo = await textOf(order.getByText(/^ZC\d+$/))

  // Half of the first material is missing.
  await order.getByRole('button', { name: '签收' }).click()
  const first = phone.top.getByRole('spinbutton').first()
  // The field may start at 0; reading it before the quantity has arrived would spoil the later
  // sums.
  await expect(first).not.toHaveValue('0')
  const sent = Number(await first.inputValue())
  await first.fill('0.5')
  await takePhoto(phone)
  await phone.top.getByRole('button', { name: '确认签收' }).click()
  await expect(page.getByText('签收成功')).toBeVisible()
  await expect(phone.top.getByText('材料签收')).toBeVisible()
  await expect(phone.top.getByText(orderNo)).toHaveCount(0)
  // A delivery signed for in part still counts as waiting.
  expect(await waiting()).toBe(before)

  // The rest comes; it alone is offered.
  const id = orderNo.replace('ZC', '')
  await phone.open(`/pages-project/material-sign/sign-confirm?type=main&orderId=${id}`)
  await expect(phone.top.getByRole('spinbutton')).toHaveCount(1)
  // With 12 sent and 0.5 signed for, 11.50 is left.
  await expect(phone.top.getByRole('spinbutton')).toHaveValue((sent - 0.5).toFixed(2))
  await phone.top.getByRole('button', { name: '确认签收' }).click()
  await expect(page.getByText('签收成功')).toBeVisible()
  await expect.poll(waiting).toBe(before - 1)

  const { customerId } = await manager.get(`/saleOrder/detail?id=${id}`)
  await phone.open(`/pages-project/material-selection/materialRetreat?saleOrderId=${id}&customerId=${customerId}`)
  const quantity = phone.top.getByRole('spinbutton').first()
  await quantity.fill('999')
  // Leaving the field cuts 999 down to what was delivered, which requires that less than 999 was
  // sent.
  await quantity.blur()
  await expect(quantity).toHaveValue(sent.toFixed(2))
  await quantity.fill('0.25')
  const giveBack = phone.top.getByRole('button', { name: '确认退货' })

  // While nobody knows who decides, nothing goes back.
  await page.route('**/workflowAuditConfig/**', (route) => route.fulfill({ json: { status: false, message: '' } }))
  await giveBack.click()
  await expect(page.getByText('审批流程获取失败')).toBeVisible()
  await page.unroute('**/workflowAuditConfig/**')
  // The old message must be gone before the second attempt, so that it is not taken for a new
  // refusal.
  await expect(page.getByText('审批流程获取失败')).toBeHidden()
  await giveBack.click()
  await page.getByRole('button', { name: '确认提交' }).click()
  await expect(page.getByText('退货单创建成功，当前状态：审批中，审批人：')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('是否要跳转到退货单详情')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(phone.top.getByText('退货中')).toBeVisible()
  await expect(phone.top.getByText('0.25')).toBeVisible()

  const returnId = new URL(page.url()).searchParams.get('id')
  await phone.decide(await manager.get(`/saleOrder/return/info?id=${returnId}`), 'agree')
  // The decision was made outside this page, so the page is loaded again to show it.
  await page.reload()
  await expect(phone.top.getByText('已退货')).toBeVisible()
  expect(await manager.get(`/saleOrder/detail?id=${id}`)).toMatchObject({ status: 401, returnedStatus: 'RETURNED' })
})
