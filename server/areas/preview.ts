/*
 * Turns a base64 address from the query into a page that shows the file. decode yields a URL or
 * null, the handler compares it with the request's own host and the /bucket/ path, and VIEWS picks
 * the element by the file's extension.
 */
import { Hono } from 'hono'
import { html } from 'hono/html'
import { answerPage } from '../webPage.ts'

const VIEWS: [extensions: RegExp, view: (address: string) => ReturnType<typeof html>][] = [
  [/\.(png|jpe?g|gif|webp|svg|bmp)$/i, (address) => html`<img src="${address}" alt="" />`],
  [/\.(mp4|mov|webm)$/i, (address) => html`<video src="${address}" controls playsinline></video>`],
  [/\.(pdf|txt)$/i, (address) => html`<iframe src="${address}" title="文件预览"></iframe>`],
]

const TITLE = '文件预览'

const decode = (text = '') => {
  try {
    // Text that does not decode to an absolute URL makes the constructor throw, which ends as null
    // and then as the 403 page.
    return new URL(Buffer.from(text, 'base64').toString())
  } catch {
    return null
  }
}

/** Shows a document of the service's own storage; no other address is opened. */
export function createPreview() {
  const preview = new Hono()
  preview.get('/onlinePreview', (context) => {
    const address = decode(context.req.query('url'))
    // host includes the port, so the same machine under another port does not match.
    const own = address?.host === new URL(context.req.url).host && address.pathname.startsWith('/bucket/')
    if (!address || !own) return answerPage(TITLE, html`<p>无法预览该地址</p>`, 403)
    // Tested on the path name, so a query after the extension does not hide it.
    const view = VIEWS.find(([extensions]) => extensions.test(address.pathname))?.[1]
    const offer = html`<p>该文件暂不支持在线预览</p>
      <a href="${address.href}" download>下载文件</a>`
    return answerPage(TITLE, view?.(address.href) ?? offer)
  })
  return preview
}
