import { apiCustomerContractList, apiCustomerReceiptPlanconfigInfo, type CustomerContract } from '@/api/contract'
import { apiQuotationSchemeNewAmount } from '@/api/quotation'
import { hasEnded } from '@/composables/contract/contractKinds'
import { loadContract, settleAmounts, type ContractDoc } from '@/composables/documents/contract'
import { withOnlyPlan } from '@/composables/money/receiptPlan'
import { askUser } from '@/core/feedback'
import { dataOf } from '@/core/reply'

/** What the customer signs online, and nobody has filed yet: neither what was cancelled nor what was only added to it. */
const isUnfiled = (contract: CustomerContract) =>
  !!contract.customerContractElectronic && !contract.auditStatus && !contract.contractChangeType && !hasEnded(contract)

/** Answers the contract that was signed online, if there is one and the user wants to file that. */
async function quoteSigned(contracts: CustomerContract[]) {
  const signed = contracts.find(isUnfiled)
  const isWanted =
    signed &&
    (await askUser({
      title: '提示',
      content: '当前客户已有电子合同，将默认关联电子合同信息',
      confirmText: '引用电子合同',
      cancelText: '不了，谢谢',
    }))
  if (!isWanted) return
  const contract = await dataOf(loadContract(signed.id))
  // Without it the form would file a second contract.
  if (!contract) throw new Error('The signed contract could not be loaded')
  return contract
}

/** With what a new contract begins: the quoted amount, the agreed day, and the plan where there is only one. */
export async function beginContract(contract: ContractDoc): Promise<Partial<ContractDoc>> {
  const { customerId = '', contractType } = contract
  const [config, quoted, contracts] = await Promise.all([
    apiCustomerReceiptPlanconfigInfo(),
    dataOf(apiQuotationSchemeNewAmount(customerId)),
    apiCustomerContractList({ customerId, contractType }),
  ])
  // One that was signed online must not be filed a second time.
  if (!config.status || !contracts.status) throw new Error('The plans or the contracts could not be loaded')
  const known = contracts.data ?? []
  const signed = await quoteSigned(known)
  // The user wants that in place of whatever has been typed.
  if (signed) return Object.assign(contract, signed)
  const [first] = known
  const begun = { ...contract }
  if (Number(quoted) && !begun.contractAmount) {
    begun.contractAmount = Number(quoted)
    // A discount may have been typed meanwhile.
    settleAmounts(begun)
  }
  return withOnlyPlan({
    ...begun,
    contractDeliverDt:
      contract.contractDeliverDt ?? (first?.auditStatus === 'cancel' ? undefined : first?.contractDeliverDt),
    planConfig: config.data,
  })
}
