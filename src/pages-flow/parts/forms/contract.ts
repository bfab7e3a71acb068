/*
 * Sets up the approval of a contract whose amounts and receipt plan can be edited. Edits pass
 * through followContract, settleAmounts brings the amounts up to date, and formData then derives
 * the plan rows from the settled contract.
 */
import ReceiptPlan from '@/components/business/money/receipt-plan/index.vue'
import {
  CONTRACT_DICTIONARIES,
  contractChecks,
  contractFields,
  followContract,
  loadContract,
  settleAmounts,
} from '@/composables/documents/contract'
import { isPlannedType } from '@/composables/money/receiptPlan'
import { calculatePlanAmount } from '@/core/receiptPlan'
import { defineAuditForm } from '../auditForm'

export const contractForm = defineAuditForm({
  codes: ['CONTRACT_AUDIT_FORM_DEFAULT'],
  load: ({ businessKey }) => loadContract(businessKey),
  dictionaries: CONTRACT_DICTIONARIES,
  fields: (contract, context) => contractFields(contract, context, ReceiptPlan),
  onEdit: followContract,
  settle: settleAmounts,
  checks: contractChecks,
  formData(contract) {
    const { id, contractAmount, discountAmount, contractDeliverDt, contractRemark } = contract
    const { imageAttachmentList, attachmentList, isCustomerView, planGroupId, mode, planList = [] } = contract
    // Each amount is calculated anew and overrides the one in the row, so a 50 % row of 200.5 is
    // sent as 100.25. The default covers only undefined; the optional call also lets a null plan
    // through.
    const plan = planList?.map((row, index) => ({ ...row, planAmount: calculatePlanAmount(contract, index) }))
    return {
      ...{ id, contractAmount, discountAmount, contractDeliverDt, contractRemark },
      ...{ imageAttachmentList, attachmentList, isCustomerView, planGroupId, mode },
      planList: isPlannedType(contract) ? plan : null,
    }
  },
})
