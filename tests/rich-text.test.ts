/*
 * Serves a page of the app a piece of HTML that mixes scripts, event handlers, forms and covering
 * styles with harmless markup, and compares what gets rendered with what may be left. The inputs
 * in PIECES are joined into one answer to the versions/info request, so their remainders, joined
 * in the same order, must equal the rendered HTML. The clicks that follow show that no script ran
 * and that the page was not left, until an ordinary link in an image map leads on to the h5 page.
 */
import { expect, MANAGER, test } from './phone.ts'

/**
 * A script that gets to run leaves this property on window, where the test looks for it at the
 * end. The iframe's piece puts "parent." before it, so that it would reach the app's window from
 * inside the frame.
 */
const ATTACK = `window.isBroken = true`

/** HTML from outside, and what may be left of it. */
const PIECES: [html: string, left: string][] = [
  [`<script>${ATTACK}</script>`, ''],
  [`<style>* { display: none }</style>`, ''],
  [`<iframe srcdoc="<script>parent.${ATTACK}</script>"></iframe>`, ''],
  [`<form action="https://evil.example"><input name="password"><button>登录</button></form>`, '登录'],
  [`<img src="/missing.png" onerror="${ATTACK}" alt="图">`, '<img src="/missing.png" alt="图">'],
  [`<svg onload="${ATTACK}"></svg>`, ''],
  [`<p onclick="${ATTACK}" class="van-toast" id="app">文字</p>`, '<p>文字</p>'],
  [`<a href="javascript:${ATTACK}">甲</a>`, '<a>甲</a>'],
  [`<a href=" java&#10;script:${ATTACK}">乙</a>`, '<a>乙</a>'],
  [
    '<p style="position: fixed; inset: 0; z-index: 999; transform: scale(9); color: red">盖住</p>',
    '<p style="color: red;">盖住</p>',
  ],
  ...[
    '<h3 style="text-align: center; font-size: 18px;">标题</h3>',
    '<ul><li><strong>一</strong></li></ul><table><tbody><tr><td width="50">二</td></tr></tbody></table>',
    '<a href="https://www.example.com/page">链接</a>',
    '<a href="#rooms">目录</a>',
    '<video src="/missing.mp4" controls=""></video>',
    '<img src="/bucket/VELK/images/homes/home-1.png" alt="户型" usemap="#rooms" width="300" height="200">',
    '<map name="rooms"><area shape="default" href="https://www.example.com/kitchen" alt="厨房"></map>',
  ].map((html): [string, string] => [html, html]),
]

test('HTML from outside shows texts and pictures, and leaves the app alone', async ({ page, phone }) => {
  await page.route('**/versions/info*', (route) =>
    route.fulfill({ json: { status: true, data: { versionDetail: PIECES.map(([html]) => html).join('') } } }),
  )
  await phone.signIn(MANAGER)
  await phone.open('/pages-mine/update-log-detail?id=1')
  const text = phone.top.locator('article > div')
  // innerHTML() reads once and does not retry, so the text has to be there before the comparison.
  await expect(text).toContainText('标题')
  expect(await text.innerHTML()).toBe(PIECES.map(([, left]) => left).join(''))
  // The links 甲 and 乙 have lost their href and 目录 has just a hash, so none of these clicks may run
  // a script or open another page.
  for (const name of ['文字', '甲', '乙', '目录']) await text.getByText(name).click()
  expect(await page.evaluate(() => 'isBroken' in window)).toBe(false)
  await expect(phone.top).toHaveAttribute('data-page', 'update-log-detail')

  // An area of the shape "default" covers the whole picture, so a click on its middle follows the
  // link. The empty answer keeps the test off the network.
  await page.route('https://www.example.com/**', (route) => route.fulfill({ body: '' }))
  await text.getByAltText('户型').click()
  await expect(phone.top).toHaveAttribute('data-page', 'h5')
})
