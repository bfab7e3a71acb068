import { withOverlay } from '@/core/feedback'
import { currentPage } from '@/core/navigation'

/**
 * Runs the work under the overlay, for something that opens after it: null when the user has left the page
 * meanwhile, over which nothing of it may open any more.
 */
export async function waitHere<T>(work: () => Promise<T>, title?: string) {
  const page = currentPage()
  const answer = await withOverlay(work, title)
  return currentPage() === page ? answer : null
}
