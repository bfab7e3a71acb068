/*
 * Opens the broadcast page of a site's camera and goes through its controls: turning, talking,
 * recordings and the time machine. The camera's data come from the manager's session and are
 * passed on in the address. The picture plays in an iframe, whose texts tell when it has connected
 * and when a recording runs.
 */
import { BUSY_SITE, expect, MANAGER, test } from './phone.ts'

test('a camera is turned, talks, and plays what it has recorded', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  // Takes the first camera. A site without one makes the next line throw.
  const [camera] = await (await phone.as(MANAGER)).get(`/device/camera/list?businessId=${BUSY_SITE}`)
  const { id, deviceNo, devicePlatform, projectId, bindTime } = camera
  const query = new URLSearchParams({ id, deviceNo, devicePlatform, projectId, bindTime })
  await phone.open(`/pages-project/project-detail/SiteBroadCast?${query}`)
  // Several iframes may exist, so the visible one is picked at each use.
  const picture = page.frameLocator('iframe >> visible=true')
  await expect(picture.getByText('正在连接摄像头')).toBeHidden()

  // The wait starts before the key is pressed, so a quick answer is not missed.
  const turned = page.waitForResponse('**/cloudDeckControl')
  await page.getByRole('button', { name: '向左' }).press('Enter')
  expect(await (await turned).json()).toMatchObject({ status: true })

  const talk = page.getByRole('button', { name: '按住通话' })
  await talk.hover()
  // The button has to be held: speech runs from here until the mouse is released.
  await page.mouse.down()
  await expect(page.getByText('正在讲话...')).toBeVisible()
  await page.mouse.up()
  await expect(talk).toBeVisible()

  await page.getByRole('tab', { name: '回放' }).click()
  const calendar = page.locator('.van-calendar')
  await calendar.locator('.van-calendar__header-action').nth(1).click()
  await calendar.getByText('15', { exact: true }).click()
  await calendar.getByRole('button', { name: '确认' }).click()
  const spans = phone.top.getByRole('button', { name: ' ~ ' })
  // The recordings arrive in portions. The first shows 64, and scrolling to the last one loads
  // more.
  await expect(spans).toHaveCount(64)
  await spans.nth(1).click()
  // Matches the first ten seconds, 00:00 to 00:09, so the recording plays from its beginning.
  await expect(picture.getByText(/^00:0\d \/ /)).toBeVisible()
  await spans.last().scrollIntoViewIfNeeded()
  await expect.poll(() => spans.count()).toBeGreaterThan(64)

  await page.getByRole('tab', { name: '时光机' }).click()
  await page.getByRole('button', { name: '上一条' }).click()
  // Matches a position within a total, such as 3/12.
  await expect(phone.top.getByText(/^\d+\/\d+$/)).toBeVisible()
})
