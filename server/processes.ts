import type {
  AuditStatus,
  AuditType,
  NextActivityUser,
  ProcessInstanceComment,
  ProcessStartInfo,
  WorkflowDecision,
} from '../src/api/approval.ts'
import type { UploadedFile } from '../src/api/file.ts'
import { customers } from './data/customers.ts'
import type { PositionType } from './data/positions.ts'
import { companyOwner, staff, type Staff } from './data/staff.ts'
import { collection, type Database } from './database.ts'
import { Refusal } from './service.ts'

/** The step of a document that has come back to its initiator. */
const ROOT = 'root'
/** Companies with fewer people approve nothing but money. */
const SMALL_COMPANY = 10
const MONEY: AuditType[] = ['CONTRACT', 'RECEIPT', 'REQ_FUND']

/** Who decides documents of each kind, one after the other. */
const APPROVERS: Record<AuditType, PositionType[]> = {
  PROJECT: ['EngineeringDepartmentManager', 'SystemAdministrator'],
  RECEIPT: ['SystemAdministrator', 'Finance'],
  REQ_FUND: ['SystemAdministrator', 'Finance'],
  CONTRACT: ['StoreManager', 'SystemAdministrator'],
  QUOTATION_SUBMISSION_REVIEW: ['SystemAdministrator'],
  QUOTATION: ['CostControlOfficer', 'SystemAdministrator'],
  QUOTATION_CHANGE: ['CostControlOfficer', 'SystemAdministrator'],
  PROJECT_MODIFY: ['SystemAdministrator'],
  PROJECT_TASK_DELAY: ['SystemAdministrator'],
  PROJECT_MATERIAL: ['SystemAdministrator', 'Purchaser'],
  PROJECT_MATERIAL_EXCESS: ['CostControlOfficer', 'SystemAdministrator'],
  PROJECT_BROADCAST: ['SystemAdministrator'],
  PROJECT_INSPECTION: ['SystemAdministrator'],
  PURCHASE: ['SystemAdministrator', 'Finance'],
  STOP_WORK: ['EngineeringDepartmentManager', 'SystemAdministrator'],
  PROJECT_CHECK: ['SystemAdministrator'],
  RECTIFICATION: ['SystemAdministrator'],
  SALE_ORDER: ['SystemAdministrator', 'Purchaser'],
  SALE_ORDER_EXCESS: ['CostControlOfficer', 'SystemAdministrator'],
  PICKING_ORDER_RETURN: ['SystemAdministrator'],
  SALE_ORDER_RETURN: ['SystemAdministrator'],
  COMPLETED: ['EngineeringDepartmentManager', 'SystemAdministrator'],
  PROJECT_MEMBER_REVIEW: ['SystemAdministrator'],
  OTHER_AUDIT: ['SystemAdministrator'],
}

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
  /** People who get a copy when it has passed. */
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

type Follow = (db: Database, businessKey: string, auditStatus: AuditStatus, formData: Record<string, unknown>) => void

const followers = new Map<AuditType, Follow>()
const seeds: ((db: Database) => unknown)[] = []
const started = collection('processes', () => [] as Process[])
const seeded = new WeakSet<Database>()

/**
 * Called when a process of that kind moves: the document takes over its state and the data that the approver changed.
 * Register at module load.
 */
export function onDecided(auditType: AuditType, follow: Follow) {
  followers.set(auditType, follow)
}

/**
 * For documents of the seed that are under approval: `read` reads them, so that their processes, made with
 * `seedProcess`, are there when a list of approvals is asked for first. Register at module load.
 */
export function withSeededProcesses(read: (db: Database) => unknown) {
  seeds.push(read)
}

export function processes(db: Database) {
  if (!seeded.has(db)) {
    seeded.add(db)
    seeds.forEach((read) => read(db))
  }
  return started(db)
}

/** The ways in which documents of a kind can be approved; none for kinds that need no approval. */
export function definitions(db: Database, auditType: AuditType) {
  if (staff(db).length < SMALL_COMPANY && !MONEY.includes(auditType)) return []
  const steps = APPROVERS[auditType]
  const standard = { id: `${auditType}:1`, name: '标准审批', steps }
  return steps.length > 1
    ? [standard, { id: `${auditType}:2`, name: '加急审批', steps: ['SystemAdministrator'] }]
    : [standard]
}

function definition(db: Database, id: string) {
  const found = definitions(db, id.split(':')[0] as AuditType).find((entry) => entry.id === id)
  if (!found) throw new Refusal('审批流程不存在')
  return found
}

/** The people of a post, those of the customer's own store first; without any, whoever answers for the company. */
function holders(db: Database, position: string, customerId?: string) {
  const all = staff(db).filter((user) => user.position.type === position)
  const shopId = customers(db).find(({ id }) => id === customerId)?.shopId
  const own = all.filter((user) => user.department.id === shopId)
  return own.length ? own : all.length ? all : [companyOwner(db)]
}

/** The steps of a process that are still to come, each with its approvers. */
export function nextSteps(db: Database, definitionId: string, customerId?: string): NextActivityUser[] {
  return definition(db, definitionId).steps.map((position, index) => ({
    nextActivityId: `step${index + 1}`,
    userList: holders(db, position, customerId).map(({ id, name }) => ({ id, name })),
  }))
}

function addTask(process: Process, activityId: string, userIds: string[], at: number) {
  const id = `${process.id}${String(process.tasks.length + 1).padStart(2, '0')}`
  process.tasks.push({ id, activityId, userIds, createdAt: at })
}

function toStep(db: Database, process: Process, index: number, at: number) {
  const step = nextSteps(db, process.definitionId, process.customerId)[index]
  process.state = step ? 'auditing' : 'pass'
  if (step)
    return addTask(
      process,
      step.nextActivityId,
      step.userList.map(({ id }) => id),
      at,
    )
  process.copies.push(...holders(db, 'GeneralManager').map(({ id }) => ({ userId: id, at })))
}

function begin(db: Database, user: Staff, document: Document, info: Partial<ProcessStartInfo>, at: number) {
  const process: Process = {
    ...document,
    id: db.newId(),
    definitionId: info.processDefinitionId ?? `${document.auditType}:1`,
    starterId: user.id,
    startedAt: at,
    state: 'auditing',
    log: [{ name: '流程开始', assigneeName: user.name, createTime: at, comment: info.comment }],
    copies: [],
    tasks: [],
  }
  toStep(db, process, 0, at)
  started(db).unshift(process)
  return process
}

/** Starts the approval that travelled with a save request. Answers '' when startInfo is null: none applies, the document counts as passed. */
export function startProcess(
  db: Database,
  user: Staff,
  document: Document,
  startInfo: ProcessStartInfo | null | undefined,
): string {
  return startInfo ? begin(db, user, document, startInfo, Date.now()).id : ''
}

/** The process of a document of the seed, which was saved at that time and has come to that state since. */
export function seedProcess(db: Database, user: Staff, document: Document, auditStatus: Process['state'], at: number) {
  const process = begin(db, user, document, {}, at)
  while (process.state !== auditStatus) {
    const approver = staff(db).find(({ id }) => id === waiting(process)!.userIds[0])!
    if (auditStatus === 'cancel') cancel(process)
    else
      decide(
        db,
        process,
        approver,
        { comments: auditStatus === 'pass' ? '同意' : '照片不清楚，请补充后重新提交' },
        auditStatus === 'pass',
        (at += 5_400_000),
      )
  }
  return process.id
}

/** The task that the process waits for. */
export const waiting = (process: Process) => process.tasks.find((task) => !task.decidedAt)

function cancel(process: Process) {
  process.state = 'cancel'
  process.tasks = process.tasks.filter((task) => task.decidedAt)
}

function decide(
  db: Database,
  process: Process,
  user: Staff,
  { comments, attachmentCmdList }: { comments: string; attachmentCmdList?: UploadedFile[] },
  agrees: boolean,
  at: number,
) {
  const task = waiting(process)!
  Object.assign(task, { decidedBy: user.id, decidedAt: at })
  const returned = task.activityId === ROOT
  const index = returned ? -1 : Number(task.activityId.slice('step'.length)) - 1
  process.log.push({
    name: returned ? '重新提交' : `第${index + 1}步审核`,
    assigneeName: user.name,
    opinionType: agrees ? { value: 0, desc: '同意' } : { value: 1, desc: '不同意' },
    createTime: at,
    comment: comments,
    attachmentVOList: attachmentCmdList,
  })
  if (agrees) return toStep(db, process, index + 1, at)
  process.state = 'nopass'
  addTask(process, ROOT, [process.starterId], at)
}

const follow = (db: Database, process: Process, formDataJson?: string | null) =>
  followers.get(process.auditType)?.(db, process.businessKey, process.state, JSON.parse(formDataJson || '{}') ?? {})

/** An approver's decision; for a returned document, its initiator's decision to submit it again. */
export function decideTask(db: Database, user: Staff, decision: WorkflowDecision, agrees: boolean) {
  const process = processes(db).find(({ id }) => id === decision.processInstanceId)
  const task = process && waiting(process)
  if (!task || (decision.taskId && task.id !== decision.taskId)) throw new Refusal('该任务已处理，请刷新后查看')
  if (!task.userIds.includes(user.id)) throw new Refusal('您不是当前审核人')
  if (!agrees && task.activityId === ROOT) throw new Refusal('请重新编辑后提交')
  decide(db, process, user, decision, agrees, Date.now())
  follow(db, process, decision.formDataJson)
}

/** Ends a running process, because its document was withdrawn. */
export function cancelProcess(db: Database, processInstanceId: string) {
  const process = processes(db).find(({ id }) => id === processInstanceId)
  if (!process || !waiting(process)) throw new Refusal('审批已结束，不能作废')
  cancel(process)
  follow(db, process)
}
