/*
 * Checks who gets to see contracts and payments on the project and customer pages, and what those
 * pages show while the user or the rights cannot be read. The manager's session supplies ids and a
 * worker's phone number, and the worker then signs in on the page itself. Refusals are mocked by
 * routes that read a flag, so that a test can let the server answer again and press the retry
 * button.
 */
import { expect, MANAGER, SITE, test, type Phone } from './phone.ts'

async function signInWorker(phone: Phone) {
  const manager = await phone.as(MANAGER)
  // One record is enough. With an empty list worker is undefined, and the next line throws instead
  // of signing in somebody else.
  const [worker] = (await manager.post('/user/manager/page', { userType: 'WORKER', pageNo: 1, pageSize: 1 })).records
  await phone.signIn(worker.phone)
}

test('nobody who only builds reads contracts or payments, whatever address names them', async ({ page, phone }) => {
  const manager = await phone.as(MANAGER)
  const { customerId } = await manager.get(`/projectInfo/info?id=${SITE}`)
  await signInWorker(phone)
  // The listener has to be there before the first page opens, or early requests would go
  // unnoticed.
  const asked: string[] = []
  page.on(
    'request',
    (request) => /service\/(customer\/(contract|receipt)|reqfund)/.test(request.url()) && asked.push(request.url()),
  )
  for (const path of [
    `pages-project/project-detail/index?id=${SITE}&tableType=myServe&currentTab=ContractQuotation`,
    `pages-project/project-detail/index?id=${SITE}&tableType=myServe&currentTab=PaymentRecords&momentType=collectPlan`,
    `pages-project/customer-info/index?id=${customerId}&tableType=myServe&tab=ContractQuotation`,
    `pages-project-pc/customer-info/index?id=${customerId}&tab=ContractQuotation`,
  ]) {
    await phone.open(`/${path}`)
    // This text proves that the page has rendered. Without it and the quiet network after it, the
    // count of 0 below would also hold for a page that is still blank.
    await expect(phone.top.getByText(/项目播报|互动轨迹/)).toBeVisible()
    await page.waitForLoadState('networkidle')
    await expect(phone.top.getByText(/合同报价|收支明细/)).toHaveCount(0)
  }
  // Hiding the tabs is not enough: the data behind them must not have been requested at any of the
  // four addresses.
  expect(asked).toEqual([])
})

test('nobody reads contracts as long as it is not known who they are', async ({ page, phone }) => {
  await signInWorker(phone)
  await phone.forgetUser()
  // The route reads this variable at every request, so setting it to false lets the retry through
  // without removing the route.
  let isRefused = true
  await page.route('**/user/getCurrentUser', (route) =>
    isRefused ? route.fulfill({ json: { status: false, message: '系统繁忙' } }) : route.continue(),
  )
  await phone.open(`/pages-project/project-detail/index?id=${SITE}&tableType=myServe&currentTab=ContractQuotation`)
  await expect(phone.top.getByText('页面加载失败')).toBeVisible()
  isRefused = false
  await phone.top.getByRole('button', { name: '点击重试' }).click()
  await expect(phone.top.getByText('项目播报')).toBeVisible()
  // By now the worker is known, and the tab that the address asks for still stays away.
  await expect(phone.top.getByText('合同报价')).toHaveCount(0)
})

test('rights that could not be read are asked for again, and are not taken for none', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  let isRefused = true
  await page.route('**/permission/menu*', (route) =>
    isRefused ? route.fulfill({ json: { status: false, message: '系统繁忙' } }) : route.continue(),
  )
  await phone.open('/pages/workbench/index')
  await expect(phone.top.getByText('操作权限加载失败，点击重试')).toBeVisible()
  // The workbench itself opens with a notice, and a feature that depends on the rights offers a
  // retry too.
  await phone.top.getByRole('button', { name: '客户', exact: true }).click()
  await expect(phone.top.getByRole('button', { name: '点击重试' })).toBeVisible()

  await phone.open(`/pages-project/project-detail/index?id=${SITE}&tableType=myManage&currentTab=ContractQuotation`)
  await expect(phone.top.getByText('操作权限加载失败', { exact: true })).toBeVisible()
  // A failed request must not be told to the user as a lack of rights.
  await expect(phone.top.getByText('暂无查看权限')).toHaveCount(0)
  isRefused = false
  // The address still names the contract tab, so the retry has to end there, with the total shown
  // and the footer's action available.
  await phone.top.getByRole('button', { name: '点击重试', exact: true }).click()
  await expect(phone.top.getByText('合同总金额')).toBeVisible()
  await expect(phone.top.locator('footer').getByText('播报', { exact: true })).toBeVisible()
})
