import { deepClone } from '@/core/clone'
import { envConfig } from '@/core/config'
import { useUserStore } from '@/stores/userState'

/** Behind shared records that have no picture of their own. */
export const defaultThemeImage = `${envConfig.ossUrl}/VELK/images/share/broadcastDefaultBg.png`

/** The query of a page that is shared into the mini program; the caller's fields win. */
export function buildShareParams(fields: Record<string, unknown> = {}) {
  const shared = deepClone(fields)
  delete shared.image
  delete shared.title
  const { userInfo } = useUserStore()
  return {
    sharer: userInfo?.nickName,
    shareUserId: userInfo?.id,
    fromApplication: 'lodestar-app',
    toApplication: 'lodestar-private-mp',
    sharerType: 'B',
    ...shared,
  }
}
