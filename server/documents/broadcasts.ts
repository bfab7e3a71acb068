/*
 * Keeps the broadcasts that tell owners about the work on their site, filled with samples and then
 * through forms. A broadcast stores only task ids and whether each is complete; `reportWork` gets
 * these items, and `show` looks up the names when a broadcast is read. Saving and approval are
 * left to `serveDocuments`.
 */
import type { BroadcastForm, BroadcastRecord, ProjectFeedRecord } from '../../src/api/siteRecord.ts'
import { DONE, taskOfRecord, UNDER_WAY } from '../data/plan.ts'
import { refuseOpenWork } from '../data/planProgress.ts'
import { collection } from '../database.ts'
import { serveDocuments } from '../documents.ts'
import { Refusal, type Service } from '../service.ts'
import { photos, taskOccasions, write } from './seed.ts'
import { isCounted, reportWork } from './workReports.ts'

const BROADCAST = 1
/** For so many days the busiest site tells how a task gets on. */
const REPORTED_DAYS = 4

/** Broadcasts keep the tasks that they report on by id; their names are the plan's. */
interface StoredBroadcast extends Omit<BroadcastRecord, 'broadcastItems'> {
  broadcastItems: { taskId: string; complete: boolean }[]
}

const NEXT_STEPS = ['材料进场', '班组继续施工', '清理现场并做好成品保护', '下一工序放样']
const REQUESTS = ['无', '请确认插座点位图', '周末方便时请到现场看一看', '请提前预约物业放行']

export const broadcasts = collection('broadcasts', (db, random): StoredBroadcast[] =>
  write(db, random, {
    auditType: 'PROJECT_BROADCAST',
    occasions: taskOccasions(db, random, '1', BROADCAST, REPORTED_DAYS),
    fields: ({ task, isDone = false }): Omit<StoredBroadcast, keyof ProjectFeedRecord> & { auditStatus?: '' } => {
      // Only a task without a finish date can yield a draft. Its status 0 and empty `auditStatus`
      // go together, as they do when `save` stores a draft; for the others the spread of `false`
      // adds nothing.
      const isDraft = !task.finishDt && random.chance(0.3)
      return {
        content: [
          '尊敬的业主您好！以下是今日工地施工情况，请您查收。',
          `【今日工作】${task.name}${isDone ? '已完成' : '进行中'}，现场整洁，材料堆放有序。`,
          `【明日计划】${random.pick(NEXT_STEPS)}。`,
          `【需配合事宜】${random.pick(REQUESTS)}。`,
        ].join('\n'),
        visible: random.chance(0.9) ? 1 : 0,
        status: isDraft ? 0 : 1,
        attachmentList: photos(task, random.whole(1, 3)),
        broadcastItems: [{ taskId: task.id, complete: isDone }],
        ...(isDraft && { auditStatus: '' }),
      }
    },
  }),
)

const work = reportWork(broadcasts, ({ broadcastItems }) => broadcastItems)

export function broadcastArea(rest: Service) {
  serveDocuments(rest, {
    auditType: 'PROJECT_BROADCAST',
    records: broadcasts,
    isCorrected: true,
    changedWhen: ['pass', 'auto_pass'],
    paths: {
      page: '/broadcast/page',
      detail: 'GET /broadcast/detail',
      save: ['/broadcast/create', '/broadcast/update'],
      remove: '/broadcast/delete',
    },
    // Runs for posted forms and also for the corrections of an approver, which `serveDocuments`
    // lays over the known record first. Even a draft has to name a task.
    toRecord({ content, visible, status, attachmentList, broadcastItems }: BroadcastForm, { db, known }) {
      if (!broadcastItems?.length) throw new Refusal('请选择播报节点任务')
      // Keeps the ids of completed items only: "7" complete and "8" not gives ["7"]. Tasks merely
      // under way are not checked for open work, nor is a broadcast that already counts.
      const done = broadcastItems.flatMap(({ taskId, complete }) => (complete ? taskId : []))
      if (!known || !isCounted(known)) refuseOpenWork(db, done)
      return { content, visible, status, attachmentList, broadcastItems }
    },
    show: (record, db) => ({
      ...record,
      broadcastItems: record.broadcastItems.flatMap(({ taskId, complete }) => {
        // The status tells what this broadcast reported, not how the task stands now. Items whose
        // task can't be found are dropped from the answer but stay in the stored record.
        const task = taskOfRecord(db, taskId)
        return task ? { id: taskId, name: task.name, status: complete ? DONE : UNDER_WAY } : []
      }),
    }),
    isDraft: ({ status }) => !status,
    ...work,
  })
}
