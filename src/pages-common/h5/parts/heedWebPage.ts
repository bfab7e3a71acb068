/*
 * Carries out what a web page asks of the app. heedWebPage checks the sender, takes one message
 * and passes its data to the handler for its type; an unknown type does nothing.
 */
import { reportProblem, type CameraScreenshot } from '@/composables/site/foundProblem'
import { showNotice, showToast } from '@/core/feedback'
import { isOwnPage, isWebAddress } from '@/core/hosts'
import { downloadToAlbum } from '@/core/media'
import { openOutside } from '@/platform/browser'
import { writeClipboard } from '@/platform/clipboard'
import { isUnsupported } from '@/platform/shell'

interface MessageData extends CameraScreenshot {
  url?: string
}

interface Message {
  type?: string
  data?: MessageData
}

const copyLink = (url: string) =>
  writeClipboard(url).then(
    () => showNotice('直播链接复制成功，可到浏览器粘贴打开观看'),
    () => showToast('复制失败'),
  )

async function openLink({ url = '' }: MessageData) {
  if (!isWebAddress(url)) return
  // Where the shell can't open a browser, the link is copied instead; any other failure only shows
  // a toast.
  await openOutside(url).catch((error: Error) => (isUnsupported(error) ? copyLink(url) : showToast('打开浏览器失败')))
}

const savePicture = ({ url = '' }: MessageData) => isWebAddress(url) && downloadToAlbum(url)

/**
 * Unlike a plain object, a Map has no inherited entries that a type such as "toString" could hit.
 */
const HANDLERS = new Map<string, (data: MessageData) => unknown>([
  ['screenShotCallback', reportProblem],
  ['copy', openLink],
  ['openURL', openLink],
  ['downloadImg', savePicture],
])

/** Does what one of the system's own pages asks of the app: of each delivery the first message counts. */
export function heedWebPage(delivery: unknown, sender: string) {
  if (!isOwnPage(sender)) return
  // A lone message and an array are treated alike; an empty array gives undefined, which the
  // optional chaining below absorbs.
  const [message] = [delivery].flat() as [Message | null]
  HANDLERS.get(message?.type ?? '')?.(message?.data ?? {})
}
