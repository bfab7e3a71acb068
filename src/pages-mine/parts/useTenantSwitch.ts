import { onUnmounted, ref } from 'vue'
import { apiAuthSwitchTenant } from '@/api/access'
import { apiVarnelOrgCheckTenantVarnelOrgRelation } from '@/api/session'
import { onBackPress, onPageHide, usePage } from '@/composables/usePage'
import { showToast, withOverlay } from '@/core/feedback'
import { back, currentPage, replaceAll } from '@/core/navigation'
import { removeStorage } from '@/core/storage'
import { useUserStore } from '@/stores/userState'

/**
 * Moves the session to another company. The server does so before it is known whether that company may be
 * entered; when it may not, the server is put back before the user can work on.
 */
export function useTenantSwitch(ownId: string) {
  const store = useUserStore()
  const page = usePage()
  const busy = ref(false)
  /** The server works in another company than the one that the phone shows. */
  const isAstray = ref(false)

  async function oneAtATime<T>(work: () => Promise<T>) {
    if (busy.value) return
    busy.value = true
    const result = await withOverlay(work).catch(({ message }: Error) => void showToast(message))
    busy.value = false
    return result
  }

  async function comeBack() {
    if (isAstray.value) isAstray.value = !(await apiAuthSwitchTenant({ id: ownId })).status
    return !isAstray.value
  }

  async function enter() {
    await store.getUserInfo()
    isAstray.value = false
    await replaceAll('workbench')
  }

  /** False when the company must be bound to a mall before it can be entered. */
  async function change(id: string) {
    removeStorage('kova_reminder_shown')
    if (!(await apiAuthSwitchTenant({ id })).status) return
    isAstray.value = true
    const { status: isBound } = await apiVarnelOrgCheckTenantVarnelOrgRelation(store.Authorization ?? '')
    if (isBound) await enter()
    return isBound
  }

  onBackPress(() => {
    if (isAstray.value && !busy.value) void oneAtATime(comeBack).then((isHome) => (isHome ? back() : undefined))
    return isAstray.value || busy.value
  })
  // Another page was opened above, or took the place of all.
  onPageHide(() => currentPage() !== page && void comeBack().catch(() => {}))
  onUnmounted(() => void comeBack().catch(() => {}))

  return {
    isAstray,
    switchTenant: (id: string) => oneAtATime(() => change(id)),
    enter: () => oneAtATime(enter),
    comeBack: () => oneAtATime(comeBack),
  }
}
