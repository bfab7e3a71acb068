import { nextTick, shallowRef, watch, type Component } from 'vue'
import { apiUserInfo } from '@/api/account'
import { apiVersionsSelectCurrentUserNewPopupVersion } from '@/api/release'
import { onPageShow, usePage } from '@/composables/page/usePage'
import { wait } from '@/core/clock'
import { dataOf } from '@/core/reply'
import { useUserStore } from '@/stores/userState'
import { nextPopup } from './popup/nextPopup'

interface Greeting {
  dialog: Component
  props: object
  close: () => void
}

/** An answer that takes longer lets the dialogs after it go first. */
const PATIENCE_MS = 3000

/** What the app has to tell the user on the workbench: one dialog after the other, and none over another page. */
export function useGreetings() {
  const user = useUserStore()
  const page = usePage()
  const greeting = shallowRef<Greeting>()
  let last: Promise<unknown> = Promise.resolve()
  let isGreeted = false

  async function open(load: () => Promise<{ default: Component }>, props: object) {
    const file = await load()
    if (!page.visible) await new Promise((resolve) => watch(() => page.visible, resolve, { once: true }))
    await new Promise<void>((close) => (greeting.value = { dialog: file.default, props, close }))
    greeting.value = undefined
    // The next may be of the same kind, but not the same dialog.
    await nextTick()
  }

  /** Resolves once the user has closed it, or its code could not be had. */
  const show = (load: () => Promise<{ default: Component }>, props = {}) =>
    (last = last.then(() => open(load, props)).catch(() => {}))

  async function checkPasswordStrength() {
    const info = user.userInfo && (await dataOf(apiUserInfo(user.userInfo.id)))
    if (info && !info.setStrongPasswords) await show(() => import('./PasswordRisk.vue'))
  }

  async function checkUpdate() {
    const release = await dataOf(apiVersionsSelectCurrentUserNewPopupVersion())
    if (release) await show(() => import('./UpdateLogPopup.vue'), { release })
  }

  /** The service is asked for the next once the user has closed one. */
  async function checkPopups() {
    const popup = await nextPopup()
    if (!popup) return
    await show(() => import('./popup/CustomPopup.vue'), popup)
    await checkPopups()
  }

  async function greet() {
    for (const check of [checkPasswordStrength, checkUpdate, checkPopups]) {
      await Promise.race([check(), wait(PATIENCE_MS)])
    }
    isGreeted = true
  }

  // The dialog that has a first password set lies over every page.
  watch(
    () => user.mustSetPassword,
    (mustSet) => mustSet || greet(),
    { immediate: true },
  )
  onPageShow(() => isGreeted && !greeting.value && checkUpdate())

  return greeting
}
