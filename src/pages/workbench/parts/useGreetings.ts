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
  let last = Promise.resolve()
  let isGreeted = false

  async function open(dialog: Component, props: object) {
    if (!page.visible) await new Promise((resolve) => watch(() => page.visible, resolve, { once: true }))
    await new Promise<void>((close) => (greeting.value = { dialog, props, close }))
    greeting.value = undefined
    // The next may be of the same kind, but not the same dialog.
    await nextTick()
  }

  /** Resolves once the user has closed it. */
  const show = (dialog: Component, props = {}) => (last = last.then(() => open(dialog, props)))

  async function checkPasswordStrength() {
    const info = user.userInfo && (await dataOf(apiUserInfo(user.userInfo.id)))
    if (info && !info.setStrongPasswords) await show((await import('./PasswordRisk.vue')).default)
  }

  // The server tells these once: it is asked when what shows them is there, and nothing stands before them.

  async function checkUpdate() {
    const { default: dialog } = await import('./UpdateLogPopup.vue')
    const release = await dataOf(apiVersionsSelectCurrentUserNewPopupVersion())
    if (release) await show(dialog, { release })
  }

  async function checkPopups() {
    const { default: dialog } = await import('./popup/CustomPopup.vue')
    for (let next = await nextPopup(); next; next = await nextPopup()) await show(dialog, next)
  }

  async function greet(...checks: (() => Promise<void>)[]) {
    isGreeted = false
    for (const check of checks) {
      await Promise.race([check().catch(() => {}), wait(PATIENCE_MS)])
      await last
    }
    isGreeted = true
  }

  // The dialog that has a first password set lies over every page.
  watch(
    () => user.mustSetPassword,
    (mustSet) => mustSet || greet(checkPasswordStrength, checkUpdate, checkPopups),
    { immediate: true },
  )
  onPageShow(() => isGreeted && !greeting.value && greet(checkUpdate))

  return greeting
}
