/*
 * Checks the marks of favourites from three sides: the star in the search, the paging of the list,
 * and the return to the list after a mark was taken away. The first and last test work on the
 * server's data, while the second answers the list itself to control its length.
 */
import { expect, MANAGER, test } from './phone.ts'

test('the search knows what is already marked, and takes the mark away there', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  const manager = await phone.as(MANAGER)
  const count = async () => (await manager.post('/userFavorites/page', { pageNo: 1, pageSize: 99 })).total as number
  const before = await count()
  const search = () => page.goto('/pages-common/global-search/index?searchKeyWord=金色海岸')
  await search()
  const star = phone.top.getByRole('article').getByRole('button', { name: '收藏' })
  await expect(star).toHaveAttribute('aria-pressed', 'true')
  await star.click()
  // The click doesn't wait for the server, so the count is polled until it has dropped by one.
  await expect.poll(count).toBe(before - 1)
  await search()
  await expect(star).toHaveAttribute('aria-pressed', 'false')
})

test('a long list of favourites is asked for as far as it is read', async ({ page, phone }) => {
  const asked: number[] = []
  await page.route('**/userFavorites/page', (route) => {
    const { pageNo } = route.request().postDataJSON() as { pageNo: number }
    asked.push(pageNo)
    // Ten records a page out of 200, named by page and index: 案例 2-9 is the last of page 2, the
    // twentieth in all.
    const records = Array.from({ length: 10 }, (_, index) => ({
      businessId: `${pageNo}${index}`,
      displayName: `案例 ${pageNo}-${index}`,
    }))
    return route.fulfill({ json: { status: true, data: { records, total: 200 } } })
  })
  await phone.signIn(MANAGER)
  await page.goto('/pages-mine/collect/index')
  await expect(phone.top.getByText('案例 2-9')).toBeAttached()
  // Two pages come without scrolling. A third request at this point would mean that the list reads
  // ahead too far.
  expect(asked).toEqual([1, 2])
  await phone.top.getByText('案例 2-9').scrollIntoViewIfNeeded()
  await expect(phone.top.getByText('案例 3-9')).toBeAttached()
})

test('who gives up a favourite goes on where they were', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await page.goto('/pages-mine/collect/index')
  const given = phone.top.getByRole('button', { name: '金色海岸98㎡现代简约' })
  await given.click()
  await phone.top.getByRole('button', { name: '收藏' }).click()
  // The wait starts before going back, since the answer could otherwise arrive unnoticed.
  const renewed = page.waitForResponse('**/userFavorites/page')
  await page.goBack()
  await renewed
  await expect(given).toHaveCount(0)
  expect(await phone.top.locator('.tz-scroll-list').evaluate((list) => list.scrollTop)).toBeGreaterThan(0)
})
