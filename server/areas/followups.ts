import type { Followup } from '../../src/api/customer.ts'
import { followups } from '../data/followups.ts'
import type { Service } from '../service.ts'

export function followupArea(rest: Service) {
  rest.post<Followup>('/customer/followup/save', ({ input, db, user }) => {
    followups(db).unshift({ ...input, id: db.newId(), creator: user.name, createTime: Date.now() })
  })
  rest.get('/customer/followup/list', ({ input, db }) =>
    followups(db).filter(({ customerId }) => customerId === input.CustomerId),
  )
}
