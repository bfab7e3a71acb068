import { collection } from '../database.ts'
import { contracts, isAgreed } from './contracts.ts'
import { customers, projects } from './customers.ts'

const DAY_MS = 86_400_000
/** Days from filing a customer to the deposit. */
const DEPOSIT_DAYS = 26
/** How much of the building time has passed when an instalment is due. */
const DUE_AT = [0, 0.4, 1]
const ITEMS = ['receipt_item_first', 'receipt_item_second', 'receipt_item_final']

/** What customers have paid so far: a deposit, and instalments as their site goes on. */
export const receipts = collection('receipts', (db, random) => [
  ...customers(db)
    .filter(({ customerStatus }) => customerStatus === 'customer_deposit')
    .map(({ id, createTime }) => ({
      customerId: id,
      receiptItem: 'receipt_item_deposit',
      amount: random.whole(1, 4) * 5000,
      createTime: createTime + DEPOSIT_DAYS * DAY_MS,
    })),
  ...contracts(db).flatMap(({ customerId, receivableAmount, planList, dataType, auditStatus, createTime }) => {
    if (dataType !== 'contract_common' || !isAgreed({ auditStatus })) return []
    const site = projects(db).find((project) => project.customerId === customerId)
    const parts = planList ?? [{ planNum: 1, planAmount: receivableAmount }]
    const dueAt = (share: number) => (site ? site.planStartDt + share * site.expectedDuration * DAY_MS : Infinity)
    return parts
      .map(({ planNum, planAmount }, index) => ({
        customerId,
        receiptItem: ITEMS[index]!,
        /** The instalment that it pays, of a contract with a plan. */
        planNum: planList && planNum,
        amount: planAmount!,
        createTime: index ? dueAt(DUE_AT[index]!) : createTime,
      }))
      .filter((receipt) => receipt.createTime <= Date.now())
  }),
])
