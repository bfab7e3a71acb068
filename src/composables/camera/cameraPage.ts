import { envConfig } from '@/core/config'
import { useUserStore } from '@/stores/userState'

type Values = Record<string, string | number | boolean | undefined>

/** The page reads its values as they stand: only what would end one is escaped. */
const escape = (text: string) => text.replace(/[%&#+\s]/g, encodeURIComponent)

/** An address of the web page that shows cameras: a camera, then the session's tokens, then what the user may do there. */
export function cameraPageAddress(path: string, camera: Values = {}, rights: Values = {}) {
  const token = useUserStore().Authorization ?? ''
  const query = Object.entries({ ...camera, token, authorization: token, ...rights })
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => `${name}=${escape(String(value))}`)
  return `${envConfig.cameraPageUrl}/#${path}?${query.join('&')}`
}
