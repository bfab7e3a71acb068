/*
 * Finds a customer's orders in steps that need each other's results: the phone number gives the
 * services, and these give the orders. A refusal of any of those three requests is returned as it
 * came, while a step that finds nothing ends in a successful empty list.
 */
import { apiVarnelOrgGetCurrentUserVarnelOrg } from '@/api/account'
import type { Customer } from '@/api/customer'
import {
  apiProxyCrmapiInternalCustomerList,
  apiProxyKovaretailouterProductionOrderQueryPage,
  type ProductionOrder,
} from '@/api/productionOrder'
import { apiDecryptTel } from '@/api/tenant'
import { dataOf } from '@/core/reply'
import type { ApiResponse } from '@/core/rest'

const MOST_SERVICES = 20
const EVERYTHING = 500
const NONE = { status: true as const, data: [] }

/** What the makers have been asked to build for the customer since the customer was filed. */
export async function findOrders({ id, createTime = 0 }: Customer): Promise<ApiResponse<ProductionOrder[]>> {
  const phone = await apiDecryptTel({ customerId: id })
  if (!phone.status) return phone
  // The makers know customers by their phone numbers: without one they would answer with strangers' orders.
  if (!phone.data) return NONE

  const malls = (await dataOf(apiVarnelOrgGetCurrentUserVarnelOrg())) ?? []
  const found = await apiProxyCrmapiInternalCustomerList({ customerTel: phone.data, pageSize: EVERYTHING })
  if (!found.status) return found
  // `flatMap` drops the empty array that stands in for a missing or empty id.
  const services = (found.data ?? []).flatMap(({ serviceId }) => serviceId || [])
  if (!services.length) return NONE

  // Services past the first 20 are not asked about, so their orders are missing from the answer.
  const reply = await apiProxyKovaretailouterProductionOrderQueryPage({
    pageNo: 1,
    pageSize: EVERYTHING,
    scenarioFlag: 'productionOrderQueryPageTesseraInterior',
    queryScope: 'all',
    descs: ['syncDt'],
    serviceIdInclude: services.slice(0, MOST_SERVICES),
    orgIdInclude: malls.map(({ orgId }) => orgId),
  })
  if (!reply.status) return reply
  const orders = reply.data?.records ?? []
  // Without a `createTime` the limit is 0, and orders with a positive `syncDt` stay.
  return { ...reply, data: orders.filter(({ syncDt }) => syncDt && syncDt >= Number(createTime)) }
}
