import type { PlanSaveRequest, ProjectTask } from '../../src/api/plan.ts'
import { checkDays } from '../checks.ts'
import type { Database } from '../database.ts'
import { Refusal } from '../service.ts'
import { siteOf } from './customers.ts'
import { allTasks, DONE, findTask, formerTasks, isDayOff, plans, setState, siteTasks, type PlanTask } from './plan.ts'
import { followTasks, goOn, stateOfPhase } from './planProgress.ts'
import { FINISHED, refuseIn, STOPPED, type Project } from './projects.ts'
import { taskKinds } from './stages.ts'

const DAY_MS = 86_400_000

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
