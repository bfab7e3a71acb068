import { apiRectificationDetail } from '@/api/siteRecord'
import { rectificationFields } from '@/composables/documents/rectification'
import { defineAuditForm } from '../auditForm'

export const RectificationForm = defineAuditForm({
  load: ({ businessKey }) => apiRectificationDetail(businessKey),
  fields: rectificationFields,
  formData: 'wholeRecord',
})
