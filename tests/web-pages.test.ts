/*
 * Opens addresses in the app's page for web content and checks what they may do there. A foreign
 * page is shown in a frame and must not act before a tap, while an address of the app itself must
 * open as a page without a frame. The foreign site is answered by a route, so no network is needed
 * for it.
 */
import { expect, PROJECT_MANAGER, test } from './phone.ts'

const OTHERS = 'https://shop.example.com'

/** Does all that it can by itself, and leaves one thing to the user. */
const PUSHY_PAGE = `
  <a id="file" href="/file">file</a>
  <a href="/more" target="_blank">more</a>
  <script>
    onload = () => {
      const data = { url: '${OTHERS}/picture.png' }
      for (const type of ['downloadImg', 'openURL', 'copy']) parent.postMessage({ type, data }, '*')
      file.click()
    }
  </script>`

test('a scanned page of others does nothing without a tap, and opens what is tapped', async ({ page, phone }) => {
  // Set on the context rather than the page, so that it also answers the popup opened by the tap.
  await page.context().route(`${OTHERS}/**`, (route) => {
    if (route.request().url().endsWith('/file')) {
      return route.fulfill({ headers: { 'content-disposition': 'attachment; filename=offer.txt' }, body: 'offer' })
    }
    const headers = { 'access-control-allow-origin': '*' }
    return route.fulfill({ headers, contentType: 'text/html', body: PUSHY_PAGE })
  })
  const done: string[] = []
  // Both listeners are in place before the foreign page opens, so a download or popup that it
  // starts by itself would be counted too.
  page.on('download', (download) => done.push(download.suggestedFilename()))
  page.on('popup', (opened) => done.push(opened.url()))

  await phone.signIn(PROJECT_MANAGER)
  await phone.open(`/pages-common/h5/index?url=${encodeURIComponent(OTHERS)}`)
  const shown = page.frameLocator('iframe')
  // The browser may drop a tap on a frame that it has only just drawn.
  await expect(async () => {
    // The wait starts together with the tap, so a popup that opens at once isn't missed.
    await Promise.all([page.waitForEvent('popup', { timeout: 2000 }), shown.getByText('more').tap()])
  }).toPass()
  // One entry, the popup just tapped for; the click that the page's script makes on its file link
  // must have added none.
  expect(done).toHaveLength(1)
})

test('a link to the app itself opens its page, and not the app within the app', async ({ page, phone, baseURL }) => {
  await phone.signIn(PROJECT_MANAGER)
  const link = `${baseURL}/pages-mine/update-log-detail?id=100`
  await phone.open(`/pages-common/h5/index?url=${encodeURIComponent(link)}`)
  await expect(phone.top).toHaveAttribute('data-page', 'update-log-detail')
  // The browser's address is the link itself, no longer that of the page it was passed to.
  await expect(page).toHaveURL(link)
  await expect(page.locator('iframe')).toHaveCount(0)

  await phone.open(`/pages-common/h5/index?url=${encodeURIComponent(`${baseURL}/`)}`)
  await expect(phone.top).toHaveAttribute('data-page', 'workbench')
})
