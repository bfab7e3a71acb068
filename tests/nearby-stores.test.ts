/*
 * Plays the shop page and a map page in a browser, with requests held back, replaced or recorded
 * by route handlers. A manager's session is prepared before each test, so that the first
 * navigation already finds it. A handler or listener has to be in place before the step that sends
 * its request. Results are read from what the page shows, or from the requests and errors
 * collected on the way.
 */
import type { Route } from '@playwright/test'
import { expect, MANAGER, test } from './phone.ts'

test.beforeEach(({ phone }) => phone.signIn(MANAGER))

test('the stores around another region are chosen on a slow network', async ({ page, phone }) => {
  let answer = () => {}
  const answered = new Promise<void>((resolve) => (answer = resolve))
  // Requests for regions wait on one shared promise. Once `answer()` has settled it, later ones
  // pass without delay.
  await page.route('**/region/**', (route) => answered.then(() => route.continue()))
  await page.goto('/pages-mine/shop/index')
  const nearest = phone.top.getByRole('button', { name: '距离您' }).first()
  await expect(nearest).toContainText('城西体验店')
  await phone.top.getByRole('button', { name: '拱墅区' }).click()
  // Can't be missed, since the answer is still held back here.
  await expect(phone.top.getByText('努力加载中')).toBeVisible()
  answer()
  await expect(phone.top.getByRole('option', { selected: true })).toContainText('街道')
  await expect(phone.top.getByRole('tab')).toHaveText(['选择省', '选择市', '选择区', '选择街道'])
  await phone.top.getByRole('tab', { name: '选择区' }).click()
  await phone.top.getByRole('button', { name: '、滨江区' }).click()
  await phone.top.getByRole('button', { name: '确定' }).click()
  await expect(nearest).toContainText('滨江旗舰店')
})

test('another city is named once its place was found', async ({ page, phone }) => {
  await phone.open('/pages-mine/shop/index')
  const region = phone.top.locator('header').getByRole('button', { name: '市' })
  const choose = async (city: string) => {
    await region.click()
    await phone.top.getByRole('tab', { name: '选择市' }).click()
    await phone.top.getByRole('button', { name: city }).click()
    await phone.top.getByRole('button', { name: '确定' }).click()
  }
  // Just the first search finds nothing. The second `choose('宁波市')` takes the same steps and
  // reaches the service.
  await page.route('**/geocode/geo?*', (route) => route.fulfill({ json: { infocode: '10000', geocodes: [] } }), {
    times: 1,
  })
  await choose('宁波市')
  await expect(page.getByText('没有找到该地区的位置')).toBeVisible()
  await expect(region).toContainText('杭州市')
  await expect(phone.top.getByRole('button', { name: '距离您' }).first()).toBeVisible()
  await choose('宁波市')
  await expect(region).toHaveText('宁波市')
  await expect(phone.top.getByText('附近没有门店')).toBeVisible()
})

test('who has no phone number is asked to log in, not for the position', async ({ page, phone }) => {
  // Changes nothing but `phone` in the real reply.
  const withoutPhone = async (route: Route) => {
    const { data, ...reply } = await (await route.fetch()).json()
    await route.fulfill({ json: { ...reply, data: { ...data, phone: '' } } })
  }
  // Needs the session from `signIn`, whose stored `userState` it parses and rewrites.
  await phone.forgetUser()
  await page.route('**/user/getCurrentUser', withoutPhone)
  const asked: string[] = []
  // Listens before the navigation, so that requests of the first load count too.
  page.on('request', (request) => asked.push(request.url()))
  await page.goto('/pages-mine/shop/index')
  await phone.top.getByRole('button', { name: '去登录' }).click()
  await expect(page).toHaveURL(/Login/)
  expect(asked.filter((url) => /shop\/nearby|geocode/.test(url))).toEqual([])
})

test('a map can be left in the middle of a zoom', async ({ page, phone }) => {
  const errors: Error[] = []
  page.on('pageerror', (error) => errors.push(error))
  await phone.open('/pages-common/choose-map/index')
  await phone.top.locator('.leaflet-map-pane').hover({ force: true, position: { x: 195, y: 200 } })
  await page.mouse.wheel(0, -300)
  // Leaflet sets this class while a zoom is animated, so the click on `返回` falls into the
  // animation.
  await page.waitForFunction(() => document.querySelector('.leaflet-zoom-anim'))
  await phone.top.getByRole('button', { name: '返回' }).first().click()
  await expect(page.locator('.leaflet-map-pane')).toHaveCount(0)
  // Longer than a zoom takes.
  await page.waitForTimeout(300)
  expect(errors).toEqual([])
})
