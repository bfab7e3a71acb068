import { collection } from '../database.ts'
import { contracts } from './contracts.ts'
import { customers, projects } from './customers.ts'

const DAY_MS = 86_400_000
/** Days from filing a customer to the deposit. */
const DEPOSIT_DAYS = 26
/** Which share of a contract is due once so much of the building time has passed. */
const INSTALMENTS = [
  { receiptItem: 'receipt_item_first', share: 0.4, progress: 0 },
  { receiptItem: 'receipt_item_second', share: 0.5, progress: 0.4 },
  { receiptItem: 'receipt_item_final', share: 0.1, progress: 1 },
]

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
  ...contracts(db)
    .filter(({ dataType }) => dataType === 'contract_common')
    .flatMap(({ customerId, contractAmount, createTime }) => {
      const site = projects(db).find((project) => project.customerId === customerId)!
      const dueAt = (progress: number) => site.planStartDt + progress * site.expectedDuration * DAY_MS
      return INSTALMENTS.map(({ receiptItem, share, progress }) => ({
        customerId,
        receiptItem,
        amount: Math.round(Number(contractAmount) * share),
        createTime: progress ? dueAt(progress) : createTime,
      })).filter((receipt) => receipt.createTime <= Date.now())
    }),
])
