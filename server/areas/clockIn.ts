/*
 * Records when staff come to and leave a site, lists those days and draws the code that is scanned
 * there. A day is one record for a user and a site: the first clock-in creates it, and later ones
 * on the same day update it. Checking and clocking in share the same test of the site, so both
 * refuse a finished one. Both lists run the same search and differ in how they lay out the page.
 */
import type { ClockIn, ClockInQuery, ClockInRecord } from '../../src/api/clockIn.ts'
import { groupRows } from '../../src/core/groups.ts'
import { clockIns, newDay, shownDay } from '../data/clockIns.ts'
import { projects } from '../data/customers.ts'
import { FINISHED } from '../data/projects.ts'
import type { Staff } from '../data/staff.ts'
import type { Database } from '../database.ts'
import { mentions, passes, within } from '../filters.ts'
import { drawCode } from '../qrCode.ts'
import { findIn } from '../records.ts'
import { pageOf, Refusal, type Service } from '../service.ts'

function siteToClockInAt(db: Database, projectId?: string) {
  const project = findIn(projects(db), projectId, '工地不存在，请重新扫描工地的打卡码')
  if (project.constructionStatus === FINISHED) throw new Refusal('该工地已竣工，无需打卡')
  return project
}

/**
 * Looks for a record since local midnight, so after midnight the next clock-in starts a new day.
 */
const today = (db: Database, user: Staff, site?: string) =>
  clockIns(db).find(
    ({ userId, projectId, createTime }) =>
      userId === user.id && projectId === site && createTime >= new Date().setHours(0, 0, 0, 0),
  )

function found(db: Database, query: ClockInQuery) {
  // A bound that wasn't given passes through unparsed, since parsing undefined would give NaN.
  const [start, end] = [query.createStartDt, query.createEndDt].map((text) => text && new Date(text).getTime())
  // Days are put into their shown form before filtering, because the filter reads the names of
  // project and user from it.
  const days = clockIns(db).map((day) => shownDay(db, day))
  return days.filter(
    ({ projectId, projectName, userId, userName, createTime }) =>
      passes(projectId, query.projectId) &&
      passes(userId, query.userId) &&
      mentions([projectName], query.projectName ?? '') &&
      mentions([userName], query.userName ?? '') &&
      within(createTime, start, end),
  )
}

/**
 * The month is padded to two digits, so March gives 03月.
 */
const monthOf = ({ createTime }: ClockInRecord) => {
  const date = new Date(createTime)
  return `${date.getFullYear()}年${String(date.getMonth() + 1).padStart(2, '0')}月`
}

/** Presence on the work sites. */
export function clockInArea(rest: Service) {
  rest.get('/clockIn/validate', ({ input, db }) => !!siteToClockInAt(db, input.projectId))
  rest.get('/project/clockConfig/get', () => ({ photoRequired: true }))
  rest.get('/clockIn/getCurrentUserToday', ({ input, db, user }) => today(db, user, input.projectId))

  /** The first time of a day is when somebody comes, the last when they leave. */
  rest.post<ClockIn>('/clockIn/create', ({ input, db, user }) => {
    const project = siteToClockInAt(db, input.projectId)
    const { address, clockInPicture } = input
    const now = Date.now()
    const begun = today(db, user, project.id)
    // Every later clock-in moves the leaving time, picture and address on: at 8:00, 12:00 and
    // 18:00, the day ends at 18:00 and the 12:00 entry is overwritten.
    if (begun) Object.assign(begun, { offWorkDate: now, clockOffPicture: clockInPicture, address })
    else clockIns(db).unshift({ ...newDay(db, db.newId(), user, project, now), clockInPicture, address })
  })

  rest.post<ClockInQuery>('/clockIn/page', ({ input, db }) => pageOf(found(db, input), input))
  rest.post<ClockInQuery>('/clockIn/pageGroupByMonth', ({ input, db }) => {
    // The page is cut first and grouped afterwards. A month can thus continue on the next page,
    // and total counts days, not months.
    const { records, total } = pageOf(found(db, input), input)
    return {
      records: groupRows(records, monthOf).map(({ key, rows }) => ({ [key]: rows })),
      total,
    }
  })

  rest.get('/clockIn/getQrCode', ({ input, db, request }) => {
    const path = `VELK/qrcode/clock-in-${input.projectId}.svg`
    // Resolving against the request makes the code lead to the same host that was asked for it.
    const page = new URL(
      `/pages-common/h5/punchCard?projectId=${encodeURIComponent(input.projectId ?? '')}`,
      request.url,
    )
    // The path depends on the project alone, so asking again replaces the earlier drawing.
    db.group.files.set(path, drawCode(page.href))
    return { path }
  })
}
