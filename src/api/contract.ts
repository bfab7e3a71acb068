import { gatewayGet, gatewayRequest } from '@/core/gateway'
import type { ApiResponse, PageResult } from '@/core/rest'
import type { AuditStatus } from './approval'
import { get, post } from './define'

/** How `receiptRatio` is read: as a percentage, as an amount, or not at all because the row takes what remains. */
export type ReceiptRatioType = 'ratio' | 'yuan' | 'system_calculation'

export type ReceiptPlanMode =
  'installment_ratio' | 'installment_fixed' | 'installment_proportional_reduction' | 'installment_fixed_then_ratio'

/** An instalment in which a contract is paid. */
export interface ReceiptPlanEntry {
  planNum: number
  planNumName?: string
  receiptRatioType: ReceiptRatioType
  receiptRatio?: number
  planAmount?: number
  /** When it is due, in words. */
  receiptNode?: string
}

/** A contract with a customer, or a later change of one. */
export interface CustomerContract {
  id: string
  mode?: ReceiptPlanMode | ''
  planList?: ReceiptPlanEntry[]
  /** What a change order changes; only change orders have it. */
  contractChangeType?: string
  contractAmount: number | string
  auditStatus?: AuditStatus | ''
}

export const apiCustomerContractList = get<CustomerContract[], { customerId: string }>('/customer/contract/list')
export const apiCustomerContractInfo = get<unknown, { id: string }>('/customer/contract/info')
export const apiCustomerContractSave = post('/customer/contract/save')
export const apiCustomerContractUpdate = post('/customer/contract/update')
export const apiCustomerContractCancel = post<unknown, { id: string }>('/customer/contract/cancel')

export const apiCustomerReceiptPlanconfigInfo = get('/customer/receipt/planconfig/info')
export const apiCustomerReceiptPlanPreview = post('/customer/receipt/plan/preview')

export const apiCustomerReceiptList = get<unknown[], { customerId: string }>('/customer/receipt/list')

/** How the company makes quotations: "enter_by_designer" wants the customer's demands from the designer. */
export const apiCostConfigInfo = get<{ quotationSchemeModes?: string[] }>('/cost/config/info')

/** How the costs of a customer's project are controlled. */
export interface CostScheme {
  customerId: string
  controlMethod?: string
}

export const apiCostSchemeGetByCustomerId = get<CostScheme, { customerId: string }>('/cost/scheme/getByCustomerId')

/** A company that signs contracts electronically. */
export interface EsignOrganization {
  /** The id by which it was authorised, where it has one. */
  id: string
  rawId: string
  orgId: string
  name: string
  creditCode: string
  legalPerson: string
  agentName: string
  agentMobile: string
  psnAuthorized: boolean
  orgAuthorized: boolean
  authorizedOrganizeId?: string
  createTime: number | string
}

export interface EsignSeal {
  sealId: string
  sealName: string
  sealType: string
  sealUrl: string
  /** "UNAUTH": may not be used. */
  authStatus: string
  psnOrgAuthId: string
}

type PageReply<T> = ApiResponse<Partial<PageResult<T>> | null>

/** The reply as it came, with its records in the app's form. */
function mapRecords<From, To>(reply: PageReply<From>, map: (record: From) => To): ApiResponse<{ records: To[] }> {
  const data = (reply as { data?: Partial<PageResult<From>> | null }).data
  return { ...reply, data: { ...data, records: (data?.records ?? []).map(map) } }
}

export async function apiCrmecontractOrganizePage({ pageNo = 1, pageSize = 100 } = {}) {
  const path = '/crmecontract/organize/page'
  const reply = await gatewayGet<PageResult<Omit<EsignOrganization, 'rawId'>>>(path, { pageNo, pageSize })
  return mapRecords(reply, (record): EsignOrganization => ({
    ...record,
    id: record.authorizedOrganizeId || record.id,
    rawId: record.id,
  }))
}

/** How many contracts the company can still have signed online. */
export const apiCrmecontractEcontractOpenEsignQuota = () =>
  gatewayGet<{ remainingQuantity?: number }>('/crmecontract/econtract/open/esign/quota')

/** The gateway names a seal in either of two ways. */
type GatewaySeal = EsignSeal & { id: string; name: string }

export async function apiElecsignEsignPubPsnOrgSealPage(query: {
  psnOrgAuthId: string
  pageNo?: number
  pageSize?: number
}) {
  const reply = await gatewayRequest<PageResult<GatewaySeal>>({
    path: '/elecsign/esignPub/psn/org/seal/page',
    method: 'POST',
    payload: { pageNo: 1, pageSize: 10, ...query },
    appCode: 'VELK',
    subAppCode: 'VELKPC001',
  })
  return mapRecords(reply, ({ id, name, ...seal }): EsignSeal => ({
    ...seal,
    sealId: seal.sealId || id,
    sealName: seal.sealName || name,
    psnOrgAuthId: query.psnOrgAuthId,
  }))
}
