import { collection, type Database } from '../database.ts'
import type { Random } from '../random.ts'
import { customers } from './customers.ts'
import { estates, type Estate } from './estates.ts'
import { staff, type Staff } from './staff.ts'

const DECORATORS = [
  '锦澜装饰',
  '木宸整装',
  '禾悦家装',
  '筑艺空间设计',
  '恒润装饰',
  '远山设计工程',
  '嘉禾木作',
  '匠心居装饰',
]
const WON_AT_THE_DOOR = '102'
/** Houses of these years are still empty, or just being fitted out. */
const NEW_SINCE = 2020

interface Building {
  estate: Estate
  number: string
  operator: Staff
}

/** What somebody learnt at the door. */
function visited(random: Random, { estate }: Building) {
  const decorateStatus =
    estate.year >= NEW_SINCE
      ? random.pick(['no_decorate', 'no_decorate', 'decorated', 'none'])
      : random.pick(['lived', 'lived', 'lived', 'decorated', 'none'])
  const isDecorated = decorateStatus === 'decorated' || decorateStatus === 'lived'
  const decorateType = !isDecorated ? '' : random.chance(0.3) ? 'self' : 'other_company'
  const callCount = random.chance(0.2) ? random.whole(1, 3) : 0
  return {
    decorateStatus,
    decorateType,
    decorator: decorateType === 'other_company' ? DECORATORS[random.whole(0, random.whole(0, 7))]! : '',
    callCount,
    answeredCalls: random.whole(0, callCount),
  }
}

const UNKNOWN = { decorateStatus: '', decorateType: '', decorator: '', callCount: 0, answeredCalls: 0 }

function householdsOf(db: Database, random: Random, building: Building, buildingId: string) {
  const { estate, number, operator } = building
  const floors = estate.year > 2010 ? random.whole(11, 18) : 6
  const perFloor = random.whole(2, 4)
  const seenFloors = random.whole(0, floors)
  return Array.from({ length: floors * perFloor }, (_, index) => {
    const floor = Math.floor(index / perFloor) + 1
    const isSeen = floor <= seenFloors
    return {
      id: `${buildingId}${String(index + 1).padStart(3, '0')}`,
      realEstateId: estate.id,
      realEstateName: estate.name,
      buildingId,
      buildingNumber: number,
      floorNumber: `${floor}F`,
      houseNo: `${floor}0${(index % perFloor) + 1}`,
      operatorId: operator.id,
      operatorName: operator.name,
      ccustomerId: '',
      /** When the first visit was; never is infinite. */
      visitedAt: isSeen ? db.day(-random.whole(0, 150), random.whole(10, 19)) : Infinity,
      ...(isSeen ? visited(random, building) : UNKNOWN),
    }
  })
}

/** The doors that the sales staff go to, in the estates where the company has its customers. */
export const households = collection('households', (db, random) => {
  const guides = staff(db).filter(({ position }) => position.type === 'ShoppingGuide')
  const visitedEstates = estates.filter(({ name }) =>
    customers(db).some((customer) => customer.houseProjectName === name),
  )
  const all = visitedEstates.flatMap((estate) =>
    Array.from({ length: random.whole(2, 4) }, (_, index) => {
      const building = { estate, number: `${index * 2 + 1}幢`, operator: random.pick(guides) }
      return householdsOf(db, random, building, `${db.company.id}7${estate.id}${index + 1}`)
    }).flat(),
  )
  // The company's own sites are known without a visit; other customers were won at their doors.
  for (const { id, houseProjectName, createTime, projectId, customerSource } of customers(db)) {
    if (!projectId && customerSource !== WON_AT_THE_DOOR) continue
    const home = all.find((door) => door.realEstateName === houseProjectName && !door.ccustomerId)
    const state = projectId
      ? { decorateStatus: 'decorated', decorateType: 'own_company' }
      : { decorateStatus: 'no_decorate', decorateType: '' }
    if (home)
      Object.assign(home, state, { decorator: '', ccustomerId: id, visitedAt: Math.min(home.visitedAt, createTime) })
  }
  return all
})

export type Household = ReturnType<typeof households>[number]
