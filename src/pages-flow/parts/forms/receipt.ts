/*
 * Sets up the approval of a customer's receipt, whose editable properties are listed as its form
 * data.
 */
import { apiCustomerReceiptInfo, type CustomerReceipt, type ReceiptForm } from '@/api/receipt'
import { loadReceiptClasses, RECEIPT_ITEMS, RECEIPT_TYPES, receiptFields } from '@/composables/documents/receipt'
import { defineAuditForm } from '../auditForm'

export const receiptForm = defineAuditForm<CustomerReceipt, ReceiptForm>({
  codes: ['RECEIPT_AUDIT_FORM_DEFAULT'],
  async load({ businessKey: id }) {
    // The receipt classes load alongside the receipt and must have arrived before it is returned;
    // their result isn't used here.
    const [reply] = await Promise.all([apiCustomerReceiptInfo({ id }), loadReceiptClasses()])
    return reply
  },
  dictionaries: [RECEIPT_ITEMS, RECEIPT_TYPES],
  fields: receiptFields,
  formData: ['id', 'receiptItem', 'receiptClassifyId', 'orderNo', 'receiptAmount', 'receiptRemark', 'attachmentList'],
})
