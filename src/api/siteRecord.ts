import type { PageResult } from '@/core/rest'
import type { AuditStatus, ProcessStartInfo } from './approval'
import { get, post, read } from './define'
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
  deleted?: boolean
}

export interface SiteRecordQuery {
  projectId: string
  pageNo: number
  pageSize: number
  /** 1, or true: only what the customer may see. */
  visible?: 1
  customerCanLook?: true
  auditStatusList?: string[]
  /** Only what has a panorama. */
  allPic?: true
}

/** 0 is a draft, 1 has been submitted. */
type Submitted = 0 | 1

export interface BroadcastRecord extends ProjectFeedRecord {
  positionName?: string
  content?: string
  /** 1 when the customer may see it. */
  visible: number
  status: Submitted
  attachmentList?: UploadedFile[]
  /** The plan's tasks that it reports on; status 2 is one that it reports as finished. */
  broadcastItems?: { id: string; name?: string; status: number }[]
}

export interface BroadcastForm extends Pick<BroadcastRecord, 'id' | 'projectId' | 'content' | 'visible' | 'status'> {
  /** The same as `id`, for a broadcast that exists. */
  Id?: string
  attachmentList: UploadedFile[]
  broadcastItems: { taskId: string; complete: boolean }[]
  processStartInfo: ProcessStartInfo | null
}

export const apiBroadcastPage = read<PageResult<BroadcastRecord>, SiteRecordQuery>('/broadcast/page')
/** The same before anybody has asked to see it: a failure is no news yet. */
export const apiBroadcastPageAhead = read<PageResult<BroadcastRecord>, SiteRecordQuery>('/broadcast/page', {
  toast: false,
})
export const apiBroadcastDetail = get<BroadcastRecord, string>('/broadcast/detail', { wrap: 'id' })
/** With the id of a draft it saves that draft. */
export const apiBroadcastCreate = post<unknown, BroadcastForm>('/broadcast/create', { toast: false })
export const apiBroadcastUpdate = post<unknown, BroadcastForm>('/broadcast/update', { toast: false })
export const apiBroadcastDelete = post<unknown, { id: string }>('/broadcast/delete')

type InspectionFiles = Partial<
  Record<`${'qualified' | 'unqualified'}${'Construction' | 'Technology' | 'Material'}`, UploadedFile[]>
>

export interface InspectionRecord extends ProjectFeedRecord, InspectionFiles {
  postName?: string
  inspectionResult?: string
  durationInspection?: 'MEET_THE_SCHEDULE' | 'NOT_MEETING_THE_SCHEDULE' | ''
  /** Address of a panorama. */
  panorama?: string
  customerCanLook: boolean
  taskInfoList?: { taskId: string; taskName: string }[]
  /** In lists of inspections: the names of the nodes, separated by blanks. */
  taskName?: string
}

export type InspectionForm = Omit<
  InspectionRecord,
  keyof ProjectFeedRecord | 'postName' | 'taskInfoList' | 'taskName'
> & {
  id: string
  projectId: string
  taskIdList: string[]
  processStartInfo: ProcessStartInfo | null
}

export const apiInspectionSelectInfoPage = read<PageResult<InspectionRecord>, SiteRecordQuery>(
  '/inspection/selectInfoPage',
)
export const apiInspectionInfo = get<InspectionRecord, string>('/inspection/info', { wrap: 'id' })
/** Answers the new record's id. */
export const apiInspectionSave = post<string, InspectionForm>('/inspection/save', { toast: false })
export const apiInspectionUpdate = post<string, InspectionForm>('/inspection/update', { toast: false })
export const apiInspectionDelete = post<unknown, { id: string }>('/inspection/delete')

/** A point that acceptances of a kind look at. */
export interface CheckTemplateItem {
  name: string
  standardDesc?: string
  /** The point must be answered. */
  requiredItems?: boolean
  /** The point needs a photo or video. */
  mustUpload?: boolean
  /** Pictures of how it should look. */
  attachmentList?: UploadedFile[]
}

/** A point as an acceptance found it. */
export interface AcceptanceCheckItem extends CheckTemplateItem {
  id: string
  /** 1 passed, 0 failed, -1 not answered. */
  result: number
  /** The project has no such work. */
  notIncluded?: boolean
  remark?: string
  refAttachmentList?: UploadedFile[]
  checkAttachmentList?: UploadedFile[]
  /** Whether the point is unfolded. */
  show?: boolean
}

export interface AcceptanceRecord extends ProjectFeedRecord {
  positionName?: string
  taskId: string
  task?: { name: string; customerConfirm?: number }
  /** Address of a panorama. */
  allPic?: string
  description?: string
  visible: number
  status: Submitted
  tenantId?: string
  checkItems: AcceptanceCheckItem[]
  /** The owner's signature. */
  signaturePicture?: { path: string; createTime?: number }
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

export const apiCheckPage = read<PageResult<AcceptanceRecord>, SiteRecordQuery>('/check/page')
export const apiCheckDetail = get<AcceptanceRecord, { id?: string; projectId?: string }>('/check/detail')
export const apiCheckCreate = post<unknown, AcceptanceForm>('/check/create', { toast: false })
export const apiCheckUpdate = post<unknown, AcceptanceForm>('/check/update', { toast: false })
export const apiCheckDelete = post<unknown, { id: string }>('/check/delete')
export const apiCheckTemplate = get<
  { id: string; name: string; checkTemplateItemList: CheckTemplateItem[] | null },
  string
>('/checkTemplate', { wrap: 'id' })

/** A fault, and its repair once it has been done. */
export interface RectificationItem {
  beforeContent?: string
  beforeAttachmentList?: UploadedFile[]
  afterContent?: string
  afterAttachmentList?: UploadedFile[]
  /** Who has repaired it, with that person's post. */
  rectificatior?: string
  postName?: string
  rectificationTime?: number
}

export interface RectificationNotice extends ProjectFeedRecord {
  postName?: string
  /** 0 awaits its repair, 1 repaired, 2 awaits approval, 3 rejected. */
  status?: number
  /** The deadline. */
  rectificationDate?: number
  receiverList?: { receiverId: string; receiverName: string }[]
  rectificationItemList?: RectificationItem[]
  customerCanLook?: boolean
  taskInfoList?: { id: string; name?: string }[]
  /** In place of the nodes and the items, on a notice of a single fault: the nodes' names, separated by blanks … */
  taskName?: string
  /** … and the fault with its files. */
  content?: string
  attachments?: UploadedFile[]
  /** The owner is asked to sign. */
  startSignature?: boolean
  signaturePicture?: { path: string; createTime?: number }
}

export type RectificationForm = Pick<
  RectificationNotice,
  'id' | 'projectId' | 'rectificationDate' | 'receiverList' | 'rectificationItemList' | 'customerCanLook'
> & {
  /** The same as `id`, for a notice that exists. */
  Id?: string
  taskIdList: string[]
  processStartInfo?: ProcessStartInfo
}

export const apiRectificationSelectInfoPage = read<
  PageResult<RectificationNotice>,
  { projectId: string; pageNo?: number; pageSize: number; orderDescs?: object[] }
>('/rectification/selectInfoPage')
export const apiRectificationDetail = read<RectificationNotice, string>('/rectification/detail', { wrap: 'id' })
export const apiRectificationSave = post<unknown, RectificationForm>('/rectification/save', { toast: false })
export const apiRectificationUpdate = post<unknown, RectificationForm>('/rectification/update', { toast: false })
/** Reports the repair. */
export const apiRectificationDealWith = post<unknown, RectificationForm>('/rectification/dealWith', { toast: false })
export const apiRectificationDelete = post<unknown, { id: string }>('/rectification/delete')

/** A fine for members of a site's team. */
export interface PenaltyTicket extends ProjectFeedRecord {
  postName?: string
  /** Id of a category of auxiliary materials. */
  nodeMaterial: string
  /** The category's name; several are separated by blanks. */
  taskName?: string
  /** In yuan. */
  price: string
  content?: string
  attachments?: UploadedFile[]
  receiverList?: { receiverId: string; receiverName: string }[]
}

export type PenaltyForm = Omit<PenaltyTicket, Exclude<keyof ProjectFeedRecord, 'projectId'> | 'postName' | 'taskName'>

interface PenaltyQuery extends SiteRecordQuery {
  customerId?: string
  /** Only what the project manager answers for. */
  userType?: 'PROJECT_MANAGER' | null
}

export const apiViolationTicketSelectInfoPage = read<PageResult<PenaltyTicket>, PenaltyQuery>(
  '/violationTicket/selectInfoPage',
)
export const apiViolationTicketSave = post<unknown, PenaltyForm>('/violationTicket/save', { toast: false })

/** A request to move a site's plan back. */
export interface PostponeRequest extends ProjectFeedRecord {
  positionName?: string
  nodeId: string
  /** Empty when a whole node is late. */
  taskId: string
  nodeInfo?: { name: string }
  taskInfo?: { name: string }
  /** 1 moves all that follows too, 2 the chosen item alone. */
  delayType: number
  delayTypeDesc?: string
  delayDay: number | string
  /** The reason's label. */
  delayReason?: string
  content?: string
  visible: number
  attachmentList?: UploadedFile[]
  /** The owner is asked to sign. */
  startSignature?: boolean
  signaturePicture?: { path: string; createTime?: number }
}

/** A new request names its site, one that exists itself. */
export type PostponeForm = Pick<
  PostponeRequest,
  'nodeId' | 'taskId' | 'delayType' | 'delayDay' | 'delayReason' | 'content' | 'visible' | 'attachmentList'
> & { id?: string; projectId?: string; processStartInfo: ProcessStartInfo | null }

export const apiProjectTaskDelayPage = read<PageResult<PostponeRequest>, SiteRecordQuery>('/project/taskDelay/page')
export const apiProjectTaskDelaySave = post<unknown, PostponeForm>('/project/taskDelay/save', { toast: false })
export const apiProjectTaskDelayUpdate = post<unknown, PostponeForm>('/project/taskDelay/update', { toast: false })
export const apiProjectTaskDelayDetail = read<PostponeRequest, { id: string }>('/project/taskDelay/detail')

/** The end of a stop. */
export interface Resumption {
  creator: string
  avatar?: string
  positionName?: string
  createTime: number
  /** The day on which the works go on. */
  stopReturnDate: number
  description?: string
  attachments?: UploadedFile[]
}

/** A stop of the works on a site. */
export interface StopResumeRecord extends ProjectFeedRecord {
  positionName?: string
  /** A value of the dictionary "root_erp_project_stop_work_reason". */
  reason?: string
  /** The first day of the stop. */
  stopReturnDate: number
  description?: string
  attachments?: UploadedFile[]
  customerCanLook?: boolean
  /** Missing as long as the works stand still. */
  returnWorkCO?: Resumption
}

type StopForm = Pick<StopResumeRecord, 'projectId' | 'reason' | 'stopReturnDate' | 'description' | 'attachments'>

export const apiStopReturnWorkInfo = get<StopResumeRecord, string>('/stopReturnWork/info', { wrap: 'id' })
export const apiStopReturnWorkSelectInfoPage = read<
  PageResult<StopResumeRecord>,
  SiteRecordQuery & { orderDescs?: object[] }
>('/stopReturnWork/selectInfoPage')
export const apiStopReturnWorkStopWork = post<unknown, StopForm & { processStartInfo: ProcessStartInfo | null }>(
  '/stopReturnWork/stopWork',
  { toast: false },
)
/** With `auditEdit` for a stop that its approval has sent back. */
export const apiStopReturnWorkUpdateStopWork = post<unknown, StopForm & { id: string; auditEdit: boolean }>(
  '/stopReturnWork/updateStopWork',
  { toast: false },
)
export const apiStopReturnWorkReturnWork = post<unknown, Omit<StopForm, 'reason'> & { stopWorkId: string }>(
  '/stopReturnWork/returnWork',
  { toast: false },
)
