import { isPassed } from '@/api/approval'
import type { CustomerContract } from '@/api/contract'
import { amountOf, type Amount } from '@/core/money'
import { useAppStore } from '@/stores/appState'

/** In the order in which contracts are listed. */
export const contractTypeNames: Record<string, string> = {
  contract_decoration: '装修合同',
  contract_custom: '定制合同',
  contract_package: '整装合同',
}

/** The company may have a name of its own for a type of contract. */
export async function getContractTypeName(type?: string | null) {
  const code = type || 'contract_decoration'
  const item = await useAppStore()
    .getDictItemByCode('root_erp_customer_contract_type', code)
    .catch(() => undefined)
  return item?.label || contractTypeNames[code] || code
}

const ENDED = ['cancelled', 'invalid']

/** One that was to be signed online, or was, and counts no more. */
export const hasEnded = ({ signStatus = '' }: CustomerContract) => ENDED.includes(signStatus)

/** Signed online, or going to be. */
export const isElectronic = ({ electronicContract }: CustomerContract) => Number(electronicContract) === 1

export const isDraft = (contract: CustomerContract) =>
  isElectronic(contract) && Number(contract.draft) === 1 && !hasEnded(contract)

/** There is only one of each type: the customer has signed it, or is asked to. */
export const isLive = (contract: CustomerContract) =>
  isElectronic(contract) && !Number(contract.draft) && !!contract.signStatus && !hasEnded(contract)

export const liveContractExists = (type: string) => `当前用户已存在【${type}】电子合同，不可重复创建`
export const draftExists = (type: string) => `当前客户已有【${type}】电子合同，将默认关联电子合同信息`

/** A later change of what was agreed, which its approvers have let pass. */
export const isAgreedChange = (contract: CustomerContract) => !!contract.contractChangeType && isPassed(contract)

/** What the customer has to pay. */
export function receivableOf({ contractAmount, discountAmount }: { contractAmount?: Amount; discountAmount?: Amount }) {
  const left = amountOf(contractAmount).minus(amountOf(discountAmount)).round(2).toNumber()
  return Math.max(left, 0)
}
