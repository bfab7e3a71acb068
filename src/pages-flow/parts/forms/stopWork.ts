/*
 * Ties the loading of a work stop or return by its business key to the dictionary, fields and edit
 * hook of the work-stop document.
 */
import { apiStopReturnWorkInfo } from '@/api/siteRecord'
import { explainStop, STOP_REASONS, workStopFields } from '@/composables/documents/workStop'
import { defineAuditForm } from '../auditForm'

export const stopWorkForm = defineAuditForm({
  codes: ['STOP_WORK_FORM_DEFAULT'],
  load: ({ businessKey }) => apiStopReturnWorkInfo(businessKey),
  dictionaries: [STOP_REASONS],
  fields: workStopFields,
  onEdit: explainStop,
  formData: ['id', 'reason', 'stopReturnDate', 'description', 'attachments'],
})
