import type { TimeMachinePicture } from './camera'
import { post, read } from './define'

interface Device {
  deviceId?: string
}

/** Whether a camera can be watched live: only then there is an address of its stream. */
export const apiDeviceCameraLive = read<{ flvsUrl?: string }, Device>('/device/camera/live', { toast: false })

/** A web page that shows the camera live, with or without means to move it and to talk. */
export const apiDeviceCameraLiveH5 = read<
  { h5url?: string },
  Device & { hideVoice: boolean; hideYuntai: boolean; talkback: boolean }
>('/device/camera/live/h5')

/** Turns the camera a step. */
export const apiDeviceCameraLiveCloudDeckControl = post<unknown, Device & { cmd: string }>(
  '/device/camera/live/cloudDeckControl',
)

/** Turns the camera until it is stopped. */
export const apiDeviceCameraLiveCloudDeckControlStart = post<unknown, Device & { direction: number }>(
  '/device/camera/live/cloudDeckControlStart',
)
export const apiDeviceCameraLiveCloudDeckControlStop = post<unknown, Device & { direction: number }>(
  '/device/camera/live/cloudDeckControlStop',
)

/** What a camera has recorded without a break, in milliseconds. */
export interface RecordedSpan {
  start: number
  end: number
}

/** At most 64 spans at once, in the order of time. */
export const apiDeviceCameraLivePlayback = read<
  { times?: RecordedSpan[] },
  Device & { startTime: number; endTime: number }
>('/device/camera/live/playback')

/** What the cameras of a site have seen, by the nodes of its plan. */
export interface SiteTimeMachine {
  projectTimeMachineMap?: Record<string, TimeMachinePicture[]>
  currentNodeType?: string
}

export const apiDeviceTimeMachineProject = read<SiteTimeMachine, { id: string }>('/device/timeMachine/project', {
  fixed: { display: null },
})
