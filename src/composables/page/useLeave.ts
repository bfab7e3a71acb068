import { showToast } from '@/core/feedback'
import { back, currentPage } from '@/core/navigation'
import { usePage } from './usePage'

/** Tells the user why the page closes, and closes it after that unless they have been quicker, which is answered. */
export function useLeave() {
  const page = usePage()
  return async (reason: string, ms = 2000) => {
    await new Promise<void>((seen) => showToast(reason, ms, seen))
    const isOpen = currentPage() === page
    if (isOpen) await back()
    return isOpen
  }
}
