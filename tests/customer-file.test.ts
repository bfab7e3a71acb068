/*
 * Checks a customer's page in three situations: while the server's answer is still out, while
 * recorded calls are played, and when the user has no right to see the customer. The first test
 * holds back a request by hand, and the second makes a call through the server before it opens the
 * page.
 */
import { expect, MANAGER, test, textOf } from './phone.ts'

/**
 * Holds just the field by which calls are counted below; a call with an empty `ossKey` counts as
 * not recorded.
 */
interface Call {
  ossKey: string
}

test('a customer’s file opens with what the list knows, and tells what the server adds', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  let answer = () => {}
  const held = new Promise<void>((resolve) => (answer = resolve))
  // The request waits here until `answer()` is called, so the heading checked before that can't
  // come from this answer.
  await page.route('**/customer/info?*', async (route) => (await held, await route.continue()))
  await phone.open('/pages/project/ProjectB?currentTab=service')
  const card = phone.top.getByRole('article').nth(3)
  const name = await textOf(card.getByRole('button').first())
  await card.getByText('归属导购').click()
  await expect(phone.top.getByRole('heading', { name })).toBeVisible()
  await phone.top.getByRole('button', { name: '展开' }).first().click()
  answer()
  await expect(phone.top.getByText('原始户型图')).toBeVisible()
})

test('calls to a customer are heard one at a time, and a new one heads the list', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  const manager = await phone.as(MANAGER)
  const { records } = await manager.post('/customer/page', { tableType: 'myManage', pageNo: 1, pageSize: 200 })
  const recorded = async (id: string) =>
    ((await manager.get(`/call/record/list?customerId=${id}`)) as Call[]).filter(({ ossKey }) => ossKey).length
  let id = ''
  // The search starts at the end of the list, and `!id` stops further requests after the first
  // hit. Two recordings are needed, so that one can interrupt the other.
  for (const customer of records.reverse()) if (!id && (await recorded(customer.id)) > 1) id = customer.id
  const [line] = await manager.get('/call/org/line/getBindListByUser')
  await manager.post('/customer/call', { id, bindId: line.id })

  await phone.open(`/pages-project/customer-info/index?id=${id}&tableType=myManage&isData=1`)
  await expect(phone.top.getByText(/共拨打/)).toBeVisible()
  const calls = phone.top.getByRole('article')
  await expect(calls.first()).toContainText('24秒')
  await calls.first().getByLabel('播放录音').click()
  await expect(calls.first()).toContainText('1″')
  const other = calls.filter({ has: page.getByLabel('播放录音') }).last()
  await other.getByLabel('播放录音').click()
  await expect(phone.top.getByLabel('暂停')).toHaveCount(1)
  // The second recording has stopped the first, whose display goes from the seconds played back to
  // the full length.
  await expect(calls.first()).toContainText('24″')
  await phone.top.getByLabel('暂停').click()
  // A paused recording is not a stopped one: it can still be stopped.
  await expect(phone.top.getByLabel('停止播放')).toBeVisible()
})

test('a customer whom the user may not see leads back to the list', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages-project/customer-info/index?id=unknown&isCheckTenant=true')
  await expect(page.getByText('暂无权限查看该用户。')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('tab', { name: '客户', exact: true })).toHaveAttribute('aria-selected', 'true')
})
