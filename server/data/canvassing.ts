import type { Building, DoorRecord, RealEstate } from '../../src/api/canvassing.ts'
import { collection, type Database } from '../database.ts'
import type { Random } from '../random.ts'
import { customers, firstGuideOf } from './customers.ts'
import { estates, floorsOf, HOMES_PER_FLOOR } from './estates.ts'
import { recordedCall } from './followups.ts'
import { fullName, mobile } from './people.ts'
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
/** The day on which the company began to go from door to door, long before its first customer. */
const FOUNDED = -300
/** Houses of these years are still empty, or just being fitted out. */
export const NEW_SINCE = 2020

type StoredEstate = RealEstate & {
  id: string
  /** The year it was handed over. */
  year: number
  creatorId: string
  createTime: number
}

/** The estates in which the company has its customers, each in the hands of one of its guides. */
export const realEstates = collection('realEstates', (db, random): StoredEstate[] => {
  const guides = staff(db).filter(({ position }) => position.type === 'ShoppingGuide')
  const visited = estates.filter(({ name }) => customers(db).some((customer) => customer.houseProjectName === name))
  return visited.map(({ id, name, region, street, district, lng, lat, year }, index) => {
    const principal = random.pick(guides)
    return {
      id,
      name,
      region: region.id,
      address: `浙江省杭州市${district}${street}`,
      lng: String(lng),
      lat: String(lat),
      attribute: year >= NEW_SINCE ? 'new_house' : 'old_house',
      principal: principal.name,
      principalId: principal.id,
      realEstateDeveloper: '',
      realEstateManager: `${name}物业服务中心`,
      type: 'residence',
      coverImage: `VELK/images/homes/home-${(index % 8) + 1}.jpg`,
      introduce: '',
      year,
      creatorId: principal.id,
      createTime: db.day(FOUNDED - index, 9),
    }
  })
})

export type StoredBuilding = Omit<Building, 'floor' | 'householdsPerFloor' | 'operatorList'> & {
  id: string
  realEstateId: string
  floor: number
  householdsPerFloor: number
}

/** The entrances behind which the customers live; whoever serves them goes from door to door there. */
export const buildings = collection('buildings', (db) =>
  realEstates(db).flatMap(({ id: realEstateId, name, year, createTime }) =>
    customers(db)
      .filter(({ houseProjectName }) => houseProjectName === name)
      .toSorted((one, other) => one.houseNum.localeCompare(other.houseNum, 'zh', { numeric: true }))
      .map(({ id: customerId, houseNum }, index): StoredBuilding => ({
        id: `${db.company.id}7${realEstateId}${index + 1}`,
        realEstateId,
        number: /^.*单元/.exec(houseNum)![0],
        floor: floorsOf(year),
        householdsPerFloor: HOMES_PER_FLOOR,
        operatorIdList: [firstGuideOf(db, { id: customerId }).id],
        updateTime: createTime,
      })),
  ),
)

/** People, estates and buildings get other names: these are read where they are told. */
export const nameOf = (db: Database, userId?: string) => staff(db).find(({ id }) => id === userId)?.name ?? ''
export const shownBuilding = (db: Database, building: StoredBuilding) => ({
  ...building,
  operatorList: building.operatorIdList.map((userId) => nameOf(db, userId)),
})

/** What somebody learnt at the door. */
function visited(random: Random, year: number) {
  const decorateStatus =
    year >= NEW_SINCE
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

/** A door that nobody has been to; those that are added by hand have no place of their own on the floor. */
export function household(
  db: Database,
  building: StoredBuilding,
  floorNumber: string,
  houseNo: string,
  place = 0,
  id = db.newId(),
) {
  const estate = realEstates(db).find((entry) => entry.id === building.realEstateId)!
  return {
    id,
    realEstateId: estate.id,
    get realEstateName() {
      return estate.name
    },
    buildingId: building.id,
    get buildingNumber() {
      return building.number
    },
    floorNumber,
    place,
    houseNo,
    name: '',
    tel: '',
    whetherFiling: '0',
    ccustomerId: '',
    /** When the first visit was; never is infinite. */
    visitedAt: Infinity,
    ...UNKNOWN,
  }
}

/** All doors of a building, from the ground up. */
export const doorsOf = (db: Database, building: StoredBuilding, idOf?: (index: number) => string) =>
  Array.from({ length: building.floor * building.householdsPerFloor }, (_, index) => {
    const floor = Math.floor(index / building.householdsPerFloor) + 1
    const place = (index % building.householdsPerFloor) + 1
    return household(db, building, `${floor}F`, `${floor}0${place}`, place, idOf?.(index))
  })

function seenDoors(db: Database, random: Random, building: StoredBuilding) {
  const { year } = realEstates(db).find(({ id }) => id === building.realEstateId)!
  const seenFloors = random.whole(0, building.floor)
  return doorsOf(db, building, (index) => `${building.id}${String(index + 1).padStart(3, '0')}`).map((door) => {
    if (parseInt(door.floorNumber) > seenFloors) return door
    const isKnown = random.chance(0.7)
    return Object.assign(door, {
      name: isKnown ? fullName(random) : '',
      tel: isKnown && random.chance(0.8) ? mobile(random) : '',
      visitedAt: db.day(-random.whole(1, 150), random.whole(10, 19)),
      ...visited(random, year),
    })
  })
}

/** The doors that the sales staff go to. */
export const households = collection('households', (db, random) => {
  const all = buildings(db).flatMap((building) => seenDoors(db, random, building))
  for (const { id, name, tel, houseProjectName, houseNum, createTime, projectId } of customers(db)) {
    const home = all.find((door) => door.realEstateName === houseProjectName && houseNumOf(door) === houseNum)!
    const state = projectId
      ? { decorateStatus: 'decorated', decorateType: 'own_company' }
      : { decorateStatus: 'no_decorate', decorateType: '' }
    const owner = { name, tel, whetherFiling: '1', ccustomerId: id, decorator: '' }
    Object.assign(home, state, owner, { visitedAt: Math.min(home.visitedAt, createTime) })
  }
  return all
})

export type Household = ReturnType<typeof households>[number]

const WEEK_MS = 7 * 86_400_000
const CALLED_BEFORE_MS = 2 * 86_400_000
/** What is noted at a door in each state, some of it with a picture of a room. */
const REMARKS: Partial<Record<string, [text: string, picture?: string][]>> = {
  none: [['没人应门，晚上再来。'], ['邻居说业主在外地，过年才回来。'], ['业主正要出门，约好周末再谈。'], ['']],
  decorated: [
    ['刚装好，开着窗通风，业主说下个月搬进来。', 'home-1'],
    ['橱柜和地板都装完了，保洁在打扫。', 'home-2'],
    ['业主来收快递，说还差窗帘和灯。', 'home-3'],
    [''],
  ],
  lived: [
    ['业主在家，请我们看了客厅，采光很好。', 'home-1'],
    ['家里有老人，问了卫生间防滑的做法。', 'home-4'],
    ['业主在做饭，聊了几句，留了名片。'],
    [''],
  ],
}

export type StoredRecord = DoorRecord & { reCustomerId: string; createTime: number }

/** "3" and "3幢" are both written for a building. */
export const buildingName = (number: string) => number.replace(/\d$/, '$&幢')
export const houseNumOf = ({ buildingNumber, houseNo }: Pick<Household, 'buildingNumber' | 'houseNo'>) =>
  `${buildingName(buildingNumber)}${houseNo}室`

/** Who noted something. */
export const authorOf = ({ name, avatar, position }: Staff) => ({
  creator: name,
  creatorAvatar: avatar,
  creatorPositionName: position.name,
})

const WISHES = [
  { redecorateIntention: 0 },
  { redecorateIntention: 1, redecorateType: 'replace_appliance', redecorateRemark: '油烟机用了十年，想连灶具一起换。' },
] as const

/** What was noted at the doors, the latest first. New homes were seen before there was anything to decorate. */
export const doorRecords = collection('doorRecords', (db, random): StoredRecord[] =>
  households(db).flatMap((door) => {
    const { id, buildingId, visitedAt, decorateStatus, decorateType, decorator, ccustomerId } = door
    const [operatorId] = buildings(db).find((building) => building.id === buildingId)!.operatorIdList
    const user = staff(db).find((person) => person.id === operatorId)
    if (visitedAt === Infinity || !user) return []
    const visit = { ...authorOf(user), reCustomerId: id, recordType: 'visit', sourceName: '扫楼走访' }
    const wish = decorateStatus === 'lived' && WISHES[Number(door.callCount > 0)]
    const seen = { decorateStatus, decorateType, decorator, ...wish }
    const first: StoredRecord = {
      ...visit,
      ...(decorateStatus === 'decorated' ? { decorateStatus: 'no_decorate' } : seen),
      id: `${id}0`,
      createTime: visitedAt - WEEK_MS,
    }
    const call: StoredRecord = {
      ...first,
      ...recordedCall(db, random, id),
      id: `${id}2`,
      createTime: visitedAt - CALLED_BEFORE_MS,
      recordType: 'call',
      sourceName: '外呼系统',
      decorateRemark: '电话约好上门的时间。',
    }
    const before = door.answeredCalls ? [call, first] : [first]
    // Of its customers the company knows more than is seen at their doors.
    if (decorateStatus === 'no_decorate' || ccustomerId) return before
    const [decorateRemark, picture] = random.pick(REMARKS[decorateStatus]!)
    const last: StoredRecord = {
      ...visit,
      id,
      ...seen,
      createTime: visitedAt,
      decorateRemark,
      photoList: picture ? [{ name: '照片.png', suffix: '.png', path: `VELK/images/homes/${picture}.png` }] : [],
    }
    return [last, ...before]
  }),
)
