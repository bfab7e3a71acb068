/*
 * Sets up the approval of a customer's quotation: the record fetched by business key is displayed
 * without being reshaped, guarded by quotationChecks, and reduced to the listed properties.
 */
import { apiCustomerQuotationInfo } from '@/api/quotation'
import { QUOTATION_TYPES, quotationChecks, quotationFields } from '@/composables/documents/quotation'
import { defineAuditForm } from '../auditForm'

export const quotationForm = defineAuditForm({
  codes: ['QUOTATION_SUBMISSION_REVIEW_FORM_DEFAULT'],
  load: ({ businessKey }) => apiCustomerQuotationInfo(businessKey),
  dictionaries: [QUOTATION_TYPES],
  fields: quotationFields,
  checks: quotationChecks,
  formData: ['id', 'type', 'quotationAmount', 'remark', 'imageAttachmentList', 'attachmentList', 'isCustomerView'],
})
