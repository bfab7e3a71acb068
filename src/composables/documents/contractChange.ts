/*
 * Lists the check and the rows for a change to an agreed contract, both for the person who enters
 * it and for its approvers. The mode switches labels, placeholders and limits, and decides whether
 * type and brands can be edited. The company's settings determine whether the customer has to
 * sign, and with that whether the visibility can still be changed.
 */
import type { CustomerContract } from '@/api/contract'
import { customerCanView, customerSignatureNeed } from '@/api/options'
import type { DocFields, FieldContext } from '../forms/docFields'
import type { Check } from '../forms/useSubmit'

const CHANGE_TYPES = 'root_erp_customer_contract_change_type'
const CONTRACT_TYPES = 'root_erp_customer_contract_type'
const BRANDS = 'root_erp_custom_brand'
export const CHANGE_DICTIONARIES = [CHANGE_TYPES, CONTRACT_TYPES, BRANDS]

/**
 * Shared by the required field and the check, so both complain in the same words. The check
 * accepts a negative amount: -500 passes, while 0 and an empty field fail.
 */
const NO_AMOUNT = '请输入合同金额'

/** It costs or saves something. */
export const contractChangeChecks = ({ contractAmount }: CustomerContract): Check[] => [
  [Number(contractAmount), NO_AMOUNT, '变更金额'],
]

/** A change of what was agreed with a customer. */
export const contractChangeFields = (
  change: CustomerContract,
  { mode, config, dictionary }: FieldContext,
): DocFields<CustomerContract> => {
  const isApproved = mode === 'approve'
  // Approvers see the brands for every type except `contract_decoration`, even when no type is
  // set; whoever enters the change sees them for `contract_custom` alone. A `contract_package`
  // change therefore shows them, locked, during approval but not during entry.
  const hasBrands = isApproved
    ? change.contractType !== 'contract_decoration'
    : change.contractType === 'contract_custom'
  // The signature row appears during approval or when the setting is enabled. The lock on
  // visibility follows `customerConfirmSignature` alone, so it can apply while the signature row
  // is absent.
  return [
    {
      is: 'radio',
      label: '变更类型',
      required: true,
      key: 'contractChangeType',
      options: dictionary(CHANGE_TYPES),
    },
    {
      is: 'choice',
      label: isApproved ? '合同类型' : '变更合同类型',
      required: '请选择合同类型',
      key: 'contractType',
      options: dictionary(CONTRACT_TYPES),
      disabled: isApproved,
    },
    isApproved && { is: 'line', label: '合同编号', value: change.contractNo },
    {
      is: 'number',
      label: '变更金额',
      required: NO_AMOUNT,
      signed: true,
      key: 'contractAmount',
      placeholder: isApproved ? '请输入金额' : '请输入变更金额',
      unit: '元',
    },
    { is: 'date', label: '合同交期', key: 'contractDeliverDt', clears: !isApproved },
    hasBrands && {
      is: 'several',
      label: '品牌品类',
      key: 'contractBrandCategorys',
      options: dictionary(BRANDS),
      disabled: isApproved,
    },
    {
      is: 'text',
      label: '变更说明',
      key: 'contractRemark',
      placeholder: isApproved ? '输入变更说明' : '输入变更说明内容',
      max: isApproved ? 500 : undefined,
    },
    { is: 'files', label: '图片', key: 'imageAttachmentList' },
    { is: 'files', label: '附件', key: 'attachmentList', accept: 'all', size: 30 },
    (isApproved || !!config?.enableStatus) && {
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
}
