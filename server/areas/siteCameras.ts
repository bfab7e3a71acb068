import type { DeviceInspectionRecord } from '../../src/api/camera.ts'
import { filmedSites } from '../data/customers.ts'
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

/** Who has looked at a site through its cameras. */
export function siteCameraArea(rest: Service) {
  const viewsOf = (db: Database, id: string) => views(db).filter(({ businessId }) => businessId === id)

  rest.post<ViewQuery>('/device/business/countCustomerDeviceInspection', ({ input, db }) => {
    // Owners look more often than the company does.
    const customerViewDay = viewsOf(db, input.businessId).length
    return { customerViewDay, customerViewCount: 2 * customerViewDay + 1 }
  })

  rest.post<ViewQuery>('/device/business/pageDeviceInspection', ({ input, db }) =>
    pageOf(viewsOf(db, input.businessId), { pageNo: 1, ...input }),
  )
}
