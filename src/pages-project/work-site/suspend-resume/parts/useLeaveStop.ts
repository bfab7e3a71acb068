import { useLeaveForm } from '@/composables/forms/useLeaveForm'
import { emitAppEvent } from '@/composables/page/appEvents'
import { useSiteQuery } from '@/composables/site/siteForm'
import { back } from '@/core/navigation'

/** Back to where the form was opened: the page of the site, or a list of sites. */
export function useLeaveStop() {
  const { isFromSite } = useSiteQuery()
  const leaveForm = useLeaveForm()

  return function leaveStop() {
    emitAppEvent('refresh_list')
    if (!isFromSite) return back()
    emitAppEvent('SuspendResumeRefresh')
    return leaveForm({ feed: 'suspendResume' })
  }
}
