import { get, post } from './define'

/** A camera on a site. */
export interface CameraDevice {
  id: string
  /** Serial number. */
  deviceNo: string
  devicePlatform: string
  onlineStatus: 'online' | 'offline' | ''
  offlineTime?: number | string
  /** May be empty. */
  lastSnapshotUrl?: string
}

export const apiDeviceCameraList = get<CameraDevice[], { businessId: string }>('/device/camera/list')
export const apiDeviceTimeMachinePage = post('/device/timeMachine/page')
export const apiDeviceCameraLiveQueryTimeMachineVideoByProjectId = get(
  '/device/camera/live/queryTimeMachineVideoByProjectId',
)
export const apiDeviceBusinessProblemUpdate = post('/device/business/problem/update')
