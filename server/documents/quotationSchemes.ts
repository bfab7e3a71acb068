/*
 * Takes quotations from the desk or from a room by room scheme to their approval, and serves
 * approvers what they need to judge them. Submitting a scheme prices it, draws its papers and
 * stores a document under the scheme's own id, which is how the two find each other later. When it
 * passes, it becomes one of the customer's quotations, is filed as a budget, and the customer
 * moves on to the contract. While it is being approved, or after it has passed, refuseSubmitted
 * keeps it from being edited or submitted again. Changes to quotations are seeded and approved
 * beside this, with no link to schemes.
 */
import type { ProcessStartInfo } from '../../src/api/approval.ts'
import type { QuotationAuditInfo, QuotationChangeAuditInfo } from '../../src/api/quotation.ts'
import { inYuan } from '../../src/core/money.ts'
import { roomAmounts } from '../../src/core/roomAmounts.ts'
import { processDefinitions } from '../data/auditTypes.ts'
import { customerOf, customers, isLost, moveOn, projects } from '../data/customers.ts'
import { BUILDING } from '../data/projects.ts'
import { quotations } from '../data/quotations.ts'
import { priced, roomSchemes, type StoredScheme as RoomScheme } from '../data/quotationSchemes.ts'
import { beginScheme, houseFor } from '../data/roomTemplates.ts'
import { collection, type Database } from '../database.ts'
import { serveDocuments, type StoredDocument } from '../documents.ts'
import { drawPdf, drawPicture } from '../papers.ts'
import { isAgreed } from '../processes.ts'
import { findIn } from '../records.ts'
import { Refusal, type Service } from '../service.ts'
import { BUDGET, filedQuotations } from './filedQuotations.ts'
import { write } from './seed.ts'

/**
 * The picture comes first and the document second, as onPass tells them apart by place and not by
 * type.
 */
const papers = [
  { name: '报价明细.png', suffix: '.png', path: 'VELK/images/cost/scheme.svg' },
  { name: '工程预算书.pdf', suffix: '.pdf', path: 'VELK/files/sample.pdf' },
]

const addressOf = (db: Database, { customerId }: StoredDocument) => {
  const { address, houseProjectName, houseNum } = customerOf(db, customerId)
  return `${address}${houseProjectName}${houseNum}`
}
const find = <Stored extends { id: string }>(records: Stored[], id?: string) =>
  findIn(records, id, '报价不存在或已删除')

type StoredScheme = StoredDocument & QuotationAuditInfo & { schemeName: string; quotationType?: string }

/** What is submitted of a quotation that was put together room by room; its papers tell what there is to pay for. */
function offerOf(db: Database, scheme: RoomScheme) {
  // A scheme with no total or no rooms counts as 0 and an empty list, so the papers still get a
  // name and a total.
  const { schemeName, quotationType, totalAmount = 0, spaceList = [] } = priced(scheme)
  const rooms = roomAmounts(totalAmount, spaceList).map(({ label, value }) => `${label} ${value}`)
  const lines = [schemeName, ...rooms, `总造价 ￥${inYuan(totalAmount)}`]
  // A new key for each submission, so papers drawn after a return do not overwrite those of the
  // earlier one.
  const key = `VELK/quotations/${db.newId()}`
  db.group.files.set(`${key}.svg`, drawPicture(lines)).set(`${key}.pdf`, drawPdf(lines))
  // The picture has to stay in front of the document: onPass takes the first entry as picture and
  // the rest as documents.
  const attachmentList = ['svg', 'pdf'].map((type) => {
    return { name: `${schemeName}.${type}`, suffix: `.${type}`, path: `${key}.${type}` }
  })
  return { schemeName, quotationType, totalAmount, attachmentList }
}

/** Offers to customers who wait for one, every second put together room by room. */
const schemes = collection('offeredSchemes', (db, random): StoredScheme[] =>
  write(db, random, {
    auditType: 'QUOTATION',
    author: 'DESIGNER',
    occasions: customers(db)
      .filter((customer) => customer.serviceNode === 'n_baojia' && !isLost(customer))
      .filter(() => processDefinitions(db, 'QUOTATION').length)
      .map((customer, index) => {
        const { id: customerId } = customer
        // There is no site yet at this stage, so its id is empty and only the customer counts. The
        // index serves as later, which decides below how the offer was made.
        return { id: `${customerId}5`, site: { id: '', customerId }, at: db.day(-1, 11), later: index, customer }
      }),
    fields({ id, customer, later }) {
      const auditStatus = 'auditing' as const
      // Odd places, such as the second and fourth customer, get an offer made of rooms; even ones
      // get uploaded papers.
      if (later % 2) {
        const rooms = { quotationHouseId: houseFor(customer)!.id, spaceList: [] }
        // The document's id is passed on to the new scheme, since both are looked up by the same
        // id afterwards.
        return { ...offerOf(db, beginScheme(db, customer.id, rooms, id)), auditStatus }
      }
      // The price follows from the area alone: 100 square metres give 149000.
      return {
        schemeName: '整装预算报价（优惠版）',
        totalAmount: Number(customer.houseArea) * 1490,
        attachmentList: papers,
        quotationType: 'quotation_upload',
        auditStatus,
      }
    },
  }),
)

type StoredChange = StoredDocument & QuotationChangeAuditInfo

const changes = collection('quotationChanges', (db, random): StoredChange[] =>
  write(db, random, {
    auditType: 'QUOTATION_CHANGE',
    author: 'DESIGNER',
    occasions: projects(db)
      .filter(({ constructionStatus }) => constructionStatus === BUILDING && random.chance(0.25))
      .map((site, index) => {
        return { id: `${site.id}95`, site, at: db.day(-random.whole(1, 20), 14), later: index }
      }),
    fields: () => {
      const totalAmount = random.whole(20, 90) * 100
      // The ratio is what remains after cost, in percent with one decimal. For a total of 5000 and
      // a share of 0.62, the cost is 3100 and the ratio 38.
      const forecast = (share: number) => ({ cost: totalAmount * share, ratio: Math.round((1 - share) * 1000) / 10 })
      const [own, others] = [forecast(0.62), forecast(0.7)]
      return {
        totalAmount,
        isOwn: random.pick([true, false, undefined]),
        ownForecastCostPrice: own.cost,
        ownForecastRatio: own.ratio,
        packageForecastCostPrice: others.cost,
        packageForecastRatio: others.ratio,
        attachmentList: papers,
      }
    },
  }),
)

/** Submitted quotations stay as their approvers know them, unless they have sent them back. */
function refuseSubmitted(db: Database, id: string) {
  // A scheme that was never submitted has no entry and gives undefined. One that was sent back is
  // returned, so that the caller can submit it again under the same document; any other state is
  // refused.
  const submitted = schemes(db).find((entry) => entry.id === id)
  if (submitted?.auditStatus === 'auditing') throw new Refusal('报价单审核中，不能修改')
  if (submitted && submitted.auditStatus !== 'nopass') throw new Refusal('报价单已审核通过，不能修改')
  return submitted
}

/** What is put together room by room for a customer, or waits for its approval; then it is one of their `quotations`. */
export const unapprovedSchemes = (db: Database, customer?: string) =>
  roomSchemes(db)
    .filter(({ id, customerId }) => customerId === customer && !quotations(db).some((offer) => offer.id === id))
    .map((scheme) => {
      const { id, schemeName, quotationType, totalAmount } = priced(scheme)
      // The scheme itself knows nothing of its approval, so the state comes from the submission
      // with the same id, and is empty if there is none.
      const { auditStatus = '' } = schemes(db).find((submitted) => submitted.id === id) ?? {}
      // What has passed and is no offer any more was withdrawn.
      const status = isAgreed({ auditStatus }) ? ('cancel' as const) : auditStatus
      return { id, schemeName, quotationType, totalAmount, status, isConfirmVersion: false }
    })

/** A quotation that is put together room by room, for whoever wants to change it. */
export function schemeToEdit(db: Database, id?: string) {
  // A missing scheme is refused first, then one that is submitted; what refuseSubmitted returns is
  // not needed here.
  const scheme = find(roomSchemes(db), id)
  refuseSubmitted(db, scheme.id)
  return scheme
}

/** What is made at the desk, or room by room, and approved on the phone. */
export function quotationSchemeArea(rest: Service) {
  const { save } = serveDocuments(rest, {
    auditType: 'QUOTATION',
    records: schemes,
    paths: {},
    // The price and papers are made anew from the scheme as it is now. Taking over schemeId as the
    // id keeps document and scheme together for refuseSubmitted and unapprovedSchemes.
    toRecord: ({ schemeId }: { schemeId: string }, { db }) => {
      // One that came back begins anew, in an approval of its own.
      return { ...offerOf(db, find(roomSchemes(db), schemeId)), id: schemeId, processInstanceId: '' }
    },
    onPass(scheme, db) {
      const { id, customerId = '', schemeName, totalAmount = 0, attachmentList = [] } = scheme
      const createTime = Date.now()
      const [picture, document] = [attachmentList.slice(0, 1), attachmentList.slice(1)]
      // The offer keeps the scheme's id, and by that unapprovedSchemes stops listing the scheme
      // once the offer is among the quotations.
      const offer = { id, customerId, schemeName, totalAmount, createTime, comboAttachmentList: picture }
      quotations(db).push({ ...offer, status: 'pass', isConfirmVersion: false })
      // The later spreads have to follow the scheme's: they replace its id with a new one, keep
      // the old one as schemeId, and split the attachments into picture and documents.
      filedQuotations(db).push({
        ...scheme,
        ...{ id: db.newId(), schemeId: id, createTime, type: BUDGET, quotationAmount: totalAmount, remark: schemeName },
        ...{ imageAttachmentList: picture, attachmentList: document, isCustomerView: true },
      })
      moveOn(db, customerId, { serviceNode: 'n_hetongqianding' })
    },
  })
  rest.post<{ schemeId: string; processStartInfo: ProcessStartInfo | null }>(
    '/quotation/scheme/audit/start',
    ({ input, db, ...call }) => {
      const { id, customerId, spaces } = find(roomSchemes(db), input.schemeId)
      const returned = refuseSubmitted(db, id)
      if (!spaces.length) throw new Refusal('报价单没有空间，不能提交')
      // After a return the id leads to the existing document; on a first submission it is
      // undefined and a new one is written. The customer is the scheme's, whatever the input says.
      save({ ...call, db, input: { ...input, id: returned?.id, customerId } })
    },
  )
  serveDocuments(rest, { auditType: 'QUOTATION_CHANGE', records: changes, paths: {} })

  rest.get('/quotation/scheme/selectAuditInfo', ({ input, db }) => {
    const scheme = find(schemes(db), input.schemeId)
    return { ...scheme, address: addressOf(db, scheme) }
  })
  rest.get('/quotation/scheme/infoWithControlCalculation', ({ input, db }) => {
    const { quotationType } = find(schemes(db), input.id)
    const byRooms = roomSchemes(db).find(({ id }) => id === input.id)
    // Without rooms there is nothing to calculate, so only the type of the uploaded quotation is
    // given.
    return { schemeInfoCO: byRooms ? priced(byRooms) : { quotationType } }
  })
  rest.get('/quotation/change/scheme/selectAuditInfo', ({ input, db }) => {
    const change = find(changes(db), input.schemeId)
    return { ...change, address: addressOf(db, change) }
  })
}
