/*
 * Sets up the approval of a site rectification, handing back the whole record.
 */
import { apiRectificationDetail } from '@/api/siteRecord'
import { rectificationFields } from '@/composables/documents/rectification'
import { defineAuditForm } from '../auditForm'

export const rectificationForm = defineAuditForm({
  load: ({ businessKey }) => apiRectificationDetail(businessKey),
  // The stored record is spread last, so false is only a default.
  toDoc: (stored) => ({ customerCanLook: false, ...stored }),
  fields: rectificationFields,
  formData: 'wholeRecord',
})
