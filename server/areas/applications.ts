/*
 * Hands internal applications to serveDocuments, giving it the records, the paths and a converter
 * for the submitted form.
 */
import type { OtherAuditForm } from '../../src/api/otherAudit.ts'
import { applications } from '../data/applications.ts'
import { serveDocuments } from '../documents.ts'
import { Refusal, type Service } from '../service.ts'

export function applicationArea(rest: Service) {
  serveDocuments(rest, {
    auditType: 'OTHER_AUDIT',
    isInternal: true,
    records: applications,
    paths: {
      detail: 'GET /otherAuditContent/info',
      save: ['/otherAuditContent/save', '/otherAuditContent/update'],
    },
    toRecord({ name, content, attachmentList }: OtherAuditForm) {
      // Refusing here keeps incomplete forms from becoming records. Form fields other than the
      // three returned are dropped.
      if (!name || !content) throw new Refusal('请填写流程名称和申请事项')
      return { name, content, attachmentList }
    },
  })
}
