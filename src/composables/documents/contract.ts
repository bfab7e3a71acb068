/*
 * Loads a customer contract, keeps its amounts and plan consistent while it is edited, and lists
 * the checks and rows of its form. `loadContract` joins the contract with the company's plan
 * settings, which the plan rows and `followContract` read later. Leaving an amount field settles
 * the sums, and the checks rely on that result. Changing the type or the plan goes through
 * `followContract`, which alters the contract in place, as settling does.
 */
import type { Component } from 'vue'
import { apiCustomerContractInfo, apiCustomerReceiptPlanconfigInfo } from '@/api/contract'
import { customerCanView } from '@/api/options'
import { showToast } from '@/core/feedback'
import { amountOf, type Amount } from '@/core/money'
import type { ApiResponse } from '@/core/rest'
import type { DocFields, FieldContext } from '../forms/docFields'
import { offered } from '../forms/useDictionaries'
import type { Check } from '../forms/useSubmit'
import {
  clearPlan,
  instalmentChecks,
  isPlannedType,
  needsPlan,
  planOfGroup,
  withOnlyPlan,
  type PlannedContract,
} from '../money/receiptPlan'

const CONTRACT_TYPES = 'root_erp_customer_contract_type'
const BRANDS = 'root_erp_custom_brand'
export const CONTRACT_DICTIONARIES = [CONTRACT_TYPES, BRANDS]

/**
 * Extends the contract that the plan helpers work on, so one object can be passed to them, to the
 * checks and to the rows.
 */
export interface ContractDoc extends PlannedContract {
  /** Empty until it has been saved. */
  id: string
}

const HELP = {
  type: '整装合同（基装+定制）；装修合同（基装）；定制合同（定制）',
  amount:
    '1、若引用电子合同，则金额不可修改；2、若不引用电子合同，优先取预算报价的终稿数据，无终稿数据，则取审核通过且创建时间最新的数据，金额可修改。',
  receivable: '应收金额 = 合同总金额 - 优惠金额',
}

/** The stored contract, together with what the company has laid down about plans: without that it must not be saved. */
export async function loadContract(id: string): Promise<ApiResponse<ContractDoc>> {
  // Both requests run side by side. If both are refused, the contract's answer is the one
  // returned, because it is tested first.
  const [contract, config] = await Promise.all([apiCustomerContractInfo({ id }), apiCustomerReceiptPlanconfigInfo()])
  if (!contract.status) return contract
  if (!config.status) return config
  return { ...contract, data: contract.data && withOnlyPlan({ ...contract.data, planConfig: config.data }) }
}

/**
 * Rounds to two decimals but stays in yuan: '12.345' becomes 12.35, not 1235. An empty or missing
 * amount becomes 0.
 */
const inCents = (typed: Amount) => Number(Number(typed || 0).toFixed(2))

/** Once the amounts have been typed, it is clear what the customer owes. Without a discount there is none. */
export function settleAmounts(contract: ContractDoc) {
  const [amount, discountAmount] = [inCents(contract.contractAmount), inCents(contract.discountAmount)]
  // Subtracts through `amountOf` because plain floating point gives 0.19999999999999998 for 0.3
  // less 0.1.
  const receivable = amountOf(amount).minus(discountAmount).toNumber()
  // An empty amount stays empty, so that the field isn't filled with a 0 nobody typed. An empty
  // discount does become 0.
  const contractAmount = contract.contractAmount === '' ? '' : amount
  // Writes all three at once. What is owed can't go below 0: 100000 less 120000 is stored as 0, so
  // too large a discount can be told only by comparing the two amounts themselves.
  Object.assign(contract, { contractAmount, discountAmount, receivableAmount: Math.max(receivable, 0) })
}

const TOO_MUCH_OFF = '优惠金额不能大于合同金额'
const isTooMuchOff = ({ contractAmount, discountAmount }: ContractDoc) =>
  Number(discountAmount) > Number(contractAmount)

/**
 * The discount comes first, because too large a discount also leaves 0 owed and would otherwise be
 * reported as a missing amount. Settle the amounts beforehand, since the second check reads
 * `receivableAmount` as it was last computed.
 */
export const contractChecks = (contract: ContractDoc): Check[] => [
  [!isTooMuchOff(contract), TOO_MUCH_OFF, '优惠金额'],
  [contract.receivableAmount, '请输入合同金额', '合同金额'],
  ...instalmentChecks(contract),
]

/**
 * Settles first, so that the comparison sees the rounded amounts. The toast is a hint while
 * typing; the same text comes up again in `contractChecks`.
 */
function leaveAmount(contract: ContractDoc) {
  settleAmounts(contract)
  if (isTooMuchOff(contract)) showToast(TOO_MUCH_OFF)
}

/** Each type of contract has plans of its own, and each plan rows of its own. */
export function followContract(contract: ContractDoc, edited: string) {
  // Expects the new value to be in the contract already; `edited` is the key of the field that
  // changed.
  if (edited === 'contractType') {
    clearPlan(contract)
    contract.mode = ''
  }
  if (edited === 'planGroupId') {
    // If the chosen group isn't in the settings, the present rows stay as they are.
    const group = contract.planConfig?.planGroupList?.find(({ id }) => id === contract.planGroupId)
    if (group) Object.assign(contract, planOfGroup(group))
  }
}

/** `Plan` draws the instalments. */
export function contractFields(
  contract: ContractDoc,
  { mode, dictionary, readOnly }: FieldContext & { readOnly?: boolean },
  Plan: Component,
): DocFields<ContractDoc> {
  // Approval relabels and hides some rows, locks the type and the brands, and opens the amounts
  // and the delivery date.
  const isApproved = mode === 'approve'
  const { contractType, receivableAmount, planConfig, planList } = contract
  /** What the customer has signed online stands fast; only its approvers may still correct it. */
  const disabled = !isApproved && !!contract.customerContractElectronic
  // With 0 or nothing owed, the row shows a text in place of a number and drops the unit.
  const isSettled = !!Number(receivableAmount)
  // Shared by the amount and the discount, so leaving either one settles both and what is owed.
  const amount = {
    is: 'number',
    required: true,
    unit: '元',
    disabled,
    left: () => leaveAmount(contract),
  } as const
  // The plan rows come last and depend on `needsPlan`: the choice reads the group list with `!`,
  // so that test must hold only when the list is there. A locked contract loses the choice but
  // still shows its instalments, if it has any.
  return [
    {
      is: 'choice',
      label: '合同类型',
      required: true,
      key: 'contractType',
      options: offered(dictionary(CONTRACT_TYPES), contractType),
      disabled: disabled || isApproved,
      help: isApproved ? '' : HELP.type,
    },
    isApproved && { is: 'line', label: '合同编号', value: contract.contractNo },
    {
      ...amount,
      label: '合同金额',
      key: 'contractAmount',
      placeholder: '请输入合同金额',
      help: isApproved ? '' : HELP.amount,
    },
    { ...amount, label: '优惠金额', key: 'discountAmount', placeholder: '请输入优惠金额' },
    !isApproved && {
      is: 'number',
      label: '应收金额',
      value: isSettled ? receivableAmount : '自动计算',
      unit: isSettled ? '元' : '',
      help: HELP.receivable,
    },
    { is: 'date', label: '合同交期', key: 'contractDeliverDt', clears: true, disabled },
    !!contractType &&
      !isPlannedType(contract) && {
        is: 'several',
        label: '品牌品类',
        key: 'contractBrandCategorys',
        options: dictionary(BRANDS),
        disabled: isApproved,
      },
    {
      is: 'text',
      label: '合同说明',
      key: 'contractRemark',
      placeholder: isApproved ? '输入合同说明' : '输入合同说明内容，以及礼品等相关备注',
      max: isApproved ? 500 : undefined,
    },
    { is: 'files', label: '图片', key: 'imageAttachmentList' },
    { is: 'files', label: '附件', key: 'attachmentList', accept: 'all', size: 30 },
    { is: 'radio', label: '给不给客户看', key: 'isCustomerView', options: customerCanView },
    needsPlan(contract) &&
      !disabled && {
        is: 'choice',
        label: '收款计划',
        // One that was signed online is paid as it says: there is nothing to choose.
        required: !contract.customerContractElectronic && '请输入收款计划',
        key: 'planGroupId',
        options: planConfig!.planGroupList!.map(({ id, name }) => ({ label: name, value: id })),
      },
    needsPlan(contract) &&
      !!planList?.length && { is: 'part', label: '', component: Plan, props: { contract, readOnly } },
  ]
}
