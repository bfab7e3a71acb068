/*
 * Takes materials from the library into a site's cart and from there to an order, and checks the
 * pages against what the server holds. A second signed-in connection for the manager supplies ids,
 * changes data behind the page's back and reads the stored result. Requests are delayed, left
 * unanswered or given made-up replies where a test is about slow nets, missing records or long
 * carts. The tests that begin with a saved order need the server to have one with status 0.
 */
import { BUSY_SITE, expect, MANAGER, SITE, test } from './phone.ts'

test('a site’s materials go from the library through the cart to an order that its approvers allow', async ({
  page,
  phone,
}) => {
  await phone.signIn(MANAGER)
  const manager = await phone.as(MANAGER)
  const { customerId } = await manager.get(`/projectInfo/info?id=${SITE}`)
  const place = `projectId=${SITE}&customerId=${customerId}&tableType=myManage`
  await phone.open(`/pages-project/work-site-blanking/index?${place}`)

  await phone.top.getByRole('tab', { name: '从物料库选' }).click()
  await phone.top.getByRole('button', { name: '防水辅材' }).click()
  const material = phone.top.locator('article').filter({ hasText: '堵漏王' })
  await material.getByRole('button', { name: '添加堵漏王' }).click()
  await material.getByRole('spinbutton').fill('2.5')
  // The amount counts as entered when the field is left, so the blur has to come before the cart's
  // figure is checked.
  await material.getByRole('spinbutton').blur()
  const cart = phone.top.getByRole('button', { name: '选料清单' })
  await expect(cart).toHaveText('2.5')

  await cart.click()
  await expect(phone.top.getByRole('spinbutton')).toHaveValue('2.50')
  // What was meant for the whole site, not only for what is in the cart.
  const { settleAmount } = await manager.post('/reqfund/pickingOrderCostInfo', { customerId })
  await expect(phone.top.getByText(`¥${settleAmount.toFixed(2)}`)).toBeVisible()
  await phone.top.getByRole('checkbox', { name: '全选' }).click()
  // The amount of 2.5 makes ¥46.25, so a unit costs ¥18.50. The same price gives 999 × 18.50 =
  // ¥18481.50 below, and that sum later identifies the order among the records.
  await expect(phone.top.getByText('合计：')).toHaveText('合计：¥46.25')

  // More than is in store, and more than was meant for the site.
  await phone.top.getByRole('spinbutton').fill('999')
  await phone.top.getByRole('spinbutton').blur()
  await expect(phone.top.getByText('合计：')).toHaveText('合计：¥18481.50')
  await phone.top.getByRole('button', { name: '去下料' }).click()
  const yes = page.getByRole('button', { name: '确定', exact: true })
  // The questions come one after the other and share the same button, so each must be seen before
  // it is confirmed. Otherwise a click could answer the wrong one.
  for (const question of ['当前可用库存数量不足', '请再次确认所有物料的采购方式']) {
    await expect(page.getByText(question)).toBeVisible()
    await yes.click()
  }
  await phone.top.getByText('期望收货日期').click()
  await page.locator('.van-picker:visible').getByText('确认').click()

  // Whoever hesitates goes on with the same order.
  const order = phone.top.getByRole('button', { name: '确认下料' })
  await order.click()
  await page.getByRole('dialog').getByText('取消').click()
  const waits = phone.top.getByText('领料单已保存，确认下料后生效')
  await expect(waits).toBeVisible()
  await order.click()
  await page.getByText('是，提交申请').click()
  await phone.top.getByText('审核流程').click()
  await page.getByText('工地超额下料加急审批').click()
  await yes.click()
  await expect(page.getByText('领料单创建成功，当前状态：审批中')).toBeVisible()
  await expect(waits).toBeHidden()
  // The sheet of the approvers has one too, until it has gone.
  await expect(yes).toHaveCount(1)
  await yes.click()
  await expect(phone.top.getByText('暂无数据')).toBeVisible()

  await page.goBack()
  await phone.top.getByRole('tab', { name: '下料记录' }).click()
  const record = phone.top.locator('article').filter({ hasText: '¥18481.50' })
  // Exactly one record with this sum shows that cancelling and confirming again did not create a
  // second order.
  await expect(record).toHaveCount(1)
  await expect(record).toContainText('审核中')
  // The approval is given outside this page. The record is opened only afterwards, so that its
  // details are read with the new state.
  await phone.decide(await phone.taskOf(MANAGER, { auditType: '工地超额下料' }), 'agree')
  await record.getByRole('button', { name: '查看' }).click()
  await expect(phone.top.getByText('已下料')).toBeVisible()
  await expect(phone.top.getByText('¥18481.50').first()).toBeVisible()
})

test('what is tapped on a slow net is in the cart and in the picker at once, and the server has all of it', async ({
  page,
  phone,
}) => {
  await phone.signIn(MANAGER)
  const manager = await phone.as(MANAGER)
  const { customerId } = await manager.get(`/projectInfo/info?id=${SITE}`)
  await phone.open(`/pages-project/work-site-blanking/index?projectId=${SITE}&customerId=${customerId}`)
  await phone.top.getByRole('tab', { name: '从物料库选' }).click()
  const add = phone.top.getByRole('button', { name: /^添加/ })
  await expect(add.nth(3)).toBeVisible()
  // Each cart request is held for 400 ms before it goes on. The catch covers requests that can no
  // longer be continued, for instance because the page has closed meanwhile.
  await page.route('**/picking/cart/**', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 400))
    await route.continue().catch(() => {})
  })
  // The first add button is looked up anew for each tap. Three lines of 1.00 are expected later,
  // so a material must lose its button at once, without waiting for the delayed answer; otherwise
  // the taps would land on the same one.
  for (let taps = 0; taps < 3; taps++) await add.first().click()
  const amounts = phone.top.getByRole('spinbutton')
  const plus = phone.top.locator('.van-stepper__plus').first()
  // Waits at most a second for the first amount, then reads all fields in one go, so a missing,
  // extra or reordered line fails too.
  const expectFirst = async (amount: string) => {
    await expect(amounts.first()).toHaveValue(amount, { timeout: 1000 })
    expect(await amounts.evaluateAll((fields) => fields.map((field) => (field as HTMLInputElement).value))).toEqual([
      amount,
      '1.00',
      '1.00',
    ])
  }
  // The first amount goes from 1 to 2 here, to 3 in the cart and to 4 back in the picker. With the
  // two other lines that makes 4 + 1 + 1 = 6 on the cart's button.
  await plus.click()
  await phone.top.getByRole('button', { name: '选料清单' }).click()
  await expect(phone.top.getByRole('checkbox', { name: '全选' })).toBeVisible()
  await expectFirst('2.00')
  await plus.click()
  await page.goBack()
  await expectFirst('3.00')
  await plus.click()
  await expect(phone.top.getByRole('button', { name: '选料清单' })).toHaveText('6')
  const stored = await manager.get(`/picking/cart/getByProjectId?projectId=${SITE}`)
  expect(stored.map(({ quantity }: { quantity: number }) => quantity)).toEqual([4, 1, 1])
})

test('a saved order is placed as its site allows, whatever the page before it knew', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  const manager = await phone.as(MANAGER)
  // The order is taken from the server instead of being made here, and it decides which site is
  // opened.
  const { records } = await manager.post('/picking/order/page', { pageNo: 1, pageSize: 1, status: 0 })
  const { projectId, customerId } = records[0]
  const place = `projectId=${projectId}&customerId=${customerId}&tableType=myManage`
  // There the site's record never comes.
  await page.route('**/projectInfo/info?*', () => {}, { times: 1 })
  await phone.open(`/pages-project/work-site-blanking/index?${place}&tabsType=blanking-records`)
  // The handler above takes one request and leaves it without an answer. Later requests pass, so
  // the order's page can still get the site's record for itself.
  await phone.top.getByRole('button', { name: '编辑' }).first().click()
  const order = phone.top.getByRole('button', { name: '确认下料' })
  await order.click()
  await expect(page.getByText('下料金额已超额，是否提交超额下料申请？')).toBeVisible()

  // The site is closed for orders behind the page's back. After the reload the same button must
  // lead to a refusal instead of the question about the exceeded amount.
  await manager.post('/projectInfo/updateCuttingStatus', { id: projectId, cuttingStatus: 0 })
  await page.reload()
  await order.click()
  await expect(page.getByText('该工地已经禁止下料')).toBeVisible()
})

test('an order that was deleted is gone from the page of its site as well', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  const { records } = await (await phone.as(MANAGER)).post('/picking/order/page', { pageNo: 1, pageSize: 1, status: 0 })
  const { projectId, pickingOrderNo } = records[0]
  await phone.open(`/pages-project/project-detail/index?id=${projectId}&tableType=myManage&currentTab=BlankingList`)
  // The locator is resolved at each use, so it looks for the number on whichever page is on top at
  // that moment.
  const order = phone.top.getByText(pickingOrderNo, { exact: true })
  await expect(order).toBeVisible()

  await phone.top.getByRole('button', { name: '更多', exact: true }).click()
  await phone.top.getByRole('button', { name: '工地下料', exact: true }).click()
  await phone.top.getByRole('tab', { name: '下料记录' }).click()
  await phone.top
    .locator('article')
    .filter({ has: page.getByText(pickingOrderNo, { exact: true }) })
    .getByRole('button', { name: '删除' })
    .click()
  await page.getByRole('button', { name: '确定', exact: true }).click()
  await expect(order).toBeHidden()
  await page.goBack()
  // The tab has to be back first. A check for a hidden order would also pass while the page is
  // still missing.
  await expect(phone.top.getByRole('tab', { name: '下料清单' })).toBeVisible()
  await expect(order).toBeHidden()
})

test('an amount that is being typed stays, however far a long cart is scrolled meanwhile', async ({ page, phone }) => {
  await page.route('**/picking/cart/getByProjectId*', async (route) => {
    const reply = await (await route.fetch()).json()
    // The stored cart must have at least one line, as this one is the model for all hundred.
    const [line] = reply.data
    // The copies differ in their material id, from "0" to "99", so that the page can tell them
    // apart.
    const copy = (_: unknown, id: number) => ({ ...line, materialCO: { ...line.materialCO, id: String(id) } })
    await route.fulfill({ json: { ...reply, data: Array.from({ length: 100 }, copy) } })
  })
  // The service knows no prices for materials that don't exist.
  await page.route(/pricePreview|CostInfo/, (route) => route.abort())
  await phone.signIn(MANAGER)
  await phone.open(`/pages-project/work-site-blanking/shoppingCar?projectId=${BUSY_SITE}&tableType=myManage`)
  const amount = phone.top.getByRole('spinbutton').first()
  await amount.fill('77')
  const end = phone.top.locator('.long-list > :last-child')
  await end.scrollIntoViewIfNeeded()
  // The last block has to have drawn its five fields first. This makes sure that the far end was
  // really reached before the typed amount is looked at again.
  await expect(end.getByRole('spinbutton')).toHaveCount(5)
  await expect(amount).toHaveValue('77')
})
