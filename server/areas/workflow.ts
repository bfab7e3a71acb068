/*
 * Serves approvals: the lists of what a user has to decide, has decided, was copied on or has
 * started, then single tasks and processes, and the decisions. All of it is drawn from
 * processes(db), where a process carries its tasks, its copies and its log, and waitingTask gives
 * the task that is still open. The lists are gathered anew for each request, filtered, described
 * for the page, sorted with the latest first and only then cut by pageOf. Decisions go through
 * decideTask.
 */
import type {
  AuditType,
  ProcessInstanceComment,
  ProcessQuery,
  SiteApprovalQuery,
  TaskQuery,
  UserSelection,
  WorkflowDecision,
} from '../../src/api/approval.ts'
import { formCodeOf, processDefinitions, processSteps } from '../data/auditTypes.ts'
import { customers, projects } from '../data/customers.ts'
import { auditTypeNames } from '../data/enumerations.ts'
import { staff, type Staff } from '../data/staff.ts'
import type { Database } from '../database.ts'
import { mentions, passes, within } from '../filters.ts'
import { decideTask, processes, ROOT, waitingTask, type Process, type Task } from '../processes.ts'
import { findIn } from '../records.ts'
import { pageOf, Refusal, type Service } from '../service.ts'
import { maskPhone } from './customers.ts'

const STATES = { auditing: '审核中', pass: '审核通过', nopass: '审核不通过', cancel: '作废' }

/**
 * Sorts the given array in place, so callers must pass one they have just built, never a stored
 * one. Rows without a time count as 0 and come last.
 */
const byTime = <T>(rows: T[], time: (row: T) => number | undefined) =>
  rows.sort((one, other) => (time(other) ?? 0) - (time(one) ?? 0))

/** Who has decided, and at the end who is to. */
function logOf(db: Database, process: Process): ProcessInstanceComment[] {
  // With no task waiting, the log is complete and returned as it is. Otherwise a new array adds
  // one entry that names everybody who may decide, and the stored log stays unchanged. A task at
  // ROOT is back with its initiator, so it waits to be submitted again rather than to be approved.
  const task = waitingTask(process)
  if (!task) return process.log
  const people = staff(db).filter(({ id }) => task.userIds.includes(id))
  const name = task.activityId === ROOT ? '待重新提交' : '待审核'
  return [...process.log, { name, assigneeName: people.map((person) => person.name).join('、') }]
}

function describe(db: Database, process: Process) {
  const { id, auditType, businessKey, customerId, projectId, starterId, startedAt, state } = process
  const customer = customers(db).find((entry) => entry.id === customerId)
  // The assertion needs the staff list to keep everyone who has ever started a process. Customer
  // and project may be missing; their fields are then undefined.
  const startUser = staff(db).find((user) => user.id === starterId)!.name
  return {
    id,
    processInstanceId: id,
    processInstanceName: `${startUser}提交的${auditTypeNames[auditType]}`,
    processStatus: STATES[state],
    auditType: auditTypeNames[auditType],
    formCode: formCodeOf(auditType),
    businessKey,
    customerId,
    projectId,
    startUser,
    createTime: startedAt,
    customerName: customer?.name,
    projectName: projects(db).find((project) => project.id === projectId)?.name,
    houseProjectName: customer?.houseProjectName,
    houseNum: customer?.houseNum,
    tel: customer && maskPhone(customer.tel),
  }
}

/** As the user gets it: of several people who may decide, it names them rather than another. */
function describeTask(db: Database, user: Staff, process: Process, task: Task) {
  const { id, activityId, userIds, createdAt, decidedAt } = task
  // The spread must come first: the id and createTime of the task then replace those of the
  // process, while processInstanceId still holds the id of the process.
  return {
    ...describe(db, process),
    id,
    taskId: id,
    activityId,
    createTime: createdAt,
    updateTime: decidedAt,
    auditStatus: decidedAt ? '已审核' : '待审核',
    currentUserId: userIds.includes(user.id) ? user.id : userIds[0],
  }
}

/** What a person has to decide, or has decided. */
function tasksOf(db: Database, user: Staff, decided: boolean) {
  // Decided tasks go by who decided, open ones by who may. When one of two colleagues decides, the
  // task leaves the open list of both and appears among the decided ones of the first only.
  const isTheirs = (task: Task) =>
    decided ? task.decidedBy === user.id : !task.decidedAt && task.userIds.includes(user.id)
  return processes(db).flatMap((process) => process.tasks.filter(isTheirs).map((task) => ({ process, task })))
}

/**
 * Gives one row for each copy, with the time it was made, so a process copied twice to the same
 * user appears twice.
 */
const copiesOf = (db: Database, user: Staff) =>
  processes(db).flatMap((process) =>
    process.copies.filter(({ userId }) => userId === user.id).map(({ at }) => ({ process, at })),
  )

/** Whether a search finds the process: by its customer's name, phone number or address. */
function isFound(db: Database, { customerId }: Process, words?: string) {
  // Only details of the customer are searched, not the name of the project or of the initiator.
  const customer = customers(db).find(({ id }) => id === customerId)
  return mentions([customer?.name, customer?.tel, customer?.houseProjectName, customer?.houseNum], words)
}

function listArea(rest: Service) {
  rest.get('/workflowTaskInfo/dashboard', ({ db, user }) => ({
    todoCount: tasksOf(db, user, false).length,
    // As many as the list shows at first.
    ccCount: copiesOf(db, user).filter(({ at }) => at >= db.day(-29)).length,
  }))
  rest.post<TaskQuery>('/workflowTaskInfo/pageByCriteria', ({ input, db, user }) => {
    // Any other value, or none, lists the open tasks.
    const decided = input.auditStatus === '已审核'
    const rows = tasksOf(db, user, decided)
      .filter(({ process }) => isFound(db, process, input.searchKeyword))
      .map(({ process, task }) => describeTask(db, user, process, task))
    // Decided tasks are sorted by when they were decided, open ones by when they were created.
    return pageOf(
      byTime(rows, (row) => (decided ? row.updateTime : row.createTime)),
      input,
    )
  })
  rest.post<ProcessQuery>('/workflowProcessInstance/ccPage', ({ input, db, user }) => {
    // Period and order both go by the time of the copy, which is sent as ccCreateTime beside the
    // createTime of the process.
    const rows = copiesOf(db, user)
      .filter(
        ({ process, at }) =>
          within(at, input.ccTimeStart, input.ccTimeEnd) && isFound(db, process, input.searchKeyword),
      )
      .map(({ process, at }) => ({ ...describe(db, process), ccCreateTime: at }))
    return pageOf(
      byTime(rows, (row) => row.ccCreateTime),
      input,
    )
  })
  rest.post<ProcessQuery>('/workflowProcessInstance/pageByCriteria', ({ input, db, user }) => {
    // Lists what the user has started in every state, finished processes included.
    const rows = processes(db)
      .filter((process) => process.starterId === user.id && isFound(db, process, input.searchKeyword))
      .map((process) => describe(db, process))
    return pageOf(
      byTime(rows, (row) => row.createTime),
      input,
    )
  })
  rest.post<SiteApprovalQuery>('/workflowTaskInfo/manager/pageByCriteria', ({ input, db, user }) => {
    // Returning an empty array drops a process, and returning the described task keeps it, so
    // flatMap filters and maps in one pass. A process without a waiting task drops out, and the
    // rest are listed whoever is to decide them.
    const rows = processes(db).flatMap((process) => {
      const task = waitingTask(process)
      if (!task || process.projectId !== input.projectId) return []
      // A task that is back at ROOT counts as REFUSE, every other waiting task as APPLYING.
      if (!passes(task.activityId === ROOT ? 'REFUSE' : 'APPLYING', input.processInstanceStatus)) return []
      if (!passes(process.auditType, input.auditTypeList)) return []
      return describeTask(db, user, process, task)
    })
    // The createTime tested here is that of the waiting task, because describeTask has put it in
    // place of the start of the process. A process started in May whose present task dates from
    // June is thus found under June.
    const inTime = rows.filter(({ createTime }) => within(createTime, input.createTimeStart, input.createTimeEnd))
    return pageOf(
      byTime(inTime, (row) => row.createTime),
      input,
    )
  })
}

function recordArea(rest: Service) {
  rest.get('/workflowTaskInfo/info', ({ input, db, user }) => {
    // The id may be that of a process or of a task, so each process is tried for both until one
    // yields a task.
    for (const process of processes(db)) {
      // Older messages name the process: its last task is meant.
      const task = process.id === input.id ? process.tasks.at(-1) : process.tasks.find(({ id }) => id === input.id)
      if (task) return describeTask(db, user, process, task)
    }
    throw new Refusal('审批任务不存在')
  })
  const find = (db: Database, processInstanceId?: string) => findIn(processes(db), processInstanceId, '审批流程不存在')
  rest.get('/workflowProcessInstance/infoByProcessInstanceId', ({ input, db, user }) => {
    const process = find(db, input.processInstanceId)
    const task = waitingTask(process)
    // A returned document can be edited from wherever its initiator comes to it.
    const isReturned = task?.activityId === ROOT && task.userIds.includes(user.id)
    // The described task brings the taskId and activityId that describe alone does not give.
    // Everybody but the initiator of a returned document gets the plain process.
    return isReturned ? describeTask(db, user, process, task) : describe(db, process)
  })
  rest.get('/api/workflow/getProcessInstanceComment', ({ input, db }) => logOf(db, find(db, input.processInstanceId)))
}

export function workflowArea(rest: Service) {
  listArea(rest)
  recordArea(rest)

  interface DocumentKind {
    auditType: AuditType
    customerId: string
  }
  rest.get<DocumentKind>('/workflowAuditConfig/listWorkflowAuditConfigByCustomerId', ({ input, db }) =>
    processDefinitions(db, input.auditType),
  )
  rest.get<DocumentKind>(
    '/workflowAuditConfig/getWorkflowAuditConfigByCustomerId',
    // Where nobody is asked to choose, the manager alone decides.
    ({ input, db }) => processDefinitions(db, input.auditType).at(-1),
  )
  rest.get('/api/workflow/nextActivityUser', ({ input, db }) =>
    processSteps(db, input.processDefinitionId ?? '', input.customerId),
  )

  // Agreeing and refusing differ only in the last argument to decideTask.
  rest.post<WorkflowDecision>('/api/workflow/agree', ({ input, db, user }) => decideTask(db, user, input, true))
  rest.post<WorkflowDecision>('/api/workflow/refuse', ({ input, db, user }) => decideTask(db, user, input, false))
  rest.post<UserSelection[]>('/user/selection/record/batchSave', () => null)
}
