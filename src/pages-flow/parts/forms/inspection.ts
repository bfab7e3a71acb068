/*
 * Sets up the approval of a site inspection: the record is fetched by business key, reshaped by
 * toInspection and handed back whole.
 */
import { apiInspectionInfo } from '@/api/siteRecord'
import { inspectionFields, toInspection } from '@/composables/documents/inspection'
import { defineAuditForm } from '../auditForm'

export const inspectionForm = defineAuditForm({
  codes: ['PROJECT_INSPECTION_FORM_DEFAULT'],
  load: ({ businessKey }) => apiInspectionInfo(businessKey),
  toDoc: toInspection,
  fields: inspectionFields,
  formData: 'wholeRecord',
})
