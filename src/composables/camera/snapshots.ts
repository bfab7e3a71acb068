import { apiDeviceTimeMachinePage } from '@/api/camera'
import { asList, dataOf } from '@/core/reply'
import { askOnce } from '@/core/session'

/** In place of a picture that no camera has taken. */
export const NO_SNAPSHOT = 'VELK/images/live/default-image-app.png'

/** The latest picture of a site's time machine, or of those on display; empty when there is none. */
export async function latestSnapshot(projectId: string, display?: 1) {
  const query = { projectId, pageNo: 1, pageSize: 1, display }
  const page = await askOnce(`latest snapshot ${projectId} ${display}`, () => dataOf(apiDeviceTimeMachinePage(query)))
  return asList(page?.records).find((picture) => picture.projectId === projectId)?.url ?? ''
}
