import {
  apiDeviceCameraList,
  apiDeviceCameraLiveQueryTimeMachineVideoByProjectId,
  type CameraDevice,
} from '@/api/camera'
import { latestSnapshot } from '@/composables/camera/snapshots'
import { asList, dataOf } from '@/core/reply'
import type { ApiResponse } from '@/core/rest'

interface SiteCameras {
  cameras: CameraDevice[]
  /** Whether there are older pictures or films, and the latest picture. */
  hasPast: boolean
  latestPicture: string
}

async function findPast(projectId: string) {
  const [latestPicture, videos] = await Promise.all([
    latestSnapshot(projectId, 1),
    dataOf(apiDeviceCameraLiveQueryTimeMachineVideoByProjectId({ projectId, status: 'COMPLETE' })),
  ])
  return { hasPast: !!latestPicture || asList(videos).length > 0, latestPicture }
}

/** A customer without a site has none: asked for no site, the server might answer those of others. */
export async function findCameras(projectId: string): Promise<ApiResponse<SiteCameras>> {
  if (!projectId) return { status: true, data: { cameras: [], hasPast: false, latestPicture: '' } }
  const [reply, past] = await Promise.all([apiDeviceCameraList({ businessId: projectId }), findPast(projectId)])
  return reply.status ? { ...reply, data: { cameras: asList(reply.data), ...past } } : reply
}
