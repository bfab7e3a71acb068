/*
 * Serves site inspections as documents with an approval: it seeds demonstration records, turns a
 * submitted form into a record and shows a record to its readers. A form passes through toRecord
 * into the inspections collection, and show adds task names on the way out. Records hold only the
 * ids of their tasks, so the names follow the plan at each reading. What reportWork makes of the
 * same collection is spread into the options, and judges for each inspected task whether it is
 * complete.
 */
import type { InspectionForm } from '../../src/api/siteRecord.ts'
import { check } from '../checks.ts'
import { findTask, taskOfRecord } from '../data/plan.ts'
import { collection } from '../database.ts'
import { serveDocuments } from '../documents.ts'
import type { Service } from '../service.ts'
import { occasions, photos, write } from './seed.ts'
import { reportWork } from './workReports.ts'

/** The kind of task that an inspection finishes. */
const INSPECTION = 2

export const inspections = collection('inspections', (db, random) =>
  write(db, random, {
    auditType: 'PROJECT_INSPECTION',
    occasions: occasions(db, random, '66', () => (random.chance(0.4) ? 1 : 0)),
    fields: ({ task }): Omit<InspectionForm, 'id' | 'projectId' | 'processStartInfo'> => ({
      taskIdList: [task.id],
      inspectionResult: '现场整洁，材料堆放有序，施工符合工艺标准。阳台一处成品保护破损，已要求班组当天补齐。',
      qualifiedConstruction: photos(task),
      unqualifiedConstruction: random.chance(0.5) ? photos(task) : [],
      qualifiedTechnology: photos(task, 2),
      unqualifiedTechnology: [],
      qualifiedMaterial: photos(task, 3),
      unqualifiedMaterial: [],
      durationInspection: random.chance(0.8) ? 'MEET_THE_SCHEDULE' : 'NOT_MEETING_THE_SCHEDULE',
      panorama: random.chance(0.2) ? 'https://panorama.example.com/view' : '',
      customerCanLook: random.chance(0.9),
    }),
  }),
)

/**
 * One inspection may name several tasks, but only those of the inspection type are completed by
 * it. With a task of type 2 and one of type 3 chosen, the first is reported with complete true,
 * the second with false. An id that is not in the plan gives false as well.
 */
const work = reportWork(inspections, ({ taskIdList }, db) =>
  taskIdList.map((taskId) => ({ taskId, complete: findTask(db, taskId)?.type === INSPECTION })),
)

export function inspectionArea(rest: Service) {
  serveDocuments(rest, {
    auditType: 'PROJECT_INSPECTION',
    records: inspections,
    isCorrected: true,
    changedWhen: ['pass', 'auto_pass'],
    keepsApproval: true,
    paths: {
      page: '/inspection/selectInfoPage',
      detail: 'GET /inspection/info',
      save: ['/inspection/save', '/inspection/update'],
      remove: '/inspection/delete',
    },
    // The fields are copied one by one, so nothing else that a form carries gets into the record
    // from here. An empty task list has length 0 and a missing one gives undefined; both count as
    // not chosen.
    toRecord(form: InspectionForm) {
      check([
        [form.taskIdList?.length, '请选择巡检节点'],
        [form.durationInspection, '请选择工期检查'],
      ])
      return {
        taskIdList: form.taskIdList,
        inspectionResult: form.inspectionResult,
        qualifiedConstruction: form.qualifiedConstruction,
        unqualifiedConstruction: form.unqualifiedConstruction,
        qualifiedTechnology: form.qualifiedTechnology,
        unqualifiedTechnology: form.unqualifiedTechnology,
        qualifiedMaterial: form.qualifiedMaterial,
        unqualifiedMaterial: form.unqualifiedMaterial,
        durationInspection: form.durationInspection,
        panorama: form.panorama,
        customerCanLook: form.customerCanLook,
      }
    },
    // Ids whose task is not found are dropped, so taskInfoList can be shorter than taskIdList.
    // Tasks named A and B give the taskName "A B".
    show(record, db) {
      const tasks = record.taskIdList.flatMap((id) => taskOfRecord(db, id) ?? [])
      return {
        ...record,
        taskInfoList: tasks.map(({ id, name }) => ({ taskId: id, taskName: name })),
        taskName: tasks.map(({ name }) => name).join(' '),
      }
    },
    ...work,
  })
}
