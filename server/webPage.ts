import { readdirSync, readFileSync } from 'node:fs'
import type { Hono } from 'hono'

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
