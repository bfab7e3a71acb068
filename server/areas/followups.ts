import type { Followup } from '../../src/api/customer.ts'
import { customers } from '../data/customers.ts'
import { followups } from '../data/followups.ts'
import { leads } from '../data/leads.ts'
import { Refusal, type Service } from '../service.ts'

const FOLLOWED = 1

export function followupArea(rest: Service) {
  rest.post<Followup>('/customer/followup/save', ({ input, db, user }) => {
    const { customerId, nextFollowupDt } = input
    const customer = customers(db).find(({ id }) => id === customerId)
    const lead = leads(db).find(({ id }) => id === customerId)
    if (!customer && !lead) throw new Refusal('客户不存在')
    followups(db).unshift({ ...input, id: db.newId(), creator: user.name, createTime: Date.now() })
    if (lead) lead.activeTime = Date.now()
    if (!customer) return
    customer.followupStatus = FOLLOWED
    // A call that was only dialled says nothing about the next one.
    if (nextFollowupDt !== undefined) customer.nextFollowupDt = nextFollowupDt ?? 0
  })
  rest.get('/customer/followup/list', ({ input, db }) =>
    followups(db).filter(({ customerId }) => customerId === input.CustomerId),
  )
}
