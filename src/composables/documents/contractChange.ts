import type { CustomerContract } from '@/api/contract'
import { customerCanView, customerSignatureNeed } from '@/api/options'
import type { DocFields, FieldContext } from '../forms/docFields'

const CHANGE_TYPES = 'root_erp_customer_contract_change_type'
const CONTRACT_TYPES = 'root_erp_customer_contract_type'
const BRANDS = 'root_erp_custom_brand'
export const CHANGE_DICTIONARIES = [CHANGE_TYPES, CONTRACT_TYPES, BRANDS]

/** A change of what was agreed with a customer, as it lies before its approvers. */
export const contractChangeFields = (
  change: CustomerContract,
  { config, dictionary }: FieldContext,
): DocFields<CustomerContract> => [
  { is: 'radio', label: '变更类型', key: 'contractChangeType', options: dictionary(CHANGE_TYPES) },
  { is: 'choice', label: '合同类型', key: 'contractType', options: dictionary(CONTRACT_TYPES), disabled: true },
  { is: 'line', label: '合同编号', value: change.contractNo },
  { is: 'number', label: '变更金额', key: 'contractAmount', placeholder: '请输入金额', unit: '元' },
  { is: 'date', label: '合同交期', key: 'contractDeliverDt' },
  change.contractType !== 'contract_decoration' && {
    is: 'several',
    label: '品牌品类',
    key: 'contractBrandCategorys',
    options: dictionary(BRANDS),
    disabled: true,
  },
  { is: 'text', label: '变更说明', key: 'contractRemark', placeholder: '输入变更说明', max: 500 },
  { is: 'files', label: '图片', key: 'imageAttachmentList' },
  { is: 'files', label: '附件', key: 'attachmentList', accept: 'all' },
  {
    is: 'radio',
    label: '需要客户签字确认',
    value: config?.customerConfirmSignature,
    options: customerSignatureNeed,
  },
  {
    is: 'radio',
    label: '给不给客户看',
    key: 'isCustomerView',
    options: customerCanView,
    disabled: !!config?.customerConfirmSignature,
  },
]
