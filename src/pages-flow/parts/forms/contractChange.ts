/*
 * Sets up the approval of a contract change. The stored contract information is displayed without
 * being reshaped, contractChangeChecks guards it, and just the listed properties go into the form
 * data, so a newly editable field must be added there too.
 */
import { apiCustomerContractInfo } from '@/api/contract'
import { CHANGE_DICTIONARIES, contractChangeChecks, contractChangeFields } from '@/composables/documents/contractChange'
import { defineAuditForm } from '../auditForm'

export const contractChangeForm = defineAuditForm({
  codes: ['PROJECT_MODIFY_AUDIT_FORM_DEFAULT'],
  load: ({ businessKey: id }) => apiCustomerContractInfo({ id }),
  dictionaries: CHANGE_DICTIONARIES,
  fields: contractChangeFields,
  checks: contractChangeChecks,
  formData: [
    'id',
    'contractChangeType',
    'contractAmount',
    'contractDeliverDt',
    'contractRemark',
    'imageAttachmentList',
    'attachmentList',
    'isCustomerView',
  ],
})
