/*
 * Sums up what is known of the households of the estates, by estate, by decorating company, by
 * operator and by calls made. The four dashboard routes start from the households as known at the
 * end of a chosen day, while the call report reads them as they stand now. Rows are built by
 * grouping a flat list on a key and counting the members of each group, then sorted where a
 * ranking is wanted, and cut into pages last, so that the order holds across pages.
 */
import dayjs from 'dayjs'
import { buildings, households, nameOf, realEstates, type Household } from '../data/canvassing.ts'
import { summaryOf } from '../data/doorCounts.ts'
import type { Database } from '../database.ts'
import { passes } from '../filters.ts'
import { pageOf, type Service } from '../service.ts'

interface DashboardQuery {
  pageNo: string
  pageSize: string
  /** Only what was known by the end of this day. */
  endTime?: string
  realEstateId?: string
  'orderDescs[0].col'?: string
  'orderDescs[0].desc'?: string
}

/** The households as they were known at the end of a day. */
function knownOn(db: Database, endTime?: string) {
  // The whole of the named day counts, up to its last millisecond. Without a day the limit is the
  // present moment.
  const end = endTime ? dayjs(endTime).endOf('day').valueOf() : Date.now()
  // A door visited later than the limit is shown as never visited: Infinity is the mark that
  // isVisited tests, and the blank decorateType keeps the door out of the company ranking. The
  // stored household stays unchanged, as the blanks go into a copy.
  const unknown = { visitedAt: Infinity, decorateStatus: '', decorateType: '', decorator: '' }
  return households(db).map((door) => (door.visitedAt <= end ? door : { ...door, ...unknown }))
}

const isVisited = ({ visitedAt }: Household) => visitedAt < Infinity
/**
 * Groups come in the order in which their keys first appear. None is empty, which the reads of the
 * first member below rely on.
 */
const groupsBy = <Entry>(entries: Entry[], keyOf: (entry: Entry) => string) =>
  [...new Set(entries.map(keyOf))].map((key) => entries.filter((entry) => keyOf(entry) === key))

/** What the sales staff have learnt at the doors of the estates. */
export function canvassingArea(rest: Service) {
  rest.get<DashboardQuery>('/re/realEstate/dashboard/currentTenantDetail', ({ input, db }) =>
    summaryOf(knownOn(db, input.endTime)),
  )
  rest.get<DashboardQuery>('/re/realEstate/dashboard/currentTenantBuildingDetail', ({ input, db }) => {
    // Estates are found through their households, so one without any gets no row.
    const estates = groupsBy(knownOn(db, input.endTime), ({ realEstateId }) => realEstateId)
    const rows = estates.map((doors) => ({
      ...summaryOf(doors),
      realEstateId: doors[0]!.realEstateId,
      name: doors[0]!.realEstateName,
      tenantId: db.company.id,
      createTime: realEstates(db).find(({ id }) => id === doors[0]!.realEstateId)!.createTime,
    }))
    return pageOf(rows, input)
  })

  rest.get<DashboardQuery>('/re/realEstate/dashboard/tenantTopPage', ({ input, db }) => {
    const decorated = knownOn(db, input.endTime).filter(
      ({ decorateType, realEstateId }) => decorateType && passes(realEstateId, input.realEstateId),
    )
    // Doors done by the company itself go under its short name, the others under the decorator
    // that was noted.
    const companyOf = ({ decorateType, decorator }: Household) =>
      decorateType === 'own_company' ? db.company.shortName : decorator
    // Doors with a decorateType but no known company drop out here, yet still count in the divisor
    // of percent. With 10 decorated doors, 2 of them nameless, a company with 4 has 40.00% and the
    // shares add up to 80%.
    const companies = groupsBy(
      decorated.filter((door) => companyOf(door)),
      companyOf,
    )
    const rows = companies.map((doors) => {
      const detailList = groupsBy(doors, ({ realEstateId }) => realEstateId).map((inEstate) => ({
        realEstateName: inEstate[0]!.realEstateName,
        totalHouseholds: inEstate.length,
      }))
      return {
        decorator: companyOf(doors[0]!),
        realEstateCount: detailList.length,
        totalHouseholds: doors.length,
        percent: `${((doors.length / decorated.length) * 100).toFixed(2)}%`,
        detailList,
      }
    })
    const ranked = rows.sort((a, b) => b.totalHouseholds - a.totalHouseholds)
    // Just the text "true" asks for descending order; a sort column without it gives ascending.
    const sign = input['orderDescs[0].desc'] === 'true' ? -1 : 1
    if (input['orderDescs[0].col'] === 'totalHouseholds') {
      // This sorts the ranking again in place. Without a known column the order from most to
      // fewest households stays.
      ranked.sort((a, b) => sign * (a.totalHouseholds - b.totalHouseholds))
    }
    if (input['orderDescs[0].col'] === 'decorator') {
      ranked.sort((a, b) => sign * a.decorator.localeCompare(b.decorator, 'zh'))
    }
    return pageOf(ranked, input)
  })

  rest.get<DashboardQuery>('/re/realEstate/dashboard/operatorTopPage', ({ input, db }) => {
    const countOf = (doors: Household[]) => ({
      totalHouseholds: doors.length,
      scannedCount: doors.filter(isVisited).length,
    })
    // A building is repeated for each of its operators, so its doors count in full for every one
    // of them: 12 doors with two operators add 12 to both. The totals of the rows can therefore
    // exceed the number of households. A building with no operators adds nothing.
    const walks = groupsBy(knownOn(db, input.endTime), ({ buildingId }) => buildingId).flatMap((doors) => {
      const { buildingId, realEstateName, buildingNumber } = doors[0]!
      const { operatorIdList } = buildings(db).find(({ id }) => id === buildingId)!
      return operatorIdList.map((operatorId) => ({ operatorId, doors, realEstateName, buildingNumber }))
    })
    // The counts of an operator cover the doors of all their buildings together, and detailList
    // gives the same counts building by building.
    const rows = groupsBy(walks, ({ operatorId }) => operatorId).map((own) => ({
      operatorName: nameOf(db, own[0]!.operatorId),
      ...countOf(own.flatMap(({ doors }) => doors)),
      detailList: own.map(({ doors, realEstateName, buildingNumber }) => ({
        realEstateName,
        buildingNumber,
        ...countOf(doors),
      })),
    }))
    return pageOf(
      rows.sort((a, b) => b.scannedCount - a.scannedCount),
      input,
    )
  })

  rest.get('/re/call/selectRealEstateCallReport', ({ input, db }) => {
    // Households that were never called are left out, so an estate without calls has no row.
    const called = households(db).filter(({ callCount }) => callCount)
    const rows = groupsBy(called, ({ realEstateId }) => realEstateId).map((doors) => {
      const callNum = doors.reduce((total, { callCount }) => total + callCount, 0)
      const callSuccessNum = doors.reduce((total, { answeredCalls }) => total + answeredCalls, 0)
      // Failed calls are what remains: 5 calls with 3 answered leave 2.
      return {
        realEstateId: doors[0]!.realEstateId,
        realEstateName: doors[0]!.realEstateName,
        callNum,
        callSuccessNum,
        callFailNum: callNum - callSuccessNum,
      }
    })
    return pageOf(rows, input)
  })
}
