import { apiRectificationDetail } from '@/api/siteRecord'
import { rectificationFields } from '@/composables/documents/rectification'
import { defineAuditForm } from '../auditForm'

export const RectificationForm = defineAuditForm({
  load: ({ businessKey }) => apiRectificationDetail(businessKey),
  toDoc: (stored) => ({ customerCanLook: false, ...stored }),
  fields: rectificationFields,
  formData: 'wholeRecord',
})
