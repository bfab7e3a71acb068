import type { CustomerReceipt } from '../../src/api/receipt.ts'
import { addAmounts, amountOf } from '../../src/core/money.ts'
import { collection, type Database } from '../database.ts'
import { isAgreed } from '../processes.ts'
import { Random } from '../random.ts'
import { contracts, isOwed, type Contract } from './contracts.ts'
import { customerOf, customers, firstGuideOf, projects, type Customer } from './customers.ts'
import { materialCategories } from './materialCategories.ts'
import { FINISHED } from './projects.ts'

const DAY_MS = 86_400_000
/** Days from filing a customer to the deposit. */
const DEPOSIT_DAYS = 22
/** How much of the building time has passed when an instalment is due. */
const DUE_AT = [0, 0.4, 1]
/** So many days an approval may still be on its way. */
const APPROVAL_DAYS = 3

export interface Receipt extends CustomerReceipt {
  projectId?: string
  creatorId: string
}

export const REFUND = 'receipt_type_tkd'

/** What payments are booked as: for the building itself and for furniture, each by its contract and by later changes. */
export const SUBJECTS = {
  building: 'receipt_item_decoration',
  buildingChange: 'receipt_item_decoration_change',
  furniture: 'receipt_item_custom',
  furnitureChange: 'receipt_item_custom_change',
}

interface Booking {
  customerId: string
  receiptItem: string
  /** Less than nothing for a refund. */
  amount: number
  createTime: number
  receiptRemark: string
}

/** The instalments that were due by now; furniture is paid at once. */
function instalmentsOf(db: Database, contract: Contract): Booking[] {
  const { id, customerId, contractType, receivableAmount, planList, createTime } = contract
  const site = projects(db).find((project) => project.customerId === customerId)
  const dueAt = (index: number) => {
    if (!index) return createTime
    if (!site) return Infinity
    const due = new Random(`${id} ${index}`).atWork(site.planStartDt + DUE_AT[index]! * site.expectedDuration * DAY_MS)
    return site.finishDt ? Math.min(due, site.finishDt) : due
  }
  if (contractType === 'contract_custom') {
    const receiptItem = SUBJECTS.furniture
    return [{ customerId, receiptItem, amount: receivableAmount, createTime, receiptRemark: '定制家具全款，银行转账' }]
  }
  return (planList ?? []).map(({ planNumName, planAmount }, index) => ({
    customerId,
    receiptItem: SUBJECTS.building,
    amount: planAmount!,
    createTime: dueAt(index),
    receiptRemark: `${planNumName}，银行转账`,
  }))
}

/** The documents behind what the customers have paid so far: a deposit, instalments as their site goes on, and changes. */
export const receipts = collection('receipts', (db, random): Receipt[] => {
  const agreed = contracts(db).filter(isAgreed)
  /** What has been paid by now was paid at whatever hour the records begin. */
  const yesterday = db.day(-1, 20)
  const finished = new Set(
    projects(db).flatMap(({ customerId, constructionStatus }) => (constructionStatus === FINISHED ? customerId : [])),
  )
  const deposits = customers(db)
    .filter(({ customerStatus }) => customerStatus === 'customer_deposit')
    .map(({ id, createTime }) => ({
      customerId: id,
      receiptItem: SUBJECTS.building,
      amount: random.whole(1, 4) * 5000,
      createTime: Math.min(createTime + DEPOSIT_DAYS * DAY_MS, yesterday),
      receiptRemark: '装修定金，刷卡',
    }))
  const changes = agreed
    .filter(
      ({ dataType, customerId }) => dataType === 'contract_change' && (finished.has(customerId) || random.chance(0.6)),
    )
    .map(({ customerId, receivableAmount, createTime }) => ({
      customerId,
      receiptItem: SUBJECTS.buildingChange,
      amount: receivableAmount,
      createTime: Math.min(createTime + 2 * DAY_MS, yesterday),
      receiptRemark: receivableAmount < 0 ? '减项退款，原路退回' : '增项款，微信转账',
    }))
  const instalments = agreed
    .filter(({ dataType }) => dataType === 'contract_common')
    .flatMap((contract) => instalmentsOf(db, contract))

  const booked = [...deposits, ...instalments, ...changes]
    .filter(({ createTime }) => createTime < db.day(0))
    // Nothing is refunded before the payments have been approved.
    .filter(({ amount, createTime }) => amount > 0 || createTime < db.day(1 - APPROVAL_DAYS))
    .sort((one, other) => one.createTime - other.createTime)
  return booked.map((booking, index) => write(db, booking, `${db.company.id}4${String(index + 1).padStart(4, '0')}`))
})

function write(db: Database, { amount, ...booking }: Booking, id: string): Receipt {
  const customer = customerOf(db, booking.customerId)
  const { id: creatorId, name, avatar, position } = firstGuideOf(db, customer)
  const isWaiting = !customer.isReceiptCompleted && booking.createTime >= db.day(1 - APPROVAL_DAYS)
  const isFurniture = booking.receiptItem === SUBJECTS.furniture
  return {
    ...booking,
    id,
    projectId: customer.projectId || undefined,
    receiptType: amount < 0 ? REFUND : 'receipt_type_skd',
    receiptClassifyId: materialCategories.receipt_classify![isFurniture ? 1 : 0]!.id,
    receiptAmount: Math.abs(amount),
    receiptNo: receiptNumber(id),
    attachmentList: [{ id: `${id}1`, name: '转账凭证.png', suffix: '.png', path: 'VELK/images/receipts/transfer.png' }],
    creator: name,
    creatorId,
    creatorUser: { avatar, position: { name: position.name } },
    auditStatus: isWaiting ? 'auditing' : 'pass',
    processInstanceId: isWaiting ? id : '',
  }
}

export const receiptNumber = (id: string) => `SK${id}`

/** What has really come in: refunds take away from it, and what is not approved doesn't count yet. */
export const payments = (db: Database) =>
  receipts(db)
    .filter(isAgreed)
    .map(({ customerId, receiptType, receiptItem, receiptAmount, createTime }) => ({
      customerId,
      receiptItem,
      amount: amountOf(receiptAmount)
        .times(receiptType === REFUND ? -1 : 1)
        .toNumber(),
      createTime,
    }))

/** What a customer has paid for these subjects, or in all. */
export const paidFor = (db: Database, customer: string | undefined, subjects = Object.values(SUBJECTS)) =>
  addAmounts(
    payments(db).flatMap(({ customerId, receiptItem, amount }) =>
      customerId === customer && subjects.includes(receiptItem) ? amount : [],
    ),
  )

/** What a customer owes for changes of the contract; less than nothing where they have made it smaller. */
export const owedForChanges = (db: Database, customer: string | undefined) =>
  addAmounts(
    contracts(db)
      .filter((contract) => contract.customerId === customer && contract.dataType === 'contract_change')
      .filter(isAgreed)
      .map(({ receivableAmount }) => receivableAmount),
  )

/**
 * How much of what a customer has paid for a subject can still go back, apart from one refund: others count as soon as
 * they are submitted.
 */
export function refundable(db: Database, customer: string | undefined, subject: string, exceptId?: string) {
  const submitted = receipts(db).filter(
    ({ id, customerId, receiptType, receiptItem, auditStatus }) =>
      id !== exceptId &&
      customerId === customer &&
      receiptItem === subject &&
      receiptType === REFUND &&
      auditStatus === 'auditing',
  )
  // What a change leaves out was paid with the contract itself.
  const leftOut = subject === SUBJECTS.buildingChange ? Math.min(owedForChanges(db, customer), 0) : 0
  const onTheirWay = addAmounts(submitted.map(({ receiptAmount }) => receiptAmount))
  return Math.max(addAmounts([paidFor(db, customer, [subject]), -leftOut, -onTheirWay]), 0)
}

/** The contracts about the building itself that hold. Until there is one, those that wait for their approval. */
export function buildingContracts(db: Database, customer: string | undefined) {
  const owed = contracts(db).filter(
    (contract) =>
      contract.customerId === customer &&
      contract.dataType === 'contract_common' &&
      contract.contractType !== 'contract_custom' &&
      isOwed(contract),
  )
  const agreed = owed.filter(isAgreed)
  return agreed.length ? agreed : owed
}

/** What they come to. */
export const buildingAmount = (db: Database, customer: string | undefined) =>
  addAmounts(buildingContracts(db, customer).map(({ contractAmount }) => contractAmount))

/** Their instalments, contract by contract: those of a later one say so. */
const instalments = (db: Database, customer: string | undefined) =>
  buildingContracts(db, customer).flatMap(({ planList }, index) =>
    (planList ?? []).map((instalment) => {
      const { planNumName } = instalment
      return index && planNumName ? { ...instalment, planNumName: `${planNumName}（合同${index + 1}）` } : instalment
    }),
  )

/** The instalments with what has come in: they are paid one after the other, and what is too much lies on the last. */
export function paidInstalments(db: Database, customerId: string | undefined) {
  let left = amountOf(paidFor(db, customerId, [SUBJECTS.building]))
  return instalments(db, customerId).map((instalment, index, all) => {
    const isLast = index === all.length - 1
    const part = isLast || left.lt(amountOf(instalment.planAmount)) ? left : amountOf(instalment.planAmount)
    left = left.minus(part)
    return { ...instalment, planNum: index + 1, payedAmout: part.toNumber() }
  })
}

const UNTIL_LAUNCH = ['customer_follow', 'customer_deposit', 'customer_signed']

/**
 * Before the site begins, a customer has signed and paid as long as a contract holds and money is there. With a contract
 * their project can be launched.
 */
function restate(db: Database, customer: Customer) {
  const { id, preparedNode } = customer
  if (!UNTIL_LAUNCH.includes(customer.customerStatus)) return
  const isSigned = contracts(db).some(
    (contract) => contract.customerId === id && contract.dataType === 'contract_common' && isAgreed(contract),
  )
  customer.customerStatus = isSigned ? 'customer_signed' : paidFor(db, id) > 0 ? 'customer_deposit' : 'customer_follow'
  customer.serviceNode = isSigned ? 'n_project_start' : preparedNode
}

/** The customer's file follows what was agreed and what has come in: it says whether everything has been paid. */
export function settle(db: Database, { customerId }: { customerId?: string }) {
  const plan = paidInstalments(db, customerId)
  const customer = customerOf(db, customerId)
  restate(db, customer)
  customer.isReceiptCompleted =
    buildingContracts(db, customerId).some(isAgreed) &&
    plan.length > 0 &&
    plan.every(({ planAmount, payedAmout }) => amountOf(payedAmout).gte(amountOf(planAmount)))
}

/** When a home is to be handed over: as its contracts say, or their changes. What was agreed last counts. */
export function handoverOf(db: Database, customer: string) {
  const agreed = buildingContracts(db, customer)
  const isChanged = (entry: Contract) =>
    entry.customerId === customer &&
    entry.dataType === 'contract_change' &&
    agreed.some(({ contractType }) => contractType === entry.contractType) &&
    isAgreed(entry)
  return contracts(db).findLast((entry) => entry.contractDeliverDt && (agreed.includes(entry) || isChanged(entry)))
    ?.contractDeliverDt
}
