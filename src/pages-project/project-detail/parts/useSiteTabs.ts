import { ref, watch } from 'vue'
import { apiRectificationSelectInfoPage } from '@/api/siteRecord'
import type { SiteContext } from '@/composables/record/recordContext'
import { useRecordTabs } from '@/composables/record/useRecordTabs'
import { dataOf } from '@/core/reply'
import { useUserStore } from '@/stores/userState'
import type { SiteEntry } from './siteEntry'
import { siteTabs } from './siteTabs'

const MOST_RECORDS = 999
const TO_DO = 0

/** The site's tabs, opened where the page was asked to, with the number of rectifications that wait. */
export function useSiteTabs(context: SiteContext, { tab, tag, forcedTag, view }: SiteEntry) {
  const user = useUserStore()
  const openRectifications = ref(0)

  const tabs = useRecordTabs(() =>
    siteTabs({
      can: context.can,
      position: user.userInfo?.position?.type,
      openRectifications: openRectifications.value,
    }),
  )
  tabs.open(tab, tag)
  if (forcedTag) tabs.select(forcedTag)
  tabs.show(view)

  async function countRectifications() {
    const { projectId } = context
    if (!projectId) return
    const page = await dataOf(apiRectificationSelectInfoPage({ projectId, pageSize: MOST_RECORDS }))
    if (page) openRectifications.value = page.records?.filter(({ status }) => status === TO_DO).length ?? 0
  }
  // The record comes anew with every change of what happens on the site.
  watch(() => context.project, countRectifications)

  // A stop or its end may have been decided since the record was loaded.
  watch(
    () => tabs.panel,
    (panel) => panel === 'suspendResume' && void context.reload(),
  )

  return tabs
}
