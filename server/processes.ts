import type {
  AuditStatus,
  AuditType,
  NextActivityUser,
  ProcessInstanceComment,
  ProcessStartInfo,
  WorkflowDecision,
} from '../src/api/approval.ts'
import { holders, processDefinitions, processSteps } from './data/auditTypes.ts'
import { customers } from './data/customers.ts'
import { auditTypeNames } from './data/enumerations.ts'
import { messages } from './data/messages.ts'
import { staff, type Staff } from './data/staff.ts'
import { collection, type Database } from './database.ts'
import { Refusal } from './service.ts'

/** Whether a document holds: its approval has passed, or it needed none. */
export const isAgreed = ({ auditStatus }: { auditStatus?: AuditStatus | '' }) =>
  auditStatus === 'pass' || auditStatus === 'auto_pass'

/** The step of a document that has come back to its initiator. */
export const ROOT = 'root'

interface Document {
  auditType: AuditType
  businessKey: string
  customerId?: string
  projectId?: string
}

export interface Process extends Document {
  id: string
  definitionId: string
  starterId: string
  startedAt: number
  state: 'auditing' | 'pass' | 'nopass' | 'cancel'
  log: ProcessInstanceComment[]
  /** Who got a copy once it had passed. */
  copies: { userId: string; at: number }[]
  tasks: Task[]
}

/** A step that waits for one of several people, or waited until somebody decided. */
export interface Task {
  id: string
  activityId: string
  userIds: string[]
  createdAt: number
  decidedBy?: string
  decidedAt?: number
}

interface Opinion extends Pick<WorkflowDecision, 'comments' | 'attachmentCmdList'> {
  agrees: boolean
  at: number
}

/** How documents of a kind go along with their approvals. */
interface Follower {
  /** What the data that an approver has changed make of the document; refuses what can't be. */
  correct: (db: Database, user: Staff, businessKey: string, formData: Record<string, unknown>) => object | undefined
  /** Refuses to agree to what can't be any more, with those changes. */
  refuseOutdated?: (db: Database, businessKey: string, changes?: object) => void
  /** Called when a process moves: the document takes over its state and those changes. */
  follow: (db: Database, businessKey: string, auditStatus: AuditStatus, changes?: object) => void
}

const followers = new Map<AuditType, Follower>()
/** Every process of the company. */
export const processes = collection('processes', () => [] as Process[])

export function onDecided(auditType: AuditType, follower: Follower) {
  followers.set(auditType, follower)
}

/** The task that the process waits for. */
export const waitingTask = ({ tasks }: Process) => tasks.find((task) => !task.decidedAt)

/** Whether somebody is to decide in a process next. */
export const waitsFor = (db: Database, processInstanceId: string, { id }: Staff) =>
  processes(db).some((process) => process.id === processInstanceId && waitingTask(process)?.userIds.includes(id))

function addTask(process: Process, activityId: string, userIds: string[], createdAt: number) {
  const id = `${process.id}${String(process.tasks.length + 1).padStart(2, '0')}`
  process.tasks.push({ id, activityId, userIds, createdAt })
}

/** Moves on to the step of that index, or to the end. */
function toStep(db: Database, process: Process, index: number, at: number) {
  const steps = processSteps(db, process.definitionId, process.customerId)
  if (!steps) throw new Refusal('审批流程不存在')
  const step = steps[index]
  process.state = step ? 'auditing' : 'pass'
  if (step) {
    const approvers = step.userList?.map(({ id }) => id) ?? []
    addTask(process, step.nextActivityId, approvers, at)
  } else {
    const approvers = steps.at(-1)?.userList?.map(({ id }) => id) ?? []
    const readers = holders(db, 'SystemAdministrator').filter(({ id }) => !approvers.includes(id))
    process.copies = readers.map(({ id }) => ({ userId: id, at }))
  }
}

type Start = Pick<ProcessStartInfo, 'processDefinitionId'> & Partial<ProcessStartInfo>

function begin(db: Database, id: string, user: Staff, document: Document, info: Start, at: number) {
  const process: Process = {
    ...document,
    id,
    definitionId: info.processDefinitionId,
    starterId: user.id,
    startedAt: at,
    state: 'auditing',
    log: [{ name: '流程开始', assigneeName: user.name, createTime: at }],
    copies: [],
    tasks: [],
  }
  if (info.comment)
    process.log.push({ name: '提交审核', assigneeName: user.name, createTime: at, comment: info.comment })
  toStep(db, process, 0, at)
  processes(db).push(process)
  return process
}

function decide(db: Database, process: Process, user: Staff, { agrees, at, comments, attachmentCmdList }: Opinion) {
  const task = waitingTask(process)!
  Object.assign(task, { decidedBy: user.id, decidedAt: at })
  const isReturned = task.activityId === ROOT
  const index = isReturned ? -1 : Number(task.activityId.slice('step'.length)) - 1
  process.log.push({
    name: isReturned ? '重新提交' : user.position.name,
    assigneeName: user.name,
    opinionType: agrees ? { value: 0, desc: isReturned ? '' : '同意' } : { value: 1, desc: '不同意' },
    createTime: at,
    comment: comments,
    attachmentVOList: attachmentCmdList,
  })
  if (agrees) return toStep(db, process, index + 1, at)
  process.state = 'nopass'
  addTask(process, ROOT, [process.starterId], at)
}

/** Nobody has decided the task that it waited for, but it waits no more. */
function cancel(process: Process, at: number) {
  process.state = 'cancel'
  waitingTask(process)!.decidedAt = at
}

/** Tells those whom a process now waits for, or who have waited for its end. */
function notify(db: Database, process: Process, at = Date.now()) {
  const task = waitingTask(process)
  const label = auditTypeNames[process.auditType]
  const starter = staff(db).find(({ id }) => id === process.starterId)!
  const customer = customers(db).find(({ id }) => id === process.customerId)
  const [kind, title, content] =
    process.state === 'auditing'
      ? ['workflowTask', '审核通知', `${starter.name}提交的${label}待您审核。`]
      : process.state === 'pass'
        ? ['auditPass', '审核通过通知', `您提交的${label.replace(/审核$/, '')}审核已通过。`]
        : ['auditNoPass', '审核未通过通知', `您提交的${label}未通过，请修改后重新提交。`]
  for (const userId of task?.userIds ?? [starter.id]) {
    messages(db).push({
      id: db.newId(),
      userId,
      title,
      content: customer ? `【${customer.name}】${content}` : content,
      msgTypeName: '审核',
      msgStatus: at > db.day(-1) ? 'NEW' : 'READ',
      businessId: `${kind}_${task?.id ?? process.id}`,
      createDt: at,
    })
  }
}

/** Whether those who are to decide next are people who can. */
function areApprovers(steps: NextActivityUser[], named: NextActivityUser[]) {
  const isKnown = ({ nextActivityId, userList = [] }: NextActivityUser) => {
    const people = steps.find((step) => step.nextActivityId === nextActivityId)?.userList ?? []
    return userList.length > 0 && userList.every(({ id }) => people.some((person) => person.id === id))
  }
  return named.length > 0 && named.every(isKnown)
}

/**
 * Starts the approval that travelled with a save request, as one of those kinds, and answers its id: '' when none
 * applies, and the document counts as passed. The process names its people where the request leaves them out.
 */
export function startProcess(
  db: Database,
  user: Staff,
  document: Omit<Document, 'auditType'>,
  auditTypes: AuditType[],
  startInfo: ProcessStartInfo | null | undefined,
) {
  const isOpen = (auditType: AuditType) => processDefinitions(db, auditType).length > 0
  if (!startInfo && !auditTypes.some(isOpen)) return ''
  if (!startInfo) throw new Refusal('该单据需要审核，请选择审核流程后提交')
  const { processDefinitionId, nextActivityUserList: named } = startInfo
  const auditType = auditTypes.find((type) => processDefinitionId?.startsWith(`${type}:`))
  const steps = auditType && processSteps(db, processDefinitionId, document.customerId)
  if (!steps) throw new Refusal('审核流程已变更，请重新提交')
  if (named && !areApprovers(steps, named)) throw new Refusal('下一步审核人已变更，请重新提交')
  const process = begin(db, db.newId(), user, { ...document, auditType }, startInfo, Date.now())
  notify(db, process)
  return process.id
}

/**
 * The process of a document of the seed that was saved at that time and has come to that state since.
 * It has the document's own id. What is still open can be decided by the manager alone.
 */
export function seedProcess(
  db: Database,
  user: Staff,
  document: Document,
  state: Process['state'],
  savedAt: number,
  definition = processDefinitions(db, document.auditType).at(state === 'pass' ? 0 : -1)!,
) {
  const process = begin(db, document.businessKey, user, document, definition, savedAt)
  const agrees = state === 'pass'
  const comments = agrees ? '同意' : '资料不完整，请补充后重新提交。'
  let at = savedAt
  while (process.state !== state) {
    const approver = staff(db).find(({ id }) => id === waitingTask(process)!.userIds[0])!
    at = Math.min(at + 5_400_000, Date.now())
    if (state === 'cancel') cancel(process, at)
    else decide(db, process, approver, { agrees, comments, at })
  }
  if (state !== 'cancel') notify(db, process, at)
  return process.id
}

function formDataOf(process: Process, formDataJson?: string | null): Record<string, unknown> {
  const { status, ...formData } = JSON.parse(formDataJson || 'null') ?? {}
  // Every decision carries a status; only that of a broadcast is its own.
  return process.auditType === 'PROJECT_BROADCAST' && status !== undefined ? { ...formData, status } : formData
}

const follow = (db: Database, { auditType, businessKey, state }: Process, changes?: object) =>
  followers.get(auditType)?.follow(db, businessKey, state, changes)

/** What an approver has corrected. Wrong corrections can't pass; whoever refuses the document leaves it without them. */
function correctionsOf(
  db: Database,
  user: Staff,
  process: Process,
  { formDataJson }: WorkflowDecision,
  agrees: boolean,
) {
  const { auditType, businessKey } = process
  const formData = formDataOf(process, formDataJson)
  if (!Object.keys(formData).length) return
  try {
    return followers.get(auditType)?.correct(db, user, businessKey, formData)
  } catch (error) {
    if (agrees || !(error instanceof Refusal)) throw error
  }
}

/** An approver's decision; for a returned document, its initiator's to submit it again. */
export function decideTask(db: Database, user: Staff, decision: WorkflowDecision, agrees: boolean) {
  const process = processes(db).find(({ id }) => id === decision.processInstanceId)
  const task = process && waitingTask(process)
  if (!task || (decision.taskId && task.id !== decision.taskId)) throw new Refusal('该任务已处理，请刷新后查看')
  if (!task.userIds.includes(user.id)) throw new Refusal('您不是当前审核人')
  if (!agrees && task.activityId === ROOT) throw new Refusal('请重新编辑后提交')
  const corrections = correctionsOf(db, user, process, decision, agrees)
  if (agrees) followers.get(process.auditType)?.refuseOutdated?.(db, process.businessKey, corrections)
  decide(db, process, user, { ...decision, agrees, at: Date.now() })
  follow(db, process, corrections)
  notify(db, process)
}

/** Ends a running process, because its document was withdrawn. */
export function cancelProcess(db: Database, processInstanceId: string) {
  const process = processes(db).find(({ id }) => id === processInstanceId)
  if (!process || !waitingTask(process)) throw new Refusal('审批已结束，不能作废')
  cancel(process, Date.now())
  follow(db, process)
}
