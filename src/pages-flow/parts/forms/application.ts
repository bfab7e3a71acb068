/*
 * Sets up the approval of an application: the record is fetched by business key, and its name
 * alone selects the fields.
 */
import { apiOtherAuditContentInfo } from '@/api/otherAudit'
import { applicationFields } from '@/composables/documents/application'
import { defineAuditForm } from '../auditForm'

export const applicationForm = defineAuditForm({
  load: ({ businessKey: id }) => apiOtherAuditContentInfo({ id }),
  fields: ({ name }) => applicationFields([name]),
  formData: 'wholeRecord',
})
