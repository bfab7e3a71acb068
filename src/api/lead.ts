import type { PageResult } from '@/core/rest'
import type { CustomerBelongChange } from './customer'
import { act, get, post, read } from './define'
import type { DataScope } from './tenant'

/** Not yet filed as a customer: leads are worked on for as long as that. */
export const UNFILED = 'customer_not'
export const FILED = 'customer_saved'

/** Somebody who has shown interest in the company. */
export interface CustomerLead {
  id: string
  name?: string
  /** Masked. */
  tel?: string
  /** Code of "root_erp_customer_leads_status". */
  status?: string
  region?: string
  avatar?: string
  /** To whom the lead belongs, and to which store. */
  salesman?: string
  salesmanId?: string
  shopId?: string
  shopName?: string
  /** To whom the customer belongs that the lead has become. */
  customerSalesman?: string
  customerInfo?: { salesman?: string; shopName?: string; createTime?: number | string }
  createTime?: number | string
  activeTime?: number | string
}

export interface CustomerLeadPageQuery {
  pageNo: number
  pageSize: number
  orderDescs: { col: string; desc: boolean }[]
  /** Empty for leads of every status. */
  status: string
  searchKeyword: string
  searchKeyWord: string
  name: string
  tel: string
  shopIdList: string[]
  tableType?: DataScope
}

export const apiCustomerLeadsPage = read<PageResult<CustomerLead>, CustomerLeadPageQuery>('/customer/leads/page')
export const apiCustomerLeadsInfo = get<CustomerLead, { id: string }>('/customer/leads/info')
export const apiCustomerLeadsUpdateCustomerBelong = post<unknown, CustomerBelongChange>(
  '/customer/leads/updateCustomerBelong',
)
export const apiCustomerLeadsDelete = act<unknown, { id: string }>('/customer/leads/delete')
