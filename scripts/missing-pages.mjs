import { existsSync, readFileSync } from 'node:fs'

/** Lists the routes whose page is not built yet; they show a notice in its place. */
const rows = readFileSync('src/core/routes.ts', 'utf8').matchAll(
  /^ {2}'?([\w-]+)'?: \{ path: '([^']+)', title: '([^']*)'/gm,
)
const routes = [...rows].map(([, name, path, title]) => ({ name, path, title }))
const missing = routes.filter(({ path }) => !existsSync(`src/${path}.vue`))

for (const { name, path, title } of missing) console.log(`${name.padEnd(44)} ${path}  ${title}`)
console.log(`${missing.length} of ${routes.length} pages are not built yet`)
