import type { Database } from '../database.ts'
import { Random } from '../random.ts'
import { Refusal } from '../service.ts'
import type { Customer } from './customers.ts'
import { stageAt } from './stages.ts'

const DAY_MS = 86_400_000
/** Days from filing a customer to the start on site. */
const PREPARATION_DAYS = 68
/** At five in the afternoon. */
const FINISHED_AT = 17 * 3_600_000
/** A site gets its construction plan that long before the work begins. */
const PLANNED_AHEAD_DAYS = 14

/** States of a site. */
export const BUILDING = 0
export const WAITING = 1
export const FINISHED = 2
export const STOPPED = 5

const STATE_WORDS: Record<number, string> = { [WAITING]: '待开工', [FINISHED]: '已竣工', [STOPPED]: '已停工' }

/** Refuses an operation that has no place on a site in one of these states. */
export function refuseIn(states: number[], { constructionStatus }: Project, operation: string) {
  if (!states.includes(constructionStatus)) return
  throw new Refusal(`当前工地${STATE_WORDS[constructionStatus]}，不能${operation}`)
}

/** A site is called by its entrance. */
export const siteName = ({ houseProjectName, houseNum }: Pick<Customer, 'houseProjectName' | 'houseNum'>) =>
  `${houseProjectName}${houseNum.split('单元')[0]}单元`

/** The work site of a customer who was filed long enough ago. */
export function projectFor(db: Database, random: Random, customer: Customer) {
  const planStartDt = new Date(customer.createTime).setHours(0, 0, 0, 0) + PREPARATION_DAYS * DAY_MS
  const isPlanned = planStartDt < db.day(PLANNED_AHEAD_DAYS)
  const planDuration = random.whole(18, 26) * 5
  const elapsed = Math.max(Math.floor((db.day(0) - planStartDt) / DAY_MS), 0)
  const delay = random.chance(0.35) ? random.whole(3, 24) : 0
  const finished = elapsed > planDuration + delay
  const stopped = !finished && elapsed > 20 && random.chance(0.15)
  const constructionStatus = finished ? FINISHED : stopped ? STOPPED : elapsed > 0 ? BUILDING : WAITING
  const building = !finished && elapsed > 0
  const progress = Math.min(elapsed / (planDuration + delay), 1)
  const openRectifications = building && random.chance(0.3) ? random.whole(1, 3) : 0
  const camera = building && random.chance(0.7)
  const isOnline = camera && random.chance(0.8)
  // The sites that come after this one are known by what chance makes of them.
  if (building) random.next()
  return {
    id: customer.projectId,
    name: siteName(customer),
    tenantId: db.company.id,
    customerId: customer.id,
    deptId: customer.shopId,
    departmentId: customer.shopId,
    constructionStatus,
    stopWorkDuration: stopped ? random.whole(2, 15) : 0,
    stopWorkId: stopped ? `${customer.projectId}5` : '',
    currentDuration: Math.min(elapsed, planDuration + delay),
    planDuration,
    /** What the site takes in the end, delays included. */
    expectedDuration: planDuration + delay,
    planStartDt,
    planFinishDt: isPlanned ? planStartDt + planDuration * DAY_MS - 1000 : 0,
    startDt: elapsed > 0 ? planStartDt : null,
    finishDt: finished ? planStartDt + (planDuration + delay) * DAY_MS + FINISHED_AT : null,
    /** Faults that had been found and not repaired when the records begin. */
    openRectifications,
    currentNodeType: elapsed ? stageAt(progress) : '',
    deviceBindStatus: camera ? 'BING' : finished ? 'UN_BING' : 'NO_BING',
    cameraOnlineStatus: camera ? (isOnline ? 'online' : 'offline') : '',
    cuttingStatus: 1,
    completionStatus: null as number | null,
    asterisk: random.chance(0.12) ? '1' : '0',
    constructionMode: random.pick(['construction_package', 'construction_own']),
    /** For the whole building work, where that was approved at the launch. */
    packagePrice: undefined as number | string | undefined,
    constructionHolidays: 0,
    constructionTemplateId: isPlanned ? '1' : '',
    autoIndentDur: 0,
    creatorId: customer.creatorId,
  }
}

export type Project = ReturnType<typeof projectFor>

/** A site whose project has just been launched: nothing is planned yet. */
export function newProject(db: Database, customer: Customer, id: string): Project {
  const filedToday = { ...customer, createTime: Date.now(), projectId: id }
  const unplanned = { planStartDt: 0, planDuration: 0, expectedDuration: 0 }
  return { ...projectFor(db, new Random(id), filedToday), ...unplanned }
}
