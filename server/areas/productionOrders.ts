/*
 * Serves orders for custom furniture and what belongs to them. The app gets from a phone number to
 * the customers' service ids, from those to a page of orders, and from an order's id to its
 * products, packages and progress. Those last three share orderOf and pageOf and differ just in
 * the list they read. One more route changes the customer's record that says whether the customer
 * may look at the orders.
 */
import { customerOf, customers } from '../data/customers.ts'
import { commodities, productionOrders, serviceIdOf } from '../data/productionOrders.ts'
import type { Database } from '../database.ts'
import { passes } from '../filters.ts'
import { findIn } from '../records.ts'
import { pageOf, type Service } from '../service.ts'

interface OrderQuery {
  productionOrderId: string
  pageNo?: number
  pageSize?: number
}

/**
 * The detail and the three lists below go through here, so an unknown id meets the same message in
 * all of them.
 */
const orderOf = (db: Database, id?: string) => findIn(productionOrders(db), id, '订单不存在')

/** The systems of the makers of custom furniture, which the company's service asks on the app's behalf. */
export function productionOrderArea(rest: Service) {
  rest.get('/varnelOrg/getCurrentUserVarnelOrg', ({ db }) => [{ orgId: `org${db.company.id}` }])
  rest.post<{ customerTel: string }>('/proxy/crmapi/internal/customer/list', ({ input, db }) =>
    customers(db)
      .filter(({ tel }) => passes(tel, input.customerTel))
      .map((customer) => ({ serviceId: serviceIdOf(customer) })),
  )

  const orders = '/proxy/kovaretailouter'
  // Filtered before paging, so that the total counts the matching orders and not the whole stock.
  // An empty serviceIdInclude matches nothing.
  rest.post<{ serviceIdInclude: string[]; pageNo: number }>(`${orders}/productionOrder/queryPage`, ({ input, db }) =>
    pageOf(
      productionOrders(db).filter(({ serviceId }) => input.serviceIdInclude.includes(serviceId)),
      input,
    ),
  )
  rest.get(`${orders}/productionOrder/view`, ({ input, db }) => orderOf(db, input.id))
  rest.post<OrderQuery>(`${orders}/productionOrderProduct/queryPage`, ({ input, db }) =>
    pageOf(orderOf(db, input.productionOrderId).products, input),
  )
  rest.post<OrderQuery>(`${orders}/orderLogistics/queryList`, ({ input, db }) =>
    pageOf(orderOf(db, input.productionOrderId).packages, input),
  )
  rest.post<OrderQuery>(`${orders}/productionProgress/queryPage`, ({ input, db }) =>
    pageOf(orderOf(db, input.productionOrderId).progress, input),
  )
  // The body is the bare array of ids; the answer has one place for each, in the order asked.
  rest.post<string[]>('/proxy/bsplatform/commodity/getDetailByIds', ({ input }) => input.map((id) => commodities[id]))
  rest.get('/proxy/ucenterapi/internal/dict/selectDictListByType', () => [
    { value: 'home_decoration', label: '家装渠道' },
    { value: 'retail', label: '零售渠道' },
  ])

  rest.post<{ id: string; productionOrderCustomerCanLook: boolean }>(
    '/customer/updateProductionOrderCustomerCanLook',
    ({ input, db }) => {
      // The id is the customer's, not an order's. The flag is set on the record itself, so later
      // reads of that customer see it.
      const customer = customerOf(db, input.id)
      customer.productionOrderCustomerCanLook = input.productionOrderCustomerCanLook
    },
  )
}
