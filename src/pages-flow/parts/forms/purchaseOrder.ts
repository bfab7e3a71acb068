/*
 * Sets up the approval of a purchase order, where purchaseChecks guards the edits and
 * purchaseToSend builds the form data.
 */
import { apiPurchaseOrderInfo } from '@/api/purchaseOrder'
import { purchaseChecks, purchaseFields, purchaseToSend } from '@/composables/documents/purchaseOrder'
import { defineAuditForm } from '../auditForm'
import PurchaseLines from '../PurchaseLines.vue'

export const purchaseOrderForm = defineAuditForm({
  codes: ['PURCHASE_FORM_DEFAULT'],
  load: ({ businessKey: id }) => apiPurchaseOrderInfo({ id }),
  fields(order, { readOnly }) {
    // The component receives the order's own array of lines, not a copy.
    const props = { lines: order.purchaseOrderMaterials, readOnly }
    return purchaseFields(order, { is: 'part', label: '', component: PurchaseLines, props })
  },
  checks: purchaseChecks,
  formData: purchaseToSend,
})
