import { showToast } from '@/core/feedback'
import { back, currentPage } from '@/core/navigation'
import { usePage } from './usePage'

/** Tells the user why the page closes, and closes it after that unless they have been quicker. */
export function useLeave() {
  const page = usePage()
  return (reason: string, ms = 2000) => showToast(reason, ms, () => void (currentPage() === page && back()))
}
