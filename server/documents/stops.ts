/*
 * Takes a stop of work on a site from request to resumption, and seeds past ones. The code here
 * leaves the site alone until onPass marks it STOPPED and puts the stop's id into stopWorkId. The
 * returnWork operation looks the stop up, demands that the site still names it, moves the
 * unfinished plan, notes the resumption on the stop and frees the site. The seed keeps to the same
 * link: a stop that a site names has no resumption yet.
 */
import dayjs from 'dayjs'
import type { ProjectFeedRecord, StopResumeRecord } from '../../src/api/siteRecord.ts'
import { check } from '../checks.ts'
import { projects, siteOf } from '../data/customers.ts'
import { dictionaries } from '../data/dictionaries.ts'
import { allTasks, siteTasks } from '../data/plan.ts'
import { postpone, workdaysBetween } from '../data/planChanges.ts'
import { build } from '../data/planProgress.ts'
import { FINISHED, refuseIn, STOPPED, WAITING, type Project } from '../data/projects.ts'
import { collection, type Database } from '../database.ts'
import { authorOf, serveDocuments, type StoredDocument } from '../documents.ts'
import { isAgreed } from '../processes.ts'
import { findIn } from '../records.ts'
import { Refusal, type Service } from '../service.ts'
import { occasions, photos, write } from './seed.ts'

const DAY_MS = 86_400_000

type StopForm = Omit<StopResumeRecord, keyof ProjectFeedRecord>
type StoredStop = StoredDocument & StopForm

/** Why work stops; the last, "other", would tell an owner nothing. */
const reasons = dictionaries.root_erp_project_stop_work_reason!

export const reasonOf = (stop?: StoredStop) => reasons.find(({ value }) => value === stop?.reason)?.label

const explain = (reason: string, date: number) =>
  `尊敬的业主，因${reason}，您家项目将在${dayjs(date).format('YYYY-MM-DD')}停工`

export const stops = collection('stops', (db, random): StoredStop[] => {
  const isStopped = ({ constructionStatus }: Project) => constructionStatus === STOPPED
  // A stopped site asks for one stop for certain and draws no chance; another site gets one with a
  // chance of 0.15.
  const moments = occasions(db, random, '5', (site) => (isStopped(site) || random.chance(0.15) ? 1 : 0), 3)
  // A stopped site's moment is set back by its stopWorkDuration, so that both tell of the same
  // day: 4 gives db.day(-4, 9).
  const records = write(db, random, {
    auditType: 'STOP_WORK',
    occasions: moments.map((moment) =>
      isStopped(moment.site) ? { ...moment, at: db.day(-moment.site.stopWorkDuration, 9) } : moment,
    ),
    fields: ({ site, task, at, later }) => {
      const reason = random.pick(reasons.slice(0, -1))
      return {
        reason: reason.value,
        stopReturnDate: at,
        description: explain(reason.label, at),
        attachments: photos(task),
        customerCanLook: true,
        // No other is asked for before one has been decided.
        ...((isStopped(site) || later > 0) && { auditStatus: 'pass' as const }),
      }
    },
  })
  // An approved stop that no site names is over, and gets a resumption below.
  const stillStopped = new Set(projects(db).map(({ stopWorkId }) => stopWorkId))
  return records.map((stop) => {
    if (!isAgreed(stop) || stillStopped.has(stop.id)) return stop
    // A day after the stop was filed, but never in the future: one filed five hours ago resumes
    // now.
    const createTime = Math.min(stop.createTime + DAY_MS, Date.now())
    const { creator, avatar, positionName, attachments } = stop
    const description = `尊敬的业主，您的工地已于${dayjs(createTime).format('YYYY-MM-DD')}复工`
    const author = { creator, avatar, positionName }
    return { ...stop, returnWorkCO: { ...author, createTime, stopReturnDate: createTime, description, attachments } }
  })
})

export function stopArea(rest: Service) {
  serveDocuments(rest, {
    auditType: 'STOP_WORK',
    records: stops,
    isCorrected: true,
    changedWhen: ['auto_pass'],
    keepsApproval: true,
    paths: {
      page: '/stopReturnWork/selectInfoPage',
      detail: 'GET /stopReturnWork/info',
      save: ['/stopReturnWork/stopWork', '/stopReturnWork/updateStopWork'],
    },
    toRecord(
      { projectId, reason, stopReturnDate, description, attachments }: StopForm & StoredDocument,
      { db, known },
    ) {
      // A refused stop counts as well, since it can still be corrected. A correction has known set
      // and skips the test, or it would trip over itself.
      const isPending = ({ auditStatus }: StoredStop) => auditStatus === 'auditing' || auditStatus === 'nopass'
      if (!known && stops(db).some((stop) => stop.projectId === projectId && isPending(stop)))
        throw new Refusal('当前工地已发起停工审核，请勿重复发起流程')
      check([
        [reason, '请选择停工原因'],
        [stopReturnDate, '请选择停工日期'],
        [description, '请输入停工说明'],
      ])
      return { reason, stopReturnDate, description, attachments, customerCanLook: true }
    },
    refuseOutdated(stop, db) {
      // What is corrected while it holds stops nothing again.
      if (!isAgreed(stop)) refuseIn([WAITING, STOPPED, FINISHED], siteOf(db, stop.projectId), '申请停工')
    },
    // Status and id go together, because returnWork refuses a site on which either doesn't match.
    onPass(stop, db) {
      Object.assign(siteOf(db, stop.projectId), {
        constructionStatus: STOPPED,
        stopWorkId: stop.id,
        stopWorkDuration: 0,
      })
    },
  })

  /** All that isn't done yet comes later by the days on which somebody would have worked. */
  function movePlan(db: Database, site: Project, { stopReturnDate }: StoredStop, resumedAt: number) {
    // Entries without a parentId are passed over, so the first unfinished task below another takes
    // the delay; where none is open, nothing moves.
    const next = allTasks(siteTasks(db, site.id)).find(({ parentId, finishDt }) => parentId && !finishDt)
    if (next) postpone(db, next.id, workdaysBetween(db, site, stopReturnDate, resumedAt), false)
  }

  rest.post<Omit<StopForm, 'reason'> & { stopWorkId: string }>('/stopReturnWork/returnWork', ({ input, db, user }) => {
    // Here stopReturnDate is the day on which work resumes; on the stop, the same field is the day
    // on which it ended.
    const { stopWorkId, stopReturnDate, description, attachments } = input
    const stop = findIn(stops(db), stopWorkId, '当前工地未停工')
    const site = siteOf(db, stop.projectId)
    // The id is compared too, so that an older stop can't resume a site that a later one holds.
    if (site.constructionStatus !== STOPPED || site.stopWorkId !== stop.id) throw new Refusal('当前工地未停工')
    movePlan(db, site, stop, stopReturnDate)
    stop.returnWorkCO = { ...authorOf(user), createTime: Date.now(), stopReturnDate, description, attachments }
    // The site is freed before build runs, which thus sees the moved plan and no stop.
    Object.assign(site, { stopWorkId: '', stopWorkDuration: 0 })
    build(db, site)
  })
}
