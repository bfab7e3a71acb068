import { onScopeDispose, type Ref } from 'vue'
import { envConfig } from '@/core/config'

// What the page says is not checked by types: each handler takes what it can use.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Handlers = Record<string, (data: any) => unknown>

/** Talks with the camera page in a frame: answers how to tell it something, and hears only what that page says. */
export function useCameraFrame(frame: Ref<HTMLIFrameElement | null>, on: Handlers) {
  const { origin } = new URL(envConfig.cameraPageUrl)
  const handlers = new Map(Object.entries(on))

  function onMessage(event: MessageEvent) {
    const shown = frame.value?.contentWindow
    if (!shown || event.source !== shown || event.origin !== origin) return
    const { type, data } = event.data ?? {}
    handlers.get(type)?.(data ?? {})
  }
  addEventListener('message', onMessage)
  onScopeDispose(() => removeEventListener('message', onMessage))

  return (type: string, data: object) => frame.value?.contentWindow?.postMessage({ type, data }, origin)
}
