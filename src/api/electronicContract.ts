import type { PageResult } from '@/core/rest'
import type { ReceiptPlanMode } from '@/core/receiptPlan'
import type { CustomerContract, ReceiptPlanEntry, StoredFile } from './contract'
import { gatewayBaseOptions, get, post, read } from './define'
import type { UploadedFile } from './file'

/** A place on the pages of a contract where a value is printed, in one of its forms. */
export interface ContractTemplateField {
  /** Of the value: several places may print one. */
  code?: string
  label?: string
  /** What some templates call `label`. */
  lebel?: string
  /** "text", "date", "money" or others. */
  type?: string
  /** A date in full or a part of it, money in figures or in words, a cell of the receipt plan. */
  format?: string
  group1?: string
  group2?: string
  required?: boolean
  disabled?: boolean
  placeholder?: string
  /** A sample of the value. */
  mock?: string | number
  value?: string | number
  __privateFields__?: boolean
}

/** A contract that the company has prepared for signing online. */
export interface ContractTemplate {
  id: string
  name?: string
  code?: string
  /** Of the dictionary "root_erp_customer_contract_type". */
  contractType?: string
  remark?: string
  customFieldCount?: number
  /** As JSON, or read already. */
  jsonContent?: string | ContractTemplateField[]
  planGroupId?: string
  mode?: ReceiptPlanMode | ''
  planList?: ReceiptPlanEntry[]
  pdfAttachments?: UploadedFile[]
  picAttachments?: UploadedFile[]
}

type TemplateList = (PageResult<ContractTemplate> & { list?: ContractTemplate[] }) | ContractTemplate[]

export const apiContractTemplatePage = read<TemplateList, { organizeIdList?: string[] }>('/contract/template/page', {
  fixed: { pageNo: 1, pageSize: 100, isEnable: 1, type: 1, haveEsignKey: 1 },
})
export const apiContractTemplateInfo = get<ContractTemplate, { id: string }>('/contract/template/info')

export interface ElectronicContractPayload {
  customerContract: Omit<CustomerContract, 'planList'> & {
    planList: (Omit<ReceiptPlanEntry, 'id'> & { planNumText: string })[]
  }
  elecContractTemplateId: string
  /** Stands for the company that signs. */
  sealId: string
  customerName: string
  customerTel: string
  projectAddress: string
  picAttachmentList: Pick<UploadedFile, 'path' | 'name' | 'size' | 'suffix'>[]
  jsonContent: string
  onlineSign: true
  pdfAttachments?: UploadedFile[]
}

type StoredContractId = string | { id?: string; contractId?: string }
/** A stored contract answers its id: alone, in a record, or beside the data. */
export interface StoredContract {
  data?: StoredContractId
  id?: string
}

export const apiContractElectronicSave = post<StoredContractId, ElectronicContractPayload>('/contract/electronic/save')
export const apiContractElectronicUpdate = post<StoredContractId, ElectronicContractPayload>(
  '/contract/electronic/update',
)

/** Stores the contract as a draft and prints it. */
export const apiContractElectronicPreviewPdf = post<
  { contractId?: string; id?: string; pdfUrl?: string; pdfName?: string },
  ElectronicContractPayload
>('/contract/electronic/previewPdf')
export const apiContractElectronicRegeneratePDF = get<unknown, { contractId: string }>(
  '/contract/electronic/regeneratePDF',
)
export const apiContractElectronicInfo = get<
  { pdfAttachmentList?: StoredFile[]; pdfAttachments?: StoredFile[] },
  { contractId: string }
>('/contract/electronic/info')

/** Asks the customer to sign. */
export const apiCustomerContractStartEsign = post<unknown, { contractId: string; sealId: string }>(
  '/customer/contract/startEsign?contractId={contractId}&sealId={sealId}&syncPdf=true',
)

export const apiShorturlCreateShortUrl = post<{ url?: string }, { fullUrl: string }>('/shorturl/createShortUrl', {
  ...gatewayBaseOptions,
  unifiedToken: true,
  toast: false,
})
