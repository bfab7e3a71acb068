import { resolve } from 'node:path'
import { normalizePath, type Plugin, type Rolldown } from 'vite'

/*
 * In which pieces the app travels to the phone. Each costs a round trip, and each style sheet that arrives
 * makes the browser look at every element again.
 */

/** Code of so many pages is fetched for all of them together. */
const MANY_PAGES = 6
/** What runs before anybody has logged in. */
const START = ['src/main.ts', 'src/pages-mine/login/Login.vue']
/** Libraries so large that only the pages which use them shall wait for them. */
const LARGE = /\/node_modules\/(echarts|zrender|leaflet)\//

type Modules = Pick<Rolldown.PluginContext, 'getModuleInfo'>

function neededBy(entries: string[], modules: Modules) {
  const found = new Set(entries)
  for (const id of found) for (const needed of modules.getModuleInfo(id)?.importedIds ?? []) found.add(needed)
  return found
}

/** What many pages share comes in one piece; what the log-in page needs of it, in a piece of its own. */
export function sharedChunks() {
  let start: Set<string> | undefined
  const inStart = (id: string, modules: Modules) => {
    start ??= neededBy(
      START.map((path) => normalizePath(resolve(path))),
      modules,
    )
    return start.has(id) ? 'start' : null
  }
  const inKit = (id: string, modules: Modules) =>
    [...neededBy([id], modules)].some((needed) => LARGE.test(needed)) ? null : 'kit'
  return [
    { name: inStart, debugName: 'start', priority: 1 },
    { name: inKit, debugName: 'kit', minShareCount: MANY_PAGES },
  ]
}

const FONT = /data:font\/woff2[^,]*,([\w+/=]+)/g

/** Fonts inside the control kit's styles become files, which a phone loads once it shows a letter of them. */
export function fontsApart(): Plugin {
  return {
    name: 'fonts-apart',
    generateBundle(_, bundle) {
      const styles = Object.values(bundle).filter((file) => file.type === 'asset' && file.fileName.endsWith('.css'))
      for (const sheet of styles as Rolldown.OutputAsset[]) {
        sheet.source = String(sheet.source).replace(FONT, (_, data: string) => {
          const file = this.emitFile({ type: 'asset', name: 'icons.woff2', source: Buffer.from(data, 'base64') })
          return `/${this.getFileName(file)}`
        })
      }
    },
  }
}

/** Files of a release are named after what they hold: a browser that has one never asks for it again. */
export function keptAssets(): Plugin {
  return {
    name: 'kept-assets',
    configurePreviewServer({ middlewares }) {
      middlewares.use('/assets/', (_, response, next) => {
        response.setHeader('Cache-Control', 'public, max-age=31536000, immutable')
        next()
      })
      // Only files that are there: another one has gone with an older release, or will come with the next.
      return () =>
        middlewares.use((_, response, next) => {
          response.removeHeader('Cache-Control')
          next()
        })
    },
  }
}
