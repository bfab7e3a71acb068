/*
 * Registers the routes for broadcasts, acceptances, postponements and evaluations of a site. The
 * first three hand serveDocuments their paths and hooks: toRecord turns a form into the stored
 * fields or refuses it, show shapes a record for its reader, and onSubmit carries the effect over
 * into the plan. Evaluations have plain routes of their own, and submitting one also marks the
 * acceptance that refers to it.
 */
import type { ProjectEvaluationForm } from '../../src/api/project.ts'
import type { AcceptanceForm, AcceptanceRecord, BroadcastForm, PostponeForm } from '../../src/api/siteRecord.ts'
import { findTask, finishTask } from '../data/plan.ts'
import { postponements } from '../data/siteDocuments.ts'
import { acceptances, broadcasts, evaluations } from '../data/siteRecords.ts'
import type { Database } from '../database.ts'
import { serveDocuments } from '../documents.ts'
import { Refusal, type Service } from '../service.ts'

/**
 * The status shown for a task that a broadcast declares complete, whatever status the plan holds
 * for it.
 */
const FINISHED = 2

/**
 * Status 0 is a draft, 1 a submitted document.
 */
const isDraft = ({ status }: { status: 0 | 1 }) => !status

function broadcastArea(rest: Service) {
  serveDocuments(rest, {
    auditType: 'PROJECT_BROADCAST',
    records: broadcasts,
    paths: {
      page: '/broadcast/page',
      detail: 'GET /broadcast/detail',
      save: ['/broadcast/create', '/broadcast/update'],
      remove: '/broadcast/delete',
    },
    toRecord({ content, visible, status, attachmentList, broadcastItems }: BroadcastForm) {
      // Holds for drafts as well, since the check does not look at the status.
      if (!broadcastItems?.length) throw new Refusal('请选择播报节点任务')
      return { content, visible, status, attachmentList, broadcastItems }
    },
    show: (record, db) => ({
      ...record,
      broadcastItems: record.broadcastItems.flatMap(({ taskId, complete }) => {
        // Tasks are looked up at each reading, so a renamed task shows its present name. One that
        // the plan no longer has yields an empty array, which flatMap drops from the list.
        const task = findTask(db, taskId)
        return task ? { id: taskId, name: task.name, status: complete ? FINISHED : task.status } : []
      }),
    }),
    isDraft,
    onSubmit({ broadcastItems }, db) {
      // Only the tasks ticked as complete are finished in the plan; the others are left as they
      // are.
      for (const { taskId, complete } of broadcastItems) if (complete) finishTask(db, taskId)
    },
  })
}

/** An acceptance as its owner reads and signs it. */
const reportOf = ({
  taskId,
  description = '',
  checkItems = [],
}: Pick<AcceptanceRecord, 'taskId' | 'description' | 'checkItems'>) =>
  JSON.stringify([
    taskId,
    description,
    checkItems.map(({ name, result, notIncluded = false, remark = '', checkAttachmentList }) => [
      ...[name, result, notIncluded, remark],
      checkAttachmentList?.map(({ path }) => path) ?? [],
    ]),
  ])

function acceptanceArea(rest: Service) {
  serveDocuments(rest, {
    auditType: 'PROJECT_CHECK',
    records: acceptances,
    paths: {
      page: '/check/page',
      detail: 'GET /check/detail',
      save: ['/check/create', '/check/update'],
      remove: '/check/delete',
    },
    toRecord({ taskId, allPic, description, visible, status, ...form }: AcceptanceForm, { db, known }) {
      const task = findTask(db, taskId)
      // A draft may still lack a valid node, a submitted acceptance may not.
      if (!task && status) throw new Refusal('请选择验收节点')
      // An item without an id gets one from the task id and its position: the first item of task
      // "t7" becomes "t70". Ids that the form brings along are kept.
      const checkItems = (form.checkItems ?? []).map((item, index) => ({ ...item, id: item.id || `${taskId}${index}` }))
      // A signature stands for what its owner has read; he is asked for a new one.
      const isSigned = status && known && reportOf(known) === reportOf({ taskId, description, checkItems })
      // Name and customerConfirm are copied, so the record keeps them as they were when it was
      // saved. The signature survives only if the form is submitted, an earlier record exists and
      // reportOf gives the same string for both. A changed remark or picture path therefore drops
      // it, while a change to allPic or visible does not; a missing remark equals an empty one.
      return {
        tenantId: db.company.id,
        taskId,
        allPic,
        description,
        visible,
        status,
        task: task ? { name: task.name, customerConfirm: task.customerConfirm } : undefined,
        checkItems,
        signaturePicture: isSigned ? known.signaturePicture : undefined,
      }
    },
    isDraft,
    // By now toRecord has refused any submission whose task is not in the plan.
    onSubmit: ({ taskId }, db) => void finishTask(db, taskId),
  })
}

function postponementArea(rest: Service) {
  // Gives null for a task that is not found, so that the postponement itself can still be shown.
  const named = (db: Database, id: string) => {
    const task = findTask(db, id)
    return task ? { name: task.name } : null
  }
  serveDocuments(rest, {
    auditType: 'PROJECT_TASK_DELAY',
    records: postponements,
    paths: {
      page: '/project/taskDelay/page',
      detail: '/project/taskDelay/detail',
      save: ['/project/taskDelay/save', '/project/taskDelay/update'],
    },
    toRecord(form: PostponeForm, { db }) {
      const { nodeId, taskId, delayType, delayDay, delayReason, content, visible, attachmentList } = form
      // Only the node has to exist; a taskId that matches no task is stored and later shown as a
      // taskInfo of null.
      if (!findTask(db, nodeId)) throw new Refusal('请选择延期节点任务')
      return { nodeId, taskId, delayType, delayDay, delayReason, content, visible, attachmentList }
    },
    show(record, db) {
      // Passing by an approver and passing automatically count alike. In any other state the
      // signature is held back, even if the record has one.
      const isPassed = record.auditStatus === 'pass' || record.auditStatus === 'auto_pass'
      return {
        ...record,
        delayTypeDesc: record.delayType === 1 ? '整体延期' : '单节点任务延期',
        // An approver may have chosen another node.
        nodeInfo: named(db, record.nodeId),
        taskInfo: named(db, record.taskId),
        startSignature: isPassed,
        signaturePicture: isPassed ? record.signaturePicture : undefined,
      }
    },
  })
}

function evaluationArea(rest: Service) {
  // Throws rather than returning undefined, so the routes below can use the result without a
  // check.
  const find = (db: Database, id?: string) => {
    const evaluation = evaluations(db).find((entry) => entry.id === id)
    if (!evaluation) throw new Refusal('记录不存在或已删除')
    return evaluation
  }
  rest.post<{ id: string }>('/project/evaluation/detail', ({ input, db }) => find(db, input.id))
  rest.open.post<{ id: string }>('/project/evaluation/detail/applet', ({ input, db }) => find(db, input.id))
  rest.post<ProjectEvaluationForm>('/project/evaluation/submit', ({ input, db }) => {
    // The form is written over the stored evaluation. The status comes last, so that one in the
    // form cannot win over it.
    Object.assign(find(db, input.id), input, { status: 'yes' })
    // The acceptance holds its own copy of the evaluation status, which has to change together
    // with the evaluation. If no acceptance refers to it, nothing more happens.
    const rated = acceptances(db).find(({ projectEvaluationId }) => projectEvaluationId === input.id)
    if (rated) rated.projectEvaluationStatus = 'yes'
  })
}

export function siteRecordArea(rest: Service) {
  broadcastArea(rest)
  acceptanceArea(rest)
  postponementArea(rest)
  evaluationArea(rest)
}
