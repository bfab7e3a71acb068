import { apiVarnelOrgCheckTenantVarnelOrgRelation } from '@/api/session'
import { replaceAll } from '@/core/navigation'
import { setStorageJson } from '@/core/storage'
import { useUserStore } from '@/stores/userState'

/** Takes over the session and starts at the workbench, with nothing to go back to. */
export async function openSession(token: string) {
  const store = useUserStore()
  try {
    await store.SET_AUTH_DATA(token)
    if (!store.userInfo) throw new Error('用户信息加载失败，请重试')
  } catch (error) {
    // No half-open session: the log-in page stays and the user tries again.
    store.clearTokens()
    store.setLoginPage(true)
    throw error
  }
  await replaceAll('workbench')
}

/** Enters the company of a new token. False when the company is not bound to a mall: it stays shut then. */
export async function enterTenant(token: string) {
  // The binding dialog works with this token while there is no session yet.
  setStorageJson('Authorization', token)
  const { status: isBound } = await apiVarnelOrgCheckTenantVarnelOrgRelation(token)
  if (isBound) await openSession(token)
  return isBound
}
