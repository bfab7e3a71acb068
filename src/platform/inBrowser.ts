/*
 * Stands in for the phone plugin with what web pages can do: permission answers, downloads and
 * reading a QR code from a photo. Android permission names are translated to the browser's own or
 * looked up in a fixed list, and both album and downloads go through one download helper.
 */
import { openLocalFile } from './files'
import { askForFiles } from './fileInput'
import type { PermissionState as Answer, PhonePlugin } from './plugin'
import { unsupported } from './shell'

/** How the browser calls what Android guards; it lets pages dial, take pictures and save files without asking. */
const GUARDED: Record<string, string> = {
  ACCESS_FINE_LOCATION: 'geolocation',
  ACCESS_COARSE_LOCATION: 'geolocation',
  RECORD_AUDIO: 'microphone',
}
const FREE = ['CAMERA', 'READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE', 'CALL_PHONE']
/**
 * Turns the three states of the Permissions API into the words the plugin uses.
 */
const ANSWERS = { granted: 'authorized', denied: 'denied', prompt: 'not determined' } as const

async function stateOf(name: string): Promise<Answer> {
  const { state } = await navigator.permissions.query({ name: name as PermissionName })
  return ANSWERS[state]
}

/**
 * Saves through a temporary link whose file name comes from the part of the path behind the "#".
 * The link gets an object URL of its own, so releasing the path afterwards does not break the
 * download.
 */
async function download({ path }: { path: string }) {
  const file = await openLocalFile(path)
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = file.name
  link.click()
  // The browser may still be reading after the click, so the URL is kept for a minute.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}

interface BarcodeReader {
  detect(picture: ImageBitmap): Promise<{ rawValue: string }[]>
}
type BarcodeReaderClass = new (options: { formats: string[] }) => BarcodeReader

/** What a browser can do of the shell's part; all else is refused as not supported. */
export const inBrowser: Partial<PhonePlugin> = {
  async closeSplash() {},

  async hasPermission({ name }) {
    // "android.permission.CAMERA" becomes "CAMERA", which is in FREE and therefore granted.
    const plainName = name.slice(name.lastIndexOf('.') + 1)
    const guarded = GUARDED[plainName]
    // A permission the user has not been asked for yet counts as not granted, and so does a name
    // in neither list.
    const granted = guarded ? (await stateOf(guarded)) === 'authorized' : FREE.includes(plainName)
    return { granted }
  },

  async permissionStates() {
    // The names must stay in the order of the variables on the left. If one query rejects, the
    // whole answer does.
    const [location, microphone, notification] = await Promise.all(
      ['geolocation', 'microphone', 'notifications'].map(stateOf),
    )
    return {
      location,
      microphone,
      notification,
      camera: 'authorized',
      album: 'authorized',
      locationEnabled: 'geolocation' in navigator,
    }
  },

  saveToAlbum: download,
  saveToDownloads: download,

  async scanQrCode() {
    const { BarcodeDetector } = window as unknown as { BarcodeDetector?: BarcodeReaderClass }
    // Checked before the camera opens, so nobody takes a photo that cannot be read.
    if (!BarcodeDetector) throw unsupported('scanCode')
    const [photo] = await askForFiles('scanCode', { accept: 'image/*', fromCamera: true })
    const codes = await new BarcodeDetector({ formats: ['qr_code'] }).detect(await createImageBitmap(photo!))
    // A photo without a readable code gives an empty text, not an error.
    return { text: codes[0]?.rawValue ?? '' }
  },

  async wechatLoginCode() {
    throw unsupported('login')
  },
}
