import { customers, customerTags, type Customer } from '../data/customers.ts'
import { leads } from '../data/leads.ts'
import { scopeFilter } from '../data/scopes.ts'
import { mentions, passes, within } from '../filters.ts'
import { pageOf, Refusal, type Service } from '../service.ts'

interface CustomerQuery {
  pageNo: number
  pageSize: number
  tableType: string
  searchKeyword?: string
  [filter: string]: unknown
}

export const maskPhone = (tel: string) => tel.replace(/^(\d{3})\d{4}/, '$1****')

const withTagNames = (customer: Customer) => ({
  ...customer,
  tagNames: customerTags.flatMap(({ id, name }) => (customer.tagIds.split(',').includes(id) ? name : [])).join(),
})

export const matchesCustomerFilters = (customer: Customer, query: Record<string, unknown>) =>
  passes(customer.customerStatus, query.customerStatusList) &&
  passes(customer.customerDemand.split(','), query.customerDemandList) &&
  passes(customer.followupStatus, query.followStatusList) &&
  passes(customer.serviceNode, query.serviceNodeList) &&
  passes(customer.tagIds.split(','), query.tagIds) &&
  passes(customer.isReceiptCompleted, query.isReceiptCompleted) &&
  passes(customer.materialSelectStatus, query.materialSelectStatusList) &&
  passes(customer.materialOrderStatus, query.materialOrderStatusList) &&
  passes(customer.customerSource, query.customerSourceList) &&
  passes(customer.salesmanId, query.salesmanId) &&
  passes(customer.shopId, query.shopIdList) &&
  within(customer.createTime, query.createTimeStart, query.createTimeEnd) &&
  within(customer.nextFollowupDt, query.nextFollowupDtStart, query.nextFollowupDtEnd)

export function customerArea(rest: Service) {
  rest.post<CustomerQuery>('/customer/page', ({ input, db, user }) => {
    const inScope = scopeFilter(db, user, input.tableType)
    const found = customers(db).filter((customer) => {
      const { id, creatorId, name, tel, address, houseProjectName, salesman } = customer
      return (
        inScope({ creatorId, customerId: id }) &&
        mentions([name, tel, address, houseProjectName, salesman], input.searchKeyword) &&
        matchesCustomerFilters(customer, input)
      )
    })
    const page = pageOf(found, input)
    return { ...page, records: page.records.map((row) => ({ ...row, tel: maskPhone(row.tel) })) }
  })

  rest.open.get('/customer/info', ({ input, db }) => {
    const customer = customers(db).find(({ id }) => id === input.id)
    if (!customer) throw new Refusal('客户不存在', input.isCheckTenant === 'true' ? '100009' : '500')
    return { ...withTagNames(customer), tel: input.telEncrypt === 'false' ? customer.tel : maskPhone(customer.tel) }
  })
  rest.get('/customer/tag/enabledList', () => customerTags)

  rest.post<{ tel: string }>('/customer/checkCustomerRepeat', ({ input, db }) => ({
    customers: customers(db).filter(({ tel }) => tel === input.tel),
  }))

  rest.post<{ customerId?: string; customerLeadsId?: string }>('/decrypt/tel', ({ input, db }) => {
    const owner = [...customers(db), ...leads(db)].find(({ id }) => id === (input.customerId || input.customerLeadsId))
    if (!owner) throw new Refusal('号码不存在')
    return owner.tel
  })
}
