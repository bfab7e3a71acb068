import { currentPage, navigation } from '@/core/navigation'
import { getStorageJson, setPhoneStorageJson } from '@/core/storage'
import { wait } from '@/core/clock'
import { networkType, onConnected } from '@/platform/network'
import { clearLaunchArguments, onNewPath, restartApp } from '@/platform/runtime'
import { onStoredElsewhere } from '@/platform/storage'
import { useAppStore } from '@/stores/appState'
import { useUserStore } from '@/stores/userState'
import { hasConsent } from './consent'
import { handleDeepLink, handleNewPathEvent } from './deepLinks'
import { logError } from './eventLog'
import { registerPushHandler } from './pushMessages'

const DEEP_LINK_DELAY = 300

/** Browsers crash now and then when a page on its way out is told again to leave. */
let isRestarting = false

/** The tabs of a browser share one session: when another has changed it, this one begins anew. */
function followSession() {
  const store = useUserStore()
  const { session = 0, Authorization = null } = getStorageJson<Partial<typeof store.$state>>(store.$id) ?? store
  const isOurs = session === store.session && Authorization === store.Authorization
  if (!isOurs && !isRestarting) {
    isRestarting = true
    void restartApp()
  }
  return isOurs
}

export function onLaunch() {
  setPhoneStorageJson('APP_START_TIME', Date.now())
  const user = useUserStore()
  // The app was closed in the middle of a change of company: whose session it is now has to be learnt anew.
  if (user.isMoving) user.beginSession(user.Authorization)
  useAppStore().setDecorDictMap(null)
  onNewPath(handleNewPathEvent)
  onStoredElsewhere(user.$id, followSession)
  onConnected(() => user.endLeftSessions())
  // Phones load the app anew at the page where it was left: notifications must work there too.
  if (hasConsent()) registerPushHandler()
}

/** Each time the app comes to the foreground, and at its start. */
export async function onForeground() {
  if (!followSession()) return
  if (navigation.stack.some((page) => page.route.tab !== undefined)) {
    void wait(DEEP_LINK_DELAY).then(() => handleDeepLink())
  }
  const network = await networkType().catch(() => 'none')
  const store = useUserStore()
  if (network === 'none') return
  void store.endLeftSessions()
  // Whose rights they would be is being decided.
  if (store.isMoving) return
  if (store.isLogined) void store.getPermissionButton()
  if (store.userInfo) void store.userPushBind()
}

export const onBackground = clearLaunchArguments

/** Reports what went wrong anywhere in the app. */
export function reportError(error: unknown) {
  if (import.meta.env.DEV) console.error(error)
  const { message, name, stack } = error instanceof Error ? error : { message: String(error) }
  const information = { data: String(error), message, name, stack, page: currentPage()?.address }
  void logError('App:error__tessera-interior-frontend', information)
}
