import type { CameraDevice } from '../../src/api/camera.ts'
import { collection, type Database } from '../database.ts'
import { BUSY_SITE } from '../demo.ts'
import { projects } from './customers.ts'
import type { Project } from './projects.ts'

export interface SiteCamera extends CameraDevice {
  projectId: string
  /** What was recorded before is not to be seen. */
  bindTime: number
  /** Talks both ways until one hangs up; older ones only as long as the button is held. */
  isNewDevice: boolean
}

const MOKAN = 'platform_mokan'
const YINGTU = 'platform_yingtu'

/** Serial numbers of one brand begin like this; all others are of the other. */
export const YINGTU_SERIAL = /YT\d+/
export const platformOf = (deviceNo: string) => (YINGTU_SERIAL.test(deviceNo) ? YINGTU : MOKAN)

/** A camera that has just been hung up. */
export const newCamera = ({ id: projectId, currentNodeType }: Project, id: string, deviceNo: string): SiteCamera => ({
  id,
  deviceNo,
  devicePlatform: platformOf(deviceNo),
  onlineStatus: 'online',
  lastSnapshotUrl: currentNodeType && `VELK/images/sites/${currentNodeType}.png`,
  relationId: `${id}8`,
  projectId,
  bindTime: Date.now(),
  isNewDevice: true,
})

/** The cameras that hang on the sites. */
export const cameras = collection('cameras', (db, random) =>
  projects(db)
    .filter(({ deviceBindStatus }) => deviceBindStatus === 'BING')
    .flatMap((site) => {
      const count = site.id === BUSY_SITE ? 3 : random.chance(0.3) ? 2 : 1
      return Array.from({ length: count }, (_, index) => {
        const brand = random.chance(0.6) ? 'MK' : 'YT'
        const camera = newCamera(site, `${site.id}9${index || ''}`, `${brand}${site.id}${index || ''}`)
        camera.bindTime = site.planStartDt + (9 * 60 + 30) * 60_000
        camera.isNewDevice = brand === 'YT' || random.chance(0.5)
        if (index) camera.lastSnapshotUrl = `VELK/images/sites/${site.currentNodeType}-${index + 1}.png`
        const isOnline = site.cameraOnlineStatus === 'online' && index < 2
        return isOnline ? camera : { ...camera, onlineStatus: 'offline' as const, offlineTime: db.day(-1, 17, 42) }
      })
    }),
)

/** Lists of sites tell whether one has cameras, and whether any of them works. */
export function countCameras(db: Database, site: Project) {
  const own = cameras(db).filter(({ projectId }) => projectId === site.id)
  const isOnline = own.some(({ onlineStatus }) => onlineStatus === 'online')
  site.deviceBindStatus = own.length ? 'BING' : 'UN_BING'
  site.cameraOnlineStatus = isOnline ? 'online' : own.length ? 'offline' : ''
}
