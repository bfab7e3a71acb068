/*
 * Serves the construction plans of sites: their tasks, each person's list of things to do, the
 * templates that plans are made from, and the estimates of days that go into them. A to-do list
 * starts from the sites a person serves, takes the tasks meant for their post, keeps those that
 * start soon, and turns each into an entry with its site and customer. Changes to tasks first
 * check the sites concerned and then go to the functions of the plan's data modules. The quotation
 * routes at the end connect a customer's confirmed scheme with the extra work and the templates
 * that belong to it.
 */
import type { PlanSaveRequest, TodoQuery, TodoTask } from '../../src/api/plan.ts'
import { checkTemplates } from '../data/checkTemplates.ts'
import { customerOf, customers, projects, siteOf } from '../data/customers.ts'
import { requirementOf } from '../data/demands.ts'
import { holidays } from '../data/holidays.ts'
import { allTasks, findTask, siteTasks, type PlanTask } from '../data/plan.ts'
import { savePlan } from '../data/planChanges.ts'
import { finishTask, refuseOpenWork, resumeTask } from '../data/planProgress.ts'
import { packages } from '../data/materialTemplates.ts'
import { ESTIMATED, ORDERED_WORK, projectTemplates, templateItems, workId } from '../data/planTemplates.ts'
import { BUILDING, FINISHED, refuseIn, STOPPED } from '../data/projects.ts'
import { handoverOf } from '../data/receipts.ts'
import { isManager } from '../data/scopes.ts'
import type { Staff } from '../data/staff.ts'
import { quotations } from '../data/quotations.ts'
import { extraDays, schemeWork, type ExtraSpace } from '../data/schemeWork.ts'
import { stages } from '../data/stages.ts'
import { teamMembers } from '../data/team.ts'
import type { Database } from '../database.ts'
import { mentions, passes } from '../filters.ts'
import { findIn } from '../records.ts'
import { pageOf, Refusal, type Service } from '../service.ts'

const DAY_MS = 86_400_000
/** How long before its start a task is put on the list of those who see to it. */
const AHEAD_DAYS = 14
/** From the start on site to the delivery of what was made to order. */
const ORDER_DAYS = 60
/**
 * The area for which a stage's days hold as they are; getRule scales them in proportion.
 */
const USUAL_AREA = 110

/** The tasks of all sites that a person's post answers for; managers' posts do so for every site. */
function tasksOf(db: Database, user: Staff) {
  // The empty array lets flatMap drop the memberships of others while it collects the project ids.
  const served = new Set(teamMembers(db).flatMap((member) => (member.userId === user.id ? member.projectId : [])))
  // Sites that aren't under construction add nothing, not even for managers. Below, a task must
  // also have notice set, and its posts are compared with the person's own.
  return projects(db)
    .filter(({ id, constructionStatus }) => constructionStatus === BUILDING && (isManager(user) || served.has(id)))
    .flatMap(({ id }) => allTasks(siteTasks(db, id)))
    .filter(({ notice, postIdList }) => notice && passes(postIdList, user.position.id))
}

/**
 * Finds the site behind a task id and refuses an unknown one, so that callers can check the state
 * of the site.
 */
function siteOfTask(db: Database, taskId: string) {
  const task = findTask(db, taskId)
  if (!task) throw new Refusal('任务不存在')
  return siteOf(db, task.projectId)
}

/**
 * There is no lower bound, so tasks whose start has long passed still count. An undefined start
 * compares as false and keeps the task off the list.
 */
const isComing = (db: Database, { planStartDt }: PlanTask) => planStartDt! < db.day(AHEAD_DAYS)

/** The sites on which something is for a person to do. */
export const sitesToSeeTo = (db: Database, user: Staff) =>
  new Set(tasksOf(db, user).flatMap((task) => (task.status !== 2 && isComing(db, task) ? task.projectId : [])))

/**
 * Joins a task with its site and customer. The title is the name of the site, and the task's own
 * name goes into content.
 */
function todo(db: Database, task: PlanTask): TodoTask {
  const site = siteOf(db, task.projectId)
  const customer = customerOf(db, site.customerId)
  const { id, name, type = 0, typeDesc = '', status, delayDuration = 0, checkTemplateId } = task
  return {
    id,
    type,
    typeDesc,
    status,
    delayDuration,
    checkTemplateId,
    todoTaskName: site.name,
    content: name,
    planStartDt: task.planStartDt!,
    planFinishDt: task.planFinishDt!,
    projectId: site.id,
    customerId: customer.id,
    customerName: customer.name,
    shopId: customer.shopId,
    contractDeliverDt: handoverOf(db, site.customerId),
  }
}

/**
 * The states overlap: a task with status 1 and a delay of 2 is both in progress and delayed.
 */
const TODO_STATES = {
  toBegin: ({ status }: PlanTask) => status === 0,
  inProgress: ({ status }: PlanTask) => status === 1,
  delayed: ({ delayDuration = 0 }: PlanTask) => delayDuration > 0,
}

export function planArea(rest: Service) {
  rest.post<{ projectId: string }>('/projectTask/list', ({ input, db }) => siteTasks(db, input.projectId))

  rest.post<{ id: string; status: number }[]>('/projectTask/updateStatus', ({ input, db }) => {
    if (!input.length) throw new Refusal('任务不存在')
    // The sites of all tasks are checked before the first one is finished, so a single stopped
    // site refuses the whole batch unchanged.
    for (const { id } of input) refuseIn([STOPPED], siteOfTask(db, id), '操作任务完工')
    // Entries with a status other than 2 take part in the check above but change nothing.
    const done = input.flatMap(({ id, status }) => (status === 2 ? id : []))
    // Gets the whole batch at once and must come before the loop, or some tasks would already be
    // finished when another is refused.
    refuseOpenWork(db, done)
    for (const id of done) finishTask(db, id)
  })
  rest.post<{ taskIdList: string[] }>('/projectTask/cancelFinish', ({ input, db }) => {
    // Two loops for the same reason: each site is checked before any task is resumed. Here a
    // finished site refuses too.
    for (const id of input.taskIdList) refuseIn([STOPPED, FINISHED], siteOfTask(db, id), '操作任务取消完工')
    for (const id of input.taskIdList) resumeTask(db, id)
  })
  rest.post<PlanSaveRequest>('/projectTask/saveBatch', ({ input, db }) =>
    savePlan(db, siteOf(db, input.projectInfo.id), input),
  )

  rest.post<TodoQuery>('/projectTask/myTodoTask', ({ input, db, user }) => {
    const { projectTaskStatusList, myTodoTaskStatus, customerName } = input
    const fits = myTodoTaskStatus ? TODO_STATES[myTodoTaskStatus] : () => true
    // Finished tasks come first, the latest on top; the others count as 0 and follow by planned
    // start, the earliest first. Finish times 200, none and 100 are thus listed as 200, 100, none.
    const found = tasksOf(db, user)
      .filter((task) => isComing(db, task) && passes(task.status, projectTaskStatusList) && fits(task))
      .sort((one, other) => (other.finishDt ?? 0) - (one.finishDt ?? 0) || one.planStartDt! - other.planStartDt!)
      .map((task) => todo(db, task))
    return pageOf(
      found.filter((entry) => mentions([entry.customerName], customerName)),
      input,
    )
  })

  rest.post('/projectTemplate/list', () => projectTemplates)
  rest.post('/projectTemplateItem/list', ({ input }) => {
    const template = findIn(projectTemplates, input.projectTemplateId, '施工模板不存在')
    return templateItems(template)
  })
  rest.get('/projectTemplate/getCustomerProductionOrderDate', ({ input, db }) => {
    const customer = customers(db).find(({ id }) => id === input.customerId)
    const site = projects(db).find(({ customerId }) => customerId === input.customerId)
    // The date is null until the customer has a materialOrderStatus and a site. It then lies 60
    // days after the planned start, or after today if no start is set.
    return {
      subCategoryIdList: [workId(ORDERED_WORK)],
      productOrderDate:
        customer?.materialOrderStatus && site ? (site.planStartDt || db.day(0)) + ORDER_DAYS * DAY_MS : null,
    }
  })
  rest.get('/sys/holidays/currentConfig', ({ db }) => holidays(db))

  rest.post('/checkTemplate/list', () => checkTemplates.map(({ id, name }) => ({ id, name })))
  rest.get('/checkTemplate', ({ input }) => checkTemplates.find(({ id }) => id === input.id))

  /** Larger homes take longer. */
  rest.get('/project/engQtyConfig/getRule', ({ input, db }) => {
    // Stages name their tasks without ids, so the id asked for is compared with the one that
    // workId derives from each name.
    const work = stages.flatMap(({ tasks }) => tasks).find(({ name }) => workId(name) === input.subCategoryId)
    const customer = customers(db).find(({ id }) => id === input.customerId)
    if (!work || !customer) throw new Refusal('未配置工程量规则')
    // Days grow in proportion to the area, rounded to one decimal: 4 days of work in a home of 90
    // give 360 / 110, so 3.3.
    return Math.round(((work.days * Number(customer.houseArea)) / USUAL_AREA) * 10) / 10
  })
  rest.get('/quotation/scheme/getSchemeTotalEstimationBySubCate', ({ input, db }) =>
    extraDays(db, input.customerId!, input.subCategory!),
  )
  rest.get('/quotation/scheme/selectQuotationSchemeByCustomer', ({ input, db }) => {
    // A customer may have several quotations; the confirmed one counts.
    const scheme = quotations(db).find(({ customerId, isConfirmVersion }) => {
      return customerId === input.customerId && isConfirmVersion
    })
    // The extra work is kept by customer and not by scheme. It is added to a copy, so the stored
    // quotation doesn't take on a workList. Without a confirmed scheme the answer is undefined.
    return scheme && { ...scheme, workList: schemeWork(db).get(scheme.customerId) }
  })
  rest.post<{ schemeId: string; spaceList: ExtraSpace[] }>('/quotation/scheme/saveSchemeWork', ({ input, db }) => {
    const scheme = findIn(quotations(db), input.schemeId, '预算报价不存在')
    // Replaces the customer's whole list, so spaces missing from the request are gone afterwards.
    // The key must stay the customerId, by which the route above reads it.
    schemeWork(db).set(scheme.customerId, input.spaceList)
    // This route builds its complete reply itself, while the others return plain data.
    return Response.json({ status: true, code: 100000, message: '', data: null })
  })

  // There is a template for each of the things that customers may want done.
  rest.get('/quotation/scheme/selectSchemeTemplate', ({ input, db }) => {
    const scheme = quotations(db).find(({ id }) => id === input.schemeId)
    const customer = customers(db).find(({ id }) => id === scheme?.customerId)
    // The requirement itself serves as the template's id. The next route gets it back as input.id,
    // which is why it can return it as requirementType and look up a package by it.
    return customer ? [{ quotationTemplateId: requirementOf(customer) }] : []
  })
  rest.get('/quotation/template/info', ({ input }) => ({
    requirementType: input.id,
    materialSelectTemplateId: packages.find(({ id }) => id === input.id)?.materialSelectTemplateId,
    projectTemplateList: projectTemplates.flatMap(({ id, category }) =>
      category === ESTIMATED ? { configId: id } : [],
    ),
  }))
}
