import { collection, type Database } from '../database.ts'
import { Refusal } from '../service.ts'
import { siteOf } from './customers.ts'
import { allTasks, DONE, findTask, setState, siteTasks, UNDER_WAY, type PlanNode, type PlanTask } from './plan.ts'
import { BUILDING, FINISHED, type Project } from './projects.ts'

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

export function stateOfPhase(tasks: PlanTask[]) {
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
export function followTasks(db: Database, phase: PlanNode) {
  progressOf(db, phase).own = stateOfPhase(phase.childrenList)
  settle(db, phase)
}

/** A site under construction is at the first phase that isn't done. */
export function goOn(db: Database, project: Project) {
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
