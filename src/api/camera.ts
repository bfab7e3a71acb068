import type { PageResult } from '@/core/rest'
import { get, post, read } from './define'
import type { UploadedFile } from './file'

/** The makers of cameras, as `devicePlatform` names them. */
export const MOKAN = 'platform_mokan'
export const YINGTU = 'platform_yingtu'

/** A camera on a site. */
export interface CameraDevice {
  id: string
  /** Serial number. */
  deviceNo: string
  devicePlatform: string
  onlineStatus: 'online' | 'offline' | ''
  offlineTime?: number | string
  /** May be empty. */
  lastSnapshotUrl?: string
  /** Its binding to the site: reports that it is offline belong to it. */
  relationId?: string
  /** Whether its being offline was reported, in the server's words: "已报备" or "报备超时". */
  offlineReportStatus?: string
}

export const apiDeviceCameraList = get<CameraDevice[], { businessId: string }>('/device/camera/list')
/** Lets the server ask the camera anew whether it works and what it sees. */
export const apiDeviceCameraRefreshDeviceStatus = post<unknown, { deviceId: string; projectId: string }>(
  '/device/camera/refreshDeviceStatus',
)

export interface CameraBindForm {
  deviceNo: string
  devicePlatform: string
  /** The site's id. */
  businessId: string
  businessType: 'project_relation'
}

export const apiDeviceCameraBind = post<unknown, CameraBindForm>('/device/camera/bind', { toast: false })
export const apiDeviceCameraUnbind = post<unknown, { businessId: string; deviceId: string }>('/device/camera/unbind')
/** The sites that a camera is bound to. */
export const apiDeviceCameraListRelationByDeviceNo = get<
  { projectName: string }[],
  Pick<CameraBindForm, 'deviceNo' | 'devicePlatform'>
>('/device/camera/listRelationByDeviceNo')
/** The serial number that the code on a camera stands for. */
export const apiDeviceCameraYingtuGetEquipmentName = get<{ equipmentName?: string }, { pkdn: string }>(
  '/device/camera/yingtu/getEquipmentName',
)

/** What the cameras of a site have seen at some time. */
export interface TimeMachinePicture {
  projectId: string
  url?: string
}

/** A film made of such pictures. */
export interface TimeMachineVideo {
  videoUrl?: string
  coverPath?: string
}

export const apiDeviceTimeMachinePage = read<
  PageResult<TimeMachinePicture>,
  { projectId: string; pageNo: number; pageSize: number; display?: 1 }
>('/device/timeMachine/page')
export const apiDeviceCameraLiveQueryTimeMachineVideoByProjectId = get<
  TimeMachineVideo[],
  { projectId: string; status: 'COMPLETE' }
>('/device/camera/live/queryTimeMachineVideoByProjectId')

interface SiteViews {
  businessId: string
  businessType: 'project'
  actionType: 'view'
  businessActionType: 'device_inspection'
  pageSize: number
}

/** How often the owner has looked at the site through its cameras. */
export const apiDeviceBusinessCountCustomerDeviceInspection = read<
  { customerViewCount?: number; customerViewDay?: number },
  SiteViews
>('/device/business/countCustomerDeviceInspection')

/** Somebody of the company has looked at the site through a camera. */
export interface DeviceInspectionRecord {
  createTime: number
  avatar?: string
  creator: string
  postTypeName?: string
  /** In which way. */
  remark?: string
}

export const apiDeviceBusinessPageDeviceInspection = read<PageResult<DeviceInspectionRecord>, SiteViews>(
  '/device/business/pageDeviceInspection',
)

/** Something wrong that was seen through a camera. */
export interface DeviceProblem {
  id: string
  projectId: string
  customerId: string
  name: string
  /** 0 is open, 1 followed up. */
  status: number
  attachmentList?: UploadedFile[]
  /** Who is to see to it. */
  receiverList?: { receiverId: string; receiverName: string }[]
  /** "-1" when image recognition has found it. */
  creatorId: string
  creator?: string
  creatorPostTypeName?: string
  createTime: number
  followupName?: string
  followupPostTypeName?: string
  followupTime?: number
  /** By what it was followed up. */
  followupType?: string
  followupRemark?: string
  followupAttachmentList?: UploadedFile[]
}

/** What has been seen, as its reporter tells it: the ticked entries of each dictionary. */
export interface ProblemReport extends Pick<
  DeviceProblem,
  'projectId' | 'customerId' | 'name' | 'receiverList' | 'attachmentList'
> {
  type: 2
  deviceInstall: string
  projectImage: string
  constructionSecurity: string
  other: string
}

/** Answers the id of the problem. */
export const apiDeviceBusinessProblemSave = post<string, ProblemReport>('/device/business/problem/save', {
  toast: false,
})

export type ProblemFollowUp = Pick<DeviceProblem, 'id' | 'followupType' | 'followupRemark' | 'attachmentList'>

export const apiDeviceBusinessProblemFollowup = post<unknown, ProblemFollowUp>('/device/business/problem/followup', {
  toast: false,
})
export const apiDeviceBusinessProblemPage = read<
  PageResult<DeviceProblem>,
  { projectId: string; status: number; pageNo: number; pageSize: number }
>('/device/business/problem/page')
export const apiDeviceBusinessProblemUpdate = post<
  unknown,
  Pick<DeviceProblem, 'id' | 'status' | 'followupType' | 'followupTime'> & { followupId: string }
>('/device/business/problem/update')
