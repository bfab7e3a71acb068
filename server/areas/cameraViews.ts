import type { DeviceInspectionRecord } from '../../src/api/camera.ts'
import { behaviors } from '../data/behaviors.ts'
import { filmedSites } from '../data/customers.ts'
import { staff } from '../data/staff.ts'
import { siteTeam } from '../data/team.ts'
import { collection, type Database } from '../database.ts'
import { authorOf } from '../documents.ts'
import { pageOf, type Service } from '../service.ts'

const WAYS = ['通过app进行监控巡检', '通过app打开时光机']

/** Each time that somebody of the company has looked at a site through its camera, the latest first. */
const views = collection('cameraViews', (db, random) =>
  filmedSites(db).flatMap(({ id: businessId }) =>
    Array.from({ length: random.whole(3, 14) }, (_, index): DeviceInspectionRecord & { businessId: string } => {
      const { creator, avatar, positionName } = authorOf(random.pick(siteTeam(db, businessId)))
      const createTime = db.day(-1 - index, random.whole(8, 18), random.whole(0, 59))
      return { businessId, creator, avatar, postTypeName: positionName, remark: random.pick(WAYS), createTime }
    }),
  ),
)

interface ViewQuery {
  businessId: string
  pageNo?: number
  pageSize: number
}

/** The latest, as the app has noted them, and those that were there at first. */
function viewsOf(db: Database, siteId: string): DeviceInspectionRecord[] {
  const noted = behaviors(db).filter(
    ({ businessActionType, businessId }) => businessActionType === 'device_inspection' && businessId === siteId,
  )
  const latest = noted.flatMap(({ creatorId, remark, createTime }) => {
    const user = staff(db).find(({ id }) => id === creatorId)
    if (!user) return []
    const { creator, avatar, positionName: postTypeName } = authorOf(user)
    return { creator, avatar, postTypeName, remark, createTime }
  })
  return [...latest, ...views(db).filter(({ businessId }) => businessId === siteId)]
}

/** Who has looked at a site through its cameras. */
export function cameraViewArea(rest: Service) {
  rest.post<ViewQuery>('/device/business/countCustomerDeviceInspection', ({ input, db }) => {
    // Owners look more often than the company does.
    const customerViewDay = viewsOf(db, input.businessId).length
    return { customerViewDay, customerViewCount: 2 * customerViewDay + 1 }
  })

  rest.post<ViewQuery>('/device/business/pageDeviceInspection', ({ input, db }) =>
    pageOf(viewsOf(db, input.businessId), { pageNo: 1, ...input }),
  )
}
