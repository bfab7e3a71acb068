/*
 * Serves what customers pay and get back: writing, correcting, approving and cancelling receipts,
 * and the sums that show how far their contracts are paid. Refunds are limited by what is still
 * refundable for their subject, and a receipt cannot be cancelled if refunds already rest on its
 * money. Both passing and cancelling end in settle, which brings the rest in line with the
 * receipt. Amounts are compared and subtracted through amountOf rather than as plain numbers.
 */
import type { ReceiptForm } from '../../src/api/receipt.ts'
import { addAmounts, amountOf, inYuan } from '../../src/core/money.ts'
import { storeFiles, withDeletableFiles } from '../attachments.ts'
import { check, isAmount } from '../checks.ts'
import { refuseLost } from '../data/customers.ts'
import { dictionaries } from '../data/dictionaries.ts'
import {
  buildingContracts,
  owedForChanges,
  paidFor,
  paidInstalments,
  receiptNumber,
  receipts,
  REFUND,
  refundable,
  settle,
  SUBJECTS,
  type Receipt,
} from '../data/receipts.ts'
import type { Database } from '../database.ts'
import { serveDocuments } from '../documents.ts'
import { cancelProcess, isAgreed } from '../processes.ts'
import { Refusal, type Service } from '../service.ts'
import { withOpenApprovals } from './seed.ts'

withOpenApprovals(receipts, () => 'RECEIPT')

const STATES: Partial<Record<string, string>> = { auditing: 'process', pass: 'success', auto_pass: 'success' }
const { building, buildingChange, furniture, furnitureChange } = SUBJECTS

/**
 * A receipt without a status counts as passed without approval and shows as success. States not in
 * the table, such as cancel and nopass, are shown as they are.
 */
const show = (receipt: Receipt) => ({
  ...receipt,
  receiptStatus: STATES[receipt.auditStatus || 'auto_pass'] ?? receipt.auditStatus,
})

/** Nobody gets back more than has come in. */
function refuseOverdraft(db: Database, { receiptItem, receiptAmount }: ReceiptForm, customerId?: string, id?: string) {
  const most = refundable(db, customerId, receiptItem!, id)
  // The whole remainder may go back: with 5000 refundable, 5000 is accepted and 5000.01 refused.
  if (amountOf(receiptAmount).lte(amountOf(most))) return
  const subject = dictionaries.root_erp_receipt_item!.find(({ value }) => value === receiptItem)?.label ?? '该科目'
  throw new Refusal(`${subject}最多可退${inYuan(most)}元，请修改退款金额`)
}

/** What has gone back was paid by a receipt that holds. */
function refuseRefunded(db: Database, { customerId, receiptType, receiptItem, receiptAmount }: Receipt) {
  // Cancelling a refund takes nothing away, so it is always allowed. Otherwise what can still be
  // refunded has to cover the receipt: if 3000 of a single receipt of 10000 went back, 7000 is
  // left, and the receipt has to stay.
  const isKept = receiptType === REFUND || amountOf(receiptAmount).lte(refundable(db, customerId, receiptItem))
  if (!isKept) throw new Refusal('该笔收款已有退款，请先补录更正后的收款，或作废退款单')
}

export function receiptArea(rest: Service) {
  withDeletableFiles(receipts)
  serveDocuments(rest, {
    auditType: 'RECEIPT',
    records: receipts,
    isCorrected: true,
    isVoidedFirst: true,
    paths: {
      detail: 'GET /customer/receipt/info',
      save: ['/customer/receipt/save', '/customer/receipt/update'],
      remove: 'GET /customer/receipt/delete',
    },
    toRecord(form: ReceiptForm, { db, user, known }) {
      const { receiptType, receiptItem, receiptAmount, receiptClassifyId, orderNo, receiptRemark } = form
      const isRefund = receiptType === REFUND
      check([
        [receiptType, '请选择款项类型'],
        [receiptItem, '请选择款项科目'],
        [isAmount(receiptAmount), `请输入正确的${isRefund ? '退款' : '收款'}金额`],
      ])
      // Comes after the check, as it needs a subject and a proper amount. A stored receipt's own
      // customer goes before the one in the form, and its id is passed on so that a refund under
      // correction can be told from the others.
      if (isRefund) refuseOverdraft(db, form, known?.customerId ?? form.customerId, known?.id)
      // A correction keeps the number and the creator of the receipt; only a new one gets a fresh
      // number and the current user.
      return {
        receiptNo: known?.receiptNo ?? receiptNumber(db.newId()),
        receiptType,
        receiptItem,
        receiptAmount,
        receiptClassifyId,
        orderNo,
        receiptRemark,
        attachmentList: storeFiles(db, form.attachmentList, known),
        creatorUser: known?.creatorUser ?? { avatar: user.avatar, position: { name: user.position.name } },
      }
    },
    refuseOutdated({ customerId, receiptType }, db) {
      // No more money is taken from a lost customer, but a refund must still be possible.
      if (receiptType !== REFUND) refuseLost(db, customerId, '收款')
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
    // An agreed receipt may have been refunded since, so this can refuse before anything is
    // changed. One that is not agreed has its approval cancelled instead, if it has one.
    if (isAgreed(receipt)) refuseRefunded(db, receipt)
    else if (receipt.processInstanceId) cancelProcess(db, receipt.processInstanceId)
    // Set before settle is called, so that settle sees the receipt as cancelled.
    receipt.auditStatus = 'cancel'
    settle(db, receipt)
  })

  rest.get('/customer/receipt/summaryStatistics', ({ input: { customerId }, db }) => {
    const zxZzAmount = paidFor(db, customerId, [building, buildingChange])
    const dzAmount = paidFor(db, customerId, [furniture, furnitureChange])
    // A customer without a building contract gets an undefined contractType instead of an error.
    const { contractType } = buildingContracts(db, customerId)[0] ?? {}
    return { totalAmount: addAmounts([zxZzAmount, dzAmount]), zxZzAmount, dzAmount, contractType }
  })
  rest.get('/customer/receipt/plan/selectCustomerPlanInfo', ({ input: { customerId }, db }) => {
    const owed = owedForChanges(db, customerId)
    const paid = paidFor(db, customerId, [buildingChange])
    // What is still due for changes is what is owed less what is paid: 3000 owed and 1000 paid
    // leave 2000.
    return {
      contractType: buildingContracts(db, customerId)[0]?.contractType,
      planList: paidInstalments(db, customerId),
      ysDecorationChangeAmout: owed,
      ssDecorationChangeAmout: paid,
      dsDecorationChangeAmout: amountOf(owed).minus(paid).toNumber(),
      receiptItem: building,
      receiptChangeItem: buildingChange,
    }
  })
}
