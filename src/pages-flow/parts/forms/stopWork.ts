import { apiStopReturnWorkInfo } from '@/api/siteRecord'
import { STOP_REASONS, workStopFields } from '@/composables/documents/workStop'
import { defineAuditForm } from '../auditForm'

export const LockoutAuditForm = defineAuditForm({
  codes: ['STOP_WORK_FORM_DEFAULT'],
  load: ({ businessKey }) => apiStopReturnWorkInfo(businessKey),
  dictionaries: [STOP_REASONS],
  fields: workStopFields,
  checks: ({ reason, stopReturnDate, description }) => [
    [reason, '请选择停工原因'],
    [stopReturnDate, '请选择停工日期'],
    [description, '请填写停工说明'],
  ],
  formData: ['id', 'reason', 'stopReturnDate', 'description', 'attachments'],
})
