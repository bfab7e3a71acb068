import { readdirSync, readFileSync, writeFileSync } from 'node:fs'
import type { ComponentResolver } from 'unplugin-vue-components'

const ROOT = 'src/components'

const pascal = (name: string) => name.replace(/(?:^|-)(\w)/g, (_, letter: string) => letter.toUpperCase())

/** Opened by the record pages, never by a tag: two may share a name. */
const PANELS = 'panels/'

/** Every component is a folder with an index file, at any depth; its tag is the folder's own name. */
function findKit() {
  const kit = new Map<string, string>()
  const files = readdirSync(ROOT, { recursive: true, encoding: 'utf8' }).map((path) => path.replaceAll('\\', '/'))
  for (const path of files.filter((path) => path.endsWith('/index.vue') && !path.startsWith(PANELS)).sort()) {
    const file = `${ROOT}/${path}`
    const name = pascal(path.split('/').at(-2)!)
    if (kit.has(name)) throw new Error(`Two components are called ${name}: ${kit.get(name)} and ${file}`)
    kit.set(name, file)
  }
  return kit
}

let known = new Map<string, string>()

export const kitResolver: ComponentResolver = (name) => {
  if (!known.has(name)) known = findKit()
  const file = known.get(name)
  return file && { from: `/${file}` }
}

/** Declares the kit's tags for the type checker. */
export function declareKit(target = 'src/components.d.ts') {
  const lines = [...findKit()].map(
    ([name, file]) => `    ${name}: typeof import('./${file.slice('src/'.length)}')['default']`,
  )
  const text = `// Written by build/components.ts whenever the app is built or served.
import 'vant'

declare module 'vue' {
  export interface GlobalComponents {
${lines.sort().join('\n')}
  }
}
`
  let old = ''
  try {
    old = readFileSync(target, 'utf8')
  } catch {
    // first run
  }
  if (old !== text) writeFileSync(target, text)
}
