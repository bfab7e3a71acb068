import { withOverlay } from '@/core/feedback'
import type { ApiResponse } from '@/core/rest'

/** Asks the server while the user waits; null when there was no answer, of which the client has told. */
export async function ask<T>(call: () => Promise<ApiResponse<T>>, busyText = '') {
  const reply = await withOverlay(call, busyText).catch(() => null)
  return reply?.status ? reply : null
}
