import type { CustomerContract } from '@/api/contract'
import type { CustomerReceiptPlanInfo, PaidInstalment } from '@/api/receipt'
import { isAgreedChange } from '@/composables/contract/contractKinds'
import { formatDecimal } from '@/core/format'
import { addAmounts, amountOf } from '@/core/money'

interface PlanCard {
  title: string
  figures: { label: string; amount?: string | number }[]
  instalments?: PaidInstalment[]
  /** What money is booked as from here. */
  booking?: { text: string; receiptItem?: string }
}

/** Furniture is paid apart from the plan. */
const PLANNED = ['contract_decoration', 'contract_package']
/** Those signed online may be stored as "main". */
const MAIN = ['contract_common', 'main']
const VALID = ['auto_pass', 'pass', 'auditing']

/** What still has to be paid of an instalment: less than nothing when the customer has paid more. */
export const leftOf = ({ planAmount, payedAmout }: PaidInstalment) =>
  amountOf(planAmount).minus(amountOf(payedAmout)).round(2).toNumber()

const figuresOf = ([owed, paid, left]: (string | number | undefined)[]) => [
  { label: '应收(元)', amount: owed },
  { label: '实收(元)', amount: paid },
  { label: '待收(元)', amount: left },
]

/** What is owed, paid and left by the contract and by its changes, and before that by both together. */
export function planCards(plan: CustomerReceiptPlanInfo, contracts: CustomerContract[]): PlanCard[] {
  const { contractType, planList: instalments = [], receiptItem, receiptChangeItem } = plan
  if (!instalments.length) return []
  const agreed = contracts.filter((contract) => PLANNED.includes(contract.contractType ?? ''))
  const hasChanges = agreed.some(isAgreedChange)
  const hasContract = agreed.some(
    ({ dataType, auditStatus }) => MAIN.includes(dataType ?? '') && VALID.includes(auditStatus ?? ''),
  )

  const planned = [
    addAmounts(instalments.map(({ planAmount }) => planAmount)),
    addAmounts(instalments.map(({ payedAmout }) => payedAmout)),
    addAmounts(instalments.map(leftOf)),
  ]
  const changed = [plan.ysDecorationChangeAmout, plan.ssDecorationChangeAmout, plan.dsDecorationChangeAmout]
  const total = planned.map((amount, index) => addAmounts([amount, changed[index]]))

  const type = contractType === 'contract_package' ? '整装' : '装修'
  const inCents = (amounts: number[]) => figuresOf(amounts.map((amount) => formatDecimal(amount)))
  const whole: PlanCard = { title: `${type}收款计划 + ${type}变更`, figures: inCents(total) }
  const contract: PlanCard = {
    title: `${type}收款计划`,
    figures: inCents(planned),
    instalments,
    booking: { text: '录入收款', receiptItem },
  }
  const changes: PlanCard = {
    title: `${type}变更`,
    figures: figuresOf(changed),
    booking: { text: '录入变更款', receiptItem: receiptChangeItem },
  }
  return [...(hasChanges ? [whole] : []), ...(hasContract ? [contract] : []), ...(hasChanges ? [changes] : [])]
}
