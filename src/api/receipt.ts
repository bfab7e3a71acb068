import type { AuditStatus, ProcessStartInfo } from './approval'
import type { ReceiptPlanEntry, StoredFile } from './contract'
import { act, get, post } from './define'

/** Money that a customer has paid, or got back. */
export interface CustomerReceipt {
  id: string
  customerId: string
  /** Of the dictionary "root_erp_receipt_type": a receipt, or a refund. */
  receiptType: string
  /** What it was paid for, of the dictionary "root_erp_receipt_item". */
  receiptItem: string
  /** What the company sorts payments by. */
  receiptClassifyId?: string
  receiptAmount: string | number
  receiptRemark?: string
  /** Given by the server. */
  receiptNo?: string
  /** Of the paper that was written for it. */
  orderNo?: string
  attachmentList?: StoredFile[]
  /** Of the dictionary "root_erp_receipt_audit_status". */
  receiptStatus?: string
  auditStatus?: AuditStatus | ''
  processInstanceId?: string
  createTime: number
  creator?: string
  creatorId?: string
  creatorUser?: { avatar?: string; position?: { name?: string } }
}

export const apiCustomerReceiptList = get<CustomerReceipt[] | undefined, { customerId: string; receiptType?: string }>(
  '/customer/receipt/list',
)
export const apiCustomerReceiptInfo = get<CustomerReceipt, { id: string }>('/customer/receipt/info')
export const apiCustomerReceiptCancel = post<unknown, { id: string }>('/customer/receipt/cancel')
export const apiCustomerReceiptDelete = act<unknown, { id: string }>('/customer/receipt/delete')

/** As forms hold it. */
export type ReceiptForm = Omit<CustomerReceipt, 'createTime'> & { typeValue?: '' }

export const apiCustomerReceiptSave = post<unknown, ReceiptForm & { processStartInfo: ProcessStartInfo | null }>(
  '/customer/receipt/save',
)
export const apiCustomerReceiptUpdate = post<unknown, ReceiptForm>('/customer/receipt/update')

/** What a customer has paid in all, for the building itself and for furniture. */
export interface ReceiptSummary {
  totalAmount?: number
  zxZzAmount?: number
  dzAmount?: number
  contractType?: string
}
export const apiCustomerReceiptSummaryStatistics = get<ReceiptSummary, { customerId: string }>(
  '/customer/receipt/summaryStatistics',
)

/** An instalment, and what has been paid of it. */
export interface PaidInstalment extends ReceiptPlanEntry {
  payedAmout?: number
}

/** What a customer owes by the contract and by its changes; the prefixes mean owed, paid and still to be paid. */
export interface CustomerReceiptPlanInfo {
  contractType?: string
  planList?: PaidInstalment[]
  ysDecorationChangeAmout?: number
  ssDecorationChangeAmout?: number
  dsDecorationChangeAmout?: number
  /** What payments for the plan are booked as, and those for changes. */
  receiptItem?: string
  receiptChangeItem?: string
}
export const apiCustomerReceiptPlanSelectCustomerPlanInfo = get<
  CustomerReceiptPlanInfo | undefined,
  { customerId: string }
>('/customer/receipt/plan/selectCustomerPlanInfo')
