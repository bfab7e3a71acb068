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

/** Answers a page that shows one thing, and below it what can be done or is to be said. */
export async function answerPage(title: string, content: ReturnType<typeof html>, status = 200) {
  const page = await html`<!doctype html>
    <html lang="zh-CN">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, initial-scale=1" />
      <title>${title}</title>
      <style>
        body {
          display: flex;
          flex-direction: column;
          align-items: center;
          justify-content: center;
          min-height: 100vh;
          margin: 0;
          background: #f1f3f5;
          color: #666;
          font: 15px sans-serif;
        }
        img,
        video {
          max-width: 100vw;
        }
        iframe {
          flex: 1;
          width: 100vw;
          border: 0;
          background: #fff;
        }
        p,
        a,
        button {
          margin: 12px 24px;
          line-height: 1.7;
          overflow-wrap: anywhere;
        }
        a,
        button {
          padding: 10px 32px;
          border: 0;
          border-radius: 8px;
          background: #077f51;
          color: #fff;
          font: inherit;
          text-decoration: none;
        }
      </style>
      <body>
        ${content}
      </body>
    </html>`
  return new Response(String(page), { status, headers: { 'Content-Type': 'text/html;charset=UTF-8' } })
}
