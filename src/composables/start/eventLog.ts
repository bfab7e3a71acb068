import { apiCollectionsBiCollector, type EventLogRecord } from '@/api/eventLog'
import { wait } from '@/core/clock'
import { envConfig } from '@/core/config'
import { navigation } from '@/core/navigation'
import { randomHex } from '@/core/random'
import { withoutSecrets } from '@/core/secrets'
import { getStorageJson, setPhoneStorageJson } from '@/core/storage'
import { useUserStore } from '@/stores/userState'

const GUID_KEY = 'BI_GUID'
const PAGE_VIEW = '1027'
const ERROR = '1029'
const PAGE_VIEW_DELAY = 2000
const LONGEST_WAIT = 100

interface EventInput {
  actionCode: string
  /** Names the event; without one it is named after the page. */
  opCollectId?: string
  actionInfo?: unknown
  behaviorId?: string
}

/** Tells this installation from others; kept as long as the app is installed. */
function getGuid() {
  const known = getStorageJson<string>(GUID_KEY)
  if (known) return known
  const guid = `${randomHex(16)}-`
  setPhoneStorageJson(GUID_KEY, guid)
  return guid
}

const asFields = (information: unknown) =>
  typeof information === 'object' && !(information instanceof Error) ? information : { error: information }

/** Reports to the event collector. Nothing waits for its answer, and nothing is sent again. */
export const eventLogger = {
  handleLogData({ actionCode, opCollectId, actionInfo = {}, behaviorId }: EventInput): EventLogRecord {
    const { userInfo } = useUserStore()
    const [page = '', pagePre = ''] = navigation.stack.map(({ route }) => route.path).reverse()
    const collectId = opCollectId || page
    const actionTime = Date.now()
    return withoutSecrets({
      behaviorId: behaviorId ?? getGuid() + actionTime,
      actionCode,
      actionInfo: { ...asFields(actionInfo), opCollectId: collectId },
      actionTime,
      opCollectId: collectId,
      kovaId: userInfo?.id,
      identityId: '',
      customerId: '',
      mainUserId: userInfo?.id,
      appCode: envConfig.appCode,
      subAppCode: envConfig.subAppCode,
      sourceAppCode: '',
      sourceSubAppCode: '',
      page,
      pagePre,
      title: `/${page}`,
      indexSource: '',
      userInfo: userInfo ?? {},
      apiInfo: {},
    })
  },

  async submit(event: EventInput) {
    try {
      await apiCollectionsBiCollector(this.handleLogData(event))
    } catch {
      // Reported in its turn, a report that can't be written would never end.
    }
  },
}

/** Reports a failure. Whoever waits for it goes on at once, whatever becomes of the report. */
export async function logError(opCollectId = '', actionInfo: unknown = {}, actionCode = ERROR) {
  void eventLogger.submit({ actionCode, opCollectId, actionInfo })
  await wait(LONGEST_WAIT)
}

export function logUploadError(file: object, error: unknown) {
  void eventLogger.submit({ actionCode: ERROR, opCollectId: 'reportUploadError', actionInfo: { ...file, error } })
}

/** For every page that loads. The pages that the event names are those shown a little later, when it is sent. */
export async function sendPageView() {
  await wait(PAGE_VIEW_DELAY)
  await eventLogger.submit({ actionCode: PAGE_VIEW })
}
