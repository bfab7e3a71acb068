import type { PageResult } from '@/core/rest'
import { act, APP, get, post, read } from './define'
import type { UploadedFile } from './file'
import type { DataScope } from './tenant'

/**
 * A customer's file. "Code" is a value of the named dictionary, whose name begins with "root_erp_"; several are
 * joined by ",".
 */
export interface Customer {
  id: string
  name?: string
  /** Masked, unless it was asked for in full. */
  tel?: string
  /** Codes of "customer_demand". */
  customerDemand?: string
  /** Brand and category joined by "-", for customers who want custom furniture. */
  brandCategorys?: string
  /** Code of "customer_source"; "200" comes with notes, "103" with a referee. */
  customerSource?: string
  customerSourceNotes?: string
  secondaryCustomerSource?: string
  thirdReferee?: string
  thirdRefereeCompany?: string
  /** Code of "customer_occupation_type". */
  customerOccupation?: string
  /** Code of "family_member". */
  familyMember?: string
  /** Code of "customer_budget". */
  customerBudget?: string
  /** Codes of "decoration_styles". */
  decorationStyles?: string
  tagIds?: string
  tagNames?: string
  remark?: string

  address?: string
  addressLng?: string
  addressLat?: string
  /** The administrative code of the street, and the names from the country down to it joined by ".". */
  region?: string
  regionName?: string
  houseProjectName?: string
  houseNum?: string
  houseArea?: string
  /** Counts of rooms: "bedroom-3,livingroom-2". */
  houseTypeDescription?: string
  houseTypeAttachmentList?: UploadedFile[]
  /** Code of "decoration_type". */
  decorationType?: string
  hasCheckIn?: boolean

  /** To whom the customer belongs, and to which store. */
  salesman?: string
  salesmanId?: string
  shopId?: string
  shopName?: string
  /** Code of "customer_status"; "customer_lose" comes with the reason. */
  customerStatus?: string
  lostReason?: string
  lostRemark?: string
  /** Code of "customer_service_node". */
  serviceNode?: string
  /** Code of "follow_status". */
  followupStatus?: number | string
  creator?: string
  createTime?: number | string
  /** The site, once the project has been launched. */
  projectId?: string
  serviceId?: string
  sourceCustomerId?: string
  /** 1 once the customer's choice of materials is final. */
  materialSelectFinalDraft?: number
  productionOrderCustomerCanLook?: boolean
}

export interface CustomerPageQuery {
  pageNo: number
  pageSize?: number
  tableType?: DataScope
  searchKeyword?: string
  [filter: string]: unknown
}

export const apiCustomerPage = read<PageResult<Customer>, CustomerPageQuery>('/customer/page', { fixed: APP })

interface CustomerInfoQuery {
  id: string
  telEncrypt?: boolean
  /** Refuse a customer of another company, or one whom the user does not serve. */
  isCheckTenant?: boolean
  isCheckBelong?: boolean
}

export const apiCustomerInfo = get<Customer, CustomerInfoQuery>('/customer/info', { fixed: APP })
/** The code of the refusal when the user may not see that customer. */
export const CUSTOMER_HIDDEN = '100009'

/** The file as it is written: ids of tags as a list, and where a new customer comes from. */
export interface CustomerRequest extends Omit<Customer, 'id' | 'tagIds'> {
  id?: string
  tagIds: string[]
  /** Empty unless a lead becomes a customer. */
  customerLeadsId?: string
  registrationId?: string
}

export const apiCustomerSave = post<Customer, CustomerRequest>('/customer/save')
export const apiCustomerUpdate = post<Customer, CustomerRequest>('/customer/update')

/** Somebody who has signed up for a visit to a building site. */
export interface SiteRegistration extends Pick<
  Customer,
  'address' | 'addressLat' | 'addressLng' | 'region' | 'regionName'
> {
  customerName?: string
  customerTel?: string
}

export const apiProxyPersonalcenterRegistrationGetById = get<SiteRegistration, { id: string }>(
  '/proxy/personalcenter/registration/getById',
)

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

export const apiCustomerCheckCustomerRepeat = read<
  {
    customers?: RepeatedCustomer[]
    /** The user, or a colleague, has filed them. */
    salesRepeat?: boolean
    otherSalesRepeat?: boolean
  },
  { tel: string; buildingId?: string }
>('/customer/checkCustomerRepeat')
/** Whether the company files a customer whose phone number is already on file. */
export const apiCustomerCheckCustomerRepeatStatus = get<boolean>('/customer/checkCustomerRepeatStatus')
export const apiCustomerTagEnabledList = get<{ id: string; name: string }[]>('/customer/tag/enabledList')

/** What everybody who serves the customer should know. */
export interface CustomerTip {
  id: string
  customerId: string
  content?: string
  isCustomerView: boolean
  attachments?: UploadedFile[]
  createTime: number
  creator?: string
  creatorId: string
  userAvatar?: string
  positionName?: string
}

export const apiCustomerTipPage = get<
  PageResult<CustomerTip>,
  { customerId: string; pageNo: number; pageSize: number; isCustomerView?: string }
>('/customer/tip/page')
export const apiCustomerTipInfo = get<CustomerTip, { id: string }>('/customer/tip/info')

/** A new note has an empty id; a changed one is sent with all that the server has told of it. */
export type CustomerTipForm = Pick<CustomerTip, 'id' | 'customerId' | 'isCustomerView'> &
  Required<Pick<CustomerTip, 'content' | 'attachments'>>

export const apiCustomerTipSave = post<unknown, CustomerTipForm>('/customer/tip/save')
export const apiCustomerTipUpdate = post<unknown, CustomerTipForm>('/customer/tip/update')
export const apiCustomerTipDelete = post<unknown, { id: string }>('/customer/tip/delete')

/** What somebody has to say about how it goes with a customer or a lead. */
export interface Followup {
  /** A lead's id for a lead. */
  customerId: string
  /** A value of the dictionary "root_erp_followup_mode". */
  followupMode: string
  /** Null when none is planned. */
  nextFollowupDt?: number | null
  record?: string
  attachmentList?: UploadedFile[]
}

/** One thing that was said on the telephone. */
export interface CallTranscriptEntry {
  role?: string
  speaker?: string
  content?: string
  text?: string
}

/** What the call system understood of a talk. */
export interface CallAnalysis {
  callSummary?: string
  callContent?: string | CallTranscriptEntry[]
}

export interface FollowupRecord extends Followup {
  creator?: string
  createTime: number
  /** Set for talks through the call system. Their recording and its analysis follow later. */
  callRecordId?: string
  recordFileOssKey?: string
  callRecordJson?: CallAnalysis
  /** The system that the call came from. */
  sourceName?: string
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
  /** Who has filed it, and who changed it last. */
  creator?: string
  creatorUser?: { avatar?: string; position?: { name: string } }
  createTime?: number
  updater?: string
  updaterUser?: { avatar?: string; position?: { name: string } }
  updateTime?: number
  deleted?: boolean
}

export const apiCustomerDrawList = get<CustomerDrawing[] | undefined, { customerId: string }>('/customer/draw/list')
export const apiCustomerDrawInfo = get<CustomerDrawing, { id: string }>('/customer/draw/info')
export const apiCustomerDrawDelete = act<unknown, { id: string }>('/customer/draw/delete')

/** Drawings as they are filed, with an empty id at first. */
export type CustomerDrawingForm = Required<
  Pick<
    CustomerDrawing,
    | 'id'
    | 'customerId'
    | 'type'
    | 'remark'
    | 'fullImageUrl'
    | 'isCustomerView'
    | 'imageAttachmentList'
    | 'attachmentList'
  >
>

export const apiCustomerDrawSave = post<unknown, CustomerDrawingForm>('/customer/draw/save')
export const apiCustomerDrawUpdate = post<unknown, CustomerDrawingForm>('/customer/draw/update')

/** Papers about a customer that must not get lost. */
export interface CustomerImportantFile {
  id: string
  customerId: string
  fileType: 'CustomerFile'
  remark?: string
  attachments?: UploadedFile[]
  createTime: number
  creator?: string
  creatorId: string
  userAvatar?: string
  positionName?: string
}

export const apiCustomerFilePage = get<
  PageResult<CustomerImportantFile>,
  { customerId: string; pageNo: number; pageSize: number }
>('/customer/file/page')
export const apiCustomerFileInfo = get<CustomerImportantFile, { id: string }>('/customer/file/info')

type ImportantFileForm = Pick<CustomerImportantFile, 'customerId' | 'fileType' | 'remark' | 'attachments'>

export const apiCustomerFileSave = post<unknown, ImportantFileForm>('/customer/file/save')
export const apiCustomerFileUpdate = post<unknown, ImportantFileForm & { id: string }>('/customer/file/update')
export const apiCustomerFileDelete = post<unknown, { id: string }>('/customer/file/delete')

/** Whether the customer may be given up; receipts and a site stand against it. */
export const apiCustomerCheckLost = read<'NORMAL' | 'EXIST_RECEIPT' | 'EXIST_PROJECT', { id: string }>(
  '/customer/checkLost',
)
export const apiCustomerLost = post<unknown, { id: string; lostReason: string; lostRemark: string }>('/customer/lost')

/** Hands customers or leads on to another guide and store. */
export interface CustomerBelongChange {
  /** The record that was opened, and all that are handed on. */
  id: string
  idList: string[]
  salesmanId: string
  salesman: string
  shopId: string
  shopName: string
}

export const apiCustomerUpdateCustomerBelong = post<unknown, CustomerBelongChange>('/customer/updateCustomerBelong')

/** Creates the customer in the KOVA mall, in the care of one of the mall's users. */
export const apiOpenapiCustomerSaveToKOVA = post<unknown, { customerId: string; salesmanId: string }>(
  '/openapi/customer/saveToKOVA',
)
export const apiProfitGetCustomerFile = get<{ path: string }[], { customerId: string; fileType: string }>(
  '/profit/getCustomerFile',
)
