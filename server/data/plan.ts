import type { ProjectTask } from '../../src/api/plan.ts'
import { collection, type Database } from '../database.ts'
import { checkTemplateFor } from './checkTemplates.ts'
import { projects } from './customers.ts'
import { holidays } from './holidays.ts'
import { BUILDING, STOPPED, type Project } from './projects.ts'
import { stages, taskKinds, totalDays } from './stages.ts'

const DAY_MS = 86_400_000
const STATES = ['未开始', '进行中', '已完成']
export const UNDER_WAY = 1
export const DONE = 2
/** A site whose time isn't up has something left to do. */
const ALMOST = 0.97
/** Then all is done, and looked at for some days before it is handed over. */
const HANDOVER_DAYS = 4

/** An item of a plan as the service keeps it. */
export type PlanTask = ProjectTask & { id: string; projectId: string; status: number }
export type PlanNode = PlanTask & { childrenList: PlanTask[] }

export const isDayOff = (db: Database, at: number) =>
  [0, 6].includes(new Date(at).getDay()) || holidays(db).includes(new Date(at).setHours(0, 0, 0, 0))

/** The working days that a site was planned for. */
function workingDays(db: Database, { planStartDt, planDuration }: Project) {
  const days = Array.from({ length: planDuration }, (_, index) => planStartDt + index * DAY_MS)
  return days.filter((day) => !isDayOff(db, day))
}

/** How many days after the planned end a moment lies, negative before it. */
const daysLate = (planFinishDt: number, at: number) => Math.ceil((at - planFinishDt) / DAY_MS)

/** Sets how far an item has got, with the days it is late or early. */
export function setState(db: Database, item: PlanTask, status: number) {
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
export const formerTasks = collection('formerTasks', () => new Map<string, PlanTask>())

/** A node or task that a record is about: it may have left the plan since. */
export const taskOfRecord = (db: Database, taskId: string) => findTask(db, taskId) ?? formerTasks(db).get(taskId)
