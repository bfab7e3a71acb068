/*
 * Describes the form for a customer's quotation and checks its amount.
 */
import { customerCanView } from '@/api/options'
import type { CustomerQuotation } from '@/api/quotation'
import type { DocFields, FieldContext } from '../forms/docFields'
import { offered } from '../forms/useDictionaries'
import type { Check } from '../forms/useSubmit'

export const QUOTATION_TYPES = 'root_erp_customer_quotation_type'

/**
 * Upper limit handed to the amount field.
 */
const MOST = 1_000_000_000

/**
 * The amount is optional, so a missing or empty one passes. Once something is entered, '0' and
 * text that is no number both fail, because `Number` turns them into 0 and NaN.
 */
export const quotationChecks = ({ quotationAmount = '' }: CustomerQuotation): Check[] => [
  [quotationAmount === '' || Number(quotationAmount), '报价金额必须大于0，保留两位小数。'],
]

/**
 * The current type is passed to `offered` along with the dictionary's entries.
 */
export const quotationFields = (
  { type }: CustomerQuotation,
  { dictionary }: Pick<FieldContext, 'dictionary'>,
): DocFields<CustomerQuotation> => [
  { is: 'choice', label: '报价类型', key: 'type', options: offered(dictionary(QUOTATION_TYPES), type) },
  { is: 'number', label: '报价金额', key: 'quotationAmount', placeholder: '请输入报价金额', unit: '元', most: MOST },
  { is: 'text', label: '备注内容', key: 'remark', placeholder: '输入备注内容', max: 500 },
  { is: 'files', label: '图片', key: 'imageAttachmentList' },
  { is: 'files', label: '附件', key: 'attachmentList', accept: 'all', size: 30 },
  { is: 'radio', label: '给不给客户看', key: 'isCustomerView', options: customerCanView },
]
