/*
 * Serves the contracts of a customer: saving, showing, listing, summing up and voiding them, and
 * previewing a receipt plan. A saved form goes through toRecord, which checks the typed amounts,
 * settles the contract and then checks its plan and its reduction, since both checks read the
 * settled contract. What a customer owes is added up anew from the stored contracts by owedBy, on
 * which both the limit for reductions and the shown pending amount rest. Voiding a contract also
 * cancels those that name it as their main contract.
 */
import type { ContractRequest, ReceiptPlanEntry } from '../../src/api/contract.ts'
import { addAmounts, inYuan } from '../../src/core/money.ts'
import type { PaidInParts } from '../../src/core/receiptPlan.ts'
import { maskPhone } from '../areas/customers.ts'
import { storeFiles, withDeletableFiles } from '../attachments.ts'
import { check, isAmount } from '../checks.ts'
import {
  contractAuditType,
  contracts,
  isOwed,
  isPlanned,
  settleContract,
  SIGNED,
  type Contract,
} from '../data/contracts.ts'
import { customerOf, refuseLost } from '../data/customers.ts'
import { receiptPlanConfig, withPlanAmounts } from '../data/receiptPlans.ts'
import { paidFor, settle } from '../data/receipts.ts'
import type { Database } from '../database.ts'
import { serveDocuments } from '../documents.ts'
import { passes } from '../filters.ts'
import { cancelProcess } from '../processes.ts'
import { findIn } from '../records.ts'
import type { Service } from '../service.ts'
import { withOpenApprovals } from './seed.ts'

withOpenApprovals(contracts, contractAuditType)

const find = (db: Database, id?: string) => findIn(contracts(db), id, '合同不存在或已删除')

/** What a customer's contracts come to. */
function summaryOf(signed: Contract[]) {
  // Contracts of other types yield an empty array, which flatMap drops, so they add nothing. The
  // sum is over the agreed amounts, not over what is receivable.
  const total = (...types: string[]) =>
    addAmounts(
      signed.flatMap(({ contractType, contractAmount }) => (types.includes(contractType) ? contractAmount : [])),
    )
  const [zxAmount, dzAmount, contractPackageAmount] = [
    total('contract_decoration'),
    total('contract_custom'),
    total('contract_package'),
  ]
  // The total is built from the three sums, so a contract of a fourth type would be missing here
  // until it gets a sum of its own.
  return {
    totalAmount: addAmounts([zxAmount, dzAmount, contractPackageAmount]),
    zxAmount,
    dzAmount,
    contractPackageAmount,
  }
}

/** What is paid in instalments has a plan, in which there is something to pay each time. */
function checkPlan(db: Database, { planGroupId, planList, customerContractElectronic }: Contract) {
  // A group without entries is no choice: both the group and at least one entry are needed.
  const isChosen = planGroupId && planList?.length
  check([
    // One that was signed online is paid as it says.
    [isChosen || customerContractElectronic || !receiptPlanConfig(db).isOpenPlan, '请选择收款计划'],
    [
      !planList?.some(({ planAmount }) => Number(planAmount) < 0),
      '当前收款计划有分期金额小于0，请修改合同金额或选择其他收款计划',
    ],
  ])
}

/** What a customer owes by all contracts, apart from one. */
const owedBy = (db: Database, customer?: string, exceptId?: string) =>
  addAmounts(
    contracts(db).flatMap((contract) => {
      const { id, customerId, receivableAmount } = contract
      return customerId === customer && id !== exceptId && isOwed(contract) ? receivableAmount : []
    }),
  )

/** Nobody leaves out more than was agreed. */
function refuseExcess(db: Database, { id, receivableAmount }: Contract, customerId?: string) {
  // The contract itself is left out, or correcting a stored reduction would count its old amount
  // too. With 50000 owed by the others, a reduction of 50000 gives 0 and passes, while 60000 gives
  // -10000 and is refused.
  const most = owedBy(db, customerId, id)
  check([[most + receivableAmount >= 0, `减项最多${inYuan(most)}元，请修改变更金额`]])
}

/** With what is known of the customer, and of what has been paid. */
function withCustomer(contract: Contract, db: Database) {
  const { id, customerId, auditStatus, receivableAmount } = contract
  const { name, tel, address, houseProjectName, houseNum } = customerOf(db, customerId)
  const paid = paidFor(db, customerId)
  // The contract is taken out of the sum and added from its own record, so that it counts here
  // even while isOwed does not count it; a cancelled one adds 0. With 80000 owed by others, 20000
  // by this one and 30000 paid by the customer, 70000 is pending. An overpaid customer shows 0.
  const owed = addAmounts([owedBy(db, customerId, id), auditStatus === 'cancel' ? 0 : receivableAmount])
  return {
    ...{ customerName: name, customerTel: maskPhone(tel), address, houseProjectName, houseNum },
    ...{ totalReceiptAmountAudited: paid, pendingAmount: Math.max(addAmounts([owed, -paid]), 0) },
    ...contract,
  }
}

/** Of contracts that have ended before anybody signed them online. */
export const CANCELLED = { signStatus: 'cancelled', signStatusName: '已取消' }

/** It counts no more, nor does what was added to it; those signed online say so in their own words. */
export function voidContract(
  db: Database,
  contract: Contract,
  signing: Pick<Contract, 'signStatus' | 'signStatusName'>,
) {
  const { auditStatus, processInstanceId, contractNo } = contract
  // Only a contract that is being approved, or was sent back, still has a process to stop.
  if ((auditStatus === 'auditing' || auditStatus === 'nopass') && processInstanceId)
    cancelProcess(db, processInstanceId)
  // The added contracts are found by the number of their main contract. Object.assign ignores a
  // falsy source, so contracts on paper get the new status but no signing labels.
  for (const ended of contracts(db).filter((entry) => entry === contract || entry.mainContractNo === contractNo))
    Object.assign(ended, { auditStatus: 'cancel' }, ended.electronicContract && signing)
  // Comes after the loop, so that settling meets the contracts with their cancelled status.
  settle(db, contract)
}

export function contractArea(rest: Service) {
  withDeletableFiles(contracts)
  serveDocuments(rest, {
    auditType: ['CONTRACT', 'PROJECT_MODIFY'],
    // Two audit types are served here, and contractAuditType picks the one for each contract.
    approvals: (contract) => [contractAuditType(contract)],
    records: contracts,
    isCorrected: true,
    paths: { detail: 'GET /customer/contract/info', save: ['/customer/contract/save', '/customer/contract/update'] },
    toRecord(form: ContractRequest, { db, user, known }) {
      const { contractType, contractAmount, contractChangeType } = form
      // A stored change stays a change even if the form omits its type; the first check below then
      // asks for the type.
      const isChange = !!(contractChangeType || known?.contractChangeType)
      // Whoever leaves something out may type a negative amount.
      const amount = isChange ? String(contractAmount).replace('-', '') : contractAmount
      // The checks use the amount without its minus sign, so a change of "-500" is tested as
      // "500", and a discount must stay below 500. The record keeps the amount as it was typed.
      check([
        [!isChange || contractChangeType, '请选择变更类型'],
        [contractType, '请选择合同类型'],
        [isAmount(amount) && Number(amount), isChange ? '请输入正确的变更金额' : '请输入正确的合同金额'],
        [isAmount(form.discountAmount || 0), '请输入正确的优惠金额'],
        [Number(form.discountAmount || 0) < Number(amount), '优惠金额必须小于合同金额'],
      ])
      // The known record comes first, so fields that are not listed here survive an update. Listed
      // ones are overwritten even when the form leaves them undefined, apart from the creator and
      // the contract number, which are kept once given.
      const contract = settleContract({
        ...(known as Contract),
        creatorUser: known?.creatorUser ?? { avatar: user.avatar, position: user.position },
        contractNo: known?.contractNo ?? `HT${db.newId()}`,
        dataType: isChange ? 'contract_change' : 'contract_common',
        contractType: contractType!,
        contractChangeType,
        contractAmount: contractAmount!,
        discountAmount: form.discountAmount,
        contractDeliverDt: form.contractDeliverDt ?? undefined,
        contractBrandCategorys: form.contractBrandCategorys,
        contractRemark: form.contractRemark,
        imageAttachmentList: storeFiles(db, form.imageAttachmentList, known),
        attachmentList: storeFiles(db, form.attachmentList, known),
        isCustomerView: form.isCustomerView,
        planGroupId: form.planGroupId,
        mode: form.mode,
        planList: form.planList,
        // One that was to be signed online is no draft any more.
        draft: 0,
      })
      if (isPlanned(contract)) checkPlan(db, contract)
      // Needs the settled receivable amount. The customer of a stored contract goes before the one
      // in the form, so an update is measured against the customer it belongs to.
      if (contract.receivableAmount < 0) refuseExcess(db, contract, known?.customerId ?? form.customerId)
      return contract
    },
    refuseOutdated: ({ customerId }, db) => refuseLost(db, customerId, '签合同'),
    show: withCustomer,
    // Runs when the approval is through. A change is marked for signature and not settled at this
    // point; other contracts are settled at once.
    onPass(contract, db) {
      if (contract.contractChangeType) contract.startSignature = true
      else settle(db, contract)
      // On paper: the customer is no longer asked to sign it online.
      if (contract.electronicContract) Object.assign(contract, SIGNED)
    },
  })

  rest.get('/customer/contract/list', ({ input, db }) =>
    contracts(db).filter(
      ({ customerId, contractType }) => customerId === input.customerId && passes(contractType, input.contractType),
    ),
  )
  rest.get('/customer/contract/summaryStatistics', ({ input, db }) =>
    summaryOf(contracts(db).filter((contract) => contract.customerId === input.customerId && isOwed(contract))),
  )
  rest.post<{ id: string }>('/customer/contract/cancel', ({ input, db }) => {
    // These labels reach electronic contracts only; CANCELLED is there for callers that end a
    // contract before it is signed.
    voidContract(db, find(db, input.id), { signStatus: 'invalid', signStatusName: '已作废' })
  })

  rest.get('/customer/receipt/planconfig/info', ({ db }) => receiptPlanConfig(db))
  // The typed total stands in for the receivable amount, so a plan can be worked out before a
  // contract is stored.
  rest.post<{ totalAmount: number; planList: ReceiptPlanEntry[] } & Pick<PaidInParts, 'mode'>>(
    '/customer/receipt/plan/preview',
    ({ input }) => withPlanAmounts({ ...input, receivableAmount: input.totalAmount }),
  )
}
