/*
 * Writes quotations for a home and submits them for approval, comparing the total and the areas on
 * the page with what the server then holds. The shared start picks a customer, opens the quotation
 * and hands back the manager's connection for reading those results. The other tests disturb the
 * way there, with a save that fails and with a next step that has no approver.
 */
import { expect, MANAGER, test, type Phone } from './phone.ts'

/**
 * Needs at least one customer at the node n_baojia. Without one, reading the id below fails.
 */
async function beginQuotation(phone: Phone) {
  await phone.signIn(MANAGER)
  const manager = await phone.as(MANAGER)
  const query = { tableType: 'myManage', serviceNodeList: ['n_baojia'], pageSize: 1 }
  const [customer] = (await manager.post('/customer/page', query)).records
  await phone.open(`/pages-project/space-quotation/index?customerId=${customer.id}`)
  // The customer's file has told which template fits the home.
  await phone.page.getByRole('button', { name: '确定' }).click()
  return manager
}

test('a home is quoted room by room, and its approvers see what it comes to', async ({ phone, page }) => {
  const manager = await beginQuotation(phone)
  const total = phone.top.locator('footer b')
  await expect(total).toHaveText(/^\d+(\.\d+)?元$/)
  const amount = async () => parseFloat((await total.textContent())!)
  const offered = await amount()

  // The second field is being filled in when the answer to the first one arrives.
  const bedroom = phone.top.getByLabel('主卧的面积')
  await phone.top.getByLabel('客餐厅的面积').fill('50')
  await bedroom.fill('2')
  // The total rises once the hall's new area is counted. Until then the bedroom stays at an
  // unfinished 2, and the 0 typed next must give 20, so the answer may not reset the field.
  await expect.poll(amount).toBeGreaterThan(offered)
  await bedroom.pressSequentially('0')
  await expect(bedroom).toHaveValue('20')
  await bedroom.press('Enter')
  await expect(phone.top.getByRole('heading', { name: /户型信息/ })).toContainText('114.16㎡')
  // Until it is submitted, it is gone on with.
  await page.reload()
  await expect(phone.top.getByRole('heading', { name: /户型信息/ })).toContainText('114.16㎡')

  await page.getByRole('button', { name: '厨房的详情' }).click()
  await page.getByRole('button', { name: '编辑', exact: true }).click()
  // The unit is typed along with the number, and the page must show the height as 2.6m all the
  // same.
  await page.getByLabel('高:').fill('2.6米')
  await page.getByRole('button', { name: '保存', exact: true }).click()
  await page.getByRole('button', { name: '仅保存' }).click()
  await expect(page.getByText(/高: 2\.6m/)).toBeVisible()
  await page.getByRole('button', { name: '泥瓦工程' }).click()
  await page.getByRole('listitem').filter({ hasText: '地砖铺贴' }).getByRole('button', { name: '详情' }).click()
  await page.getByRole('button', { name: '水泥砂浆' }).click()
  const before = await amount()
  await page.getByText('瓷砖胶薄贴').click()
  const confirm = page.getByRole('button', { name: '确定' })
  await confirm.click()
  await expect(confirm).toBeHidden()
  await expect(page.getByRole('cell', { name: '瓷砖胶', exact: true }).last()).toBeVisible()
  await expect.poll(amount).toBeGreaterThan(before)
  // The sheets lie on top of each other and the last visible button belongs to the upper one. The
  // locator is resolved again for the second click, which closes the sheet below.
  const close = page.getByRole('button', { name: '关闭' }).filter({ visible: true }).last()
  await close.click()
  await close.click()

  const quoted = await amount()
  await page.getByRole('button', { name: '提交审核' }).click()
  await expect(page.getByText(/该报价单已提交审核，下一节点审核人：./)).toBeVisible()
  const { records } = await manager.post('/workflowProcessInstance/pageByCriteria', { pageSize: 1 })
  // The process started last is taken to be the one just submitted, and its business key is the id
  // of the quotation.
  const { businessKey } = records[0]
  expect(await manager.get(`/quotation/scheme/selectAuditInfo?schemeId=${businessKey}`)).toMatchObject({
    totalAmount: quoted,
  })
  await phone.open(`/pages-flow/details?id=${records[0].id}`)
  await expect(phone.top.getByText(/^50㎡ ￥/)).toBeVisible()
})

test('a change that could not be saved reaches the approvers all the same', async ({ phone, page }) => {
  const manager = await beginQuotation(phone)

  let isDown = true
  await page.route('**/space/updateArea', (route) => (isDown ? route.abort() : route.continue()))
  const hall = phone.top.getByLabel('客餐厅的面积')
  await hall.fill('50')
  // After another change the quotation is read anew.
  const reread = page.waitForResponse('**/quotation/scheme/info?*')
  await phone.top.getByRole('switch').first().click()
  await (await reread).finished()
  // The server has not got the 50 yet, so the quotation just read carries the old area. The typed
  // value must outlast it.
  await expect(hall).toHaveValue('50')
  await page.getByRole('button', { name: '提交审核' }).click()
  // Submitting tries the unsaved change again first. As long as that fails, nothing is submitted,
  // so the approvers never see the old area.
  await expect(page.getByText(/尚未提交审核/)).toBeVisible()

  isDown = false
  await page.getByRole('button', { name: '提交审核' }).click()
  await expect(page.getByText(/该报价单已提交审核/)).toBeVisible()
  const { records } = await manager.post('/workflowProcessInstance/pageByCriteria', { pageSize: 1 })
  const { spaceList } = await manager.get(`/quotation/scheme/info?id=${records[0].businessKey}`)
  expect(spaceList).toContainEqual(expect.objectContaining({ spaceName: '客餐厅', spaceAreaNum: 50 }))
})

test('a quotation is submitted also where nobody is named who decides next', async ({ phone, page }) => {
  const nobody = { status: true, code: 200, message: '', data: [] }
  await page.route('**/api/workflow/nextActivityUser?*', (route) => route.fulfill({ json: nobody }))
  await beginQuotation(phone)
  await page.getByRole('button', { name: '提交审核' }).click()
  // The exact match matters: with an approver known, the message goes on with the name, as in the
  // first test.
  await expect(page.getByText('该报价单已提交审核', { exact: true })).toBeVisible()
})
