import { envConfig } from '@/core/config'
import { useUserStore } from '@/stores/userState'

type Values = Record<string, string | number | boolean | undefined>

/** The page reads its values as they stand: only what would end one is escaped. */
const escape = (text: string) => text.replace(/[%&#+\s]/g, encodeURIComponent)

/** An address of the web page that shows cameras: a camera, then the session's token, then what the user may do there. */
function addressOf(path: string, camera: Values, token: string, rights: Values = {}) {
  const query = Object.entries({ ...camera, token, authorization: token, ...rights })
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => `${name}=${escape(String(value))}`)
  return `${envConfig.cameraPageUrl}/#${path}?${query.join('&')}`
}

/** For a page of its own, which fills in the token: the address of that page is for everybody to read. */
export const cameraPageAddress = (camera: Values, rights: Values) => addressOf('/cameraH5/camera', camera, '', rights)

/** For a frame in a page of the app. */
export const cameraFrameAddress = (camera: Values = {}) =>
  addressOf('/cameraH5', camera, useUserStore().Authorization ?? '')
