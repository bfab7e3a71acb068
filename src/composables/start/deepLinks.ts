import { apiMaQrCodeContent } from '@/api/message'
import { currentPage, openPath } from '@/core/navigation'
import { decodeSafely } from '@/core/query'
import { dataOf } from '@/core/reply'
import { routeByPath } from '@/core/routes'
import { clearLaunchArguments, launchArguments } from '@/platform/runtime'

/** Browsers pass an address's scheme on in lower case. */
const SCHEME = 'tesserainterior://'

/** Opens the page that a link to the app names; the launch arguments serve when no text is given. */
export async function handleDeepLink(text?: string) {
  const link = text ?? launchArguments()
  // Followed once, however often the workbench is opened afterwards.
  if (text === undefined) clearLaunchArguments()
  if (!link.includes(SCHEME)) return
  const target = link.split('://')[1]
  // A link that is encoded as a whole names no page until it is decoded.
  if (target) await openPath(routeByPath(target) ? target : decodeSafely(target))
}

/** The phone asks for a page by its path. */
export async function handleNewPathEvent({ path }: { path?: string }) {
  if (path && currentPage()?.path !== path) await openPath(path)
}

/** The page parameters behind the scene of a mini-program code; empty when they can't be had. */
export async function decodeShareScene(scene: string): Promise<unknown> {
  if (!scene) return {}
  const original = (await dataOf(apiMaQrCodeContent({ scene })))?.originalScene
  if (!original) return {}
  try {
    return JSON.parse(original)
  } catch {
    return original
  }
}
