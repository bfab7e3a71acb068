import type { AuditStatus } from '../../src/api/approval.ts'
import { quotations, validQuotation } from '../data/quotations.ts'
import { priced, roomSchemes } from '../data/quotationSchemes.ts'
import type { Database } from '../database.ts'
import { Refusal, type Service } from '../service.ts'

const quotationsOf = (db: Database, customer?: string) =>
  quotations(db).filter(({ customerId }) => customerId === customer)

/** What every package holds, by its rooms. */
const packageWork = {
  基础施工包: [
    ['客厅', '墙面乳胶漆', 62, '㎡', 38],
    ['厨房', '墙地砖铺贴', 28, '㎡', 96],
    ['卫生间', '防水施工', 0, '㎡', 65],
  ].map(([spaceName, workName, qty, unit, unitPrice], index) => ({
    roomId: String(index + 1),
    spaceName,
    workList: [{ id: `${index + 1}1`, workName, qty, unit, unitPrice }],
  })),
}

/** The quotations from which contracts are made. */
export function quotationArea(rest: Service) {
  rest.get('/quotation/scheme/list', ({ input, db }) => quotationsOf(db, input.customerId))
  rest.get<{ customerId: string; statusList: string }>('/quotation/scheme/listByQuery', ({ input, db }) => {
    const wanted = input.statusList.split(',') as AuditStatus[]
    return quotationsOf(db, input.customerId).filter(({ status }) => status && wanted.includes(status))
  })
  rest.get('/quotation/scheme/getFinalScheme', ({ input, db }) =>
    quotationsOf(db, input.customerId).find(({ isConfirmVersion }) => isConfirmVersion),
  )
  rest.get('/quotation/scheme/info', ({ input, db }) => {
    const byRooms = roomSchemes(db).find(({ id }) => id === input.id)
    if (byRooms) return priced(byRooms)
    const scheme = quotations(db).find(({ id }) => id === input.id)
    return scheme && { ...scheme, comboWorkMap: packageWork }
  })
  rest.get('/quotation/scheme/newAmount', ({ input, db }) => {
    return validQuotation(quotationsOf(db, input.customerId))?.totalAmount
  })
  rest.get('/quotation/scheme/confirmQuotation', ({ input, db }) => {
    const chosen = quotations(db).find(({ id }) => id === input.id)
    if (!chosen) throw new Refusal('报价不存在或已删除')
    for (const offer of quotationsOf(db, chosen.customerId)) {
      offer.isConfirmVersion = offer === chosen && input.isConfirmVersion === 'true'
    }
  })
}
