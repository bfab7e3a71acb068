import type { PlanSaveRequest, ProjectTask } from '../../src/api/plan.ts'
import { collection, type Database } from '../database.ts'
import { checkDays } from '../checks.ts'
import { Refusal } from '../service.ts'
import { checkTemplateFor } from './checkTemplates.ts'
import { projects, siteOf } from './customers.ts'
import { holidays } from './holidays.ts'
import { BUILDING, FINISHED, refuseIn, STOPPED, type Project } from './projects.ts'
import { stages, taskKinds, totalDays } from './stages.ts'

const DAY_MS = 86_400_000
const STATES = ['未开始', '进行中', '已完成']
const UNDER_WAY = 1
export const DONE = 2
/** A site whose time isn't up has something left to do. */
const ALMOST = 0.97
/** Then all is done, and looked at for some days before it is handed over. */
const HANDOVER_DAYS = 4

/** An item of a plan as the service keeps it. */
export type PlanTask = ProjectTask & { id: string; projectId: string; status: number }
export type PlanNode = PlanTask & { childrenList: PlanTask[] }

const isDayOff = (db: Database, at: number) =>
  [0, 6].includes(new Date(at).getDay()) || holidays(db).includes(new Date(at).setHours(0, 0, 0, 0))

/** The working days that a site was planned for. */
function workingDays(db: Database, { planStartDt, planDuration }: Project) {
  const days = Array.from({ length: planDuration }, (_, index) => planStartDt + index * DAY_MS)
  return days.filter((day) => !isDayOff(db, day))
}

/** How many days after the planned end a moment lies, negative before it. */
const daysLate = (planFinishDt: number, at: number) => Math.ceil((at - planFinishDt) / DAY_MS)

/** Sets how far an item has got, with the days it is late or early. */
function setState(db: Database, item: PlanTask, status: number) {
  const now = Date.now()
  item.status = status
  item.statusDesc = STATES[status]
  item.startDt = status ? (item.startDt ?? now) : null
  item.finishDt = status === DONE ? (item.finishDt ?? now) : null
  const late = daysLate(item.planFinishDt!, item.finishDt ?? db.day(0))
  item.delayDuration = status === DONE ? late : Math.max(late, 0)
}

function planFor(db: Database, project: Project): PlanNode[] {
  if (!project.constructionTemplateId) return []
  const days = workingDays(db, project)
  const { id: projectId, constructionStatus, planStartDt, planDuration, expectedDuration, currentDuration } = project
  const isOver = constructionStatus !== STOPPED && currentDuration === expectedDuration
  const passed = isOver ? 1 : Math.min(currentDuration / expectedDuration, ALMOST)
  const workedDays = isOver && constructionStatus === BUILDING ? expectedDuration - HANDOVER_DAYS : expectedDuration

  /** How many working days it takes until so much of the site's time has passed, the one that is under way included. */
  function workingDaysUntil(part: number) {
    const lastDay = planStartDt + (Math.ceil(part * planDuration) - 1) * DAY_MS
    return part && Math.min(days.filter((day) => day < lastDay).length + 1, days.length)
  }

  /** An item that takes up the part of the site's time between the two, each from 0 to 1. */
  const item = (id: string, from: number, to: number, fields: Partial<ProjectTask>): PlanTask => {
    const first = Math.min(workingDaysUntil(from), days.length - 1)
    const end = Math.max(workingDaysUntil(to), first + 1)
    const firstReal = Math.floor(from * workedDays)
    const endReal = Math.max(Math.floor(to * workedDays), firstReal + 1)
    const moment = (day: number, hour: number) => planStartDt + day * DAY_MS + hour * 3_600_000
    const planned = {
      id,
      projectId,
      name: '',
      status: 0,
      planStartDt: days[first]!,
      planDuration: end - first,
      planFinishDt: days[end - 1]! + DAY_MS - 1000,
      ...fields,
      typeDesc: fields.type ? taskKinds[fields.type - 1] : '',
    }
    if (passed > from) Object.assign(planned, { startDt: moment(firstReal, 8.5) })
    if (passed >= to) Object.assign(planned, { finishDt: moment(endReal - 1, 17) })
    setState(db, planned, passed >= to ? DONE : passed > from ? UNDER_WAY : 0)
    return planned
  }

  return stages.map(({ nodeType, name, postIdList, tasks }, position) => {
    const id = `${projectId}${position + 1}0`
    const childrenList = tasks.map((task, index) =>
      item(`${id}${index + 1}`, task.day / totalDays, (task.day + task.days) / totalDays, {
        parentId: id,
        nodeType,
        name: task.name,
        type: task.type,
        postIdList: task.postIdList,
        notice: true,
        sortNum: 10 * (index + 1),
        ...checkTemplateFor(task.name),
      }),
    )
    const last = tasks.at(-1)!
    const node = item(id, tasks[0]!.day / totalDays, (last.day + last.days) / totalDays, {
      name,
      nodeType,
      type: 1,
      postIdList,
      notice: false,
      sortNum: 10 * (position + 1),
    })
    // Days are rounded: the last task may end after the phase.
    const planFinishDt = childrenList.at(-1)!.planFinishDt!
    const planDuration = days.filter((day) => day >= node.planStartDt! && day <= planFinishDt).length
    Object.assign(node, { planFinishDt, planDuration })
    setState(db, node, node.status)
    return { ...node, childrenList }
  })
}

/** The construction plans of all sites, by the site's id. */
export const plans = collection(
  'plans',
  (db) => new Map(projects(db).map((project) => [project.id, planFor(db, project)])),
)

/** The nodes of a site's plan, each with its tasks in `childrenList`. */
export const siteTasks = (db: Database, projectId: string): PlanNode[] => plans(db).get(projectId) ?? []

/** All nodes and tasks of a plan, each node before its tasks. */
export const allTasks = (nodes: PlanNode[]): PlanTask[] => nodes.flatMap((node) => [node, ...node.childrenList])

/** How late a site under construction is: as late as the work that should have been done there first. */
export function delayOf(db: Database, { id, constructionStatus, planFinishDt }: Project) {
  if (constructionStatus !== BUILDING) return { extensionStatus: 0, extensionDuration: 0 }
  const open = allTasks(siteTasks(db, id)).filter(({ status }) => status !== DONE)
  const overdue = daysLate(planFinishDt, db.day(0))
  const extensionDuration = Math.max(0, overdue, ...open.map(({ delayDuration = 0 }) => delayDuration))
  return { extensionStatus: overdue > 0 ? 2 : extensionDuration ? 1 : 0, extensionDuration }
}

/** A node or task of any site. */
export function findTask(db: Database, taskId: string): PlanTask | undefined {
  for (const nodes of plans(db).values()) {
    const found = allTasks(nodes).find(({ id }) => id === taskId)
    if (found) return found
  }
}

/** What has been taken out of the plans. */
const formerTasks = collection('formerTasks', () => new Map<string, PlanTask>())

/** A node or task that a record is about: it may have left the plan since. */
export const taskOfRecord = (db: Database, taskId: string) => findTask(db, taskId) ?? formerTasks(db).get(taskId)

/** How far an item has got apart from what reports say, and how far each report says that it has. */
interface Progress {
  own: number
  reported: Map<string, number>
}

const progress = collection('progress', () => new Map<string, Progress>())

function progressOf(db: Database, { id, status }: PlanTask) {
  const known = progress(db).get(id) ?? { own: status, reported: new Map() }
  progress(db).set(id, known)
  return known
}

function stateOfPhase(tasks: PlanTask[]) {
  if (tasks.every(({ status }) => status === DONE)) return DONE
  return tasks.some(({ status }) => status) ? UNDER_WAY : 0
}

/** Brings an item to where its progress says, and with it its phase and the site. */
function settle(db: Database, item: PlanTask | PlanNode) {
  const { own, reported } = progressOf(db, item)
  const isOpen = item.childrenList?.some(({ status }) => status !== DONE)
  const status = Math.min(isOpen ? UNDER_WAY : DONE, Math.max(own, ...reported.values()))
  const project = siteOf(db, item.projectId)
  // What has been handed over as done stays so, whatever becomes of a report.
  if (status === item.status || project.constructionStatus === FINISHED) return
  setState(db, item, status)
  const phase = siteTasks(db, project.id).find(({ id }) => id === item.parentId)
  if (phase) followTasks(db, phase)
  goOn(db, project)
}

/** Brings a phase to where its tasks are. */
function followTasks(db: Database, phase: PlanNode) {
  progressOf(db, phase).own = stateOfPhase(phase.childrenList)
  settle(db, phase)
}

/** A site under construction is at the first phase that isn't done. */
function goOn(db: Database, project: Project) {
  if (project.constructionStatus !== BUILDING) return
  const nodes = siteTasks(db, project.id)
  const current = nodes.find(({ status }) => status !== DONE) ?? nodes.at(-1)
  project.currentNodeType = current?.nodeType ?? ''
}

/** Lets a site be built, or go on being built after a stop or a completion that was taken back. */
export function build(db: Database, project: Project) {
  project.constructionStatus = BUILDING
  for (const item of allTasks(siteTasks(db, project.id))) settle(db, item)
  goOn(db, project)
}

/** A phase is done once all of its work is: refuses to finish one that would leave some of it open. */
export function refuseOpenWork(db: Database, done: string[]) {
  for (const { name, childrenList = [] } of done.flatMap((id) => findTask(db, id) ?? [])) {
    const open = childrenList.filter(({ id, status }) => status !== DONE && !done.includes(id!))
    if (open.length) throw new Refusal(`${name}还有未完工的任务：${open.map((task) => task.name).join('、')}`)
  }
}

/** Marks a node or task as finished now, whatever reports say. One that a report has finished stays that report's. */
export function finishTask(db: Database, taskId: string) {
  const task = findTask(db, taskId)
  if (!task || task.status === DONE) return
  progressOf(db, task).own = DONE
  settle(db, task)
}

/** Marks a node or task as under way, also one that was taken for finished: what was reported until now counts no more. */
export function resumeTask(db: Database, taskId: string) {
  const task = findTask(db, taskId)
  if (!task) return
  progress(db).set(taskId, { own: UNDER_WAY, reported: new Map() })
  settle(db, task)
}

/** Begins or finishes a task for as long as the report that says so stands. */
export function reportTask(db: Database, reportId: string, taskId: string, isDone: boolean) {
  const task = findTask(db, taskId)
  if (!task) return
  progressOf(db, task).reported.set(reportId, isDone ? DONE : UNDER_WAY)
  settle(db, task)
}

/** Names a report of the past by which a task was finished, or will be once it has passed. */
export function creditReport(db: Database, reportId: string, taskId: string) {
  const task = findTask(db, taskId)
  if (!task) return
  const known = progressOf(db, task)
  known.own = UNDER_WAY
  known.reported.set(reportId, DONE)
}

/** Brings the tasks of a report to where it says, or to where they are without it. */
export function settleReport(db: Database, reportId: string, fate: 'passed' | 'refused' | 'deleted') {
  for (const [taskId, { reported }] of progress(db)) {
    const said = reported.get(reportId)
    if (said === undefined) continue
    // What somebody took for done has begun at least, unless the report was a mistake.
    if (fate === 'refused') reported.set(reportId, said === DONE ? UNDER_WAY : 0)
    if (fate === 'deleted') reported.delete(reportId)
    const task = findTask(db, taskId)
    if (task) settle(db, task)
  }
}

const works = (db: Database, site: Project, at: number) => !!site.constructionHolidays || !isDayOff(db, at)

/** On how many days a site would have been worked on from one moment to the day of another. */
export function workdaysBetween(db: Database, site: Project, from: number, to: number) {
  const first = new Date(from).setHours(0, 0, 0, 0)
  const days = Math.max(0, Math.round((new Date(to).setHours(0, 0, 0, 0) - first) / DAY_MS))
  checkDays(days, '停工天数')
  return Array.from({ length: days }, (_, index) => first + index * DAY_MS).filter((day) => works(db, site, day)).length
}

/**
 * Moves the end of a node or task back by so many working days, and all that is still to be done after it, unless it is
 * late alone.
 */
export function postpone(db: Database, taskId: string, days: number, alone: boolean) {
  const late = findTask(db, taskId)
  if (!late) return
  const end = late.planFinishDt!
  const nodes = siteTasks(db, late.projectId)
  const site = siteOf(db, late.projectId)
  function later(at: number) {
    let moved = at
    for (let left = days; left > 0; left -= Number(works(db, site, moved))) moved += DAY_MS
    return moved
  }
  for (const item of allTasks(nodes)) {
    const follows = !alone && item.status !== DONE && item.planStartDt! > end
    const grows = item === late || (item.id === late.parentId && (!alone || item.planFinishDt === end))
    if (follows) item.planStartDt = later(item.planStartDt!)
    if (grows) item.planDuration! += days
    if (follows || grows) item.planFinishDt = later(item.planFinishDt!)
    setState(db, item, item.status)
  }
  const planFinishDt = Math.max(site.planFinishDt, ...nodes.map((node) => node.planFinishDt!))
  const planDuration = site.planDuration + Math.round((planFinishDt - site.planFinishDt) / DAY_MS)
  Object.assign(site, { planFinishDt, planDuration })
}

/** Replaces the plan of a site; items that are new get their ids. How far the work has got is not for the plan to say. */
export function savePlan(db: Database, project: Project, { taskList, projectInfo }: PlanSaveRequest) {
  refuseIn([STOPPED, FINISHED], project, '修改施工计划')
  const saved = (task: ProjectTask, parentId?: string): PlanTask => {
    checkDays(task.planDuration, '施工天数')
    const known = task.id ? findTask(db, task.id) : undefined
    const { status = 0, startDt, finishDt } = known ?? {}
    const typeDesc = task.type ? taskKinds[task.type - 1] : ''
    const planned = { ...known, ...task, id: task.id || db.newId(), projectId: project.id, parentId, typeDesc }
    const item = { ...planned, status, startDt, finishDt }
    setState(db, item, status)
    return item
  }
  const nodes = taskList.map((task) => {
    const node = saved(task)
    return { ...node, childrenList: (task.childrenList ?? []).map((child) => saved(child, node.id)) }
  })
  const before = siteTasks(db, project.id)
  const kept = new Set(allTasks(nodes).map(({ id }) => id))
  const removed = allTasks(before).filter(({ id }) => !kept.has(id))
  const lost = removed.filter(({ status }) => status)
  if (lost.length) throw new Refusal(`${lost.map(({ name }) => name).join('、')}已开工，不能删除，请重新打开施工计划`)
  for (const item of removed) formerTasks(db).set(item.id, item)
  plans(db).set(project.id, nodes)
  // A phase may have something left to do now, or nothing any more.
  for (const node of nodes) {
    const { childrenList = [] } = before.find(({ id }) => id === node.id) ?? {}
    const isFilled = node.childrenList.length > 0
    if (isFilled && stateOfPhase(node.childrenList) !== stateOfPhase(childrenList)) followTasks(db, node)
  }
  goOn(db, project)
  const { constructionHolidays, constructionTemplateId } = projectInfo
  const { planStartDt = project.planStartDt, planFinishDt = project.planFinishDt } = projectInfo
  Object.assign(project, {
    constructionHolidays: Number(constructionHolidays),
    constructionTemplateId: constructionTemplateId ?? project.constructionTemplateId,
    planStartDt,
    planFinishDt,
    // Sites count every day, plans only those on which somebody works.
    planDuration: Math.ceil((planFinishDt - planStartDt) / DAY_MS),
  })
}
