import { apiInspectionInfo } from '@/api/siteRecord'
import { inspectionFields, toInspection } from '@/composables/documents/inspection'
import { defineAuditForm } from '../auditForm'

export const InspectionAuditForm = defineAuditForm({
  codes: ['PROJECT_INSPECTION_FORM_DEFAULT'],
  load: ({ businessKey }) => apiInspectionInfo(businessKey),
  toDoc: toInspection,
  fields: inspectionFields,
  formData: 'wholeRecord',
})
