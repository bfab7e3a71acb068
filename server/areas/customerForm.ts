import type { CustomerRequest } from '../../src/api/customer.ts'
import { households } from '../data/canvassing.ts'
import { customerOf, customers, type Customer } from '../data/customers.ts'
import { talksWith } from '../data/followups.ts'
import { leads } from '../data/leads.ts'
import { registrations } from '../data/registrations.ts'
import type { Staff } from '../data/staff.ts'
import { assignGuide, guideOf } from '../data/team.ts'
import type { Database } from '../database.ts'
import { Refusal, type Service } from '../service.ts'
import { shownCustomer } from './customers.ts'

const FILED = 'customer_saved'

const isMasked = (tel: string) => tel.includes('*')

/** The fields of the file that the form has sent; a masked number stands for the one that is known. */
function written({ customerLeadsId: _, registrationId: __, ...form }: CustomerRequest, knownTel?: string) {
  const { tagIds, tel = '' } = form
  if (!form.name || !tel) throw new Refusal('请填写姓名和手机号码')
  return { ...form, tagIds: tagIds.join(), tel: (isMasked(tel) && knownTel) || tel } as Partial<Customer>
}

/** A new customer belongs to whoever files them, and begins with the measure. */
export function fileCustomer(db: Database, user: Staff, fields: Partial<Customer>) {
  const customer = {
    customerDemand: '',
    tagIds: '',
    ...fields,
    id: db.newId(),
    shopId: user.department.id,
    shopName: user.department.name,
    customerStatus: 'customer_follow',
    serviceNode: 'n_weipaichi',
    preparedNode: 'n_weipaichi',
    creator: user.name,
    creatorId: user.id,
    createTime: Date.now(),
    projectId: '',
    isReceiptCompleted: false,
    materialSelectStatus: 0,
    materialOrderStatus: 0,
  } as Customer
  customers(db).unshift(customer)
  assignGuide(db, customer, user)
  return customer
}

/** The door of a customer knows them as their file does, unless somebody has written them otherwise there. */
function correctDoors(db: Database, before: Customer, { id, name, tel }: Customer) {
  for (const door of households(db)) {
    if (door.ccustomerId !== id) continue
    if (door.name === before.name) door.name = name
    if (door.tel === before.tel) door.tel = tel
  }
}

export function customerFormArea(rest: Service) {
  rest.post<CustomerRequest>('/customer/save', ({ input, db, user }) => {
    const lead = leads(db).find(({ id }) => id === input.customerLeadsId)
    if (lead?.status === FILED) throw new Refusal('该潜客已建档')
    const registration = registrations(db).find(({ id }) => id === input.registrationId)
    if (registration?.verificationStatus) throw new Refusal('该报名已核销')
    const fields = written(input, lead?.tel ?? registration?.customerTel)
    const nextFollowupDt = lead && talksWith(db, lead.id)[0]?.nextFollowupDt
    const customer = fileCustomer(db, user, { ...fields, nextFollowupDt })
    // Whoever signed up for a visit is filed when they come.
    if (registration) Object.assign(registration, { verificationStatus: 1, verificationShopName: customer.shopName })
    if (lead) Object.assign(lead, { status: FILED, customerId: customer.id, activeTime: customer.createTime })
    return shownCustomer(db, customer)
  })
  rest.post<CustomerRequest>('/customer/update', ({ input, db }) => {
    const customer = customerOf(db, input.id)
    const before = { ...customer }
    correctDoors(db, before, Object.assign(customer, written(input, customer.tel)))
    return shownCustomer(db, customer)
  })

  rest.post<{ tel: string }>('/customer/checkCustomerRepeat', ({ input, db, user }) => {
    const repeated = customers(db)
      .filter(({ tel }) => tel === input.tel)
      .map((customer) => ({ ...customer, ...guideOf(db, customer) }))
    const salesRepeat = repeated.some(({ salesmanId }) => salesmanId === user.id)
    return { customers: repeated, salesRepeat, otherSalesRepeat: !salesRepeat && repeated.length > 0 }
  })
  rest.get('/customer/checkCustomerRepeatStatus', () => true)
}
