/*
 * Files quotations for customers and takes them through approval, correction and cancelling.
 * Seeded ones are derived from a customer's first offer, with a status that fits the customer's
 * stage. An approved budget moves the customer on, whereas removing or cancelling a quotation also
 * withdraws the scheme it was filed from. The detail and the list share show, so both tell the
 * same about what may still be done.
 */
import type { CustomerQuotation } from '../../src/api/quotation.ts'
import { storeFiles } from '../attachments.ts'
import { check, isAmount } from '../checks.ts'
import { processDefinitions } from '../data/auditTypes.ts'
import { customers, hasReached, isLost, moveOn } from '../data/customers.ts'
import { firstOffer, quotations } from '../data/quotations.ts'
import { collection, type Database } from '../database.ts'
import { serveDocuments, type StoredDocument } from '../documents.ts'
import { cancelProcess } from '../processes.ts'
import { findIn, remove } from '../records.ts'
import { Refusal, type Service } from '../service.ts'
import { write } from './seed.ts'

const HOUR_MS = 3_600_000
/** Customers at these stages wait for a quotation, or have one. */
const [QUOTING, QUOTED] = ['n_baojia', 'n_hetongqianding']
/**
 * Only quotations of this type move a customer on when they pass.
 */
export const BUDGET = 'quotation_type_yusuan'
const papers = [{ name: '工程预算书.pdf', suffix: '.pdf', path: 'VELK/files/sample.pdf' }]

type StoredQuotation = StoredDocument &
  Pick<
    CustomerQuotation,
    'type' | 'quotationAmount' | 'remark' | 'imageAttachmentList' | 'attachmentList' | 'isCustomerView'
  > & {
    /** The scheme whose approval has filed it. */
    schemeId?: string
  }

/** The budgets of the first offers. Customers who wait for a quotation have one that waits for its approval. */
export const filedQuotations = collection('filedQuotations', (db, random): StoredQuotation[] => {
  const isApproved = processDefinitions(db, 'QUOTATION_SUBMISSION_REVIEW').length > 0
  // The stage to be reached differs by customer: the earlier one if approvals are set up and the
  // customer is not lost, otherwise the later one. A lost customer thus never has a quotation that
  // waits.
  const quoted = customers(db).filter((customer) =>
    hasReached(customer, isApproved && !isLost(customer) ? QUOTING : QUOTED),
  )
  return write(db, random, {
    auditType: 'QUOTATION_SUBMISSION_REVIEW',
    author: 'DESIGNER',
    occasions: quoted.map((customer, index) => {
      // The id and creation time are split off because the quotation gets its own: an offer "7"
      // becomes quotation "74", dated one hour later.
      const { id, createTime, ...offer } = firstOffer(customer)
      const site = { id: customer.projectId, customerId: customer.id }
      return {
        ...offer,
        id: `${id}4`,
        site,
        at: createTime + HOUR_MS,
        later: index,
        isWaiting: !hasReached(customer, QUOTED),
      }
    }),
    // Spreading a false isWaiting adds nothing, so only waiting quotations have their status set
    // here.
    fields: ({ totalAmount, comboAttachmentList, isWaiting }) => ({
      type: random.chance(0.85) ? BUDGET : 'quotation_type_other',
      quotationAmount: totalAmount,
      remark: random.chance(0.6) ? '含水电改造，不含家具家电；报价有效期15天。' : '',
      imageAttachmentList: comboAttachmentList,
      attachmentList: papers,
      isCustomerView: random.chance(0.8),
      ...(isWaiting && { auditStatus: 'auditing' as const }),
    }),
  })
})

const show = (quotation: StoredQuotation) => {
  // The author's details lie flat on the stored record; the cast gives access to them, and they
  // are nested below in the shape of a creatorUser.
  const { avatar, positionName, auditStatus } = quotation as StoredQuotation & Record<string, string>
  // The flag canUpdate names the same status as changedWhen in the service below; change the two
  // together.
  return {
    ...quotation,
    creatorUser: { avatar, position: { name: positionName } },
    canDel: auditStatus !== 'auditing',
    canUpdate: auditStatus === 'auto_pass',
  }
}

/** Contracts take over no price any more that was withdrawn, unless it had been agreed as the final one. */
const withdrawOffer = ({ schemeId }: StoredQuotation, db: Database) =>
  remove(quotations(db), ({ id, isConfirmVersion }) => id === schemeId && !isConfirmVersion)

export function filedQuotationArea(rest: Service) {
  serveDocuments(rest, {
    auditType: 'QUOTATION_SUBMISSION_REVIEW',
    records: filedQuotations,
    changedWhen: ['auto_pass'],
    paths: {
      detail: 'GET /customer/quotation/info',
      save: ['/customer/quotation/save', '/customer/quotation/update'],
      remove: 'GET /customer/quotation/delete',
    },
    toRecord(form: StoredQuotation, { db, known }) {
      // A quotation may be filed without an amount, but one that is given must be a valid number
      // other than 0.
      const amount = form.quotationAmount ?? ''
      check([[amount === '' || (isAmount(amount) && Number(amount)), '报价金额必须大于0']])
      return {
        type: form.type,
        quotationAmount: form.quotationAmount,
        remark: form.remark,
        imageAttachmentList: storeFiles(db, form.imageAttachmentList, known),
        attachmentList: storeFiles(db, form.attachmentList, known),
        isCustomerView: form.isCustomerView,
      }
    },
    show,
    onPass({ customerId, type }, db) {
      if (type === BUDGET) moveOn(db, customerId, { serviceNode: QUOTED })
    },
    onRemove: withdrawOffer,
  })

  // The filter makes a new array, so sorting newest first leaves the stored order alone.
  rest.get('/customer/quotation/list', ({ input, db }) =>
    filedQuotations(db)
      .filter(({ customerId }) => customerId === input.customerId)
      .sort((one, other) => other.createTime - one.createTime)
      .map(show),
  )
  // Unlike deletion, this keeps the quotation in the collection with a cancelled status.
  rest.get('/customer/quotation/cancel', ({ input, db }) => {
    const quotation = findIn(filedQuotations(db), input.id, '报价不存在或已删除')
    // Refused before anything is changed, so a quotation under approval keeps its process, status
    // and scheme.
    if (quotation.auditStatus === 'auditing') throw new Refusal('审核中的报价不能作废')
    // What has come back to its author comes back no more.
    if (quotation.auditStatus === 'nopass') cancelProcess(db, quotation.processInstanceId!)
    quotation.auditStatus = 'cancel'
    // A quotation without a scheme id matches no offer and withdraws nothing.
    withdrawOffer(quotation, db)
  })
}
