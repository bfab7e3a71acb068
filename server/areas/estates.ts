/*
 * Manages estates with their buildings and doors, and serves the counts drawn from them. An estate
 * owns buildings by realEstateId and a building owns doors by buildingId, so adding and removing
 * work down that chain: a new building brings its doors, and a removed one takes them and their
 * records along through removeDoors. Building numbers are checked by refuseTaken before anything
 * is stored. The counts are worked out from the doors on each call and not kept.
 */
import type { BuildingRequest, RealEstate, RealEstateQuery } from '../../src/api/canvassing.ts'
import {
  buildingName,
  buildings,
  doorsOf,
  households,
  nameOf,
  NEW_SINCE,
  realEstates,
  shownBuilding,
  type Household,
  type StoredBuilding,
} from '../data/canvassing.ts'
import { withSubdepartments } from '../data/departments.ts'
import { countsOf } from '../data/doorCounts.ts'
import { staff, type Staff } from '../data/staff.ts'
import type { Database } from '../database.ts'
import { mentions, passes } from '../filters.ts'
import { findIn, remove } from '../records.ts'
import { pageOf, Refusal, type Call, type Service } from '../service.ts'
import { removeDoors } from './doors.ts'

/** The estates that a person may see: those they answer for or walk, or all that they manage. */
function estatesFor(db: Database, user: Staff, { tableType, page }: Partial<RealEstateQuery>) {
  // One building with the user among its operators is enough for the whole estate.
  const walks = (id: string) =>
    buildings(db).some(({ realEstateId, operatorIdList }) => realEstateId === id && operatorIdList.includes(user.id))
  // Walking a building counts just for the realEstate page; elsewhere the user has to be the
  // creator or the principal, unless the table is myManage.
  return realEstates(db).filter(
    ({ id, creatorId, principalId }) =>
      tableType === 'myManage' || [creatorId, principalId].includes(user.id) || (page === 'realEstate' && walks(id)),
  )
}

function estatePage({ input, db, user }: Call<RealEstateQuery>) {
  const departments = withSubdepartments(db, input.departmentIdList ?? [])
  // Gathers the operators of the estate's buildings into one list, which may name a person more
  // than once.
  const operatorsOf = (estateId: string) =>
    buildings(db).flatMap((building) =>
      building.realEstateId === estateId ? shownBuilding(db, building).operatorList : [],
    )
  // An empty department list filters nothing. A principal who isn't among the staff has no
  // department and drops out once there is a filter.
  const isInDepartments = (personId: string) =>
    !departments.length || departments.includes(staff(db).find(({ id }) => id === personId)?.department.id ?? '')
  const found = estatesFor(db, user, input).filter(
    ({ id, name, principalId }) =>
      mentions([name], input.realEstateName) &&
      passes(nameOf(db, principalId), input.principal) &&
      passes(operatorsOf(id), input.operator) &&
      isInDepartments(principalId),
  )
  // Newest first, sorted on a copy. The counts are made for all rows found, before the page is cut
  // out.
  const rows = found
    .toSorted((one, other) => other.createTime - one.createTime)
    .map(({ id, name, createTime }) => ({
      businessId: id,
      businessName: name,
      createTime,
      ...countsOf(
        db,
        households(db).filter(({ realEstateId }) => realEstateId === id),
      ),
    }))
  return pageOf(rows, input)
}

/** What a building holds of what was sent. */
const toStored = ({ number, floor, householdsPerFloor, operatorIdList }: BuildingRequest) => ({
  number,
  floor: Number(floor),
  householdsPerFloor: Number(householdsPerFloor),
  operatorIdList,
  updateTime: Date.now(),
})

/** Owners in two buildings of one number would have the same address. */
function refuseTaken(db: Database, sent: BuildingRequest[], changed?: StoredBuilding) {
  // The building being changed is left out, or keeping its own number would be refused.
  const others = buildings(db).filter((building) => building !== changed)
  // Checks against the stored buildings and against those earlier in the same list, so of two
  // equal numbers sent together the second is caught. Numbers are compared by buildingName and not
  // as they were typed.
  const taken = sent.find(({ realEstateId, number }, index) =>
    [...others, ...sent.slice(0, index)].some(
      (other) => other.realEstateId === realEstateId && buildingName(other.number) === buildingName(number),
    ),
  )
  if (taken) throw new Refusal(`楼盘已有${taken.number}楼号，不能新增重复的楼号`)
}

/** A new building has a door for each of its households. */
function addBuildings(db: Database, sent: BuildingRequest[]) {
  for (const { realEstateId = '', ...fields } of sent) {
    const building: StoredBuilding = { id: db.newId(), realEstateId, ...toStored(fields) }
    // No number is checked here, so refuseTaken has to run before.
    buildings(db).push(building)
    households(db).push(...doorsOf(db, building))
  }
}

/** Whether a door stands where a building of this size has one. */
const isWithin =
  ({ floor, householdsPerFloor }: StoredBuilding) =>
  ({ floorNumber, place }: Household) =>
    parseInt(floorNumber) <= floor && place <= householdsPerFloor

/** Floors and places that have gone take their doors along, but for those of customers; new ones bring theirs. */
function changeBuilding(db: Database, building: StoredBuilding, sent: BuildingRequest) {
  const { id, realEstateId } = building
  // The stored estate id replaces the one sent, so the check looks at the estate the building
  // really belongs to.
  refuseTaken(db, [{ ...sent, realEstateId }], building)
  // isWithin copies the size when it is called. This has to happen before the assignment, which
  // changes the same object; afterwards both tests would see the new size.
  const wasThere = isWithin(building)
  Object.assign(building, toStored(sent))
  const isThere = isWithin(building)
  // Going from 6 floors to 5 removes the doors on 6F that have no customer. Doors that lay outside
  // the old size stay too.
  removeDoors(db, (door) => door.buildingId === id && !door.ccustomerId && wasThere(door) && !isThere(door))
  const left = households(db).filter(({ buildingId }) => buildingId === id)
  // Going from 2 to 3 households per floor adds the doors at place 3. A door deleted within the
  // old size doesn't come back, and one whose number or place is still held by a remaining door is
  // skipped.
  const isNew = (door: Household) =>
    !wasThere(door) &&
    !left.some(
      ({ houseNo, floorNumber, place }) =>
        houseNo === door.houseNo || (floorNumber === door.floorNumber && place === door.place),
    )
  households(db).push(...doorsOf(db, building).filter(isNew))
}

function removeBuildings(db: Database, isGone: (building: StoredBuilding) => boolean) {
  // The ids are collected first, since the doors are found by them after the buildings have gone.
  const ids = buildings(db)
    .filter(isGone)
    .map(({ id }) => id)
  remove(buildings(db), ({ id }) => ids.includes(id))
  removeDoors(db, ({ buildingId }) => ids.includes(buildingId))
}

function saveEstate({ input, db, user }: Call<RealEstate>) {
  const { forceCreate, buildingList = [], ...fields } = input
  // The same name in another region is a different estate.
  const isKnown = realEstates(db).some(({ name, region }) => name === fields.name && region === fields.region)
  // The client can send the form again with forceCreate to have the estate saved nonetheless.
  if (isKnown && !forceCreate) throw new Refusal('已存在相同的楼盘', 100801)
  // Made ahead of the estate, because the buildings must refer to it.
  const id = db.newId()
  const sent = buildingList.map((building) => ({ ...building, realEstateId: id }))
  // Runs before the estate is stored, so a repeated building number leaves no estate without
  // buildings.
  refuseTaken(db, sent)
  // The fields sent are spread first, so the id, creator and time set here win.
  realEstates(db).unshift({ ...fields, id, year: NEW_SINCE, creatorId: user.id, createTime: Date.now() })
  addBuildings(db, sent)
  return id
}

/**
 * The buildings and the flag are taken out so that they aren't stored on the estate; buildings
 * change through their own routes. Fields that weren't sent keep their values.
 */
function updateEstate(db: Database, { buildingList: _, forceCreate: __, ...fields }: RealEstate) {
  Object.assign(findIn(realEstates(db), fields.id, '楼盘不存在'), fields)
}

/** Estates, their buildings and doors, as the sales staff keep them. */
export function estateArea(rest: Service) {
  rest.post<RealEstateQuery>('/re/statistics/page', estatePage)
  rest.get('/re/realEstate/info', ({ input, db }) => {
    const estate = findIn(realEstates(db), input.id, '楼盘不存在')
    const own = buildings(db).filter(({ realEstateId }) => realEstateId === estate.id)
    const principal = nameOf(db, estate.principalId)
    return { ...estate, principal, buildingList: own.map((building) => shownBuilding(db, building)) }
  })
  rest.post<RealEstate>('/re/realEstate/save', saveEstate)
  rest.post<RealEstate>('/re/realEstate/update', ({ input, db }) => updateEstate(db, input))
  // Unlike the lookups above, an unknown id isn't looked up here: nothing matches and nothing is
  // removed.
  rest.get('/re/realEstate/delete', ({ input, db }) => {
    removeBuildings(db, ({ realEstateId }) => realEstateId === input.id)
    remove(realEstates(db), ({ id }) => id === input.id)
  })

  // Shopping guides see the buildings they operate, other positions see those of the whole estate.
  // The flag arrives as text, hence the comparison with 'true'.
  rest.get<{ realEstateId: string; showAll: string }>('/re/statistics/buildings/:realEstateId', ({ input, db, user }) =>
    buildings(db)
      .filter(
        ({ realEstateId, operatorIdList }) =>
          realEstateId === input.realEstateId &&
          (input.showAll === 'true' || operatorIdList.includes(user.id) || user.position.type !== 'ShoppingGuide'),
      )
      .map((building) => shownBuilding(db, building))
      .map(({ id, number, operatorList }) => ({
        businessId: id,
        businessName: number,
        operatorList,
        ...countsOf(
          db,
          households(db).filter(({ buildingId }) => buildingId === id),
        ),
      })),
  )
  rest.get('/re/building/info', ({ input, db }) => shownBuilding(db, findIn(buildings(db), input.id, '楼栋不存在')))
  rest.post<BuildingRequest[]>('/re/building/save', ({ input, db }) => {
    // The whole list is checked before the first building is added, so it is saved completely or
    // refused completely.
    refuseTaken(db, input)
    addBuildings(db, input)
  })
  rest.post<BuildingRequest>('/re/building/update', ({ input, db }) =>
    changeBuilding(db, findIn(buildings(db), input.id, '楼栋不存在'), input),
  )
  rest.get('/re/building/delete', ({ input, db }) => removeBuildings(db, ({ id }) => id === input.id))
}
