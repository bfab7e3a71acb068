import type { AuditType } from '../../src/api/approval.ts'
import { auditTypes } from '../data/auditTypes.ts'
import { projects } from '../data/customers.ts'
import { siteTasks } from '../data/plan.ts'
import { collection } from '../database.ts'
import { isServed } from '../documents.ts'
import { withSeededProcesses } from '../processes.ts'
import { write } from './seed.ts'

const SALES = /^(CONTRACT|RECEIPT|PROJECT$|PROJECT_MEMBER|QUOTATION_SUBMISSION)/
/** Ends the ids of the kinds that messages name. */
const SUFFIXES: Partial<Record<AuditType, string>> = {
  REQ_FUND: '61',
}
/** How long ago they were submitted at most, in days. */
const OLDEST = 28

/** Of the kinds that no area serves yet, only the approvals are known. */
for (const [index, auditType] of auditTypes.entries()) {
  const suffix = SUFFIXES[auditType] ?? String(70 + index)
  const share = SUFFIXES[auditType] ? 1 : 0.3
  const author = SALES.test(auditType) ? 'SALES_PERSON' : auditType.startsWith('QUOTATION') ? 'DESIGNER' : undefined
  const read = collection(auditType, (db, random) => {
    const sites = projects(db).filter(() => random.chance(share))
    const occasions = sites.map((site) => {
      const at = db.day(-random.whole(1, OLDEST), random.whole(8, 16), random.whole(0, 59))
      return { id: site.id + suffix, site, task: siteTasks(db, site.id)[0]!, at, later: 0 }
    })
    return write(db, random, { auditType, author, occasions, fields: () => ({}) })
  })
  withSeededProcesses((db) => isServed(auditType) || read(db))
}
