import { routes } from '../src/core/routes.ts'
import { expect, GUIDE, MANAGER, PROJECT_MANAGER, SITE, test } from './phone.ts'

/** How many pages lie above each other at most. */
const PILE = 12
/**
 * One hands over to another app, and the window with it; one closes itself, as there is no release to install, and one
 * goes back to its document, as nobody has read that.
 */
const GONE_AT_ONCE = ['mp', 'upgrade', 'flow-check']
const inside = routes.filter(({ name }) => !GONE_AT_ONCE.includes(name))

for (const account of [PROJECT_MANAGER, MANAGER, GUIDE]) {
  test(`every page shows something to ${account}, and none breaks`, async ({ page, phone }) => {
    test.setTimeout(300_000)
    const problems: string[] = []
    let opened = ''
    // What the server refuses has been told to the user; the promise that nobody waits for says "Object".
    page.on('pageerror', ({ message }) => message !== 'Object' && problems.push(`${opened}: ${message}`))
    await phone.signIn(account)
    const { customerId } = await (await phone.as(MANAGER)).get(`/projectInfo/info?id=${SITE}&platformType=APP`)
    const query = new URLSearchParams({
      id: SITE,
      projectId: SITE,
      customerId,
      tableType: 'myManage',
      url: '/bucket/VELK/files/sample.txt',
    })

    await phone.open('/pages/mine/B')
    for (const [index, { name, path }] of inside.entries()) {
      const open = (address: string) => page.evaluate((path) => window.phone.emit('newPath', { path }), address)
      if (index % PILE === 0) await open('/pages/mine/B')
      const before = await phone.top.getAttribute('data-page')
      opened = name
      await open(`/${path}?${query}`)
      if (name !== before) await expect(phone.top, `${name} opens`).not.toHaveAttribute('data-page', before!)
      const content = phone.top.locator(
        '.scroller > :visible:not(.tz-navbar), .scroller :is(img, iframe, canvas):visible',
      )
      await expect.soft(content.first(), `${name} shows something`).toBeVisible()
    }
    expect(problems).toEqual([])
  })
}
