import { apiMcsPopupsSelectCurrentUserPopups, type PopupConfig } from '@/api/popup'
import { envConfig } from '@/core/config'
import { buildOssUrl } from '@/core/oss'
import { dataOf, withoutNulls } from '@/core/reply'
import { useUserStore } from '@/stores/userState'

async function fetchPopup(): Promise<PopupConfig | undefined> {
  const query = { scenarioCode: envConfig.popupScenarioCode.HOME, mainUserId: useUserStore().userInfo?.id }
  const found = await dataOf(apiMcsPopupsSelectCurrentUserPopups({ ...query, popupsType: 'erp_popups' }))
  try {
    const popups: unknown = withoutNulls(JSON.parse(found?.content ?? '[]'))
    return Array.isArray(popups) ? popups[0] : undefined
  } catch {
    return undefined
  }
}

/** The picture gives the popup its height, so it has to be there first; one that can't be had is left out. */
async function loadBackground({ styles }: PopupConfig) {
  if (!styles?.bgImg?.length) return ''
  const picture = new Image()
  picture.src = buildOssUrl({ path: styles.bgImg[0]?.ossKey })
  return picture.decode().then(
    () => picture.src,
    () => '',
  )
}

/** What the content service wants the user to see next. */
export async function nextPopup() {
  const popup = await fetchPopup()
  return popup && { popup, background: await loadBackground(popup) }
}
