import type { ProjectTask } from '@/core/plan/types'
import { get, post } from './define'

export type { ProjectTask }

/** The nodes of a site's construction plan, each with its tasks. */
export const apiProjectTaskList = post<ProjectTask[], { projectId: string; type?: null }>('/projectTask/list')
/** Status 2 marks a task as finished. */
export const apiProjectTaskUpdateStatus = post<unknown, { id: string; status: number }[]>('/projectTask/updateStatus')
export const apiProjectTaskMyTodoTask = post('/projectTask/myTodoTask')
export const apiProjectTemplateItemList = post<unknown, { projectTemplateId: string }>('/projectTemplateItem/list')

const daysByRule = get<number | null, { customerId: string; subCategoryId: string; requirementType: string }>(
  '/project/engQtyConfig/getRule',
)
const daysByQuotation = get<number | null, { customerId: string; subCategory: string }>(
  '/quotation/scheme/getSchemeTotalEstimationBySubCate',
)

/** How many days a task takes, reckoned from the quantities of its work. */
export async function estimateTaskDuration(customerId: string, subCategoryId: string, requirementType: string) {
  const replies = await Promise.all([
    daysByRule({ customerId, subCategoryId, requirementType }),
    daysByQuotation({ customerId, subCategory: subCategoryId }),
  ])
  const days = replies.map((reply) => (reply.status && Number(reply.data)) || 0)
  return Math.ceil(days.reduce((sum, part) => sum + Math.max(part, 0), 0))
}
