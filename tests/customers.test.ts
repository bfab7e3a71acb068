/*
 * Covers the customer list and the pages reached from it: counting, calling, noting talks, losing,
 * handing over, filing, editing and choosing customers, and retrying rights that failed to load.
 * The tests mostly act on the screen and use the server to pick a record beforehand or to see what
 * was saved. Several take the first card by its position, so they depend on the order of the list.
 */
import { expect, GUIDE, MANAGER, test, textOf } from './phone.ts'

test('a counter of the workbench leads to its customers, of whom one is called and opened', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages/workbench/index')
  const counter = page.getByRole('button', { name: '待报价' })
  // Waits for a count other than zero; read too early, the number could still be missing.
  await expect(counter).toContainText(/[1-9]/)
  // `parseInt` reads the digits at the start and stops at the label, so "12待报价" would give 12.
  const count = parseInt(await textOf(counter))
  await counter.click()
  await expect(page.getByText(`找到${count}个结果`)).toBeVisible()
  const first = page.getByRole('article').first()
  await expect(first).toContainText('服务节点待报价')

  await page.getByRole('tab', { name: '我服务的' }).click()
  // The count has to vanish on the other tab first, or finding it again on the way back would
  // prove nothing.
  await expect(page.getByText(`找到${count}个结果`)).toBeHidden()
  await page.getByRole('tab', { name: '我管理的' }).click()
  await expect(page.getByText(`找到${count}个结果`)).toBeVisible()

  await first.getByRole('button', { name: '显示号码' }).click()
  await expect(first.getByRole('button', { name: /拨打1\d{10}/ })).toBeVisible()
  // The position is measured from the card's top left corner and is meant to hit the card itself,
  // not one of its buttons.
  await first.click({ position: { x: 200, y: 150 } })
  await expect(page).toHaveURL(/customer-info\/index\?.*tableType=myManage/)
  // Matches a value of exactly eleven digits that starts with 1, such as "=13911112222". A longer
  // id doesn't match, because `\b` finds no boundary between two digits.
  expect(page.url(), 'a phone number').not.toMatch(/=1\d{10}\b/)
})

test('a notice of talks that are due lists those of today, for one visit', async ({ page, phone }) => {
  await phone.signIn(GUIDE)
  // The value is stored as JSON, hence the quotes within the quotes. The script runs before the
  // app's own code whenever a document loads.
  await page.addInitScript(() => localStorage.setItem('followUpTime', '"query"'))
  const asked: Record<string, unknown>[] = []
  // Listening has to begin before the page is opened, or the first query would be missed. Requests
  // to other addresses are passed over.
  page.on('request', (request) => request.url().endsWith('/customer/page') && asked.push(request.postDataJSON()))
  await phone.open('/pages/project/ProjectB?currentTab=service')
  await expect.poll(() => asked[0]).toMatchObject({ tableType: 'myServe', nextFollowupDtStart: expect.any(Number) })
  await page.getByRole('tab', { name: '工地' }).click()
  await page.getByRole('tab', { name: '客户' }).click()
  // One query for each of the two visits. The count is awaited first, so that `asked[1]` exists
  // when it is read.
  await expect.poll(() => asked.length).toBe(2)
  expect(asked[1]).not.toHaveProperty('nextFollowupDtStart')
})

test('what was said to a customer is noted, and the customer counts as followed', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  const manager = await phone.as(MANAGER)
  const query = { pageNo: 1, pageSize: 1, tableType: 'myManage', followStatusList: ['0'] }
  const { id } = (await manager.post('/customer/page', query)).records[0]
  await phone.open(`/pages-project/follow/index?id=${id}`)
  await page.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('请选择跟进类型')).toBeVisible()
  await page.getByText('跟进类型', { exact: true }).click()
  await page.getByRole('button', { name: '确认' }).click()
  // Takes away the date of the next talk; this is why the saved note has `nextFollowupDt: null`.
  await page.getByRole('button', { name: '清除' }).click()
  await page.getByPlaceholder('请输入跟进内容').fill('客户周六到店看样板间')
  await page.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('提交成功')).toBeVisible()
  // Takes the first note of the list, so the newest one is expected to lead it.
  const [note] = await manager.get(`/customer/followup/list?CustomerId=${id}`)
  expect(note).toMatchObject({
    record: '客户周六到店看样板间',
    nextFollowupDt: null,
    followupMode: 'followup_mode_phone',
  })
})

test('a customer who is called from the list counts as followed there', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages/project/ProjectB?currentTab=service')
  const late = phone.top.getByRole('article').filter({ hasText: '超时跟进' }).first()
  // The name is read before the call: afterwards the card no longer says 超时跟进, and `late` would
  // find another customer or none.
  const name = await textOf(late.getByRole('button').first())
  await late.getByRole('button', { name: /^拨打/ }).click()
  await page.getByText('本机拨打').click()
  await expect(phone.top.getByRole('article').filter({ hasText: name }).first()).toContainText('已跟进')
})

test('an order is lost for a reason, which the card then tells', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages/project/ProjectB?currentTab=service')
  const card = page.getByRole('article').first()
  await card.getByRole('button', { name: '更多' }).click()
  await page.getByRole('button', { name: '弃单', exact: true }).click()
  await page.getByRole('button', { name: '价格超出预算' }).click()
  await page.getByRole('button', { name: '确认弃单' }).click()
  await page.getByRole('button', { name: '继续弃单' }).click()
  await expect(page.getByText('弃单成功')).toBeVisible()
  await card.getByRole('button', { name: '查看弃单原因' }).click()
  await expect(page.getByText('弃单原因：价格超出预算')).toBeVisible()
})

test('a customer is handed on to another guide, and the list shows it', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages/project/ProjectB?currentTab=service')
  const card = page.getByRole('article').first()
  // Makes sure the customer isn't hers already; otherwise the check at the end would pass without
  // any change.
  await expect(card).not.toContainText('林晓彤')
  await card.getByRole('button', { name: '更多' }).click()
  await page.getByRole('button', { name: '分配', exact: true }).click()
  await phone.top.getByText('新归属导购').click()
  await phone.choosePerson('林晓彤')
  await phone.top.getByRole('button', { name: '确认修改' }).click()
  await expect(page).toHaveURL(/customer-info\/index\?.*tab=ServiceTeam/)
  await page.goBack()
  // `card` is looked up anew after going back, so the list must show the new guide and still have
  // this customer on top.
  await expect(card).toContainText('林晓彤')
})

test('a customer is filed from the list, with the house found on the map', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  const manager = await phone.as(MANAGER)
  const [known] = (await manager.post('/customer/page', { pageNo: 1, pageSize: 1, tableType: 'myManage' })).records
  // `telEncrypt=false` asks for the number in full, as a masked one could not be typed into the
  // form. It belongs to a known customer, which later brings up the question whether to go on
  // filing.
  const { tel } = await manager.get(`/customer/info?id=${known.id}&telEncrypt=false`)

  await phone.open('/pages/project/ProjectB?currentTab=service')
  await page.getByRole('button', { name: '客户建档' }).click()
  await phone.top.getByPlaceholder('请输入姓名').fill('顾晓晨')
  await phone.top.getByPlaceholder('请输入手机号码').fill(tel)
  // The name of the estate can't be edited until a place has been chosen on the map, which then
  // fills it in.
  await phone.top.getByPlaceholder('请输入楼盘名称').click()
  await expect(page.getByText('请先点击获取位置后再编辑楼盘信息')).toBeVisible()
  await phone.top.getByText('位置信息', { exact: true }).click()
  await page.getByRole('button', { name: /武林广场/ }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(phone.top.getByPlaceholder('请输入楼盘名称')).toHaveValue('武林广场')
  await expect(phone.top.getByRole('button', { name: '所在地区' })).toHaveText(/拱墅区天水街道$/)

  await phone.top.getByRole('button', { name: '保存', exact: true }).click()
  await expect(page.getByText(/是否继续建档/)).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('新增客户成功')).toBeVisible()
  await expect(page.getByRole('article').first()).toContainText('顾晓晨')
})

test('what a colleague has saved meanwhile stays in the customer’s file', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  const colleague = await phone.as(MANAGER)
  const [{ id }] = (await colleague.post('/customer/page', { pageSize: 1, tableType: 'myManage' })).records
  const file = await colleague.get(`/customer/info?id=${id}`)
  await phone.open(`/pages-project/customer-info/add?operateType=edit&id=${id}`)
  const name = phone.top.getByPlaceholder('请输入姓名')
  // The form must have loaded before the colleague saves. Otherwise it would start from the new
  // values, and there would be nothing old for it to overwrite.
  await expect(name).toHaveValue(file.name)
  // To look at the number is no change of it.
  await phone.top.getByRole('button', { name: '显示号码' }).click()
  await expect(phone.top.getByRole('button', { name: '显示号码' })).toBeHidden()
  // Sends the whole file with three fields changed, while the open form still holds the old ones.
  await colleague.post('/customer/update', { ...file, tagIds: [], remark: '周末在家', tel: '13911112222' })
  await name.fill('顾晓晨')
  await phone.top.getByRole('button', { name: '保存', exact: true }).click()
  await expect(page.getByText('保存客户成功')).toBeVisible()
  // Just the name comes from the form; the note, number and tags are the colleague's. The server
  // returns the number masked, 13911112222 as 139****2222, and the emptied tags as an empty
  // string.
  expect(await colleague.get(`/customer/info?id=${id}`)).toMatchObject({
    name: '顾晓晨',
    remark: '周末在家',
    tel: '139****2222',
    tagIds: '',
  })
})

test('several customers are chosen beside one who is far down in the list', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  const manager = await phone.as(MANAGER)
  const { records } = await manager.post('/customer/page', { pageNo: 1, pageSize: 60, tableType: 'myManage' })
  // This is the 51st of up to 60 records, so the list needs at least that many customers.
  const { id, name } = records[50]
  await phone.open(`/pages-project/customer-info/updateCustomerBelong?id=${id}`)
  await page.getByRole('button', { name: '请选择' }).first().click()
  await expect(phone.top.getByRole('button', { name: `移除${name}` })).toBeVisible()
  const first = phone.top.getByRole('article').first()
  await first.click()
  // Two are counted: the customer the page was opened with, and the one just tapped.
  await phone.top.getByRole('button', { name: '确定(2)' }).click()
  await expect(phone.top.getByRole('button', { name: `移除${name}` })).toBeVisible()
  // Relies on the list and the query having the same order, so that the first card is
  // `records[0]`.
  await expect(phone.top.getByRole('button', { name: `移除${records[0].name}` })).toBeVisible()
})

test('rights on a record that could not be read are asked for again', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  const manager = await phone.as(MANAGER)
  const query = { pageNo: 1, pageSize: 1, tableType: 'myManage' }
  const [customer] = (await manager.post('/customer/page', query)).records
  const [site] = (await manager.post('/projectInfo/page', query)).records
  const [lead] = (await manager.post('/customer/leads/page', { ...query, status: 'customer_not' })).records
  for (const path of [
    `customer-info/index?id=${customer.id}`,
    `project-detail/index?id=${site.id}`,
    `potential/potential-info/index?id=${lead.id}`,
  ]) {
    // The request for rights fails anew for each of the three pages, so the button to retry has to
    // appear on all of them.
    await page.route('**/dataScope/belong?*', (route) => route.abort())
    await phone.open(`/pages-project/${path}`)
    const retry = page.getByRole('button', { name: '操作权限加载失败，点击重试' })
    await expect(retry).toBeVisible()
    // The block has to go before the tap, or the retry would fail as well.
    await page.unroute('**/dataScope/belong?*')
    await retry.click()
    await expect(retry).toBeHidden()
  }
})
