/*
 * Records talks with customers and leads and lists them. Saving stores the talk at the front of
 * the list and then carries its effects over: the lead's activeTime, by which leads are sorted,
 * and the customer's next planned date.
 */
import type { Followup } from '../../src/api/customer.ts'
import { customers } from '../data/customers.ts'
import { followups, talksWith } from '../data/followups.ts'
import { leads } from '../data/leads.ts'
import { Refusal, type Service } from '../service.ts'
import { isAhead } from './customers.ts'

export function followupArea(rest: Service) {
  rest.post<Followup>('/customer/followup/save', ({ input, db, user }) => {
    const { customerId } = input
    // The customerId may name a customer or a lead; only an id that is neither is refused.
    const customer = customers(db).find(({ id }) => id === customerId)
    const lead = leads(db).find(({ id }) => id === customerId)
    if (!customer && !lead) throw new Refusal('客户不存在')
    // A call that was only dialled leaves what is planned for later.
    const planned = (customer ?? talksWith(db, customerId)[0])?.nextFollowupDt
    // The default steps in only for undefined, so a null that is sent clears the plan.
    const { nextFollowupDt = isAhead(planned) ? planned : null } = input
    followups(db).unshift({ ...input, nextFollowupDt, creator: user.name, createTime: Date.now() })
    if (lead) lead.activeTime = Date.now()
    if (customer) customer.nextFollowupDt = nextFollowupDt
  })
  rest.get('/customer/followup/list', ({ input, db }) => talksWith(db, input.CustomerId))
}
