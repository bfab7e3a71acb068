import { readdirSync, readFileSync } from 'node:fs'
import type { Hono } from 'hono'
import { html } from 'hono/html'

const TYPES: Record<string, string> = { html: 'text/html', css: 'text/css', js: 'text/javascript' }

/** Hands out the files of a small web page that stands for somebody else's; any other path is the page itself. */
export function serveWebPage(app: Hono, folder: URL) {
  app.get('/*', ({ req, body, notFound }) => {
    const name = req.path.split('/').pop()!
    const file = name.includes('.') ? name : 'index.html'
    if (!readdirSync(folder).includes(file)) return notFound()
    const type = TYPES[file.split('.').pop()!]
    return body(readFileSync(new URL(file, folder), 'utf8'), 200, { 'Content-Type': `${type};charset=UTF-8` })
  })
}

/** Answers a page that shows one thing in its middle. */
export async function answerPage(title: string, content: ReturnType<typeof html>, status = 200) {
  const page = await html`<!doctype html>
    <html lang="zh-CN">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, initial-scale=1" />
      <title>${title}</title>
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
        p {
          margin: 0 24px;
          line-height: 1.7;
          overflow-wrap: anywhere;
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
  return new Response(String(page), { status, headers: { 'Content-Type': 'text/html;charset=UTF-8' } })
}
