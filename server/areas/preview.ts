import { Hono } from 'hono'
import { html } from 'hono/html'

const VIEWS: [extensions: RegExp, view: (address: string) => ReturnType<typeof html>][] = [
  [/\.(png|jpe?g|gif|webp|svg|bmp)$/i, (address) => html`<img src="${address}" alt="" />`],
  [/\.(mp4|mov|webm)$/i, (address) => html`<video src="${address}" controls playsinline></video>`],
  [/\.(pdf|txt)$/i, (address) => html`<iframe src="${address}" title="文件预览"></iframe>`],
]

const page = (content: unknown) =>
  html`<!doctype html>
    <html lang="zh-CN">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, initial-scale=1" />
      <title>文件预览</title>
      <style>
        body {
          margin: 0;
          min-height: 100vh;
          display: grid;
          place-content: center;
          justify-items: center;
          gap: 16px;
          background: #f1f3f5;
          color: #666;
          font: 15px sans-serif;
        }
        img,
        video {
          max-width: 100vw;
        }
        iframe {
          width: 100vw;
          height: 100vh;
          border: 0;
          background: #fff;
        }
        a {
          padding: 12px 32px;
          border-radius: 8px;
          background: #11c787;
          color: #fff;
          text-decoration: none;
        }
      </style>
      <body>
        ${content}
      </body>
    </html>`

const decode = (text = '') => {
  try {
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
    const own = address?.host === new URL(context.req.url).host && address.pathname.startsWith('/bucket/')
    if (!address || !own) return context.html(page(html`<p>无法预览该地址</p>`), 403)
    const view = VIEWS.find(([extensions]) => extensions.test(address.pathname))?.[1]
    const offer = html`<p>该文件暂不支持在线预览</p>
      <a href="${address.href}" download>下载文件</a>`
    return context.html(page(view?.(address.href) ?? offer))
  })
  return preview
}
