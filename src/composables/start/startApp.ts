import { currentPage, navigation } from '@/core/navigation'
import { setStorageJson } from '@/core/storage'
import { wait } from '@/core/clock'
import { networkType } from '@/platform/network'
import { clearLaunchArguments, onNewPath } from '@/platform/runtime'
import { useAppStore } from '@/stores/appState'
import { useUserStore } from '@/stores/userState'
import { handleDeepLink, handleNewPathEvent } from './deepLinks'
import { logError } from './eventLog'

const DEEP_LINK_DELAY = 300

export function onLaunch() {
  setStorageJson('APP_START_TIME', Date.now())
  useAppStore().setDecorDictMap(null)
  onNewPath(handleNewPathEvent)
}

/** Each time the app comes to the foreground, and at its start. */
export async function onForeground() {
  if (navigation.stack.some((page) => page.route.tab !== undefined)) {
    void wait(DEEP_LINK_DELAY).then(() => handleDeepLink())
  }
  const network = await networkType().catch(() => 'none')
  const store = useUserStore()
  if (network === 'none') return
  if (store.isLogined) void store.getPermissionButton()
  if (store.userInfo) void store.userPushBind()
}

export const onBackground = clearLaunchArguments

/** Reports what went wrong anywhere in the app. */
export function reportError(error: unknown) {
  if (import.meta.env.DEV) console.error(error)
  const { message, name, stack } = error instanceof Error ? error : { message: String(error) }
  const information = { data: String(error), message, name, stack, page: currentPage()?.path }
  void logError('App:error__tessera-interior-frontend', information)
}
