import { apiAuthSwitchTenant } from '@/api/access'
import { apiVarnelOrgCheckTenantVarnelOrgRelation } from '@/api/session'
import { showAlert, showToast, withOverlay, wordsOf } from '@/core/feedback'
import { replaceAll } from '@/core/navigation'
import { networkType } from '@/platform/network'
import { useUserStore } from '@/stores/userState'

type Work = () => Promise<{ status: boolean }>

/** Holds the user until the server has answered: only then is it known in which company it works. */
async function untilAnswered<T>(ask: () => Promise<T>): Promise<T> {
  try {
    return await ask()
  } catch {
    await new Promise<void>((again) => showAlert('网络异常，请检查网络后重试', again, '重试'))
    return untilAnswered(ask)
  }
}

/**
 * Moves the session to another company. Whether that company may be entered shows only once the server works in it;
 * when it may not, the server is taken back at once, so that it always works for the user whom the phone shows.
 */
export function useTenantSwitch(ownId: string) {
  const store = useUserStore()

  const moveTo = (id: string) => untilAnswered(() => apiAuthSwitchTenant({ id }))

  /** Does the work with the server in that company, where it stays only if the work succeeds. */
  async function inTenant(id: string, work: Work) {
    store.isMoving = true
    const hasMoved = (await moveTo(id)).status
    const reply = hasMoved
      ? await work().catch((failure) => {
          showToast(wordsOf(failure, '切换失败，请重试'))
          return { status: false }
        })
      : { status: false }
    if (reply.status) return reply
    if (!hasMoved || (await moveTo(ownId)).status) store.isMoving = false
    else if (store.isLogined) await store.logout()
    return reply
  }

  /** The phone follows the server. */
  async function enter() {
    const { Authorization } = store
    const user = Authorization && (await withOverlay(() => untilAnswered(() => store.SET_AUTH_DATA(Authorization))))
    if (user) await replaceAll('workbench')
    else if (store.isLogined) await store.logout()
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
    if (isBound) await enter()
    return isBound
  }

  return { switchTenant, inTenant, enter }
}
