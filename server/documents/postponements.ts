/*
 * Keeps requests to postpone a site's plan, with seeded examples and the service that lists,
 * saves, corrects and approves them. A form goes through toRecord, which checks it and copies its
 * known fields; the plan is not touched until the request passes and onPass postpones the work. A
 * request is for one task or, when its taskId is empty, for the node in nodeId, so refuseOutdated
 * and onPass choose between the two ids in the same way.
 */
import type { PostponeForm } from '../../src/api/siteRecord.ts'
import { check, checkDays } from '../checks.ts'
import { isSigned } from '../data/auditTypes.ts'
import { siteOf } from '../data/customers.ts'
import { dictionaries } from '../data/dictionaries.ts'
import { findTask, taskOfRecord } from '../data/plan.ts'
import { postpone } from '../data/planChanges.ts'
import { FINISHED, refuseIn } from '../data/projects.ts'
import { collection, type Database } from '../database.ts'
import { serveDocuments, type StoredDocument } from '../documents.ts'
import { isAgreed } from '../processes.ts'
import { Refusal, type Service } from '../service.ts'
import { occasions, photos, signedAt, write } from './seed.ts'

interface StoredPostponement extends StoredDocument, Omit<PostponeForm, 'processStartInfo' | keyof StoredDocument> {
  /** The owner's, once it has passed. */
  signaturePicture?: { path: string; createTime: number }
}

const ALONE = 2
/**
 * A rule stands at its delayType less one: 1 finds the first, and 2, which is ALONE, the second.
 * Another order here would show stored requests under the wrong rule.
 */
const RULES = ['整体延期', '单节点任务延期']

/** Owners are told of a real one: the last is "other". */
const reasons = dictionaries.root_erp_delay_reason_type!.slice(0, -1)

const postponements = collection('postponements', (db, random): StoredPostponement[] => {
  const isForOwner = isSigned(db, 'PROJECT_TASK_DELAY')
  return write(db, random, {
    auditType: 'PROJECT_TASK_DELAY',
    occasions: occasions(db, random, '63', () => (random.chance(0.7) ? 1 : 0), 4),
    fields: ({ task, at }) => {
      // Drawn once, because the fields and the sentence for the owner both name them and have to
      // agree.
      const [days, reason] = [random.whole(2, 9), random.pick(reasons).label]
      return {
        nodeId: task.parentId!,
        taskId: random.chance(0.7) ? task.id : '',
        delayType: random.pick([1, 1, ALONE]),
        delayDay: days,
        delayReason: reason,
        content: `尊敬的业主，因${reason}，您家项目将会延期${days}天竣工`,
        // Who is to sign it has to see it.
        visible: random.chance(0.9) || isForOwner ? 1 : 0,
        attachmentList: photos(task, random.whole(0, 2)),
        signaturePicture: random.chance(0.5) && isForOwner ? signedAt(at + 7_200_000) : undefined,
      }
    },
  })
})

export function postponementArea(rest: Service) {
  const nameOf = (db: Database, id: string) => {
    const task = taskOfRecord(db, id)
    return task && { name: task.name }
  }
  serveDocuments(rest, {
    auditType: 'PROJECT_TASK_DELAY',
    records: postponements,
    isCorrected: true,
    paths: {
      page: '/project/taskDelay/page',
      detail: '/project/taskDelay/detail',
      save: ['/project/taskDelay/save', '/project/taskDelay/update'],
    },
    toRecord(form: PostponeForm) {
      // A delayType other than 1 or 2 finds no rule. The pattern wants whole days above zero, sent
      // as number or text: 3 and "03" match, while 0, 1.5 and -2 do not.
      check([
        [form.nodeId, '请选择延期节点任务'],
        [RULES[form.delayType - 1], '请选择延期规则'],
        [/^0*[1-9]\d*$/.test(String(form.delayDay)), '延期天数必须是大于0的整数'],
        [form.delayReason, '请选择延期原因'],
        [form.content, '请输入延期说明'],
      ])
      checkDays(form.delayDay, '延期天数')
      return {
        nodeId: form.nodeId,
        taskId: form.taskId,
        delayType: form.delayType,
        delayDay: form.delayDay,
        delayReason: form.delayReason,
        content: form.content,
        visible: form.visible,
        attachmentList: form.attachmentList,
      }
    },
    show: (request, db) => ({
      ...request,
      delayTypeDesc: RULES[request.delayType - 1],
      nodeInfo: nameOf(db, request.nodeId),
      taskInfo: nameOf(db, request.taskId),
      startSignature: isAgreed(request) && isSigned(db, 'PROJECT_TASK_DELAY'),
    }),
    refuseOutdated({ projectId, nodeId, taskId }, db) {
      refuseIn([FINISHED], siteOf(db, projectId), '申请延期')
      // Looks for the very task that onPass will postpone, as the plan may have changed since the
      // request was written.
      if (!findTask(db, taskId || nodeId)) throw new Refusal('延期的节点任务已从施工计划中删除')
    },
    // The days are stored as the form sent them, possibly as text, so they become a number here.
    onPass: ({ nodeId, taskId, delayDay, delayType }, db) =>
      postpone(db, taskId || nodeId, Number(delayDay), delayType === ALONE),
  })
}
