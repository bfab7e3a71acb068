import { apiCustomerContractInfo } from '@/api/contract'
import { CHANGE_DICTIONARIES, contractChangeFields } from '@/composables/documents/contractChange'
import { defineAuditForm } from '../auditForm'

export const ProjectChangeAuditForm = defineAuditForm({
  codes: ['PROJECT_MODIFY_AUDIT_FORM_DEFAULT'],
  load: ({ businessKey: id }) => apiCustomerContractInfo({ id }),
  dictionaries: CHANGE_DICTIONARIES,
  fields: contractChangeFields,
  checks: ({ contractAmount }) => [[!Number.isNaN(Number(contractAmount ?? '')), '请输入正确的金额']],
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
