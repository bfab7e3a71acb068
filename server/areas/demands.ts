import type { CustomerDemand, CustomerDemandRequest } from '../../src/api/demand.ts'
import { customerOf, type Customer } from '../data/customers.ts'
import { demands, requirementOf } from '../data/demands.ts'
import { Refusal, type Service } from '../service.ts'

/** What the questionnaire takes from the customer's file and writes back to it. */
const HOUSE = [
  ...(['address', 'addressLng', 'addressLat', 'region', 'regionName', 'houseProjectName', 'houseNum'] as const),
  'houseTypeDescription' as const,
]
const houseOf = (record: Pick<CustomerDemand, (typeof HOUSE)[number]>) =>
  Object.fromEntries(HOUSE.map((field) => [field, record[field] ?? '']))

/** Answers to other questions begin without counts, and those about a part of a home tell of kitchens and bathrooms only. */
function houseTypeOf({ houseTypeDescription: known = '' }: Customer, input: CustomerDemandRequest) {
  const { requirementType, houseTypeDescription: counted = '' } = input
  if (!/-[1-9]/.test(counted)) return known || counted
  if (requirementType !== 'part' || !known) return counted
  const counts = counted.split(',')
  return known.replace(
    /(kitchen|restroom)-\d+/g,
    (before, kind) => counts.find((count) => count.startsWith(kind)) ?? before,
  )
}

/** What customers want done: it decides which questions they are asked, and their answers shape the construction plan. */
export function demandArea(rest: Service) {
  rest.get('/quotation/scheme/getRequirementType', ({ input, db }) => requirementOf(customerOf(db, input.customerId)))

  rest.post('/customer/demand/infoByCustomerId', ({ input, db }) => {
    const customer = customerOf(db, input.id)
    const { id: customerId, houseArea, tagIds } = customer
    const { items: customerDemandList, ...demand } = demands(db).get(customerId) ?? {}
    return { customerId, houseArea, tagIds, ...houseOf(customer), ...demand, customerDemandList }
  })
  rest.post<CustomerDemandRequest>('/customer/demand/update', ({ input, db }) => {
    const customer = customerOf(db, input.customerId)
    const { requirementType, projectTemplateId } = input
    if (!requirementType) throw new Refusal('需求类型不能为空')
    const changed = new Map(input.updateCustomerDemandList.map((item) => [item.id, item]))
    const kept = (demands(db).get(customer.id)?.items ?? [])
      .filter(({ id }) => !input.deleteCustomerDemandList.includes(id))
      .map((item) => ({ ...item, ...changed.get(item.id), id: item.id }))
    const created = input.createCustomerDemandList.map((item) => ({ ...item, id: db.newId() }))
    demands(db).set(customer.id, { requirementType, projectTemplateId, items: [...kept, ...created] })
    Object.assign(customer, houseOf(input), { houseTypeDescription: houseTypeOf(customer, input) })
  })
}
