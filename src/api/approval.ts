import type { UploadedFile } from './file'

/** The kinds of business documents that can be approved. */
export type AuditType =
  | 'PROJECT'
  | 'RECEIPT'
  | 'REQ_FUND'
  | 'CONTRACT'
  | 'QUOTATION_SUBMISSION_REVIEW'
  | 'QUOTATION'
  | 'QUOTATION_CHANGE'
  | 'PROJECT_MODIFY'
  | 'PROJECT_TASK_DELAY'
  | 'PROJECT_MATERIAL'
  | 'PROJECT_MATERIAL_EXCESS'
  | 'PROJECT_BROADCAST'
  | 'PROJECT_INSPECTION'
  | 'PURCHASE'
  | 'STOP_WORK'
  | 'PROJECT_CHECK'
  | 'RECTIFICATION'
  | 'SALE_ORDER'
  | 'SALE_ORDER_EXCESS'
  | 'PICKING_ORDER_RETURN'
  | 'SALE_ORDER_RETURN'
  | 'COMPLETED'
  | 'PROJECT_MEMBER_REVIEW'
  | 'OTHER_AUDIT'

/** How documents of one kind are approved for one customer. */
export interface WorkflowAuditConfig {
  processDefinitionId: string
  /** Documents of the kind need an approval exactly when this is set. */
  processTemplateId: string
  processName?: string
  /** Non-zero when the customer signs such documents. */
  customerConfirmSignature?: number
  enableStatus?: boolean
}

/** A next step of a process with the people who decide it. */
export interface NextActivityUser {
  nextActivityId: string
  userList?: { id: string; name: string }[]
}

/** Travels inside a document's save request and starts its approval. */
export interface ProcessStartInfo {
  processDefinitionId: string
  nextActivityUserList: NextActivityUser[]
  comment: string
  auditTypeEnum?: AuditType
}

/** The approval state of a record, shown as a stamp. */
export type AuditStatus = 'auditing' | 'nopass' | 'pass' | 'auto_pass' | 'cancel'

/** What has passed its approval, or needed none. */
export const PASSED: AuditStatus[] = ['auto_pass', 'pass']
export const isPassed = ({ auditStatus }: { auditStatus?: AuditStatus | '' }) =>
  !!auditStatus && PASSED.includes(auditStatus)

export type ProcessStatus = '待审核' | '审核中' | '审核不通过' | '已审核' | '审核通过' | '作废'

interface ApprovalRecord {
  id: string
  processInstanceId: string
  processInstanceName?: string
  processStatus: ProcessStatus
  /** The label of the document's kind, not its code. */
  auditType: string
  formCode?: string
  /** Id of the document. */
  businessKey: string
  customerId?: string
  customerName?: string
  projectId?: string
  projectName?: string
  houseProjectName?: string
  houseNum?: string
  tel?: string
  startUser?: string
  createTime?: number
  /** The step of the task; "root" is the initiator's own. */
  activityId?: string
  taskId?: string
  auditStatus?: '待审核' | '已审核'
}

export interface WorkflowTaskInfo extends ApprovalRecord {
  updateTime?: number
  /** Whom the task waits for. */
  currentUserId?: string
  projectAddress?: string
}

export interface WorkflowProcessInstance extends ApprovalRecord {
  ccCreateTime?: number
}

interface ApprovalPageQuery {
  pageNo: number
  pageSize: number
  searchKeyword?: string
  orderDescs?: { col: string; desc: boolean }[]
}

export interface TaskQuery extends ApprovalPageQuery {
  auditStatus: '待审核' | '已审核'
}

export interface ProcessQuery extends ApprovalPageQuery {
  processInstanceName?: string
  /** When the copy was sent, in milliseconds. */
  ccTimeStart?: number
  ccTimeEnd?: number
}

/** Asks for the open approvals of a work site. */
export interface SiteApprovalQuery extends ApprovalPageQuery {
  projectId: string
  /** On their way, or come back; either when left out. */
  processInstanceStatus?: 'APPLYING' | 'REFUSE'
  auditTypeList: AuditType[]
  auditStatus: 'TO_BE_AUDIT'
  createTimeStart?: number
  createTimeEnd?: number
}

/** Whom a user has chosen for a role, offered again the next time. */
export interface UserSelection {
  businessType: string
  selectionType: string
  valueList: string[]
}

/** A person chosen for a role before. */
export interface UserSelectionRecord {
  selectionType?: string
  valueList?: { businessId: string; businessName: string }[]
}

/** What an approver decides. */
export interface WorkflowDecision {
  taskId: string
  processInstanceId: string
  comments: string
  formDataJson?: string | null
  attachmentCmdList?: UploadedFile[]
}

/** An entry of the audit log. */
export interface ProcessInstanceComment {
  name: string
  assigneeName?: string
  /** 0 agreed, 1 refused. */
  opinionType?: { value: number; desc: string }
  createTime?: number
  comment?: string
  attachmentVOList?: UploadedFile[]
}
