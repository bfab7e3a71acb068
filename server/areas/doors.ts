/*
 * Keeps the doors of buildings and the records of visits to them, and serves both to the client. A
 * visit passes through addRecord, which stores the record and carries what was seen over to the
 * door; updateDoor may open a customer file on the way. Reading runs the other way: floorsOf
 * groups doors by floor, and shownDoor joins their records to them. Doors and records are linked
 * by reCustomerId, so removeDoors has to clear both.
 */
import type { DoorRecord, HouseholdUpdate } from '../../src/api/canvassing.ts'
import {
  authorOf,
  buildings,
  doorRecords,
  household,
  households,
  houseNumOf,
  realEstates,
  type Household,
  type StoredRecord,
} from '../data/canvassing.ts'
import { DOOR_FILTERS, summaryOf } from '../data/doorCounts.ts'
import { centreOf, places } from '../data/places.ts'
import { regions } from '../data/regions.ts'
import type { Staff } from '../data/staff.ts'
import type { Database } from '../database.ts'
import { findIn, remove } from '../records.ts'
import { Refusal, type Call, type Service } from '../service.ts'
import { fileCustomer } from './customerForm.ts'
import { maskPhone } from './customers.ts'

/** The source of customers who were won there. */
const AT_THE_DOOR = '102'

/**
 * The house number is worked out on reading, so a renumbered door shows its new number on old
 * records too. The door must still exist for this.
 */
function shownRecord(db: Database, record: StoredRecord) {
  const door = findIn(households(db), record.reCustomerId, '住户不存在')
  return { ...record, reCustomerFullHouseNo: `${door.realEstateName}${houseNumOf(door)}` }
}

type DoorFilter = (door: Household) => boolean
/**
 * The flatMap filters and maps in one pass, since an empty array adds nothing to the result.
 */
const idsOf = (db: Database, isMeant: DoorFilter) =>
  new Set(households(db).flatMap((door) => (isMeant(door) ? door.id : [])))

/**
 * Keeps the stored order, which is newest first for what addRecord puts in.
 */
function recordsAt(db: Database, isMeant: DoorFilter) {
  const ids = idsOf(db, isMeant)
  return doorRecords(db)
    .filter(({ reCustomerId }) => ids.has(reCustomerId))
    .map((record) => shownRecord(db, record))
}

/**
 * The three renamed fields are taken out so that they don't reach the client. An empty phone stays
 * as it is, and one that is there goes out masked.
 */
function shownDoor(db: Database, { visitedAt: _, answeredCalls: __, place: ___, ...door }: Household) {
  const detailList = recordsAt(db, ({ id }) => id === door.id)
  return { ...door, tel: door.tel && maskPhone(door.tel), existDetail: detailList.length > 0, detailList }
}

/** Doors go with all that was noted there. */
export function removeDoors(db: Database, isGone: DoorFilter) {
  // The ids are collected before anything is removed, because the records are matched by them once
  // the doors have gone.
  const ids = idsOf(db, isGone)
  remove(households(db), ({ id }) => ids.has(id))
  remove(doorRecords(db), ({ reCustomerId }) => ids.has(reCustomerId))
}

/** A record moves its door: what was seen last holds. Where nothing could be seen, what was known before does. */
function addRecord(db: Database, user: Staff, door: Household, record: DoorRecord) {
  // Taken once, so that the record and the door's visitedAt agree on the moment.
  const createTime = Date.now()
  // The fields after the spread replace what the client may have sent under the same names, such
  // as an id. Putting the record in front keeps the newest first.
  doorRecords(db).unshift({
    ...record,
    ...authorOf(user),
    id: db.newId(),
    reCustomerId: door.id,
    recordType: 'visit',
    sourceName: '扫楼走访',
    createTime,
  })
  // Holds the earliest visit: with 1000 stored, a visit at 2000 leaves 1000, while a stored 3000
  // would become 2000.
  door.visitedAt = Math.min(door.visitedAt, createTime)
  const { decorateStatus = '', decorateType = '', decorator = '' } = record
  // The record itself has been saved by now; just the door's decoration fields are left alone. A
  // door without a known status does take over 'none'.
  if (decorateStatus === 'none' && door.decorateStatus) return
  Object.assign(door, { decorateStatus, decorateType, decorator })
}

/** Where an owner lives, as customers' files tell it. An estate that isn't placed on the map lies amid its region. */
function houseOf(db: Database, door: Household) {
  // Coordinates count when both are non-zero. Otherwise the region's centre is used, and with no
  // region found they end up as empty texts.
  const { name, region, address, lng, lat } = findIn(realEstates(db), door.realEstateId, '楼盘不存在')
  const around = regions.find(({ id }) => id === region)
  const place = lng && lat ? { lng, lat } : around && centreOf(places(db), around)
  return {
    address,
    addressLng: String(place?.lng ?? ''),
    addressLat: String(place?.lat ?? ''),
    region,
    regionName: around?.parentIdsName,
    houseProjectName: name,
    houseNum: houseNumOf(door),
  }
}

/**
 * Both refusals come before the door is touched, so a refused call changes nothing.
 */
function updateDoor({ input, db, user }: Call<HouseholdUpdate>) {
  const door = findIn(households(db), input.id, '住户不存在')
  // A missing phone or house number keeps the stored one, whereas a missing name becomes empty.
  const { name = '', tel = door.tel, houseNo = door.houseNo, whetherFiling, cCustomerId, detailSaveCmd } = input
  const isTaken = households(db).some(
    (other) => other !== door && other.buildingId === door.buildingId && other.houseNo === houseNo,
  )
  if (isTaken) throw new Refusal('该房号已存在')
  // Only a first visit is saved together with the owner: whoever is on file by another number was met by somebody else.
  const isFiledMeanwhile = detailSaveCmd && door.ccustomerId && tel !== door.tel
  if (isFiledMeanwhile) throw new Refusal('该住户已由同事建档，请刷新后查看')
  // Has to be worked out before the assignment below, which overwrites the old whetherFiling.
  const isNewFile = whetherFiling === '1' && door.whetherFiling !== '1'
  Object.assign(door, { name, tel, houseNo, whetherFiling })
  // An existing customer named by the call takes precedence over opening a new file.
  if (cCustomerId) door.ccustomerId = cCustomerId
  else if (isNewFile) {
    // The door already carries its new house number here, so houseOf writes that one into the
    // customer's file.
    door.ccustomerId = fileCustomer(db, user, { name, tel, customerSource: AT_THE_DOOR, ...houseOf(db, door) }).id
  }
  if (detailSaveCmd) addRecord(db, user, door, detailSaveCmd)
}

function addDoor({ input, db }: Call<{ buildingId: string; floorNumber: string; houseNo: string }>) {
  const building = findIn(buildings(db), input.buildingId, '楼栋不存在')
  const { floorNumber, houseNo } = input
  const beside = households(db).filter(({ buildingId }) => buildingId === building.id)
  // A house number is unique within its building, not across the estate.
  if (beside.some((door) => door.houseNo === houseNo)) throw new Refusal('该房号已存在')
  households(db).push(household(db, building, floorNumber, houseNo))
}

function floorsOf(db: Database, buildingId: string, searchType = 'totalHouseholds') {
  const { floor } = findIn(buildings(db), buildingId, '楼栋不存在')
  // An unknown searchType has no filter, so it finds no doors instead of failing.
  const doors = households(db).filter((door) => door.buildingId === buildingId && DOOR_FILTERS[searchType]?.(door))
  // Empty floors are listed just for the full view: a floor count of 3 gives 1F, 2F and 3F. Under
  // a narrower filter a floor appears if a door on it matches.
  const all = Array.from({ length: searchType === 'totalHouseholds' ? floor : 0 }, (_, index) => `${index + 1}F`)
  // Customers keep their doors above what a building has been made to end with.
  const floors = new Set([...all, ...doors.map(({ floorNumber }) => floorNumber)])
  // Compares the leading numbers, since as text 10F would come before 2F.
  const upwards = [...floors].toSorted((one, other) => parseInt(one) - parseInt(other))
  return upwards.map((floorNumber) => {
    const own = doors.filter((door) => door.floorNumber === floorNumber)
    // Numeric comparison puts house number 2 before 10.
    const customerList = own.toSorted((one, other) => one.houseNo.localeCompare(other.houseNo, 'en', { numeric: true }))
    return { floorNumber, buildingId, customerList: customerList.map((door) => shownDoor(db, door)) }
  })
}

/** The doors of a building, with what was noted there. */
export function doorArea(rest: Service) {
  rest.get('/re/statistics/building/:buildingId', ({ input, db }) => {
    const doors = households(db).filter(({ buildingId }) => buildingId === input.buildingId)
    return { ...summaryOf(doors), noneCount: doors.filter(DOOR_FILTERS.none!).length }
  })
  rest.get('/re/customer/list/:buildingId', ({ input, db }) => floorsOf(db, input.buildingId!, input.searchType))
  rest.get('/re/customer/info', ({ input, db }) => shownDoor(db, findIn(households(db), input.id, '住户不存在')))
  rest.post<HouseholdUpdate>('/re/customer/update', updateDoor)
  rest.post<{ buildingId: string; floorNumber: string; houseNo: string }>('/re/customer/saveRoomNumber', addDoor)
  rest.post<{ id: string }>('/re/customer/deleteRoomNumber', ({ input, db }) =>
    removeDoors(db, ({ id }) => id === input.id),
  )
  rest.get('/re/customer/callCount/:reCustomerId', ({ input, db }) => {
    findIn(households(db), input.reCustomerId, '住户不存在').callCount++
  })
  rest.get('/re/customer/trovoQualified', ({ db }) => ({ bound: db.company.bound }))

  rest.get('/re/customerDetail/info', ({ input, db }) =>
    shownRecord(db, findIn(doorRecords(db), input.id, '扫楼记录不存在')),
  )
  rest.get('/re/customerDetail/info/cCustomerId/:cCustomerId', ({ input, db }) =>
    recordsAt(db, ({ ccustomerId }) => ccustomerId === input.cCustomerId),
  )
  rest.post<DoorRecord>('/re/customerDetail/save', ({ input, db, user }) =>
    addRecord(db, user, findIn(households(db), input.reCustomerId, '住户不存在'), input),
  )
}
