import type {
  PickedTask,
  PlanSaveRequest,
  ProductionOrderInfo,
  ProjectTask,
  ProjectTemplate,
  ProjectTemplateItem,
} from '@/core/plan/types'
import type { PageResult } from '@/core/rest'
import { get, post, read } from './define'

export type { PickedTask, PlanSaveRequest, ProductionOrderInfo, ProjectTask, ProjectTemplate, ProjectTemplateItem }

/** The nodes of a site's construction plan, each with its tasks. */
export const apiProjectTaskList = read<ProjectTask[], { projectId: string; type?: null }>('/projectTask/list')
/** Status 2 marks a task as finished. */
export const apiProjectTaskUpdateStatus = post<unknown, { id: string; status: number }[]>('/projectTask/updateStatus')
export const apiProjectTaskCancelFinish = post<unknown, { taskIdList: string[]; projectId: string }>(
  '/projectTask/cancelFinish',
)
export const apiProjectTaskSaveBatch = post<unknown, PlanSaveRequest>('/projectTask/saveBatch')

/** A node or task of a plan that waits for the user. */
export interface TodoTask {
  id: string
  todoTaskName?: string
  /** The task's own name. */
  content?: string
  /** What is to be done; see `TASK_TYPES`. */
  type: number
  typeDesc?: string
  /** 0 not started, 1 in progress, 2 finished. */
  status: number
  planStartDt?: number
  planFinishDt?: number
  /** Days late, or early when negative. */
  delayDuration?: number
  projectId: string
  customerId: string
  customerName?: string
  /** The store that serves the customer. */
  shopId: string
  contractDeliverDt?: number
  checkTemplateId?: string
}

export interface TodoQuery {
  projectTaskStatusList: number[]
  /** Empty for all. */
  myTodoTaskStatus?: '' | 'toBegin' | 'inProgress' | 'delayed'
  customerName?: string
  pageNo: number
  pageSize: number
}

export const apiProjectTaskMyTodoTask = read<PageResult<TodoTask>, TodoQuery>('/projectTask/myTodoTask')

export const apiProjectTemplateList = read<ProjectTemplate[], { enabled: true }>('/projectTemplate/list', {
  loading: true,
})
export const apiProjectTemplateItemList = read<ProjectTemplateItem[], { projectTemplateId: string }>(
  '/projectTemplateItem/list',
)
export const apiProjectTemplateGetCustomerProductionOrderDate = get<
  ProductionOrderInfo,
  { templateId: string; customerId: string }
>('/projectTemplate/getCustomerProductionOrderDate')

/** How an acceptance is checked. */
export interface CheckTemplate {
  id: string
  name: string
}

export const apiCheckTemplateList = read<CheckTemplate[], { pageNo: number; pageSize: number }>('/checkTemplate/list')
/** The company's holidays, each by its first moment. */
export const apiSysHolidaysCurrentConfig = get<number[]>('/sys/holidays/currentConfig')

const daysByRule = get<number, { customerId: string; subCategoryId: string; requirementType: string }>(
  '/project/engQtyConfig/getRule',
  { toast: false },
)
const daysByQuotation = get<number, { customerId: string; subCategory: string }>(
  '/quotation/scheme/getSchemeTotalEstimationBySubCate',
  { toast: false },
)

/**
 * How many days a task takes, reckoned from the quantities of its work. Often only one of the two sources knows the
 * work; when neither answers, the days are unknown and the call rejects.
 */
export async function estimateTaskDuration(customerId: string, subCategoryId: string, requirementType: string) {
  const replies = await Promise.all([
    daysByRule({ customerId, subCategoryId, requirementType }),
    daysByQuotation({ customerId, subCategory: subCategoryId }),
  ])
  if (!replies.some((reply) => reply.status)) throw replies[0]
  const days = replies.map((reply) => (reply.status && Number(reply.data)) || 0)
  return Math.ceil(days.reduce((sum, part) => sum + Math.max(part, 0), 0))
}
