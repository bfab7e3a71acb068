import { withSubdepartments } from '../data/departments.ts'
import { leads } from '../data/leads.ts'
import { scopeFilter } from '../data/scopes.ts'
import { mentions, passes } from '../filters.ts'
import { findIn } from '../records.ts'
import { pageOf, Refusal, type Service } from '../service.ts'
import { maskPhone } from './customers.ts'

interface LeadQuery {
  pageNo: number
  pageSize: number
  tableType?: string
  status?: string
  shopIdList?: string[]
  searchKeyword?: string
  searchKeyWord?: string
}

export function leadArea(rest: Service) {
  rest.post<LeadQuery>('/customer/leads/page', ({ input, db, user }) => {
    const inScope = input.tableType ? scopeFilter(db, user, input.tableType) : () => true
    const found = leads(db)
      .filter(
        (lead) =>
          inScope({ creatorId: lead.creatorId, customerId: lead.id }) &&
          passes(lead.status, input.status) &&
          passes(lead.shopId, withSubdepartments(db, input.shopIdList ?? [])) &&
          mentions([lead.name, lead.tel, lead.salesman], input.searchKeyword || input.searchKeyWord),
      )
      .sort((a, b) => b.activeTime - a.activeTime)
    const page = pageOf(found, input)
    return { ...page, records: page.records.map((row) => ({ ...row, tel: maskPhone(row.tel) })) }
  })
  rest.get('/customer/leads/info', ({ input, db }) => {
    const lead = findIn(leads(db), input.id, '潜客不存在')
    return { ...lead, tel: maskPhone(lead.tel) }
  })
  rest.get('/customer/leads/delete', ({ input, db }) => {
    const index = leads(db).findIndex(({ id }) => id === input.id)
    if (index < 0) throw new Refusal('潜客不存在')
    leads(db).splice(index, 1)
  })
}
