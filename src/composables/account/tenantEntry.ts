import { apiVarnelOrgCheckTenantVarnelOrgRelation } from '@/api/session'
import { replaceAll } from '@/core/navigation'
import { onceASession } from '@/core/session'
import { useUserStore } from '@/stores/userState'

/** The token of a log-in whose company has still to be bound. */
const offered = onceASession(() => ({ token: '' }))

/** For whom a company is bound: the user who is signed in, or who could be if it were. */
export const tokenForBinding = () => offered().token || (useUserStore().Authorization ?? '')

/** Takes over the session and starts at the workbench, with nothing to go back to. */
export async function openSession(token: string) {
  const store = useUserStore()
  try {
    await store.SET_AUTH_DATA(token)
    if (!store.userInfo) throw new Error('用户信息加载失败，请重试')
  } catch (error) {
    // No half-open session: the log-in page stays and the user tries again.
    store.leaveSession()
    store.setLoginPage(true)
    throw error
  }
  await replaceAll('workbench')
}

/** Enters the company of a new token. False when the company is not bound to a mall: it stays shut then. */
export async function enterTenant(token: string) {
  offered().token = token
  const { status: isBound } = await apiVarnelOrgCheckTenantVarnelOrgRelation(token)
  if (isBound) await openSession(token)
  return isBound
}
