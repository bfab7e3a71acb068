import { shallowRef } from 'vue'
import { apiMaterialBaseDataSelectPage } from '@/api/material'
import type { ReceiptForm } from '@/api/receipt'
import { dataOf } from '@/core/reply'
import { onceASession } from '@/core/session'
import type { DocFields, FieldContext } from '../forms/docFields'

export const RECEIPT_TYPES = 'root_erp_receipt_type'
export const RECEIPT_ITEMS = 'root_erp_receipt_item'

export const RECEIPT = 'receipt_type_skd'
const REFUND = 'receipt_type_tkd'

/** What the company sorts its payments by, besides their subjects. */
export const receiptClasses = onceASession(() => shallowRef<{ id: string; name: string; status?: string }[]>([]))

/** Without them payments can be booked all the same. */
export async function loadReceiptClasses() {
  const query = { type: 'receipt_classify', orgType: '', pageNo: 1, pageSize: 200 } as const
  const classes = receiptClasses()
  classes.value = (await dataOf(apiMaterialBaseDataSelectPage(query)))?.records ?? []
}

const isRefund = ({ receiptType }: ReceiptForm) => receiptType === REFUND

/** What the form calls the money. */
const wordFor = (doc: ReceiptForm) => (isRefund(doc) ? '退款' : '收款')

/** With `isItemKnown` the money is for something that the user can't choose any more. */
export function receiptFields(
  doc: ReceiptForm,
  { mode, dictionary }: FieldContext,
  isItemKnown = false,
): DocFields<ReceiptForm> {
  const isApproved = mode === 'approve'
  // Approvers know both by one name, so they are told when the money goes out.
  const money = isApproved ? '收款' : wordFor(doc)
  const { value: known } = receiptClasses()
  const classes = known.filter(({ status }) => status === 'ENABLE').map(({ id, name }) => ({ label: name, value: id }))
  return [
    (!isApproved || isRefund(doc)) && {
      is: 'radio',
      label: '款项类型',
      required: true,
      key: 'receiptType',
      options: dictionary(RECEIPT_TYPES),
      disabled: isApproved,
    },
    {
      is: 'choice',
      label: '款项科目',
      required: true,
      key: 'receiptItem',
      options: dictionary(RECEIPT_ITEMS),
      disabled: isItemKnown,
      hint: isApproved || isItemKnown ? '' : '装修/整装款（基装、基装+定制），定制款（纯定制）',
    },
    classes.length > 0 && {
      is: 'choice',
      label: '款项分类',
      key: 'receiptClassifyId',
      options: classes,
      disabled: isItemKnown,
    },
    isApproved && { is: 'line', label: '收款编号', value: doc.receiptNo },
    {
      is: 'number',
      label: `${money}金额`,
      required: true,
      key: 'receiptAmount',
      unit: '元',
      placeholder: '请输入',
      max: 10,
    },
    { is: 'line', label: '单据编号', key: 'orderNo', placeholder: '请输入线下单据编号', max: 25 },
    { is: 'text', label: `${money}说明`, key: 'receiptRemark', placeholder: `输入${money}说明`, max: 500 },
    { is: 'files', label: isApproved ? '图片' : `${money}凭证`, key: 'attachmentList' },
  ]
}
