import { creditReport, reportTask, settleReport } from '../data/planProgress.ts'
import { atBeginning, type Database } from '../database.ts'
import type { StoredDocument } from '../documents.ts'
import { isAgreed } from '../processes.ts'

interface WorkReport {
  taskId: string
  /** Whether the task is done by that. */
  complete: boolean
}

/** Whether what a report says of the work has been put into the plan; a correction is no news. */
export const isCounted = ({ hasHeld, auditStatus }: StoredDocument) =>
  hasHeld || auditStatus === 'auditing' || isAgreed({ auditStatus })

/** How documents that report on work change the plan: tasks begin or are done, until the document is refused or deleted. */
export function reportWork<Stored extends StoredDocument>(
  records: (db: Database) => Stored[],
  reportsOf: (record: Stored, db: Database) => WorkReport[],
) {
  const settleAs =
    (fate: Parameters<typeof settleReport>[2]) =>
    ({ id }: StoredDocument, db: Database) =>
      settleReport(db, id, fate)
  atBeginning((db) => {
    for (const record of records(db).filter(isCounted))
      for (const { taskId, complete } of reportsOf(record, db)) if (complete) creditReport(db, record.id, taskId)
  })
  return {
    onSubmit(record: Stored, db: Database) {
      for (const { taskId, complete } of reportsOf(record, db)) reportTask(db, record.id, taskId, complete)
    },
    onPass: settleAs('passed'),
    onReturn: settleAs('refused'),
    onRemove: settleAs('deleted'),
  }
}
