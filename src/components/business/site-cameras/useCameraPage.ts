/*
 * Prepares the opening of the camera web page for one site. The returned `open` gathers the
 * camera's data and the user's rights, reports the visit, and hands the finished address to
 * `openForSite` together with the site's `tableType`. `note` runs beside this and has no influence
 * on whether the page opens.
 */
import { apiBehaviorSave } from '@/api/behavior'
import type { CameraDevice } from '@/api/camera'
import type { DataScope } from '@/api/tenant'
import { cameraPageAddress } from '@/composables/camera/cameraPage'
import { openForSite } from '@/composables/record/recordContext'
import { systemInfo } from '@/platform/system'
import { useUserStore } from '@/stores/userState'

interface FilmedSite {
  projectId: string
  customerId: string
  tableType: DataScope | ''
  deleteSnapshot: boolean
}

/** Opens the web page that shows cameras: a camera live, or the pictures that it has taken over time, or those of all. */
export function useCameraPage({ projectId, customerId, tableType, deleteSnapshot }: FilmedSite) {
  const user = useUserStore()

  /** Counts as an inspection of the site. */
  function note(remark: string) {
    const view = {
      businessType: 'project',
      businessId: projectId,
      actionType: 'view',
      appType: 'B',
      businessActionType: 'device_inspection',
      remark,
      viewTel: user.userInfo?.phone ?? '',
    } as const
    // Not awaited, and a failure is swallowed: a visit that cannot be recorded must not keep the
    // user from the cameras.
    void apiBehaviorSave(view).catch(() => {})
  }

  // Every field may be missing: `open({})` names no camera and sends an empty `deviceId`. The two
  // offline fields are taken out first because they stay undefined when missing, while the others
  // become empty strings.
  function open({ onlineStatus, offlineTime, ...camera }: Partial<CameraDevice>, tabType?: 'timeMachine') {
    const shown = {
      onlineStatus,
      offlineTime,
      deviceId: camera.id ?? '',
      deviceNo: camera.deviceNo ?? '',
      projectId,
      customerId,
      devicePlatform: camera.devicePlatform ?? '',
      osName: systemInfo().osName,
      tabType,
    }
    // Asked at each opening, so the page gets the rights the user has at that moment.
    const rights = {
      deleteSnapshot,
      isApp: true,
      showProblem: user.checkPermissionBtn('/project/findProblem'),
      showTalk: user.checkPermissionBtn('/project/holdAndTalk'),
    }
    note(tabType ? '通过app打开时光机' : '通过app进行监控巡检')
    return openForSite({ tableType }, 'h5', {
      url: cameraPageAddress('/cameraH5/camera', shown, rights),
      title: '工地直播',
    })
  }

  return open
}
