/*
 * Keeps the acceptance records of tasks and the evaluations that belong to them, first filled with
 * sample data. Forms go through `toRecord` into the same collection as the samples, and
 * `serveDocuments` takes them through saving and approval. `reportWork` is told that the task of
 * an acceptance is complete, and its hooks are joined to those of the kind. Once a record passes,
 * `onPass` gives it the id of a new evaluation, which is stored in a second collection and read
 * through the evaluation paths.
 */
import type { ProjectEvaluation } from '../../src/api/project.ts'
import type { AcceptanceCheckItem, AcceptanceForm, AcceptanceRecord } from '../../src/api/siteRecord.ts'
import { signedPart } from '../../src/core/acceptanceReport.ts'
import { check } from '../checks.ts'
import { checkTemplates } from '../data/checkTemplates.ts'
import { siteOf } from '../data/customers.ts'
import { findTask, type PlanTask } from '../data/plan.ts'
import { collection, type Database } from '../database.ts'
import { serveDocuments } from '../documents.ts'
import { isAgreed } from '../processes.ts'
import type { Random } from '../random.ts'
import { findIn } from '../records.ts'
import type { Service } from '../service.ts'
import { photos, signedAt, taskOccasions, write } from './seed.ts'
import { reportWork } from './workReports.ts'

const ACCEPTANCE = 3
const UNANSWERED = -1

/** The points of an acceptance, nearly all of them passed. */
const checkItems = (random: Random, task: PlanTask) =>
  (checkTemplates.find(({ id }) => id === task.checkTemplateId)?.checkTemplateItemList ?? []).map((item, index) => {
    // Drawn once for each point, because result, remark and `notIncluded` have to agree: a failed
    // point is never left out of the acceptance as well.
    const failed = random.chance(0.06)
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
 * Agreement, signature and rating build on each other: only an agreed record can be signed, and
 * only a signed one can be rated.
 */
export const acceptances = collection('acceptances', (db, random): AcceptanceRecord[] =>
  write(db, random, {
    auditType: 'PROJECT_CHECK',
    occasions: taskOccasions(db, random, '3', ACCEPTANCE),
    fields: ({ task }) => ({
      taskId: task.id,
      task: { name: task.name, customerConfirm: task.customerConfirm },
      allPic: '',
      description: `尊敬的业主：您好！以下为${task.name}报告，请查阅。有任何问题可随时和我沟通，祝您生活愉快！`,
      visible: 1,
      status: 1 as const,
      tenantId: db.company.id,
      checkItems: checkItems(random, task),
    }),
  }).map((record) => {
    const isOpen = !isAgreed(record)
    const isSigned = !isOpen && random.chance(0.7)
    // Record "52" gets evaluation "529" if it is agreed. An open one keeps an empty id, which
    // `evaluations` skips and `onPass` takes as the sign that none has been made yet. The
    // signature is set two hours (7,200,000 ms) after the record.
    return {
      ...record,
      signaturePicture: isSigned ? signedAt(record.createTime + 7_200_000) : undefined,
      projectEvaluationId: isOpen ? '' : `${record.id}9`,
      projectEvaluationStatus: isSigned && random.chance(0.6) ? 'yes' : 'no',
    }
  }),
)

const PRAISE = ['师傅很负责，现场每天都打扫干净。', '进度和计划一致，有问题当天就处理了。', '']

/** How the owner rates what was accepted; no star says that he has not done so yet. */
function evaluationOf(
  db: Database,
  { projectEvaluationId: id = '', projectEvaluationStatus: status = 'no', projectId, task }: AcceptanceRecord,
  stars = () => 0,
  content = '',
): ProjectEvaluation {
  // `stars` is called anew for each of the seven items, so a random source can rate them
  // differently, while the default leaves them all at 0.
  return {
    id,
    projectName: siteOf(db, projectId).name,
    nodeType: task?.name === '竣工验收' ? 'jungong' : 'node',
    status,
    item1: stars(),
    item2: stars(),
    item3: stars(),
    item4: stars(),
    item5: stars(),
    item6: stars(),
    item7: stars(),
    content,
    attachmentList: [],
  }
}

/**
 * Derived from the sample acceptances and sharing their `projectEvaluationId`, so that both sides
 * point at each other. Acceptances that pass later add theirs in `onPass`.
 */
const evaluations = collection('evaluations', (db, random) =>
  acceptances(db).flatMap((record) => {
    if (!record.projectEvaluationId) return []
    return record.projectEvaluationStatus === 'yes'
      ? evaluationOf(db, record, () => random.whole(4, 5), random.pick(PRAISE))
      : evaluationOf(db, record)
  }),
)

const work = reportWork(acceptances, ({ taskId }) => [{ taskId, complete: true }])

export function acceptanceArea(rest: Service) {
  evaluationArea(rest)
  serveDocuments(rest, {
    auditType: 'PROJECT_CHECK',
    records: acceptances,
    changedWhen: ['pass', 'auto_pass'],
    paths: {
      page: '/check/page',
      detail: 'GET /check/detail',
      save: ['/check/create', '/check/update'],
      remove: '/check/delete',
    },
    // A draft, with status 0, is stored without the checks below. Points that come without an id
    // get one from the task and their position: the third point of task "12" becomes "122".
    toRecord({ taskId, allPic, description, visible, status, ...form }: AcceptanceForm, { db, known }) {
      const task = findTask(db, taskId)
      const checkItems = (form.checkItems ?? []).map((item, index) => ({ ...item, id: item.id || `${taskId}${index}` }))
      // Only required points that are part of this acceptance must be answered and, where
      // demanded, have pictures; all others may stay open.
      const needed = checkItems.filter(({ requiredItems, notIncluded }) => requiredItems && !notIncluded)
      const isShown = ({ mustUpload, checkAttachmentList }: AcceptanceCheckItem) =>
        !mustUpload || !!checkAttachmentList?.length
      if (status) {
        check([
          // The plan may have been made anew since.
          [task || known?.status, '请选择验收节点'],
          [!known?.status || known.taskId === taskId, '已提交的验收不能更换节点'],
          [needed.every(({ result }) => result !== UNANSWERED), '请选择验收状态'],
          [needed.every(isShown), '请上传验收图片/视频'],
        ])
      }
      // A signature stands for what its owner has read; he is asked for a new one.
      const isSigned = status && known && signedPart(known) === signedPart({ description, checkItems })
      // `signaturePicture` has to be named even when it is undefined, since `save` lays these
      // fields over the known record and a missing key would leave the old signature standing. The
      // task's name falls back to the stored one when the plan no longer has the task.
      return {
        tenantId: db.company.id,
        taskId,
        allPic,
        description,
        visible,
        status,
        task: task ? { name: task.name, customerConfirm: task.customerConfirm } : known?.task,
        checkItems,
        signaturePicture: isSigned ? known.signaturePicture : undefined,
      }
    },
    isDraft: ({ status }) => !status,
    ...work,
    /** What has been accepted can be rated. */
    onPass(record, db) {
      // This `onPass` stands after the spread of `work` and so replaces the one in it, which
      // therefore has to be called here.
      work.onPass(record, db)
      // A passed acceptance can be changed and approved again, which leads here a second time; the
      // evaluation it already has is kept.
      if (record.projectEvaluationId) return
      // The id must be set before `evaluationOf` reads it from the record, or the evaluation would
      // be stored with an empty one.
      Object.assign(record, { projectEvaluationId: db.newId(), projectEvaluationStatus: 'no' })
      evaluations(db).push(evaluationOf(db, record))
    },
  })
}

function evaluationArea(rest: Service) {
  const find = (db: Database, id?: string) => findIn(evaluations(db), id)
  rest.post<{ id: string }>('/project/evaluation/detail', ({ input, db }) => find(db, input.id))
  rest.open.post<{ id: string }>('/project/evaluation/detail/applet', ({ input, db }) => find(db, input.id))
}
