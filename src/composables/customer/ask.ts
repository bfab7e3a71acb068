import { withOverlay } from '@/core/feedback'
import { currentPage } from '@/core/navigation'
import type { ApiResponse } from '@/core/rest'

/** Asks the server while the user waits; null when there was no answer, of which the client has told, or the user has left. */
export async function ask<T>(call: () => Promise<ApiResponse<T>>, busyText = '') {
  const page = currentPage()
  const reply = await withOverlay(call, busyText).catch(() => null)
  return reply?.status && currentPage() === page ? reply : null
}
