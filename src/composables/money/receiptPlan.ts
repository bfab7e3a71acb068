import { onUnmounted, watch } from 'vue'
import {
  apiCustomerReceiptPlanPreview,
  type CustomerContract,
  type ReceiptPlanConfig,
  type ReceiptPlanEntry,
  type ReceiptPlanGroup,
} from '@/api/contract'
import { formatDecimal } from '@/core/format'
import { amountOf } from '@/core/money'
import { calculatePlanAmount, planRemainder } from '@/core/receiptPlan'
import { dataOf } from '@/core/reply'
import type { Check } from '../forms/useSubmit'

/** A contract on a page, with what the company has laid down about plans. */
export interface PlannedContract extends Omit<CustomerContract, 'id'> {
  planConfig?: ReceiptPlanConfig
}

/** Furniture is paid without a plan. */
const PLANNED_TYPES = ['contract_package', 'contract_decoration']
export const isPlannedType = ({ contractType = '' }: Pick<PlannedContract, 'contractType'>) =>
  PLANNED_TYPES.includes(contractType)

/** Whether the contract needs a plan, and there are some to choose from. */
export const needsPlan = (contract: PlannedContract) =>
  isPlannedType(contract) && !!contract.planConfig?.isOpenPlan && !!contract.planConfig.planGroupList?.length

/** Whether a fixed amount in the plan leaves nothing for the other instalments. */
const isTailTooLong = (contract: PlannedContract) =>
  !!contract.mode?.startsWith('installment_fixed') &&
  !!contract.planList?.some(({ receiptRatioType, receiptRatio }, index) =>
    receiptRatioType === 'yuan'
      ? Number(receiptRatio) >= Number(contract.receivableAmount)
      : calculatePlanAmount(contract, index) < 0,
  )
const isOverdrawn = (contract: PlannedContract) =>
  contract.mode === 'installment_proportional_reduction' &&
  !!contract.planList?.some(({ receiptRatioType }) => receiptRatioType === 'system_calculation') &&
  planRemainder(contract) < 0

/** Whether there is something to pay in each instalment. */
export const instalmentChecks = (contract: PlannedContract): Check[] =>
  isPlannedType(contract)
    ? [
        [
          !isOverdrawn(contract),
          '当前收款计划不可用，您所设置的「应收金额 - 合同分期比例款-固定尾款」小于0，请选择其他收款计划。',
        ],
        [!isTailTooLong(contract), '您的合同金额需大于固定尾款，请您重新填写合同金额或选择其他分期方案'],
      ]
    : []

/** The rows of a contract of its own, without the keys under which others are stored. */
export const ownRows = (rows?: ReceiptPlanEntry[] | null) =>
  (rows ?? []).map((row) => ({ ...row, id: undefined, businessId: undefined, businessType: undefined }))

export const planOfGroup = ({ id: planGroupId, mode, planList }: ReceiptPlanGroup) => ({
  planGroupId,
  mode,
  planList: ownRows(planList),
})

export const clearPlan = (contract: PlannedContract) => void Object.assign(contract, { planGroupId: '', planList: [] })

/** Where the company has only one plan it is taken at once; rows that were agreed on by that plan stay. */
export function withOnlyPlan<Contract extends PlannedContract>(contract: Contract): Contract {
  const [only, ...others] = contract.planConfig?.planGroupList ?? []
  const isAgreed = contract.planGroupId === only?.id && !!contract.planList?.length
  return !only || others.length || isAgreed ? contract : { ...contract, ...planOfGroup(only) }
}

const SETTLED_MS = 500

/** Keeps the amounts of the instalments right: at once by the company's rules, and then as its server counts them. */
export function usePlanAmounts(contract: () => PlannedContract) {
  let timer: ReturnType<typeof setTimeout>

  /** What the amounts depend on. */
  function basis() {
    const { receivableAmount, mode, planList } = contract()
    const shareOf = ({ receiptRatioType, receiptRatio }: ReceiptPlanEntry) =>
      receiptRatioType === 'system_calculation' ? receiptRatioType : [receiptRatioType, receiptRatio]
    return JSON.stringify([receivableAmount, mode, planList?.map(shareOf)])
  }

  async function askServer() {
    const { receivableAmount = 0, mode = '', planList = [] } = contract()
    const asked = basis()
    const request = { totalAmount: receivableAmount, mode, planList: planList! }
    const rows = await dataOf(apiCustomerReceiptPlanPreview(request))
    // What has changed meanwhile is asked about anew; when instalments are due, only the user changes.
    if (!rows?.length || asked !== basis()) return
    const due = contract().planList!.map(({ receiptNode }) => receiptNode)
    contract().planList = rows.map((row, index) => ({ ...row, receiptNode: due[index] ?? row.receiptNode }))
  }

  function count() {
    clearTimeout(timer)
    const { receivableAmount, mode, planList } = contract()
    planList?.forEach((row, index) => {
      row.planAmount = Number(formatDecimal(calculatePlanAmount(contract(), index)))
    })
    if (!amountOf(receivableAmount).eq(0) && mode && planList?.length) timer = setTimeout(askServer, SETTLED_MS)
  }

  watch(basis, count, { immediate: true })
  onUnmounted(() => clearTimeout(timer))
}
