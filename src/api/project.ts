import type { PageResult } from '@/core/rest'
import type { ProcessStartInfo } from './approval'
import type { CustomerDrawing } from './customer'
import { act, APP, get, post, read } from './define'
import type { UploadedFile } from './file'
import type { DataScope } from './tenant'

/** Where no scope is named, it answers all sites of the user. */
export const apiProjectInfoPage = read<
  PageResult<ProjectListItem>,
  ProjectPageQuery | CompanySitesQuery | { customerId: string } | { pageNo: number; pageSize: number }
>('/projectInfo/page', { fixed: APP })
export const apiProjectInfoConstructionStatusCount = read<ConstructionStatusCount[], { tableType: SiteScope }>(
  '/projectInfo/constructionStatusCount',
)
export const apiProjectInfoExtensionStatusCount = read<ExtensionStatusCount[], { tableType: SiteScope }>(
  '/projectInfo/extensionStatusCount',
)
export const apiProjectInfoInfo = get<ProjectInfo, string>('/projectInfo/info', { wrap: 'id', fixed: APP })
export const apiProjectInfoInfoBycustomerid = get<ProjectInfo, { customerId: string }>(
  '/projectInfo/info/bycustomerid',
  { fixed: APP },
)
export const apiProjectInfoUpdateProjectName = post<unknown, { id: string; name: string }>(
  '/projectInfo/updateProjectName',
)
/** Whether a project may be launched for the customer; a "no" comes with the reason. */
export const apiProjectInfoCheckBeforeSave = get<unknown, { customerId: string }>('/projectInfo/checkBeforeSave', {
  toast: false,
})

/** A role of a project's team with the people who are to have it. */
export interface MemberGroup {
  userType: string
  userList: { userId: string; userName: string; postId: string }[]
}

/** Launches a customer's project. */
export const apiProjectInfoSave = post<
  unknown,
  Partial<ProjectInfo> & {
    customerId: string
    buildingName?: string
    memberList: MemberGroup[]
    processStartInfo: ProcessStartInfo | null
  }
>('/projectInfo/save', { toast: false })
/** Changes a launch that its approval has sent back. */
export const apiProjectInfoAuditUpdate = post<
  unknown,
  { id: string; name: string; customerAddress?: string; memberList: MemberGroup[] }
>('/projectInfo/audit/update', { toast: false })

/** What a project costs when a subcontractor builds it, and what its contract brings in. */
export interface ProjectCostInfo {
  /** Codes of the ways in which it may be built. */
  constructionModes?: string[]
  costPackagePrice?: number | string
  decorationTotalAmount?: number
}

export const apiProjectInfoGetProjectCostInfo = get<ProjectCostInfo, string>('/projectInfo/getProjectCostInfo', {
  wrap: 'id',
})

/** Moves sites to another store. */
export const apiProjectInfoDeptModify = post<unknown, { idList: string[]; deptId: string }>(
  '/projectInfo/dept/modify',
  { fixed: APP },
)
export const apiProjectInfoStart = act<unknown, { projectId: string }>('/projectInfo/start')
export const apiProjectInfoCompleted = post('/projectInfo/completed')
export const apiProjectInfoCancelFinish = post<unknown, { id: string }>('/projectInfo/cancelFinish')
export const apiProjectInfoCompleteProject = post<unknown, { id: string }>('/projectInfo/completeProject')
export const apiProjectInfoCancelCompleteProject = post<unknown, { id: string }>('/projectInfo/cancelCompleteProject')
/** Whether the company's switches allow an operation on that site or customer, and if not, why. */
export const apiProjectInfoCheckOperationPermission = read<
  { allowed: boolean; message: string },
  { switchType: string; projectId?: string; customerId?: string }
>('/projectInfo/checkOperationPermission')
/** 0 forbids the site to requisition materials, 1 allows it. */
export const apiProjectInfoUpdateCuttingStatus = post<unknown, { id: string; cuttingStatus: 0 | 1 }>(
  '/projectInfo/updateCuttingStatus',
)

/** The report that a site is done. */
export interface ProjectCompletion {
  id: string
  projectId?: string
  completedDt?: number | string
  remark?: string
  attachmentList?: UploadedFile[]
}

export const apiProjectCompletedGetByProjectId = get<ProjectCompletion | undefined, { projectId: string }>(
  '/project/completed/getByProjectId',
)
export const apiProjectCompletedInfo = get<ProjectCompletion, { id: string }>('/project/completed/info')
export const apiProjectCompletedUpdate = post('/project/completed/update')
export const apiProjectCompletedCanCompleted = get<boolean, { projectId: string }>('/project/completed/canCompleted')

/** Someone who works for a site or a customer. */
export interface ProjectMember {
  id: string
  userId: string
  userName: string
  userPhone?: string
  avatar?: string
  /** Role in the team, such as "PROJECT_MANAGER". */
  userType: string
  postId?: string
  postName?: string
  createTime?: number | string
  deleted?: boolean | number
  alipayNo?: string
  bankCardNumber?: string
  openingBank?: string
}

/** How far a work site has got; 4 like null: it isn't one yet. */
export type ConstructionStatus = 0 | 1 | 2 | 4 | 5 | null
export const BUILDING: ConstructionStatus = 0
export const WAITING: ConstructionStatus = 1
export const COMPLETED: ConstructionStatus = 2
export const STOPPED: ConstructionStatus = 5

/** A work site. Times are milliseconds. */
export interface ProjectInfo {
  id: string
  name?: string
  tenantId?: string
  customerId: string
  customerName?: string
  /** Masked with "*" until it has been revealed. */
  customerTel?: string
  customerAddress?: string
  address?: string
  addressLat?: string | number
  addressLng?: string | number
  region?: string
  houseProjectName?: string
  houseNum?: string
  houseArea?: string | number
  /** The store of the site. */
  deptId?: string
  deptName?: string
  departmentId?: string
  sourceCustomerId?: string
  constructionStatus: ConstructionStatus
  /** Truthy once the project has been ended. */
  completionStatus?: number
  /** 1 allows to requisition materials. */
  cuttingStatus?: number
  constructionMode?: string
  constructionHolidays?: number
  constructionTemplateId?: string
  autoIndentDur?: number
  planStartDt?: number
  planFinishDt?: number
  planDuration?: number
  currentDuration?: number
  contractDeliverDt?: number
  /** Real start and finish. */
  startDt?: number
  finishDt?: number
  stopWorkId?: string
  /** The stage that the site is at. */
  currentNodeName?: string
  /** How far the approval of its launch has got. */
  auditStatus?: 'APPLYING' | 'PASS' | 'REFUSE' | 'AUTO_PASS'
  processInstanceId?: string
  /** Cameras are watching the site, or have been. */
  usedDevice?: boolean
  projectMemberList?: ProjectMember[]
}

export const apiProjectMemberList = read<ProjectMember[], { projectId?: string; customerId?: string; deleted?: 0 }>(
  '/projectMember/list',
)
export const apiProjectMemberAdd = post<
  unknown,
  {
    id: ''
    userType: string
    projectId: string
    customerId: string
    userList: { userId: string; postId: string }[]
  }
>('/projectMember/add')
/** Puts a person or a department in the place of a member. */
export const apiProjectMemberUpdate = post<
  unknown,
  Pick<ProjectMember, 'id' | 'userType' | 'userId'> & {
    postId: string
    orgId: string
    projectId: string
    customerId: string
  }
>('/projectMember/update')
export const apiProjectMemberDelete = post<unknown, { id: string }>('/projectMember/delete')
/** Who receives the customer's goods unless told otherwise. */
export const apiProjectMemberGetOneByDefaultType = read<ProjectMember, { id: string }>(
  '/projectMember/getOneByDefaultType',
)

/** Somebody who is sent to measure a house. */
export interface ProjectMemberReviewDetail {
  /** Missing for somebody who has just been added. */
  id?: string
  userType: 'DESIGNER'
  userId: string
  postId: string
  projectMemberReviewId: string
}

/** Who is sent to measure a customer's house. */
export interface ProjectMemberReview {
  id: string
  customerId?: string
  projectId?: string
  piTape?: boolean
  detailsList?: (Partial<ProjectMemberReviewDetail> & { userName?: string })[]
}

export interface MeasureDispatchCommand {
  userType: 'DESIGNER'
  projectList: { projectId: string; customerId: string }[]
  userList: { postId: string; userId: string }[]
  piTape: true
}

export const apiProjectMemberReviewInfo = get<ProjectMemberReview, string>('/project/member/review/info', {
  wrap: 'id',
})
export const apiProjectMemberReviewReview = post<
  unknown,
  { cmd: MeasureDispatchCommand; processStartInfo: ProcessStartInfo | null }
>('/project/member/review/review', { toast: false })
export const apiProjectMemberReviewUpdate = post<
  unknown,
  { id: string; piTape: boolean; detailsList: ProjectMemberReviewDetail[] }
>('/project/member/review/update', { toast: false })

/** How an owner rates accepted work: stars from `item1` to `item7`, 0 when not rated. */
export interface ProjectEvaluation extends Record<`item${1 | 2 | 3 | 4 | 5 | 6 | 7}`, number> {
  id: string
  content: string
  attachmentList: UploadedFile[]
  projectName: string
  /** "jungong" is the completion of the whole site. */
  nodeType: string
  /** "yes" once the owner has rated. */
  status: string
}

export const apiProjectEvaluationDetail = read<ProjectEvaluation, { id: string }>('/project/evaluation/detail')
/** The same for an owner who was invited. */
export const apiProjectEvaluationDetailApplet = read<ProjectEvaluation, { id: string }>(
  '/project/evaluation/detail/applet',
)

export const apiProjectAttachmentBatchDelete = post<unknown, { idList: string[] }>('/project/attachment/batchDelete')

/** Empty for all sites that the user may see. */
export type SiteScope = DataScope | ''

/** The filters of the list of sites; an empty one lets every site pass. */
export interface ProjectPageQuery {
  tableType: SiteScope
  searchKeyWord?: string | null
  constructionStatus?: number | null
  extensionStatus?: number | null
  deptIdList?: string[]
  [filter: string]: unknown
}

/** Asks for the sites of a whole company, whoever serves them. */
export interface CompanySitesQuery {
  tenantId?: string
  coverQuery: false
  /** The full name of an estate; empty for all. */
  eqHouseProjectName: string
}

export interface ConstructionStatusCount {
  /** None for all sites. */
  constructionStatus?: number
  constructionStatusName?: string
  constructionStatusCount?: number
}

/** How many of the sites under construction are late. */
export interface ExtensionStatusCount {
  extensionStatus?: number
  extensionStatusCount: number
}

/** A site as lists show it. Times are milliseconds, durations days. */
export interface ProjectListItem {
  id: string
  name?: string
  customerId: string
  customerName?: string
  /** To whom in the company the customer belongs. */
  salesman?: string
  /** The store of the site; either field may be the one that is set. */
  deptId?: string
  departmentId?: string
  customerAddress?: string
  region?: string
  houseProjectName?: string
  houseNum?: string
  constructionStatus: ConstructionStatus
  constructionStatusName?: string
  /** 0 in time, 1 construction delayed, 2 completion delayed. */
  extensionStatus: number
  extensionDuration?: number
  stopWorkDuration?: number
  /** The stop that is in force. */
  stopWorkId?: string
  currentDuration?: number
  planDuration?: number
  planStartDt?: number
  planFinishDt?: number
  finishDt?: number
  /** "TODO" while rectifications are open. */
  rectificationStatus?: string
  todoRectificationNumber?: number
  /** Code of the construction node that the site has reached. */
  currentNodeType?: string
  projectMemberList?: Pick<ProjectMember, 'userType' | 'userName'>[]
  /** Missing for a site without a camera. */
  cameraOnlineStatus?: 'online' | 'offline' | ''
  /** 1 allows the site to requisition materials, 0 forbids it. */
  cuttingStatus?: number
  /** Truthy once the project has been ended. */
  completionStatus?: number
  customerDrawList?: CustomerDrawing[]
}

/** The sites that a notice of the message centre names. */
export const apiMsgConfigUnqualifiedProjects = read<
  PageResult<ProjectListItem>,
  { batchId: string; pageNo: number; pageSize: number }
>('/msgConfig/unqualifiedProjects')
