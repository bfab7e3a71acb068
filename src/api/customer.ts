import type { PlanDemand } from '@/core/plan/types'
import type { PageResult } from '@/core/rest'
import { APP, get, post } from './define'
import type { UploadedFile } from './file'

export const apiCustomerPage = post('/customer/page', { fixed: APP })

/** A customer's file. */
export interface Customer {
  id: string
  name: string
  /** Masked, unless it was asked for in full. */
  tel?: string
  /** A value of the dictionary "root_erp_customer_status". */
  customerStatus?: string
  /** The store that serves the customer. */
  shopId?: string
}

export const apiCustomerInfo = get<Customer, { id: string; telEncrypt?: boolean }>('/customer/info', {
  fixed: APP,
})
export const apiCustomerSave = post('/customer/save')
export const apiCustomerUpdate = post('/customer/update')

/** A customer file that already has the phone number. */
export interface RepeatedCustomer {
  id: string
  name: string
  tel: string
  houseProjectName?: string
  houseNum?: string
  serviceNode?: string
  salesman?: string
  shopName?: string
  createTime: number | string
}

export const apiCustomerCheckCustomerRepeat = post<
  { customers?: RepeatedCustomer[] },
  { tel: string; buildingId?: string }
>('/customer/checkCustomerRepeat')
/** Whether the company files a customer whose phone number is already on file. */
export const apiCustomerCheckCustomerRepeatStatus = get<boolean>('/customer/checkCustomerRepeatStatus')
export const apiCustomerTagEnabledList = get<{ id: string; name: string }[]>('/customer/tag/enabledList')

/** What everybody who serves the customer should know. */
export interface CustomerTip {
  id: string
  customerId: string
  content: string
  isCustomerView: boolean
  attachments: UploadedFile[] | null
  createTime: number
  creator: string
  creatorId: string
  userAvatar?: string
  positionName?: string
}

export const apiCustomerTipPage = get<
  PageResult<CustomerTip>,
  { customerId: string; pageNo: number; pageSize: number; isCustomerView?: string }
>('/customer/tip/page')

/** What somebody has to say about how it goes with a customer or a lead. */
export interface Followup {
  /** A lead's id for a lead. */
  customerId: string
  /** A value of the dictionary "root_erp_followup_mode". */
  followupMode: string
  nextFollowupDt?: number
  record?: string
  attachmentList?: UploadedFile[]
}

export interface FollowupRecord extends Followup {
  id: string
  creator: string
  createTime: number
}

export const apiCustomerFollowupSave = post<unknown, Followup>('/customer/followup/save')
export const apiCustomerFollowupList = get<FollowupRecord[] | undefined, { CustomerId: string }>(
  '/customer/followup/list',
)

/** Drawings, pictures and papers of one kind that were filed for a customer together. */
export interface CustomerDrawing {
  id: string
  customerId: string
  type: string
  remark?: string
  /** Address of a panorama. */
  fullImageUrl?: string
  isCustomerView?: boolean
  imageAttachmentList?: UploadedFile[]
  attachmentList?: UploadedFile[]
  /** Who changed it last. */
  updater: string
  updaterUser?: { avatar?: string; position?: { name: string } }
  updateTime: number
  deleted?: boolean
}

export const apiCustomerDrawList = get<CustomerDrawing[] | undefined, { customerId: string }>('/customer/draw/list')
export const apiCustomerDrawDelete = get<unknown, { id: string }>('/customer/draw/delete')

/** What the customer wants done, question by question. */
export interface CustomerDemand extends PlanDemand {
  requirementType: string
}

export const apiCustomerDemandInfoByCustomerId = post<CustomerDemand, { id: string }>(
  '/customer/demand/infoByCustomerId',
)

export const apiCustomerLeadsPage = post('/customer/leads/page')
export const apiCustomerLeadsInfo = get<unknown, { id: string }>('/customer/leads/info')
export const apiCustomerLeadsDelete = get('/customer/leads/delete')

export const apiOpenapiCustomerSaveToKOVA = post('/openapi/customer/saveToKOVA')
export const apiProfitGetCustomerFile = get<{ path: string }[], { customerId: string; fileType: string }>(
  '/profit/getCustomerFile',
)
