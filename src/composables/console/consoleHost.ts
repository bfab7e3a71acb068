import type { CameraDevice } from '@/api/camera'
import { envConfig } from '@/core/config'

export type ConsoleHostMessage =
  { type: 'camera'; data: CameraDevice & { projectId: string } } | { type: 'timeMachine'; data: string }

/** Tells the office's console, which frames the page, what it is to show in the page's place. */
export function tellConsole({ type, data }: ConsoleHostMessage) {
  const origin = envConfig.consoleUrl ? new URL(envConfig.consoleUrl).origin : '*'
  window.top?.postMessage({ type, data }, origin)
}
