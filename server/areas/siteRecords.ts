import type { ProcessStartInfo } from '../../src/api/approval.ts'
import type { ProjectEvaluationForm } from '../../src/api/project.ts'
import type {
  AcceptanceForm,
  AcceptanceRecord,
  BroadcastForm,
  BroadcastRecord,
  ProjectFeedRecord,
} from '../../src/api/siteRecord.ts'
import { projects } from '../data/customers.ts'
import { findTask, finishTask } from '../data/plan.ts'
import { acceptances, authorOf, broadcasts, evaluations, type StoredBroadcast } from '../data/siteRecords.ts'
import type { Staff } from '../data/staff.ts'
import type { Database } from '../database.ts'
import { startProcess } from '../processes.ts'
import { pageOf, Refusal, type Service } from '../service.ts'

interface PageQuery {
  projectId: string
  pageNo: number
  pageSize: number
}

type AuditType = 'PROJECT_BROADCAST' | 'PROJECT_CHECK'

const FINISHED = 2

function find<T extends { id: string }>(records: T[], id: string | undefined) {
  const record = records.find((entry) => entry.id === id)
  if (!record) throw new Refusal('记录不存在或已删除')
  return record
}

const pageOfSite = <T extends ProjectFeedRecord>(records: T[], query: PageQuery) =>
  pageOf(
    records.filter(({ projectId }) => projectId === query.projectId).sort((a, b) => b.createTime - a.createTime),
    query,
  )

function remove(records: ProjectFeedRecord[], id: string) {
  const { auditStatus, processInstanceId } = find(records, id)
  if (processInstanceId && auditStatus === 'auditing') throw new Refusal('审核中的记录不能删除')
  records.splice(
    records.findIndex((entry) => entry.id === id),
    1,
  )
}

/** Who saved a new record, where and when. */
function newRecord(db: Database, user: Staff, projectId: string) {
  if (!projects(db).some(({ id }) => id === projectId)) throw new Refusal('工地不存在')
  return { id: db.newId(), projectId, ...authorOf(user), createTime: Date.now(), auditStatus: '' as const }
}

/** A submitted record starts its approval; one that came back keeps the approval that it is in. */
function submit(
  db: Database,
  user: Staff,
  auditType: AuditType,
  record: ProjectFeedRecord,
  startInfo?: ProcessStartInfo | null,
) {
  if (!startInfo && record.processInstanceId) return
  const { id: businessKey, projectId } = record
  const { customerId } = projects(db).find(({ id }) => id === projectId)!
  record.processInstanceId = startProcess(db, user, { auditType, businessKey, customerId, projectId }, startInfo)
  record.auditStatus = record.processInstanceId ? 'auditing' : 'auto_pass'
}

function broadcastArea(rest: Service) {
  const answer = (db: Database, record: StoredBroadcast): BroadcastRecord => ({
    ...record,
    broadcastItems: record.broadcastItems.flatMap(({ taskId, complete }) => {
      const task = findTask(db, taskId)
      return task ? { id: taskId, name: task.name, status: complete ? FINISHED : task.status } : []
    }),
  })
  rest.post<PageQuery>('/broadcast/page', ({ input, db }) => {
    const { records, total } = pageOfSite(broadcasts(db), input)
    return { records: records.map((record) => answer(db, record)), total }
  })
  rest.get('/broadcast/detail', ({ input, db }) => answer(db, find(broadcasts(db), input.id)))

  function save(db: Database, user: Staff, { processStartInfo, ...form }: BroadcastForm) {
    if (!form.broadcastItems?.length) throw new Refusal('请选择播报节点任务')
    const { content, visible, status, attachmentList, broadcastItems } = form
    const fields = { content, visible, status, attachmentList, broadcastItems }
    const known = form.id && find(broadcasts(db), form.id)
    const record: StoredBroadcast = known || { ...newRecord(db, user, form.projectId), ...fields }
    if (!known) broadcasts(db).push(record)
    Object.assign(record, fields)
    if (!status) return record.id
    for (const { taskId, complete } of broadcastItems) if (complete) finishTask(db, taskId)
    submit(db, user, 'PROJECT_BROADCAST', record, processStartInfo)
    return record.id
  }
  rest.post<BroadcastForm>('/broadcast/create', ({ input, db, user }) => save(db, user, input))
  rest.post<BroadcastForm>('/broadcast/update', ({ input, db, user }) => save(db, user, input))
  rest.post<{ id: string }>('/broadcast/delete', ({ input, db }) => remove(broadcasts(db), input.id))
}

/** An acceptance as its owner reads and signs it. */
const reportOf = ({ taskId, description = '', checkItems }: AcceptanceRecord) =>
  JSON.stringify([
    taskId,
    description,
    checkItems.map(({ name, result, notIncluded = false, remark = '', checkAttachmentList }) => [
      ...[name, result, notIncluded, remark],
      checkAttachmentList?.map(({ path }) => path) ?? [],
    ]),
  ])

function acceptanceArea(rest: Service) {
  rest.post<PageQuery>('/check/page', ({ input, db }) => pageOfSite(acceptances(db), input))
  rest.get('/check/detail', ({ input, db }) => (input.id ? find(acceptances(db), input.id) : null))

  function save(db: Database, user: Staff, { processStartInfo, ...form }: AcceptanceForm) {
    const task = findTask(db, form.taskId)
    if (!task && form.status) throw new Refusal('请选择验收节点')
    const { taskId, allPic, description, visible, status } = form
    const fields = {
      taskId,
      allPic,
      description,
      visible,
      status,
      task: task ? { name: task.name, customerConfirm: task.customerConfirm } : null,
      checkItems: form.checkItems.map((item, index) => ({ ...item, id: item.id || `${taskId}${index}` })),
    }
    const known = form.id && find(acceptances(db), form.id)
    const record = known || { ...newRecord(db, user, form.projectId), tenantId: db.company.id, ...fields }
    if (!known) acceptances(db).push(record)
    const signed = reportOf(record)
    Object.assign(record, fields)
    // A signature stands for what its owner has read; he is asked for a new one.
    if (!status || reportOf(record) !== signed) record.signaturePicture = null
    if (!status) return record.id
    finishTask(db, taskId)
    submit(db, user, 'PROJECT_CHECK', record, processStartInfo)
    return record.id
  }
  rest.post<AcceptanceForm>('/check/create', ({ input, db, user }) => save(db, user, input))
  rest.post<AcceptanceForm>('/check/update', ({ input, db, user }) => save(db, user, input))
  rest.post<{ id: string }>('/check/delete', ({ input, db }) => remove(acceptances(db), input.id))
}

export function siteRecordArea(rest: Service) {
  broadcastArea(rest)
  acceptanceArea(rest)

  rest.post<{ id: string }>('/project/evaluation/detail', ({ input, db }) => find(evaluations(db), input.id))
  rest.open.post<{ id: string }>('/project/evaluation/detail/applet', ({ input, db }) =>
    find(evaluations(db), input.id),
  )
  rest.post<ProjectEvaluationForm>('/project/evaluation/submit', ({ input, db }) => {
    Object.assign(find(evaluations(db), input.id), input, { status: 'yes' })
    const rated = acceptances(db).find(({ projectEvaluationId }) => projectEvaluationId === input.id)
    if (rated) rated.projectEvaluationStatus = 'yes'
  })
}
