/*
 * Lists, shows and deletes leads. The list is filtered by scope, status, shop and keyword, sorted
 * by latest activity and paged; shownLead then adds the salesman and, if the lead has become a
 * customer, that customer's details. Deleting is refused once such a customer exists.
 */
import { customers } from '../data/customers.ts'
import { withSubdepartments } from '../data/departments.ts'
import { leads, type Lead } from '../data/leads.ts'
import { scopeFilter } from '../data/scopes.ts'
import { staff } from '../data/staff.ts'
import { guideOf } from '../data/team.ts'
import type { Database } from '../database.ts'
import { mentions, passes } from '../filters.ts'
import { findIn, remove } from '../records.ts'
import { pageOf, Refusal, type Service } from '../service.ts'
import { maskPhone } from './customers.ts'

interface LeadQuery {
  pageNo: number
  pageSize: number
  tableType?: string
  status?: string
  shopIdList?: string[]
  /**
   * Both spellings are accepted; a filled searchKeyword wins over searchKeyWord.
   */
  searchKeyword?: string
  searchKeyWord?: string
}

const ownerOf = (db: Database, { salesmanId }: Pick<Lead, 'salesmanId'>) => findIn(staff(db), salesmanId).name

/** A lead with those to whom it belongs, also as the customer that it has become. */
function shownLead(db: Database, { customerId, ...lead }: Lead) {
  // Without a matching customer, salesman and customerInfo stay undefined, while the lead's own
  // salesman is still shown.
  const customer = customers(db).find(({ id }) => id === customerId)
  const { salesman } = customer ? guideOf(db, customer) : {}
  return {
    ...lead,
    tel: maskPhone(lead.tel),
    salesman: ownerOf(db, lead),
    customerSalesman: salesman,
    customerInfo: customer && { salesman, shopName: customer.shopName, createTime: customer.createTime },
  }
}

export function leadArea(rest: Service) {
  rest.post<LeadQuery>('/customer/leads/page', ({ input, db, user }) => {
    const inScope = input.tableType ? scopeFilter(db, user, input.tableType) : () => true
    // The scope filter is handed the lead's own id as customerId. As filter returns a new array,
    // sorting leaves the stored order alone.
    const found = leads(db)
      .filter(
        (lead) =>
          inScope({ ...lead, customerId: lead.id }) &&
          passes(lead.status, input.status) &&
          passes(lead.shopId, withSubdepartments(db, input.shopIdList ?? [])) &&
          mentions([lead.name, lead.tel, ownerOf(db, lead)], input.searchKeyword || input.searchKeyWord),
      )
      .sort((a, b) => b.activeTime - a.activeTime)
    const page = pageOf(found, input)
    // Only the page's records are dressed up, so customers aren't looked up for leads that aren't
    // shown.
    return { ...page, records: page.records.map((lead) => shownLead(db, lead)) }
  })
  rest.get('/customer/leads/info', ({ input, db }) => shownLead(db, findIn(leads(db), input.id, '潜客不存在')))
  rest.get('/customer/leads/delete', ({ input, db }) => {
    const { id, customerId } = findIn(leads(db), input.id, '潜客不存在')
    // The customer's file tells what was said to the lead.
    if (customerId) throw new Refusal('该潜客已建档')
    // Reached only by leads without a customerId.
    remove(leads(db), (lead) => lead.id === id)
  })
}
