/*
 * Declares the operations on approvals: finding tasks and processes, reading one of them with its
 * log, deciding on it, and looking up approvers and audit settings. The shapes come mostly from
 * './approval', while get, read and post turn each path into a typed function. No state is held
 * here, so a list that is already loaded does not change when a decision is sent.
 */
import type { PageResult } from '@/core/rest'
import type {
  AuditType,
  NextActivityUser,
  ProcessInstanceComment,
  ProcessQuery,
  SiteApprovalQuery,
  TaskQuery,
  UserSelection,
  UserSelectionRecord,
  WorkflowAuditConfig,
  WorkflowDecision,
  WorkflowProcessInstance,
  WorkflowTaskInfo,
} from './approval'
import { get, post, read } from './define'

export const apiWorkflowTaskInfoInfo = get<WorkflowTaskInfo, { id: string }>('/workflowTaskInfo/info')
export const apiWorkflowTaskInfoPageByCriteria = read<PageResult<WorkflowTaskInfo>, TaskQuery>(
  '/workflowTaskInfo/pageByCriteria',
  { toast: false },
)
/** How many approvals wait for the user, and of how many others there are copies. */
export const apiWorkflowTaskInfoDashboard = get<{ todoCount?: number; ccCount?: number }>('/workflowTaskInfo/dashboard')
/** Tasks of everybody whom the user manages. */
export const apiWorkflowTaskInfoManagerPageByCriteria = read<PageResult<WorkflowTaskInfo>, SiteApprovalQuery>(
  '/workflowTaskInfo/manager/pageByCriteria',
  { toast: false },
)
/**
 * Takes the same ProcessQuery as the page of copies below, so one set of criteria and one way of
 * paging serve both.
 */
export const apiWorkflowProcessInstancePageByCriteria = read<PageResult<WorkflowProcessInstance>, ProcessQuery>(
  '/workflowProcessInstance/pageByCriteria',
)
/** Processes of which the user gets a copy. */
export const apiWorkflowProcessInstanceCcPage = read<PageResult<WorkflowProcessInstance>, ProcessQuery>(
  '/workflowProcessInstance/ccPage',
)
/**
 * Asks by processInstanceId, whereas the task operation above asks by id; the two are not
 * interchangeable.
 */
export const apiWorkflowProcessInstanceInfoByProcessInstanceId = get<
  WorkflowProcessInstance,
  { processInstanceId: string }
>('/workflowProcessInstance/infoByProcessInstanceId')

/** The audit log of a process. */
export const apiWorkflowGetProcessInstanceComment = get<ProcessInstanceComment[], { processInstanceId: string }>(
  '/api/workflow/getProcessInstanceComment',
)

/**
 * Agreeing and refusing send the same WorkflowDecision, so only the path tells them apart. The
 * answer is typed unknown, which keeps callers from relying on its content.
 */
export const apiWorkflowAgree = post<unknown, WorkflowDecision>('/api/workflow/agree')
export const apiWorkflowRefuse = post<unknown, WorkflowDecision>('/api/workflow/refuse')
export const apiWorkflowNextActivityUser = get<NextActivityUser[], { processDefinitionId: string; customerId: string }>(
  '/api/workflow/nextActivityUser',
)

/**
 * The body is the bare array of selections, not an object around it.
 */
export const apiUserSelectionRecordBatchSave = post<unknown, UserSelection[]>('/user/selection/record/batchSave', {
  toast: false,
})

/** Whom the user has chosen the last time for documents of that kind. */
export const apiUserSelectionRecordCurrentUserRecord = read<UserSelectionRecord[], { businessType: string }>(
  '/user/selection/record/currentUserRecord',
  { toast: false },
)

interface DocumentKind {
  auditType: AuditType
  customerId: string
}

/**
 * One configuration for a kind of document; the operation below takes the same parameters but
 * answers with an array.
 */
export const apiWorkflowAuditConfigGetWorkflowAuditConfigByCustomerId = get<WorkflowAuditConfig, DocumentKind>(
  '/workflowAuditConfig/getWorkflowAuditConfigByCustomerId',
)
export const apiWorkflowAuditConfigListWorkflowAuditConfigByCustomerId = get<WorkflowAuditConfig[], DocumentKind>(
  '/workflowAuditConfig/listWorkflowAuditConfigByCustomerId',
)
