import { gatewayGet, gatewayRequest } from '@/core/gateway'
import type { ApiResponse, PageResult } from '@/core/rest'
import type { PlanRow, ReceiptPlanMode } from '@/core/receiptPlan'
import type { AuditStatus, ProcessStartInfo } from './approval'
import { get, post, read } from './define'
import type { UploadedFile } from './file'

/** An instalment in which a contract is paid. */
export interface ReceiptPlanEntry extends PlanRow {
  planNum: number
  planNumName?: string
  planAmount?: number
  /** When it is due, in words. */
  receiptNode?: string
}

/** A file of a stored record can be deleted by its id. */
export interface StoredFile extends UploadedFile {
  id?: string
}

/** What only contracts have that are signed online. */
export interface CustomerContractElectronic {
  id?: string
  templateName?: string
  /** The template is named in either of two ways. */
  elecContractTemplateId?: string
  templateId?: string
  /** Who signs for the company, and its seal. */
  organizeId?: string
  authorizedOrganizeId?: string
  organizeName?: string
  sealId?: string
  customerName?: string
  customerTel?: string
  /** The contract at the signing service. */
  econtractId?: string
  /** The values of the template's places, as JSON. */
  jsonContent?: string
  pdfAttachmentList?: StoredFile[]
}

/** A contract with a customer, or a later change of one. */
export interface CustomerContract {
  id: string
  customerId?: string
  /** Given by the server. */
  contractNo?: string
  /** Of the dictionary "root_erp_customer_contract_type". */
  contractType?: string
  /** What a change order changes; only change orders have it. */
  contractChangeType?: string
  /** Some of those signed online are "main". */
  dataType?: 'contract_common' | 'contract_change' | 'main'
  docType?: string
  contractAmount: number | string
  discountAmount?: number | string
  /** The amount without the discount. */
  receivableAmount?: number | string
  contractDeliverDt?: number | null
  /** Of the dictionary "root_erp_custom_brand": brands with a category of theirs, "brand-category", joined by ",". */
  contractBrandCategorys?: string
  contractRemark?: string
  imageAttachmentList?: StoredFile[]
  attachmentList?: StoredFile[]
  isCustomerView?: boolean
  /** How it is paid; only contracts about the building itself are paid by a plan. */
  planGroupId?: string
  mode?: ReceiptPlanMode | ''
  planList?: ReceiptPlanEntry[] | null
  auditStatus?: AuditStatus | ''
  processInstanceId?: string
  /** What was signed online; what it says can't be changed here. */
  customerContractElectronic?: CustomerContractElectronic

  creator?: string
  creatorId?: string
  creatorUser?: { avatar?: string; position?: { name?: string } }
  createTime?: number
  /** Under which the approval names its task and its customer. */
  taskId?: string
  detailId?: string
  /** The customer is asked to sign it, and has. */
  startSignature?: boolean
  signaturePicture?: { path: string; createTime?: number }

  // Contracts that are signed online.
  electronicContract?: number
  /** 1: not yet sent to the customer. */
  draft?: number
  signStatus?: string
  signStatusName?: string
  signTypeDesc?: string
  contractTypeDesc?: string
  name?: string
  /** At the signing service; some have it in their electronic part only. */
  econtractId?: string
  /** 0: is being made, 2: has to be made anew. */
  pdfGenerateStatus?: number
  /** The contract that this one adds to. */
  mainContractNo?: string
  totalReceiptAmountAudited?: number | string
  pendingAmount?: number | string
  customerName?: string
  customerTel?: string
  projectAddress?: string
  address?: string
  houseProjectName?: string
  houseNum?: string
}

interface ContractQuery {
  customerId: string
  contractType?: string
  pageNo?: number
  pageSize?: number
}

export const apiCustomerContractList = get<CustomerContract[], ContractQuery>('/customer/contract/list')
export const apiCustomerContractInfo = get<CustomerContract, { id: string }>('/customer/contract/info')

export type ContractRequest = Omit<Partial<CustomerContract>, 'customerContractElectronic'> & {
  processStartInfo?: ProcessStartInfo | null
}
export const apiCustomerContractSave = post<unknown, ContractRequest>('/customer/contract/save')
export const apiCustomerContractUpdate = post<unknown, ContractRequest>('/customer/contract/update')
export const apiCustomerContractCancel = post<unknown, { id: string }>('/customer/contract/cancel')

/** What a customer's contracts come to: all, for fitting out, for furniture, and for both in one. */
export interface ContractSummary {
  totalAmount?: number
  zxAmount?: number
  dzAmount?: number
  contractPackageAmount?: number
}
export const apiCustomerContractSummaryStatistics = get<
  ContractSummary,
  { customerId: string; isCustomerView?: boolean }
>('/customer/contract/summaryStatistics')

/** A plan that the company offers for its contracts. */
export interface ReceiptPlanGroup {
  id: string
  name: string
  mode: ReceiptPlanMode
  planList?: ReceiptPlanEntry[]
}

export interface ReceiptPlanConfig {
  /** Contracts need a plan. */
  isOpenPlan?: boolean
  /** Its instalments can be changed in the contract. */
  isAllowUserEdit?: boolean
  planGroupList?: ReceiptPlanGroup[]
}

export const apiCustomerReceiptPlanconfigInfo = get<ReceiptPlanConfig>('/customer/receipt/planconfig/info')

/** Answers the rows with their amounts. */
export const apiCustomerReceiptPlanPreview = read<
  ReceiptPlanEntry[],
  { totalAmount: number | string; mode: ReceiptPlanMode | ''; planList: ReceiptPlanEntry[] }
>('/customer/receipt/plan/preview')

/** Designers write the quotations, and settle what their packages hold before the project is launched. */
export const ENTERED_BY_DESIGNER = 'enter_by_designer'

export interface CostConfig {
  /** How the company makes quotations. */
  quotationSchemeModes?: string[]
  /** Codes of the ways in which it builds, separated by commas. */
  constructionMode?: string
}

export const apiCostConfigInfo = get<CostConfig>('/cost/config/info')

/** How the costs of a customer's project are controlled. */
export interface CostScheme {
  id?: string
  customerId: string
  /** 1 limits each category, 3 what was entered by hand. */
  controlMethod?: number
  /** Whether auxiliary materials are among what it controls. */
  isNewCost?: boolean
  /** "complete" once it applies. */
  status?: string
  /** "price_add_package" and others: by what the work is priced. */
  packageMode?: string
  isGuidance?: boolean
  constructionMode?: string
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
