import { expect, GUIDE, MANAGER, test } from './phone.ts'

test('a counter of the workbench leads to its customers, of whom one is called and opened', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages/workbench/index')
  const counter = page.getByRole('button', { name: '待报价' })
  await expect(counter).toContainText(/[1-9]/)
  const count = parseInt(await counter.innerText())
  await counter.click()
  await expect(page.getByText(`找到${count}个结果`)).toBeVisible()
  const first = page.getByRole('article').first()
  await expect(first).toContainText('服务节点待报价')

  await page.getByRole('tab', { name: '我服务的' }).click()
  await expect(page.getByText(`找到${count}个结果`)).toBeHidden()
  await page.getByRole('tab', { name: '我管理的' }).click()
  await expect(page.getByText(`找到${count}个结果`)).toBeVisible()

  await first.getByRole('button', { name: '显示号码' }).click()
  await expect(first.getByRole('button', { name: /拨打1\d{10}/ })).toBeVisible()
  await first.click({ position: { x: 200, y: 150 } })
  await expect(page).toHaveURL(/customer-info\/index\?.*tableType=myManage/)
})

test('a notice of talks that are due lists those of today, for one visit', async ({ page, phone }) => {
  await phone.signIn(GUIDE)
  await page.addInitScript(() => localStorage.setItem('followUpTime', '"query"'))
  const asked: Record<string, unknown>[] = []
  page.on('request', (request) => request.url().endsWith('/customer/page') && asked.push(request.postDataJSON()))
  await phone.open('/pages/project/ProjectB?currentTab=service')
  await expect.poll(() => asked[0]).toMatchObject({ tableType: 'myServe', nextFollowupDtStart: expect.any(Number) })
  await page.getByRole('tab', { name: '工地' }).click()
  await page.getByRole('tab', { name: '客户' }).click()
  await expect.poll(() => asked.length).toBe(2)
  expect(asked[1]).not.toHaveProperty('nextFollowupDtStart')
})
