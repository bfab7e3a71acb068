import { households } from '../data/canvassing.ts'
import {
  ALL_SELECTED,
  customers,
  customerTags,
  hasReached,
  isLost,
  NONE_SELECTED,
  type Customer,
} from '../data/customers.ts'
import { withSubdepartments } from '../data/departments.ts'
import { leads } from '../data/leads.ts'
import { scopeFilter, type DisplayScope } from '../data/scopes.ts'
import { guideOf } from '../data/team.ts'
import type { Database } from '../database.ts'
import { mentions, passes, within } from '../filters.ts'
import { findIn } from '../records.ts'
import { pageOf, Refusal, type Service } from '../service.ts'

interface CustomerQuery {
  pageNo: number
  pageSize: number
  tableType?: string
  searchKeyword?: string
  customerDisplayScope?: DisplayScope
  shopIdList?: string[]
  [filter: string]: unknown
}

export const maskPhone = (tel: string) => tel.replace(/^(\d{3})\d{4}/, '$1****')

const tagNamesOf = ({ tagIds }: Customer) =>
  customerTags.flatMap(({ id, name }) => (tagIds.split(',').includes(id) ? name : [])).join()

const DAY_MS = 86_400_000
const dayOf = (time: unknown) => time && new Date(Number(time)).setHours(0, 0, 0, 0)
/** On a later day than today. */
export const isAhead = (time: unknown) => Number(dayOf(time)) > Number(dayOf(Date.now()))

const [WAITING, FOLLOWED, LATE] = [0, 1, 2]

/** Customers wait for their first talk, and for the next one from the day for which it is planned. */
function followupStatus({ nextFollowupDt }: Customer) {
  if (nextFollowupDt === null || isAhead(nextFollowupDt)) return FOLLOWED
  return nextFollowupDt === undefined || dayOf(nextFollowupDt) === dayOf(Date.now()) ? WAITING : LATE
}

export const shownCustomer = (db: Database, customer: Customer) => ({
  ...customer,
  ...guideOf(db, customer),
  followupStatus: followupStatus(customer),
  tel: maskPhone(customer.tel),
})

/** Within how many days the next follow-up is due. */
const SOON: Partial<Record<string, number>> = { today: 0, three_days: 3, week: 7 }
const isDue = (day: unknown, soon: unknown) => {
  const today = Number(dayOf(Date.now()))
  return (
    !Array.isArray(soon) ||
    !soon.length ||
    soon.some((name) => within(Number(day), today, today + SOON[name]! * DAY_MS))
  )
}

/** A lost customer waits for nothing any more … */
const awaited = <Key extends keyof Customer>(customer: Customer, key: Key) => (isLost(customer) ? '' : customer[key])
/** … a home that is finished for no materials … */
const materialState = (customer: Customer, key: 'materialSelectStatus' | 'materialOrderStatus') =>
  customer.customerStatus === 'customer_finish' ? ALL_SELECTED : awaited(customer, key)
/** … and nobody for an order of what is not chosen, or a payment of what is not signed. */
const orderState = (customer: Customer) =>
  customer.materialSelectStatus === NONE_SELECTED ? '' : materialState(customer, 'materialOrderStatus')
const paymentState = (customer: Customer) =>
  hasReached(customer, 'n_project_start') ? awaited(customer, 'isReceiptCompleted') : ''

export const matchesCustomerFilters = (customer: Customer, query: Record<string, unknown>) =>
  passes(customer.customerStatus, query.customerStatusList) &&
  passes(customer.customerDemand.split(','), query.customerDemandList) &&
  passes(followupStatus(customer), query.followStatusList) &&
  passes(awaited(customer, 'serviceNode'), query.serviceNodeList) &&
  passes(customer.tagIds.split(','), query.tagIds) &&
  passes(paymentState(customer), query.isReceiptCompleted) &&
  passes(materialState(customer, 'materialSelectStatus'), query.materialSelectStatusList) &&
  passes(orderState(customer), query.materialOrderStatusList) &&
  passes(customer.customerSource, query.customerSourceList) &&
  passes(customer.shopId, query.shopIdList) &&
  within(customer.createTime, query.createTimeStart, query.createTimeEnd) &&
  within(Number(dayOf(customer.nextFollowupDt)), dayOf(query.nextFollowupDtStart), dayOf(query.nextFollowupDtEnd)) &&
  isDue(dayOf(customer.nextFollowupDt), query.nextFollowupDt)

interface PhoneOwner {
  customerId?: string
  customerLeadsId?: string
  realestateCustomerId?: string
}

export function customerArea(rest: Service) {
  rest.post<CustomerQuery>('/customer/page', ({ input, db, user }) => {
    const { tableType, customerDisplayScope } = input
    const inScope = tableType ? scopeFilter(db, user, tableType, customerDisplayScope) : () => true
    const query = { ...input, shopIdList: withSubdepartments(db, input.shopIdList ?? []) }
    const found = customers(db).filter((customer) => {
      const { id, creatorId, name, tel, address, houseProjectName } = customer
      const { salesmanId, salesman } = guideOf(db, customer)
      return (
        inScope({ creatorId, customerId: id }) &&
        mentions([name, tel, address, houseProjectName, salesman], input.searchKeyword) &&
        passes(salesmanId, input.salesmanId) &&
        matchesCustomerFilters(customer, query)
      )
    })
    const page = pageOf(found, input)
    return { ...page, records: page.records.map((customer) => shownCustomer(db, customer)) }
  })

  rest.open.get('/customer/info', ({ input, db }) => {
    const customer = customers(db).find(({ id }) => id === input.id)
    if (!customer) throw new Refusal('客户不存在', input.isCheckTenant === 'true' ? 100009 : 500)
    const file = { ...shownCustomer(db, customer), tagNames: tagNamesOf(customer) }
    return input.telEncrypt === 'false' ? { ...file, tel: customer.tel } : file
  })
  rest.get('/customer/tag/enabledList', () => customerTags)

  rest.post<PhoneOwner>('/decrypt/tel', ({ input, db }) => {
    const asked = input.customerId || input.customerLeadsId || input.realestateCustomerId
    const owner = findIn([...customers(db), ...leads(db), ...households(db)], asked, '号码不存在')
    return owner.tel
  })
}
