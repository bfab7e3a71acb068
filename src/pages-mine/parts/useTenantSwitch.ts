import { apiAuthSwitchTenant } from '@/api/access'
import { apiVarnelOrgCheckTenantVarnelOrgRelation } from '@/api/session'
import { showAlert, showToast, withOverlay, wordsOf } from '@/core/feedback'
import { replaceAll } from '@/core/navigation'
import { networkType } from '@/platform/network'
import { useUserStore } from '@/stores/userState'

type Work = () => Promise<{ status: boolean }>

/**
 * Moves the session to another company. Whether that company may be entered shows only once the server works in it;
 * when it may not, the server is taken back at once, so that it always works for the user whom the phone shows.
 */
export function useTenantSwitch(ownId: string) {
  const store = useUserStore()
  const { Authorization } = store

  /** The user may be signed out while something is on its way, and the next one be here already. */
  const isOurs = () => !!Authorization && store.Authorization === Authorization

  /** Holds the user until the server has answered: only then is it known in which company it works. */
  async function untilAnswered<T>(ask: (token: string) => Promise<T>) {
    while (isOurs()) {
      try {
        return await ask(Authorization!)
      } catch {
        if (isOurs()) await new Promise<void>((again) => showAlert('网络异常，请检查网络后重试', again, '重试'))
      }
    }
  }

  const moveTo = async (id: string) => !!(await untilAnswered(() => apiAuthSwitchTenant({ id })))?.status

  /** The phone follows the server. */
  async function enter() {
    const user = await withOverlay(() => untilAnswered(store.SET_AUTH_DATA))
    if (user) await replaceAll('workbench')
    else if (isOurs()) await store.logout()
  }

  /** Does the work with the server in that company, and enters it only if the work succeeds. */
  async function inTenant(id: string, work: Work) {
    store.isMoving = true
    const hasMoved = await moveTo(id)
    const reply = hasMoved
      ? await work().catch((failure) => {
          if (isOurs()) showToast(wordsOf(failure, '切换失败，请重试'))
          return { status: false }
        })
      : { status: false }
    // Nobody else can be left to do it: the page that has asked may be gone.
    if (reply.status) void enter()
    else if (!hasMoved || (await moveTo(ownId))) store.isMoving = false
    else if (isOurs()) await store.logout()
    return reply
  }

  /** False when the company must be bound to a mall before it can be entered. */
  async function switchTenant(id: string) {
    if ((await networkType()) === 'none') return showToast('请检查网络配置')
    let isBound: boolean | undefined
    async function checkRelation() {
      const reply = await apiVarnelOrgCheckTenantVarnelOrgRelation(store.Authorization ?? '')
      isBound = reply.status
      return reply
    }
    await withOverlay(() => inTenant(id, checkRelation))
    return isBound
  }

  return { switchTenant, inTenant }
}
