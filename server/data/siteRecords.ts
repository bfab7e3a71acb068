/*
 * Seeds the reports that follow from the plan: broadcasts, acceptances and the owners'
 * evaluations. One shared function walks the sites, takes the started tasks of a kind and writes a
 * record for each, with an approval where one is due. Broadcasts and acceptances supply only their
 * own fields. Acceptances then add signature and evaluation marks that depend on the approval, and
 * evaluations are derived from those marks, so the three steps must agree on ids and states.
 */
import type { AuditType } from '../../src/api/approval.ts'
import type { ProjectEvaluation } from '../../src/api/project.ts'
import type { AcceptanceRecord, BroadcastRecord, ProjectFeedRecord } from '../../src/api/siteRecord.ts'
import { collection, type Database } from '../database.ts'
import { authorOf } from '../documents.ts'
import { seedProcess } from '../processes.ts'
import type { Random } from '../random.ts'
import { processDefinitions } from './auditTypes.ts'
import { checkTemplates } from './checkTemplates.ts'
import { projects } from './customers.ts'
import { allTasks, siteTasks, type PlanTask } from './plan.ts'
import type { Project } from './projects.ts'
import { staff, type Staff } from './staff.ts'
import { teamMembers } from './team.ts'

const DAY_MS = 86_400_000
const BROADCAST = 1
const ACCEPTANCE = 3
/** Since so many days the company approves what its sites report. */
const APPROVED_SINCE = 30
/** So many days an approval may still be on its way. */
const APPROVAL_DAYS = 3

/** Broadcasts keep the tasks that they report on by id; names and states are the plan's. */
export interface StoredBroadcast extends Omit<BroadcastRecord, 'broadcastItems'> {
  /**
   * Complete is fixed when the record is written, from the task's status at that time.
   */
  broadcastItems: { taskId: string; complete: boolean }[]
}

/** The pictures of a stage: the whole room and two details. */
const photos = ({ nodeType }: PlanTask, count: number) =>
  ['', '-2', '-3'].slice(0, count).map((detail, index) => ({
    name: `现场照片${index + 1}.png`,
    suffix: '.png',
    path: `VELK/images/sites/${nodeType}${detail}.png`,
  }))

/** How the approval of a record of that age stands. */
function stateAt(random: Random, age: number) {
  // The age may be a fraction of a day. Under three days, 70 in 100 are still open; of all that
  // are decided, 7 in 100 are rejected.
  if (age < APPROVAL_DAYS && random.chance(0.7)) return 'auditing'
  return random.chance(0.07) ? 'nopass' : 'pass'
}

/** Writes one record for each started task of a kind, by the site's project manager, with its approval. */
function recordsOf<Fields extends { status: 0 | 1 }>(
  db: Database,
  random: Random,
  { type, auditType, suffix }: { type: number; auditType: AuditType; suffix: string },
  fieldsOf: (task: PlanTask) => Fields,
) {
  // Asked once for the whole kind, since the answer depends on the company and not on the site.
  const needsApproval = processDefinitions(db, auditType).length > 0
  const recordFor = (site: Project, task: PlanTask, user: Staff): ProjectFeedRecord & Fields => {
    // A task still in progress has no finish date; its report is dated from yesterday between
    // 17:00 and 17:50.
    const finishedAt = task.finishDt ?? db.day(-1, 17, random.whole(0, 50))
    // Reports follow 5 to 90 minutes after the work. The second bound keeps them at least 5
    // minutes in the past if the task has only just ended.
    const createTime = Math.min(finishedAt + random.whole(5, 90) * 60_000, Date.now() - random.whole(5, 60) * 60_000)
    const age = (Date.now() - createTime) / DAY_MS
    // Task id plus suffix is unique as long as a task has one record of a kind. It also serves as
    // the business key of the approval.
    const id = task.id + suffix
    const document = { auditType, businessKey: id, customerId: site.customerId, projectId: site.id }
    const record = { ...fieldsOf(task), ...authorOf(user), id, projectId: site.id, createTime }
    // Status 0 means that the record has not been submitted, so it has neither an audit status nor
    // a process. This test must come before the approval rules.
    if (!record.status) return { ...record, auditStatus: '', processInstanceId: '' }
    // Records older than 30 days, or of a company without a process definition, pass without a
    // process.
    if (!needsApproval || age > APPROVED_SINCE) return { ...record, auditStatus: 'auto_pass', processInstanceId: '' }
    const auditStatus = stateAt(random, age)
    return { ...record, auditStatus, processInstanceId: seedProcess(db, user, document, auditStatus, createTime) }
  }
  return projects(db).flatMap((site) => {
    // A site without a project manager yields no records instead of failing, unlike the lookup by
    // assertion elsewhere in the seeds.
    const member = teamMembers(db).find((entry) => entry.projectId === site.id && entry.userType === 'PROJECT_MANAGER')
    const user = staff(db).find(({ id }) => id === member?.userId)
    // Keeps tasks that have a parent, match the kind and have a truthy status, which drops
    // top-level stages and work not begun.
    const tasks = allTasks(siteTasks(db, site.id)).filter((task) => task.parentId && task.type === type && task.status)
    return user ? tasks.map((task) => recordFor(site, task, user)) : []
  })
}

const NEXT_STEPS = ['材料进场', '班组继续施工', '清理现场并做好成品保护', '下一工序放样']
const REQUESTS = ['无', '请确认插座点位图', '周末方便时请到现场看一看', '请提前预约物业放行']

/**
 * Only a task in progress can have an unsubmitted broadcast, in 3 of 10 cases; a finished one is
 * reported with status 1.
 */
export const broadcasts = collection('broadcasts', (db, random): StoredBroadcast[] =>
  recordsOf(db, random, { type: BROADCAST, auditType: 'PROJECT_BROADCAST', suffix: '1' }, (task) => ({
    content: [
      '尊敬的业主您好！以下是今日工地施工情况，请您查收。',
      `【今日工作】${task.name}${task.status === 2 ? '已完成' : '进行中'}，现场整洁，材料堆放有序。`,
      `【明日计划】${random.pick(NEXT_STEPS)}。`,
      `【需配合事宜】${random.pick(REQUESTS)}。`,
    ].join('\n'),
    visible: random.chance(0.9) ? 1 : 0,
    status: task.status === 1 && random.chance(0.3) ? 0 : 1,
    attachmentList: photos(task, random.whole(1, 3)),
    broadcastItems: [{ taskId: task.id, complete: task.status === 2 }],
  })),
)

/** The points of an acceptance, nearly all of them passed. */
const checkItems = (random: Random, task: PlanTask) =>
  (checkTemplates.find(({ id }) => id === task.checkTemplateId)?.checkTemplateItemList ?? []).map((item, index) => {
    // Drawn once and reused, so that result and remark agree and a failed point is not also marked
    // as not included.
    const failed = random.chance(0.06)
    // The template's fields come first and the id is then replaced by one made from task and
    // position. The pictures vary with the position: points 0, 1 and 2 show three, two and one.
    return {
      ...item,
      id: `${task.id}${index}`,
      result: failed ? 0 : 1,
      notIncluded: !failed && random.chance(0.05),
      remark: failed ? '局部不符合标准，已安排班组三日内整改。' : '',
      refAttachmentList: item.attachmentList,
      checkAttachmentList: photos(task, 3).slice(index % 3),
    }
  })

/**
 * Acceptances are written as submitted, so each goes through the approval rules. The second pass
 * needs the resulting audit status and therefore runs after recordsOf.
 */
export const acceptances = collection('acceptances', (db, random): AcceptanceRecord[] =>
  recordsOf(db, random, { type: ACCEPTANCE, auditType: 'PROJECT_CHECK', suffix: '3' }, (task) => ({
    taskId: task.id,
    task: { name: task.name, customerConfirm: task.customerConfirm },
    allPic: '',
    description: `尊敬的业主：您好！以下为${task.name}报告，请查阅。有任何问题可随时和我沟通，祝您生活愉快！`,
    visible: 1,
    status: 1 as const,
    tenantId: db.company.id,
    checkItems: checkItems(random, task),
  })).map((record) => {
    // Rejected records count as open too: they get no signature and no evaluation.
    const isOpen = !['pass', 'auto_pass'].includes(record.auditStatus ?? '')
    const isSigned = !isOpen && random.chance(0.7)
    // The time of signing, two hours after the record but not in the future; the record keeps its
    // own createTime.
    const createTime = Math.min(record.createTime + 7_200_000, Date.now())
    // Each approved record gets an evaluation id, yet only a signed one can be rated: 0.7 × 0.6,
    // or about 42 in 100.
    return {
      ...record,
      signaturePicture: isSigned ? { path: 'VELK/images/people/signature.png', createTime } : undefined,
      projectEvaluationId: isOpen ? '' : `${record.id}9`,
      projectEvaluationStatus: isSigned && random.chance(0.6) ? 'yes' : 'no',
    }
  }),
)

const PRAISE = ['师傅很负责，现场每天都打扫干净。', '进度和计划一致，有问题当天就处理了。', '']

export const evaluations = collection('evaluations', (db, random): ProjectEvaluation[] =>
  acceptances(db).flatMap(({ projectEvaluationId, projectEvaluationStatus, projectId, task }) => {
    // An empty id marks an acceptance that is still open, and flatMap drops the empty array.
    if (!projectEvaluationId) return []
    const isRated = projectEvaluationStatus === 'yes'
    // A function and not a value, so each of the items draws its own 4 or 5; an evaluation not yet
    // given has 0 throughout.
    const stars = () => (isRated ? random.whole(4, 5) : 0)
    // The final acceptance is recognised by the task's name, so renaming it in the plan would turn
    // its evaluation into an ordinary 'node' one.
    return {
      id: projectEvaluationId,
      projectName: projects(db).find(({ id }) => id === projectId)!.name,
      nodeType: task?.name === '竣工验收' ? 'jungong' : 'node',
      status: isRated ? 'yes' : 'no',
      item1: stars(),
      item2: stars(),
      item3: stars(),
      item4: stars(),
      item5: stars(),
      item6: stars(),
      item7: stars(),
      content: isRated ? random.pick(PRAISE) : '',
      attachmentList: [],
    }
  }),
)
