import type { PageResult } from '@/core/rest'
import type {
  AuditType,
  NextActivityUser,
  WorkflowAuditConfig,
  WorkflowDecision,
  WorkflowProcessInstance,
  WorkflowTaskInfo,
} from './approval'
import { get, post } from './define'

export const apiWorkflowTaskInfoPageByCriteria = post<PageResult<WorkflowTaskInfo>>(
  '/workflowTaskInfo/pageByCriteria',
  {
    toast: false,
  },
)
/** Tasks of everybody whom the user manages. */
export const apiWorkflowTaskInfoManagerPageByCriteria = post<PageResult<WorkflowTaskInfo>>(
  '/workflowTaskInfo/manager/pageByCriteria',
  { toast: false },
)
export const apiWorkflowProcessInstancePageByCriteria = post<PageResult<WorkflowProcessInstance>>(
  '/workflowProcessInstance/pageByCriteria',
)
/** Processes of which the user gets a copy. */
export const apiWorkflowProcessInstanceCcPage = post<PageResult<WorkflowProcessInstance>>(
  '/workflowProcessInstance/ccPage',
)
export const apiWorkflowProcessInstanceInfoByProcessInstanceId = get<
  WorkflowProcessInstance | null,
  { processInstanceId: string }
>('/workflowProcessInstance/infoByProcessInstanceId')

export const apiWorkflowAgree = post<unknown, WorkflowDecision>('/api/workflow/agree')
export const apiWorkflowRefuse = post<unknown, WorkflowDecision>('/api/workflow/refuse')
export const apiWorkflowNextActivityUser = get<
  NextActivityUser[] | null,
  { processDefinitionId: string; customerId: string }
>('/api/workflow/nextActivityUser')

interface DocumentKind {
  auditType: AuditType
  customerId: string
}

export const apiWorkflowAuditConfigGetWorkflowAuditConfigByCustomerId = get<WorkflowAuditConfig | null, DocumentKind>(
  '/workflowAuditConfig/getWorkflowAuditConfigByCustomerId',
)
export const apiWorkflowAuditConfigListWorkflowAuditConfigByCustomerId = get<
  WorkflowAuditConfig[] | null,
  DocumentKind
>('/workflowAuditConfig/listWorkflowAuditConfigByCustomerId')
