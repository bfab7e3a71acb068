import { apiVarnelOrgCheckTenantVarnelOrgRelation } from '@/api/session'
import { replaceAll } from '@/core/navigation'
import { useUserStore } from '@/stores/userState'

/** Loads the user of the stored session, if there is one, and opens the first working page. */
export async function enterApp(onReady = () => {}) {
  const store = useUserStore()
  const { Authorization, userInfo } = store
  // A change of company was cut off before it was known whether that company may be entered.
  if (Authorization && !userInfo && !(await apiVarnelOrgCheckTenantVarnelOrgRelation(Authorization)).status)
    return store.logout()
  const user = await store.getUserInfo()
  void store.userPushBind()
  onReady()
  if (user) await replaceAll('workbench')
  // A session that the server refused has led there already.
  else if (!store.isLoginPage) await replaceAll('login')
}
