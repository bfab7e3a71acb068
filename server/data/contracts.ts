import type { CustomerContract, ReceiptPlanEntry } from '../../src/api/contract.ts'
import { collection } from '../database.ts'
import { customers, projects } from './customers.ts'
import { WAITING } from './projects.ts'

const DAY_MS = 86_400_000

interface Contract extends CustomerContract {
  customerId: string
  contractNo: string
  contractType: string
  dataType: 'contract_common' | 'contract_change'
  createTime: number
}

/** In which parts a contract is paid. */
const INSTALMENTS = [
  { planNumName: '首期款', receiptRatio: 40, receiptNode: '合同签订后3日内' },
  { planNumName: '中期款', receiptRatio: 50, receiptNode: '水电验收合格后3日内' },
  { planNumName: '尾款', receiptRatio: 10, receiptNode: '竣工验收合格后3日内' },
]

const planOf = (amount: number): ReceiptPlanEntry[] =>
  INSTALMENTS.map((part, index) => ({
    ...part,
    planNum: index + 1,
    receiptRatioType: 'ratio',
    planAmount: (amount * part.receiptRatio) / 100,
  }))

/** What was agreed with the customers who have a site: contracts, and for some of them later changes. */
export const contracts = collection('contracts', (db, random) =>
  projects(db).flatMap(({ id, customerId, constructionStatus, planStartDt }): Contract[] => {
    const changes = constructionStatus === WAITING || random.chance(0.5) ? 0 : random.whole(1, 2)
    const total = random.whole(120, 360) * 1000
    const agreed = Array.from({ length: 1 + changes }, (_, index) => ({
      id: `${id}8${index}`,
      customerId,
      contractNo: `HT${id}${index ? `-B${index}` : ''}`,
      contractType: 'contract_package',
      dataType: index ? ('contract_change' as const) : ('contract_common' as const),
      contractChangeType: index ? random.pick(['add', 'add', 'reduce']) : '',
      contractAmount: index ? random.whole(8, 90) * 100 + 0.5 : total,
      ...(!index && { mode: 'installment_ratio' as const, planList: planOf(total) }),
      auditStatus: index ? random.pick(['pass', 'auto_pass', 'auditing'] as const) : 'pass',
      createTime: Math.min(planStartDt + (index * 25 - 20) * DAY_MS, db.day(0)),
    }))
    const { brandCategorys, houseArea } = customers(db).find((customer) => customer.id === customerId)!
    if (!brandCategorys) return agreed
    // Furniture is paid at once.
    const furniture = { contractType: 'contract_custom', contractAmount: Number(houseArea) * 650, planList: undefined }
    return [...agreed, { ...agreed[0]!, ...furniture, id: `${id}89`, contractNo: `HT${id}-D` }]
  }),
)

/** Only sites that have begun are under cost control, and not all of them. */
export const costSchemes = collection('costSchemes', (db, random) =>
  projects(db)
    .filter(({ constructionStatus }) => constructionStatus !== WAITING && random.chance(0.75))
    .map(({ customerId }) => ({
      customerId,
      controlMethod: 'package_control',
      /** The console has stored its sheets as pictures. */
      isStored: random.chance(0.8),
    })),
)
