/*
 * Lists a customer's quotations, opens one with its prices or works, and keeps track of which one
 * is confirmed. Schemes made by rooms and quotations are two stores: the list puts unapproved
 * schemes before quotations, and the detail tries the room schemes first. confirmQuotation writes
 * the mark that getFinalScheme reads.
 */
import type { AuditStatus } from '../../src/api/approval.ts'
import type { SchemeWorkItem } from '../../src/api/scheme.ts'
import { changePackageWork, packageWork } from '../data/packageWork.ts'
import { quotations, validQuotation } from '../data/quotations.ts'
import { priced, roomSchemes } from '../data/quotationSchemes.ts'
import type { Database } from '../database.ts'
import { unapprovedSchemes } from '../documents/quotationSchemes.ts'
import { findIn } from '../records.ts'
import type { Service } from '../service.ts'

const quotationsOf = (db: Database, customer?: string) =>
  quotations(db).filter(({ customerId }) => customerId === customer)

/** The quotations from which contracts are made. */
export function quotationArea(rest: Service) {
  rest.get('/quotation/scheme/list', ({ input, db }) => [
    ...unapprovedSchemes(db, input.customerId),
    ...quotationsOf(db, input.customerId),
  ])
  rest.get<{ customerId: string; statusList: string }>('/quotation/scheme/listByQuery', ({ input, db }) => {
    // The statuses come as one text, 'a,b' for two. A quotation without a status is left out
    // whatever is asked.
    const wanted = input.statusList.split(',') as AuditStatus[]
    return quotationsOf(db, input.customerId).filter(({ status }) => status && wanted.includes(status))
  })
  rest.get('/quotation/scheme/getFinalScheme', ({ input, db }) =>
    quotationsOf(db, input.customerId).find(({ isConfirmVersion }) => isConfirmVersion),
  )
  rest.get('/quotation/scheme/info', ({ input, db }) => {
    // An id found here is answered with prices and never reaches the package works below.
    const byRooms = roomSchemes(db).find(({ id }) => id === input.id)
    if (byRooms) return priced(byRooms)
    const scheme = quotations(db).find(({ id }) => id === input.id)
    return scheme && { ...scheme, comboWorkMap: packageWork(db, scheme.id) }
  })
  rest.post<SchemeWorkItem>(
    '/quotation/scheme/work/updateWorkById',
    ({ input, db }) => void changePackageWork(db, input),
  )
  rest.get('/quotation/scheme/newAmount', ({ input, db }) => {
    // Without a valid quotation the amount is undefined, not 0.
    return validQuotation(quotationsOf(db, input.customerId))?.totalAmount
  })
  rest.get('/quotation/scheme/confirmQuotation', ({ input, db }) => {
    const chosen = findIn(quotations(db), input.id, '报价不存在或已删除')
    // Goes through all of the customer's quotations so that at most one stays confirmed. Of A, B
    // and C with B chosen, 'true' leaves false, true, false; any other text clears all three. The
    // comparison with chosen is by identity, so both lists have to hold the same objects. The flag
    // is compared as text, since 'false' itself is truthy.
    for (const offer of quotationsOf(db, chosen.customerId)) {
      offer.isConfirmVersion = offer === chosen && input.isConfirmVersion === 'true'
    }
  })
}
