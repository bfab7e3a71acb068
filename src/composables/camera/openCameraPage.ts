/*
 * Puts the site, the camera and the user's permissions into one address and opens it in the `h5`
 * page. A record of the view is sent off first, and opening does not wait for it.
 */
import { apiBehaviorSave } from '@/api/behavior'
import type { CameraDevice } from '@/api/camera'
import { push } from '@/core/navigation'
import { systemInfo } from '@/platform/system'
import { useUserStore } from '@/stores/userState'
import { cameraPageAddress } from './cameraPage'

interface FilmedSite {
  projectId: string
  customerId: string
  deleteSnapshot: boolean
}

/** Counts as an inspection of the site. */
function note(projectId: string, remark: string) {
  const view = {
    businessType: 'project',
    businessId: projectId,
    actionType: 'view',
    appType: 'B',
    businessActionType: 'device_inspection',
    remark,
    viewTel: useUserStore().userInfo?.phone ?? '',
  } as const
  // Not awaited, and a failure is swallowed: a record that gets lost must not keep the page from
  // opening.
  void apiBehaviorSave(view).catch(() => {})
}

/** Opens the web page that shows cameras: one camera live or its older pictures, or without one those of the site. */
export function openCameraPage(site: FilmedSite, camera: Partial<CameraDevice>, tabType?: 'timeMachine') {
  const { projectId, customerId, deleteSnapshot } = site
  // With an empty camera the ids become '' and stay in the address as `deviceId=`, whereas an
  // undefined `onlineStatus` or `offlineTime` is left out.
  const { id: deviceId = '', deviceNo = '', devicePlatform = '', onlineStatus, offlineTime } = camera
  const { checkPermissionBtn } = useUserStore()
  const shown = {
    onlineStatus,
    offlineTime,
    deviceId,
    deviceNo,
    projectId,
    customerId,
    devicePlatform,
    osName: systemInfo().osName,
    tabType,
  }
  const rights = {
    deleteSnapshot,
    isApp: true,
    showProblem: checkPermissionBtn('/project/findProblem'),
    showTalk: checkPermissionBtn('/project/holdAndTalk'),
  }
  // Goes by the tab alone, so the time machine is noted as such with or without a camera.
  note(projectId, tabType ? '通过app打开时光机' : '通过app进行监控巡检')
  const url = cameraPageAddress(shown, rights)
  return push('h5', { url, title: '工地直播' })
}
