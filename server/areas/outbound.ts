/*
 * Sums up phone calls in two separate ways. The routes under /call/org work on single call
 * records, which callsOf joins with the customer or lead and with the caller; totalsOf then turns
 * any set of them into counts, minutes and rates. The routes under /re/call work on households of
 * an estate, which carry their own counters of calls. Nothing is cached: each request computes its
 * figures afresh from the database.
 */
import type { OutboundCallTotals, OutboundDetailQuery, OutboundSummaryQuery } from '../../src/api/outbound.ts'
import { callRecords } from '../data/callRecords.ts'
import { households, houseNumOf, type Household } from '../data/canvassing.ts'
import { customers } from '../data/customers.ts'
import { leads } from '../data/leads.ts'
import { staff } from '../data/staff.ts'
import type { Database } from '../database.ts'
import { mentions, passes, within } from '../filters.ts'
import { pageOf, type Service } from '../service.ts'
import { maskPhone } from './customers.ts'

const BOUGHT_MINUTES = 3000
/** Shorter talks say little. */
const VALID_SECONDS = 30

/**
 * A minute that has begun counts in full: 61 seconds are 2 minutes, 0 seconds are none.
 */
const minutesOf = (seconds: number) => Math.ceil(seconds / 60)
/**
 * A percentage with one decimal: 1 of 3 gives 333 after rounding and so 33.3. With nothing to
 * divide by, the rate is 0.
 */
const rateOf = (part: number, all: number) => (all ? Math.round((part / all) * 1000) / 10 : 0)

/** All calls to customers and leads, with everybody and everything that they can be summed up by. */
const callsOf = (db: Database) =>
  callRecords(db).flatMap((call) => {
    const lead = leads(db).find(({ id }) => id === call.customerId)
    // A call may be recorded under a lead's id. If that lead has since got a customerId, the call
    // counts for the customer; otherwise the lead itself stands in below.
    const fileId = lead?.customerId ?? call.customerId
    const customer = customers(db).find(({ id }) => id === fileId) ?? lead
    const caller = staff(db).find(({ id }) => id === call.creatorId)
    // Calls whose caller or called party can't be found are left out, and so are missing from
    // every total.
    if (!customer || !caller) return []
    return {
      id: call.id,
      customerName: customer.name,
      callerName: caller.name,
      called: maskPhone(customer.tel),
      callTime: Number(call.createTime),
      callDuration: call.callDuration ?? 0,
      callResult: call.callStatus ? 'success' : 'fail',
      validCall: (call.callDuration ?? 0) >= VALID_SECONDS,
      recordFileOsskey: call.ossKey ?? '',
      by: {
        SHOP: { id: customer.shopId, name: customer.shopName },
        USER: { id: caller.id, name: caller.name },
        CUSTOMER: { id: customer.id, name: customer.name },
      },
    }
  })

type OutboundCall = ReturnType<typeof callsOf>[number]

/**
 * The two rates have different bases: of 10 calls with 4 connected and 3 valid, 40 percent are
 * connected and 75 percent of those are valid. Minutes are rounded up for each call before adding,
 * so two calls of 61 seconds make 4 minutes and not 3.
 */
function totalsOf(calls: OutboundCall[]): OutboundCallTotals {
  const connected = calls.filter(({ callResult }) => callResult === 'success').length
  const valid = calls.filter(({ validCall }) => validCall).length
  return {
    totalCallCount: calls.length,
    totalCallMinutes: calls.reduce((sum, { callDuration }) => sum + minutesOf(callDuration), 0),
    connectedCount: connected,
    connectedRate: rateOf(connected, calls.length),
    validCallCount: valid,
    validCallRate: rateOf(valid, connected),
  }
}

/**
 * Finds the doors of an estate that have been called at least once, on request limited to one day
 * by visitedAt.
 */
function callsIn(db: Database, estateId: string | undefined, screenDate = '') {
  const isAskedFor = ({ realEstateId, callCount }: Household) => realEstateId === estateId && callCount > 0
  // The day begins at midnight in UTC+8, whatever the server's own time zone. Without a screenDate
  // the value stays an empty string, which isOn takes as no limit.
  const day = screenDate && Date.parse(`${screenDate}T00:00:00+08:00`)
  // The end is exclusive, so a visit at the next midnight belongs to the next day alone.
  const isOn = (moment: number) => !day || (moment >= day && moment < day + 86_400_000)
  return households(db).filter((door) => isAskedFor(door) && isOn(door.visitedAt))
}

/** What the company's calls come to. */
export function outboundArea(rest: Service) {
  rest.get('/call/org/bill/costStatistics', ({ db }) => {
    // The bill covers all calls, without any limit in time.
    const { totalCallCount, totalCallMinutes = 0 } = totalsOf(callsOf(db))
    return {
      totalRechargeMinute: BOUGHT_MINUTES,
      remainMinute: Math.max(BOUGHT_MINUTES - totalCallMinutes, 0),
      totalCallCount,
      totalCallMinute: totalCallMinutes,
      totalFreeCallMinute: 0,
    }
  })
  rest.post<OutboundSummaryQuery>('/call/org/record/summaryStatistics', ({ input, db }) => {
    const { dimension, name, callTimeStart, callTimeEnd } = input
    const calls = callsOf(db).filter(
      ({ by, callTime }) => mentions([by[dimension].name], name) && within(callTime, callTimeStart, callTimeEnd),
    )
    // Grouped by id and not by name, so two people or shops of the same name keep separate rows.
    const groups = new Map<string, OutboundCall[]>()
    for (const call of calls) groups.set(call.by[dimension].id, [...(groups.get(call.by[dimension].id) ?? []), call])
    // A group comes into being together with its first call, so own[0] exists and can supply the
    // name.
    const rows = [...groups].map(([dimensionId, own]) => ({
      dimensionId,
      dimensionName: own[0]!.by[dimension].name,
      ...totalsOf(own),
    }))
    const sorted = rows.sort((one, other) => other.totalCallCount! - one.totalCallCount!)
    // The totals cover all calls that match, while the records hold one page of the groups.
    return { ...totalsOf(calls), ...pageOf(sorted, input) }
  })
  rest.post<OutboundDetailQuery>('/call/org/record/detailPage', ({ input, db }) => {
    const calls = callsOf(db).filter(
      ({ by, customerName, callerName }) =>
        passes(by.SHOP.id, input.shopId) &&
        passes(by.USER.id, input.userId) &&
        passes(by.CUSTOMER.id, input.businessId) &&
        mentions([customerName, callerName], input.name),
    )
    const sorted = calls.sort((one, other) => other.callTime - one.callTime)
    const { records, ...page } = pageOf(sorted, input)
    // by served the filters and is taken off each record before it is sent. The totals again count
    // all matching calls, not just those on the page.
    return { ...totalsOf(calls), ...page, records: records.map(({ by: _, ...call }) => call) }
  })

  rest.get<{ id: string; name: string; screenDate: string; pageNo: string; pageSize: string }>(
    '/re/call/selectReCustomerCallReport',
    ({ input, db }) => {
      const rows = callsIn(db, input.id, input.screenDate)
        .filter(({ name }) => mentions([name], input.name))
        .map((door) => ({
          customerId: door.ccustomerId,
          customerName: door.name || houseNumOf(door),
          callNum: door.callCount,
          callSuccessNum: door.answeredCalls,
          callFailNum: door.callCount - door.answeredCalls,
          callSuccessRatio: rateOf(door.answeredCalls, door.callCount),
          isFiling: !!door.ccustomerId,
        }))
      return pageOf(rows, input)
    },
  )
  rest.get('/re/call/selectReCustomerCallCollectDataReport', ({ input, db }) => {
    const doors = callsIn(db, input.id, input.screenDate).filter(({ name }) => mentions([name], input.name))
    const sum = (field: 'callCount' | 'answeredCalls') => doors.reduce((total, door) => total + door[field], 0)
    // The ratio is taken from the sums and not averaged over doors: 1 of 2 and 8 of 8 answered
    // make 9 of 10, so 90, where the average would be 75.
    return {
      numberCalls: doors.length,
      totalNext: sum('callCount'),
      callSuccessRatio: rateOf(sum('answeredCalls'), sum('callCount')),
      totalHours: sum('answeredCalls') * 2,
    }
  })
}
