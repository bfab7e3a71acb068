import type { ReceiptForm } from '../../src/api/receipt.ts'
import { addAmounts, amountOf } from '../../src/core/money.ts'
import { storeFiles, withDeletableFiles } from '../attachments.ts'
import { contracts, isAgreed } from '../data/contracts.ts'
import { customers } from '../data/customers.ts'
import {
  buildingContract,
  paidFor,
  paidInstalments,
  receiptNumber,
  receipts,
  SUBJECTS,
  type Receipt,
} from '../data/receipts.ts'
import type { Database } from '../database.ts'
import { serveDocuments } from '../documents.ts'
import { cancelProcess } from '../processes.ts'
import { Refusal, type Service } from '../service.ts'
import { withOpenApprovals } from './seed.ts'

withOpenApprovals(receipts, () => 'RECEIPT')

const STATES: Partial<Record<string, string>> = { auditing: 'process', pass: 'success', auto_pass: 'success' }
const { building, buildingChange, furniture, furnitureChange } = SUBJECTS

const show = (receipt: Receipt) => ({
  ...receipt,
  receiptStatus: STATES[receipt.auditStatus || 'auto_pass'] ?? receipt.auditStatus,
})

/** The customer's file says whether everything has been paid. */
function settle(db: Database, { customerId }: Pick<Receipt, 'customerId'>) {
  const plan = paidInstalments(db, customerId)
  const customer = customers(db).find(({ id }) => id === customerId)!
  customer.isReceiptCompleted =
    plan.length > 0 && plan.every(({ planAmount, payedAmout }) => amountOf(payedAmout).gte(amountOf(planAmount)))
}

export function receiptArea(rest: Service) {
  withDeletableFiles(receipts)
  serveDocuments(rest, {
    auditType: 'RECEIPT',
    records: receipts,
    paths: {
      detail: 'GET /customer/receipt/info',
      save: ['/customer/receipt/save', '/customer/receipt/update'],
      remove: 'GET /customer/receipt/delete',
    },
    toRecord(form: ReceiptForm, { db, user, known }) {
      const { receiptType, receiptItem, receiptAmount, receiptClassifyId, orderNo, receiptRemark } = form
      if (!receiptType || !receiptItem) throw new Refusal('请选择款项类型和款项科目')
      if (!/^\d+(\.\d+)?$/.test(String(receiptAmount))) throw new Refusal('金额格式不正确')
      return {
        receiptNo: known?.receiptNo ?? receiptNumber(db.newId()),
        receiptType,
        receiptItem,
        receiptAmount,
        receiptClassifyId,
        orderNo,
        receiptRemark,
        attachmentList: storeFiles(db, form.attachmentList),
        creatorUser: known?.creatorUser ?? { avatar: user.avatar, position: { name: user.position.name } },
      }
    },
    show,
    onPass: (receipt, db) => settle(db, receipt),
  })

  rest.get('/customer/receipt/list', ({ input, db }) =>
    receipts(db)
      .filter(({ customerId }) => customerId === input.customerId)
      .sort((one, other) => other.createTime - one.createTime)
      .map(show),
  )
  rest.post<{ id: string }>('/customer/receipt/cancel', ({ input, db }) => {
    const receipt = receipts(db).find(({ id }) => id === input.id)
    if (!receipt || receipt.auditStatus === 'cancel') throw new Refusal('该单据已作废或已删除')
    if (!isAgreed(receipt) && receipt.processInstanceId) cancelProcess(db, receipt.processInstanceId)
    receipt.auditStatus = 'cancel'
    settle(db, receipt)
  })

  rest.get('/customer/receipt/summaryStatistics', ({ input: { customerId }, db }) => {
    const zxZzAmount = paidFor(db, customerId, [building, buildingChange])
    const dzAmount = paidFor(db, customerId, [furniture, furnitureChange])
    const { contractType } = buildingContract(db, customerId) ?? {}
    return { totalAmount: addAmounts([zxZzAmount, dzAmount]), zxZzAmount, dzAmount, contractType }
  })
  rest.get('/customer/receipt/plan/selectCustomerPlanInfo', ({ input: { customerId }, db }) => {
    const changes = contracts(db).filter(
      (contract) => contract.customerId === customerId && contract.dataType === 'contract_change' && isAgreed(contract),
    )
    const owed = addAmounts(changes.map(({ receivableAmount }) => receivableAmount))
    const paid = paidFor(db, customerId, [buildingChange])
    return {
      contractType: buildingContract(db, customerId)?.contractType,
      planList: paidInstalments(db, customerId),
      ysDecorationChangeAmout: owed,
      ssDecorationChangeAmout: paid,
      dsDecorationChangeAmout: amountOf(owed).minus(paid).toNumber(),
      receiptItem: building,
      receiptChangeItem: buildingChange,
    }
  })
}
