import type { SiteRegistration } from '../../src/api/customer.ts'
import { collection } from '../database.ts'
import { estates } from './estates.ts'
import { fullName, mobile } from './people.ts'

/** People who have signed up for a visit to a building site. */
export const registrations = collection('registrations', (db, random): (SiteRegistration & { id: string })[] =>
  estates.slice(0, 4).map((estate, index) => ({
    id: `${db.company.id}50${index + 1}`,
    customerName: fullName(random),
    customerTel: mobile(random),
    address: `浙江省杭州市${estate.district}${estate.street}`,
    addressLat: String(estate.lat),
    addressLng: String(estate.lng),
    region: estate.region.code,
    regionName: estate.region.parentIdsName,
  })),
)
