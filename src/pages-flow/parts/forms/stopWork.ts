import { apiStopReturnWorkInfo } from '@/api/siteRecord'
import { STOP_REASONS, workStopFields } from '@/composables/documents/workStop'
import { defineAuditForm } from '../auditForm'

export const LockoutAuditForm = defineAuditForm({
  codes: ['STOP_WORK_FORM_DEFAULT'],
  load: ({ businessKey }) => apiStopReturnWorkInfo(businessKey),
  dictionaries: [STOP_REASONS],
  fields: workStopFields,
  formData: ['id', 'reason', 'stopReturnDate', 'description', 'attachments'],
})
