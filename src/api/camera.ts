import { get, post } from './define'

export const apiDeviceTimeMachinePage = post('/device/timeMachine/page')
export const apiDeviceCameraLiveQueryTimeMachineVideoByProjectId = get(
  '/device/camera/live/queryTimeMachineVideoByProjectId',
)
export const apiDeviceBusinessProblemUpdate = post('/device/business/problem/update')
