import type { PageResult } from '@/core/rest'
import type { AuditStatus, ProcessStartInfo } from './approval'
import { act, get, post } from './define'
import type { UploadedFile } from './file'
import type { SchemeGift, SchemeMaterial, SchemeOtherItem, SchemeSpace, SchemeWorkItem } from './scheme'

/** A quotation that was written elsewhere and filed for a customer. */
export interface CustomerQuotation {
  id: string
  customerId: string
  type: string
  quotationAmount?: number | string
  remark?: string
  imageAttachmentList?: UploadedFile[]
  attachmentList?: UploadedFile[]
  isCustomerView?: boolean
  creator?: string
  creatorUser?: { avatar?: string; position?: { name?: string } }
  createTime?: number
  auditStatus?: AuditStatus | ''
  /** What the change is called to which the quotation belongs. */
  contractChangeTypeName?: string
  canDel?: boolean
  canUpdate?: boolean
}

interface QuotationRequest extends Omit<CustomerQuotation, 'id' | 'quotationAmount'> {
  id?: string
  quotationAmount: number | null
  processStartInfo: ProcessStartInfo | null
}

export const apiCustomerQuotationList = get<CustomerQuotation[], { customerId: string }>('/customer/quotation/list')
export const apiCustomerQuotationInfo = get<CustomerQuotation, string>('/customer/quotation/info', { wrap: 'id' })
export const apiCustomerQuotationSave = post<unknown, QuotationRequest>('/customer/quotation/save', { toast: false })
export const apiCustomerQuotationUpdate = post<unknown, QuotationRequest>('/customer/quotation/update', {
  toast: false,
})
export const apiCustomerQuotationDelete = act<unknown, { id: string }>('/customer/quotation/delete')
export const apiCustomerQuotationCancel = act<unknown, { id: string }>('/customer/quotation/cancel')

/** Whether the customer has the whole home done, its fitting-out or a part. */
export type RequirementType = 'overall' | 'decoration' | 'part'

export interface QuotationScheme {
  id: string
  schemeName: string
  /** The final one of the customer's schemes. */
  isConfirmVersion?: boolean
  /** How its approval stands. */
  status?: AuditStatus | ''
  totalAmount?: number
  /** The quotation itself, as pictures. */
  comboAttachmentList?: UploadedFile[]
  /** The rooms of each package, by its name. */
  comboWorkMap?: Record<string, { spaceName?: string; workList?: SchemeWorkItem[] }[]>

  // What follows is there when it was put together room by room.
  customerId?: string
  quotationType?: string
  quotationHouseId?: string
  schemeHouseName?: string
  hasAirCondition?: boolean
  hasFloorHeating?: boolean
  hasCirculatingWater?: boolean
  /** The end follows from the beginning. */
  planBeginDate?: number
  planEndDate?: number
  totalHours?: number
  /** The whole home by trades. */
  projectHoursList?: { workCategoryName: string; workTotalAmount?: number; workHours?: number }[]
  spaceList?: SchemeSpace[]
  giftList?: SchemeGift[]
  materialList?: SchemeMaterial[]
  itemList?: SchemeOtherItem[]
}

export const apiQuotationSchemeList = get<QuotationScheme[], { customerId: string }>('/quotation/scheme/list')
export const apiQuotationSchemeListByQuery = get<QuotationScheme[], { customerId: string; statusList: AuditStatus[] }>(
  '/quotation/scheme/listByQuery',
)
/** Makes one of the customer's schemes the final one. */
export const apiQuotationSchemeConfirmQuotation = act<unknown, { id: string; isConfirmVersion: boolean }>(
  '/quotation/scheme/confirmQuotation',
)
/** The quotation templates that a scheme was made from. */
export const apiQuotationSchemeSelectSchemeTemplate = get<{ quotationTemplateId: string }[], { schemeId: string }>(
  '/quotation/scheme/selectSchemeTemplate',
)
export const apiQuotationSchemeNewAmount = get<number, string>('/quotation/scheme/newAmount', {
  wrap: 'customerId',
})
export const apiQuotationSchemeGetRequirementType = get<RequirementType | '', { customerId: string }>(
  '/quotation/scheme/getRequirementType',
)
/** The templates from which the time that the final scheme takes is estimated. */
export const apiQuotationSchemeSelectFinalProjectTemplate = get<
  { configId: string; configName: string }[],
  { customerId: string }
>('/quotation/scheme/selectFinalProjectTemplate')
export const apiQuotationSchemeGetFinalScheme = get<QuotationScheme, { customerId: string }>(
  '/quotation/scheme/getFinalScheme',
)

/** What a quotation comes to, for those who approve it. */
export interface QuotationAuditInfo {
  address?: string
  totalAmount?: number
  attachmentList?: UploadedFile[]
}

export const apiQuotationSchemeSelectAuditInfo = get<QuotationAuditInfo, { schemeId: string }>(
  '/quotation/scheme/selectAuditInfo',
)
/** A quotation with what it is to cost; "quotation_space" was put together room by room. */
export const apiQuotationSchemeInfoWithControlCalculation = get<
  { schemeInfoCO?: Pick<QuotationScheme, 'quotationType' | 'spaceList'> },
  { id: string }
>('/quotation/scheme/infoWithControlCalculation')

/** The same for a change of it. The company builds what has changed itself, or others do; where both may, nothing is said. */
export interface QuotationChangeAuditInfo extends QuotationAuditInfo {
  isOwn?: boolean
  ownForecastCostPrice?: number
  /** Gross margins, in per cent. */
  ownForecastRatio?: number
  packageForecastCostPrice?: number
  packageForecastRatio?: number
  uploadAttachmentList?: UploadedFile[]
}

export const apiQuotationChangeSchemeSelectAuditInfo = get<QuotationChangeAuditInfo, { schemeId: string }>(
  '/quotation/change/scheme/selectAuditInfo',
)

/** A quotation with all that it holds; "combo" also asks for what its packages do. */
export const apiQuotationSchemeInfo = get<QuotationScheme, { id: string; type?: 'combo' }>('/quotation/scheme/info')

export interface QuotationTemplate {
  requirementType: RequirementType
  /** Templates of construction plans that come with the quotation. */
  projectTemplateList?: { configId: string }[]
  /** From which materials those choose who buy it as a package. */
  materialSelectTemplateId?: string
}

/** The packages that are quoted. */
export const apiQuotationTemplatePage = get<
  PageResult<{ id: string; comboName?: string }>,
  { pageNo: number; pageSize: number; status: 1; orgType: 'agent' }
>('/quotation/template/page')
export const apiQuotationTemplateInfo = get<QuotationTemplate, { id: string }>('/quotation/template/info')

/** How much of some work there is to do in a room, and how long that takes. */
export interface SchemeWork {
  workName: string
  qty: number
  unit?: string
  /** In days. */
  quantityEstimation?: number | string
  /** How the days follow from the quantity: times the value, or divided by it. */
  calculationType?: 'multiply' | 'divide'
  calculatedValue?: number
}

export interface WorkSpace {
  spaceName: string
  workList?: SchemeWork[]
}

export const apiQuotationSchemeSelectQuotationSchemeByCustomer = get<
  { id: string; workList?: WorkSpace[] },
  { customerId: string; needWorkList: true }
>('/quotation/scheme/selectQuotationSchemeByCustomer')
/** Only the code "100000" means that it was saved. */
export const apiQuotationSchemeSaveSchemeWork = post<unknown, { schemeId: string; spaceList: WorkSpace[] }>(
  '/quotation/scheme/saveSchemeWork',
)

/** A package that a customer has been quoted. */
export interface SchemeCombo {
  id: string
  comboName?: string
  materialSelectTemplateId?: string
}

export const apiQuotationSchemeSelectCustomerSchemeComboList = get<SchemeCombo[], { customerId: string }>(
  '/quotation/scheme/selectCustomerSchemeComboList',
)
