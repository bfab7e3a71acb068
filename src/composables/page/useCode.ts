import { reactive, shallowRef, type Component } from 'vue'
import { askUser } from '@/core/feedback'
import { sendRequest } from '@/platform/http'
import { reloadApp } from '@/platform/runtime'
import { isAnythingUnsaved } from '../forms/useUnsaved'

const LONGEST_PING = 5000

/** Starts the app again on the page where it is, unless the server is out of reach or the user would lose something. */
async function loadAnew() {
  // Not from the browser's memory, which answers without a network too.
  const answer = await sendRequest({ url: '/', data: { t: Date.now() }, timeout: LONGEST_PING }).catch(() => null)
  if (answer?.statusCode !== 200) return
  const question = {
    content: '应用已更新，需要重新加载。还没有保存的内容会丢失，确定继续吗？',
    confirmText: '重新加载',
  }
  if (isAnythingUnsaved() && !(await askUser(question))) return
  await reloadApp()
  // Whoever waits for the code goes with the page.
  await new Promise(() => {})
}

/** What a file of the app exports: at once when the file has been fetched before, else when it has arrived. */
export type CodeFile<Code = Component> = () => Code | Promise<Code>

export function codeFile<Code>(fetch: () => Promise<{ default: Code }>): CodeFile<Code> {
  let code: Code | undefined
  return () => code ?? fetch().then((file) => (code = file.default))
}

/**
 * Code of the app that is fetched when it is needed. If a retry fails as well although the server can be reached, the
 * file has gone with an older release, and the app is loaded anew.
 */
export function useCode<Code extends object>(fetch: () => Code | Promise<Code>) {
  const code = shallowRef<Code>()
  const hasFailed = shallowRef(false)

  async function load() {
    const isRetry = hasFailed.value
    hasFailed.value = false
    try {
      const found = fetch()
      code.value = found instanceof Promise ? await found : found
    } catch {
      if (isRetry) await loadAnew()
      hasFailed.value = true
    }
  }

  return reactive({ code, hasFailed, load })
}
