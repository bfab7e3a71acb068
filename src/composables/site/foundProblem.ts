import { onUnmounted } from 'vue'
import { apiDeviceBusinessProblemUpdate, type DeviceProblem } from '@/api/camera'
import type { UploadedFile } from '@/api/file'
import { back, push } from '@/core/navigation'
import { getStorageJson, removeStorage, setStorageJson } from '@/core/storage'
import { useUserStore } from '@/stores/userState'
import { emitAppEvent } from '../page/appEvents'
import { usePage } from '../page/usePage'

const SCREENSHOT_KEY = 'FOLLOW_INFO'
const REPORT_KEY = 'FIND_PROBLEM_INFO'
const FOLLOWED_UP = 1
/** The form, the report and the camera's page: below them lies the page from which the camera was opened. */
const PAGES_TO_CLOSE = 3

/** What a site's camera showed, as its page hands it over. */
export interface CameraScreenshot {
  file?: UploadedFile
  projectId?: string
  customerId?: string
}

/** Opens the report of a problem that the screenshot shows; without a picture there is none. */
export async function reportProblem({ file, projectId, customerId }: CameraScreenshot) {
  if (!file) return
  setStorageJson(SCREENSHOT_KEY, { file, projectId, customerId })
  await push('find-problem', { projectId, customerId })
}

/** The screenshot that the report was opened with. */
export const reportedScreenshot = () => getStorageJson<CameraScreenshot>(SCREENSHOT_KEY) ?? {}

type Report = Pick<DeviceProblem, 'name' | 'receiverList' | 'attachmentList'>

/** Leaves what has been reported to the form that follows it up. */
export const handOverProblem = ({ name, receiverList, attachmentList }: Report) =>
  setStorageJson(REPORT_KEY, { name, receiverList, attachmentList })

/** The problem seen through a camera that a form is opened to follow up; null when there is none. */
export function useFoundProblem(followupType: '整改' | '罚单') {
  const { followId: id, projectId = '' } = usePage().query
  const user = useUserStore()
  if (!id) return null

  onUnmounted(() => removeStorage(REPORT_KEY))
  const { name = '', receiverList = [], attachmentList = [] } = getStorageJson<Partial<Report>>(REPORT_KEY) ?? {}
  return {
    name,
    receiverList,
    attachmentList,
    /** The form has been saved whatever comes of it. */
    async close() {
      const followupId = user.userInfo?.id ?? ''
      const followUp = { id, status: FOLLOWED_UP, followupType, followupId, followupTime: Date.now() }
      await apiDeviceBusinessProblemUpdate(followUp).catch(() => null)
    },
    async leave() {
      await back(PAGES_TO_CLOSE)
      emitAppEvent('router-back', projectId)
    },
  }
}
