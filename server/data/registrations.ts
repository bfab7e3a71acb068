/*
 * Invents sign-ups for site visits, each tied to an estate and to a colleague who shared the
 * invitation. A company without customers gets an empty list, any other a fixed number. All
 * entries draw from one random sequence, so adding, removing or moving a draw changes the values
 * that follow it.
 */
import type { SiteRegistration } from '../../src/api/customer.ts'
import type { IntroductionRegistration } from '../../src/api/introduction.ts'
import { collection } from '../database.ts'
import { estates } from './estates.ts'
import { fullName, mobile } from './people.ts'
import { colleague } from './staff.ts'

const COUNT = 34
const SHARERS = ['ShoppingGuide', 'ProjectManager', 'Designer']

/**
 * The phone number is held as customerTel in place of the omitted customerTelNoEncryption.
 */
interface Registration extends SiteRegistration, Omit<IntroductionRegistration, 'customerTelNoEncryption'> {
  customerTel: string
  createDt: number
  sharerId: string
}

/** People who have signed up for a visit to a building site, the latest first. */
export const registrations = collection('registrations', (db, random): Registration[] =>
  Array.from({ length: db.company.customers ? COUNT : 0 }, (_, index) => {
    const estate = random.pick(estates)
    // The role is drawn first, then a colleague with that role.
    const sharer = colleague(db, random, random.pick(SHARERS))
    // The first five entries, which are the latest, are never verified. For them chance isn't even
    // called, so they use one draw fewer.
    const isVerified = index > 4 && random.chance(0.6)
    // Entries lie two days apart: index 0 is one day back, index 33 is 67 days back. The verifying
    // shop comes from a separately drawn guide, so it needn't be the sharer's.
    return {
      id: `${db.company.id}50${index + 1}`,
      createDt: db.day(-index * 2 - 1, random.whole(9, 20), random.whole(0, 59)),
      customerName: fullName(random),
      customerTel: mobile(random),
      address: `浙江省杭州市${estate.district}${estate.street}`,
      addressLat: String(estate.lat),
      addressLng: String(estate.lng),
      region: estate.region.code,
      regionName: estate.region.parentIdsName,
      sharerId: sharer.id,
      sharerName: sharer.name,
      verificationStatus: isVerified ? 1 : 0,
      verificationShopName: isVerified ? colleague(db, random, 'ShoppingGuide').department.name : '',
    }
  }),
)
