import type { PageResult } from '@/core/rest'
import type { AuditStatus, ProcessStartInfo } from './approval'
import { get, post } from './define'
import type { UploadedFile } from './file'

/** What every record of a site's feed has. Times are milliseconds. */
export interface ProjectFeedRecord {
  id: string
  projectId: string
  createTime: number
  creator: string
  creatorId: string
  avatar?: string
  auditStatus?: AuditStatus | ''
  /** Empty when the record needed no approval. */
  processInstanceId?: string
}

interface SiteRecordQuery {
  projectId: string
  pageNo: number
  pageSize: number
}

/** 0 is a draft, 1 has been submitted. */
type Submitted = 0 | 1

export interface BroadcastRecord extends ProjectFeedRecord {
  positionName?: string
  content: string
  /** 1 when the customer may see it. */
  visible: number
  status: Submitted
  attachmentList: UploadedFile[] | null
  /** The plan's tasks that it reports on; status 2 is a finished one. */
  broadcastItems: { id: string; name: string; status: number }[]
}

export interface BroadcastForm extends Pick<BroadcastRecord, 'id' | 'projectId' | 'content' | 'visible' | 'status'> {
  /** The same as `id`, for a broadcast that exists. */
  Id?: string
  attachmentList: UploadedFile[]
  broadcastItems: { taskId: string; complete: boolean }[]
  processStartInfo: ProcessStartInfo | null
}

export const apiBroadcastPage = post<PageResult<BroadcastRecord>, SiteRecordQuery>('/broadcast/page')
export const apiBroadcastDetail = get<BroadcastRecord, string>('/broadcast/detail', { wrap: 'id' })
/** With the id of a draft it saves that draft. */
export const apiBroadcastCreate = post<unknown, BroadcastForm>('/broadcast/create', { toast: false })
export const apiBroadcastUpdate = post<unknown, BroadcastForm>('/broadcast/update', { toast: false })
export const apiBroadcastDelete = post<unknown, { id: string }>('/broadcast/delete')

export const apiInspectionSelectInfoPage = post('/inspection/selectInfoPage')
export const apiInspectionInfo = get<unknown, string>('/inspection/info', { wrap: 'id' })
export const apiInspectionSave = post('/inspection/save')
export const apiInspectionUpdate = post('/inspection/update')

/** A point that acceptances of a kind look at. */
export interface CheckTemplateItem {
  name: string
  standardDesc?: string
  /** The point must be answered. */
  requiredItems?: boolean
  /** The point needs a photo or video. */
  mustUpload?: boolean
  /** Pictures of how it should look. */
  attachmentList?: UploadedFile[] | null
}

/** A point as an acceptance found it. */
export interface AcceptanceCheckItem extends CheckTemplateItem {
  id: string
  /** 1 passed, 0 failed, -1 not answered. */
  result: number
  /** The project has no such work. */
  notIncluded?: boolean
  remark?: string
  refAttachmentList?: UploadedFile[] | null
  checkAttachmentList?: UploadedFile[] | null
  /** Whether the point is unfolded. */
  show?: boolean
}

export interface AcceptanceRecord extends ProjectFeedRecord {
  positionName?: string
  taskId: string
  task?: { name: string; customerConfirm?: number } | null
  /** Address of a panorama. */
  allPic?: string
  description?: string
  visible: number
  status: Submitted
  tenantId?: string
  checkItems: AcceptanceCheckItem[]
  /** The owner's signature. */
  signaturePicture?: { path: string; createTime?: number } | null
  /** The owner's rating: "no" can be asked for, "yes" is there. */
  projectEvaluationId?: string
  projectEvaluationStatus?: 'yes' | 'no'
}

export interface AcceptanceForm extends Pick<
  AcceptanceRecord,
  'id' | 'projectId' | 'taskId' | 'visible' | 'status' | 'checkItems'
> {
  allPic: string
  description: string
  tenantId: string
  processStartInfo?: ProcessStartInfo
}

export const apiCheckPage = post<PageResult<AcceptanceRecord>, SiteRecordQuery>('/check/page')
export const apiCheckDetail = get<AcceptanceRecord | null, { id?: string; projectId?: string }>('/check/detail')
export const apiCheckCreate = post<unknown, AcceptanceForm>('/check/create', { toast: false })
export const apiCheckUpdate = post<unknown, AcceptanceForm>('/check/update', { toast: false })
export const apiCheckDelete = post<unknown, { id: string }>('/check/delete')
export const apiCheckTemplate = get<
  { id: string; name: string; checkTemplateItemList: CheckTemplateItem[] | null },
  string
>('/checkTemplate', { wrap: 'id' })

export const apiRectificationSelectInfoPage = post('/rectification/selectInfoPage')
export const apiRectificationDetail = post<unknown, string>('/rectification/detail', { wrap: 'id' })
export const apiRectificationSave = post('/rectification/save')
export const apiRectificationUpdate = post('/rectification/update')
export const apiRectificationDealWith = post('/rectification/dealWith')

export const apiViolationTicketSelectInfoPage = post('/violationTicket/selectInfoPage')
