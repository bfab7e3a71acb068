import type { AuditStatus, AuditType } from '../../src/api/approval.ts'
import { processDefinitions } from '../data/auditTypes.ts'
import { projects } from '../data/customers.ts'
import { allTasks, siteTasks, type PlanTask } from '../data/plan.ts'
import type { Project } from '../data/projects.ts'
import { staff } from '../data/staff.ts'
import { teamMembers } from '../data/team.ts'
import { atBeginning, type Database } from '../database.ts'
import { BUSY_SITE } from '../demo.ts'
import { authorOf, type StoredDocument } from '../documents.ts'
import { isAgreed, seedProcess } from '../processes.ts'
import type { Random } from '../random.ts'

const DAY_MS = 86_400_000
/** Feeds load 20 records at a time. */
const MORE_THAN_A_PAGE = 26
/** How many days back the records of a site usually lie at most. */
const OLDEST = 45
/** Since so many days the company approves what its people write. */
const APPROVED_SINCE = 30
/** So many days an approval may still be on its way. */
const APPROVAL_DAYS = 3

/** A moment on a site that somebody writes about. */
export interface Occasion {
  /** The id of what is written. */
  id: string
  site: Project
  /** What was being done there. */
  task: PlanTask
  at: number
  /** How many later ones of its kind the site has. */
  later: number
  /** Whether the task was done by then; whoever reported that has not been refused. */
  isDone?: boolean
}

/**
 * Moments in the life of each site that has begun; the suffix tells the kinds of documents apart. The busiest site has
 * more than a page of what is written every few days, and less of what happens now and then.
 */
export function occasions(
  db: Database,
  random: Random,
  suffix: string,
  count: (site: Project) => number,
  atBusiest = MORE_THAN_A_PAGE,
): Occasion[] {
  return projects(db).flatMap((site) => {
    const tasks = allTasks(siteTasks(db, site.id)).filter(({ parentId, status }) => parentId && status)
    if (!tasks.length) return []
    const isBusy = site.id === BUSY_SITE
    const times = isBusy ? atBusiest : count(site)
    const days = isBusy ? site.currentDuration : Math.min(site.currentDuration, OLDEST)
    const today = new Date(site.finishDt ?? Date.now()).setHours(0, 0, 0, 0)
    return Array.from({ length: times }, (_, index) => {
      const age = 1 + Math.floor((days * (index + random.next())) / times)
      const at = today - age * DAY_MS + random.whole(8 * 60, 16 * 60) * 60_000
      const task = tasks.findLast(({ startDt }) => startDt! <= at) ?? tasks[0]!
      return { id: `${site.id}${suffix}${index || ''}`, site, task, at, later: index }
    })
  })
}

/** The same for what is written about each task of a kind when it is done, or well under way; at the busiest site, on several days. */
export function taskOccasions(
  db: Database,
  random: Random,
  suffix: string,
  type: number,
  daysAtBusiest = 1,
): Occasion[] {
  return projects(db).flatMap((site) => {
    const tasks = allTasks(siteTasks(db, site.id)).filter((task) => task.parentId && task.type === type && task.status)
    const days = site.id === BUSY_SITE ? daysAtBusiest : 1
    return tasks
      .flatMap((task) => {
        const finishedAt = task.finishDt ?? db.day(-1, 17, random.whole(0, 50))
        const last = Math.min(finishedAt + random.whole(5, 90) * 60_000, Date.now() - random.whole(5, 60) * 60_000)
        return Array.from({ length: days }, (_, index) => {
          const isDone = !index && !!task.finishDt
          return { id: `${task.id}${suffix}${index || ''}`, site, task, at: last - index * DAY_MS, isDone }
        }).filter(({ at }, index) => !index || at > task.startDt!)
      })
      .sort((one, other) => other.at - one.at)
      .map((occasion, later) => ({ ...occasion, later }))
  })
}

function stateAt(random: Random, age: number, isDone = false) {
  if (age <= APPROVAL_DAYS && random.chance(0.85)) return 'auditing'
  if (isDone) return 'pass'
  return random.chance(0.85) ? 'pass' : random.chance(0.7) ? 'nopass' : 'cancel'
}

/** What is needed of it; before there is a site, its id is empty. */
type Moment = Pick<Occasion, 'id' | 'at' | 'later' | 'isDone'> & { site: Pick<Project, 'id' | 'customerId'> }

interface Writing<Fields, At extends Moment> {
  /** Without one, documents of the kind are never approved. */
  auditType?: AuditType
  /** Whose work it is to write them. */
  author?: 'PROJECT_MANAGER' | 'SALES_PERSON' | 'DESIGNER'
  occasions: At[]
  /** What the document says, and its state where that is known. An empty one has not been submitted yet. */
  fields: (occasion: At) => Fields & { auditStatus?: '' | 'auditing' | 'nopass' | 'pass' }
}

/** Writes a document on each occasion, with the approval that it has been through since. */
export function write<Fields extends object, At extends Moment>(
  db: Database,
  random: Random,
  kind: Writing<Fields, At>,
) {
  const { auditType, author = 'PROJECT_MANAGER', fields } = kind
  const needsApproval = auditType && processDefinitions(db, auditType).length > 0
  return kind.occasions.map((occasion) => {
    const { id, site, at } = occasion
    const member = teamMembers(db).find(
      ({ customerId, userType }) => customerId === site.customerId && userType === author,
    )!
    const user = staff(db).find((entry) => entry.id === member.userId)!
    const frame = { id, projectId: site.id, customerId: site.customerId, createTime: at, ...authorOf(user) }
    // In whole days, so that the company begins in the same way at every hour.
    const age = Math.floor((db.day(1) - at) / DAY_MS)
    const { auditStatus: known, ...said } = fields(occasion)
    const settled = (auditStatus: AuditStatus | '') => ({
      ...frame,
      ...said,
      // Owners sign what has passed.
      ...(!isAgreed({ auditStatus }) && { signaturePicture: undefined }),
      auditStatus,
      processInstanceId: '',
    })
    if (known === '') return settled('')
    if (!auditType || !needsApproval || age > APPROVED_SINCE) return settled('auto_pass')
    // One of every kind waits for its approver.
    const isWaiting = site.id === BUSY_SITE && !occasion.later
    const auditStatus = known ?? (isWaiting ? 'auditing' : stateAt(random, age, occasion.isDone))
    const document = { auditType, businessKey: id, customerId: site.customerId, projectId: site.id }
    return { ...settled(auditStatus), processInstanceId: seedProcess(db, user, document, auditStatus, at) }
  })
}

/** Documents of the seed that are still being approved. Their processes have their ids. */
export const withOpenApprovals = <Stored extends StoredDocument>(
  records: (db: Database) => Stored[],
  auditTypeOf: (document: Stored) => AuditType,
) =>
  atBeginning((db) => {
    const waiting = records(db).filter(({ processInstanceId }) => processInstanceId)
    for (const record of waiting) {
      const { id, customerId, projectId, creatorId, createTime, auditStatus } = record
      const auditType = auditTypeOf(record)
      const author = staff(db).find((user) => user.id === creatorId)!
      const document = { auditType, businessKey: id, customerId, projectId }
      seedProcess(db, author, document, auditStatus === 'nopass' ? 'nopass' : 'auditing', createTime)
    }
  })

/** The owner's signature, from that time or just now. */
export const signedAt = (at: number) => ({
  path: 'VELK/images/people/signature.png',
  createTime: Math.min(at, Date.now()),
})

/** Pictures of what was being done: the whole room and two details. */
export const photos = ({ nodeType }: PlanTask, count = 1) =>
  ['', '-2', '-3'].slice(0, count).map((detail, index) => ({
    name: `现场照片${index + 1}.png`,
    suffix: '.png',
    path: `VELK/images/sites/${nodeType}${detail}.png`,
  }))
