import type { ApiResponse } from '@/core/rest'
import { waitHere } from '../page/waitHere'

/** Asks the server while the user waits; null when there was no answer, of which the client has told, or the user has left. */
export async function ask<T>(call: () => Promise<ApiResponse<T>>, busyText = '') {
  const reply = await waitHere(() => call().catch(() => null), busyText)
  return reply?.status ? reply : null
}
