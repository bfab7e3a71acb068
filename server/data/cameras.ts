import type { CameraDevice } from '../../src/api/camera.ts'
import { collection } from '../database.ts'
import { projects } from './customers.ts'

export interface SiteCamera extends CameraDevice {
  projectId: string
  /** What was recorded before is not to be seen. */
  bindTime: number
  /** Talks both ways until one hangs up; older ones only as long as the button is held. */
  isNewDevice: boolean
}

/** The cameras that hang on the sites. */
export const cameras = collection('cameras', (db, random) =>
  projects(db)
    .filter(({ deviceBindStatus }) => deviceBindStatus === 'BING')
    .flatMap(({ id: projectId, cameraOnlineStatus, currentNodeType, planStartDt }) => {
      const isOnline = cameraOnlineStatus === 'online'
      const brands = random.chance(0.3) ? ['mokan', 'yingtu'] : [random.chance(0.7) ? 'mokan' : 'yingtu']
      return brands.map((brand, index): SiteCamera => ({
        id: `${projectId}9${index || ''}`,
        deviceNo: `${brand === 'mokan' ? 'MK' : 'YT'}${projectId}${index || ''}`,
        devicePlatform: `platform_${brand}`,
        onlineStatus: isOnline ? 'online' : 'offline',
        offlineTime: isOnline ? undefined : db.day(-1, 17, 42),
        lastSnapshotUrl: `VELK/images/sites/${currentNodeType}${index ? '-2' : ''}.png`,
        relationId: `${projectId}8${index || ''}`,
        offlineReportStatus: '',
        projectId,
        bindTime: planStartDt + (9 * 60 + 30) * 60_000,
        isNewDevice: brand === 'yingtu' || random.chance(0.5),
      }))
    }),
)
