/*
 * Checks on several pages that the layout holds still: the back button stays in view at the end of
 * a page, and late answers push nothing around. Both tests pair an address with a text of that
 * page, and first ask the service for the ids which some addresses need.
 */
import { setTimeout as wait } from 'node:timers/promises'
import { expect, MANAGER, SITE, test } from './phone.ts'

test('the way back stays in sight, however far a page is scrolled', async ({ page, phone }) => {
  // A window only 500 pixels high leaves more to scroll.
  await page.setViewportSize({ width: 390, height: 500 })
  await phone.signIn(MANAGER)
  const { id } = await phone.taskOf(MANAGER, { auditType: '项目请款' })
  const ends = {
    [`/pages-flow/details?id=${id}`]: '请款说明',
    '/pages-mine/account-info': '退出登录',
    '/pages-mine/login/EnterpriseSettlement': '联系我们',
  }
  for (const [path, end] of Object.entries(ends)) {
    await phone.open(path)
    await phone.top.getByText(end).scrollIntoViewIfNeeded()
    await expect(phone.top.getByRole('button', { name: '返回' })).toBeInViewport()
  }
})

test('nothing jumps while answers are late', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  const { id } = await phone.taskOf(MANAGER, { auditType: '项目请款' })
  const { customerId } = await (await phone.as(MANAGER)).get(`/projectInfo/info?id=${SITE}&platformType=APP`)
  let asked = 0
  await page.route('**/service/**', async (route) => {
    // The delays go round in the order 150, 300, 450 and 0 ms, so answers can overtake each other.
    await wait(150 * (++asked % 4))
    await route.continue()
  })
  const ends = {
    '/pages/home/Home': '装修现场',
    [`/pages-flow/details?id=${id}`]: '请款说明',
    [`/pages-project/customer-info/index?id=${customerId}`]: '互动轨迹',
  }
  for (const [path, end] of Object.entries(ends)) {
    await phone.open(path)
    await expect(phone.top.getByText(end).first()).toBeVisible()
    await page.waitForLoadState('networkidle')
    const jumps = await page.evaluate(async () => {
      const found: PerformanceEntry[] = []
      const observer = new PerformanceObserver((list) => found.push(...list.getEntries()))
      // With `buffered`, shifts from before the observer existed are reported too; the 300 ms
      // below give them time to arrive.
      observer.observe({ type: 'layout-shift', buffered: true })
      await new Promise((resolve) => setTimeout(resolve, 300))
      return found.reduce((sum, jump) => sum + (jump as PerformanceEntry & { value: number }).value, 0)
    })
    // The shifts of one page are added up, and 0.1 is the usual limit for a good layout shift
    // score.
    expect(jumps, path).toBeLessThan(0.1)
  }
})
