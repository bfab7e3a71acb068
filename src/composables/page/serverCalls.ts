import { askUser, showToast, withOverlay } from '@/core/feedback'
import type { ApiResponse } from '@/core/rest'
import { waitHere } from './waitHere'

/**
 * Asks the server for what the page shows or opens next; null when there was no answer, of which the client has told, or
 * the user has left. Not for what is being sent: that goes on wherever the user is.
 */
export async function ask<T>(call: () => Promise<ApiResponse<T>>, busyText = '') {
  const reply = await waitHere(() => call().catch(() => null), busyText)
  return reply?.status ? reply : null
}

interface ToldCall {
  call: () => Promise<ApiResponse>
  /** Stands in the loading overlay. */
  busyText?: string
  /** Some operations tell the user in the server's own words; left out, what follows tells. */
  okText?: string | ((reply: ApiResponse) => string)
  /** Shown when the server refuses without a word. */
  failText?: string
  /** What follows the success. */
  done?: (reply: ApiResponse) => unknown
}

interface ConfirmedCall extends ToldCall {
  title?: string
  content: string
  confirmText?: string
  confirmColor?: string
  cancelText?: string
}

/** Calls the server, tells how it went, and answers whether it went well. */
export async function callAndTell({ call, busyText, okText, failText = '操作失败', done }: ToldCall) {
  const reply = await withOverlay(call, busyText).catch(() => null)
  if (reply?.status) {
    showToast(typeof okText === 'function' ? okText(reply) : okText)
    await done?.(reply)
  } else if (reply && !reply.message) {
    showToast(failText)
  }
  return !!reply?.status
}

/** Asks the user first. */
export async function confirmCall(confirmed: ConfirmedCall) {
  const { title = '温馨提醒', content, confirmText, confirmColor, cancelText } = confirmed
  if (await askUser({ title, content, confirmText, confirmColor, cancelText })) await callAndTell(confirmed)
}
