import { offsetToDate } from './calendar'
import { orderDay, spanOfTasks, startOffsets } from './offsets'
import type {
  PlanCalendar,
  PlanDemand,
  ProductionOrderInfo,
  ProjectTask,
  ProjectTemplate,
  ProjectTemplateItem,
} from './types'

interface PlanOrder {
  template: ProjectTemplate
  /** The plan's first day. */
  base: number
  calendar: PlanCalendar
  projectId: string
}

export interface BoundPlanOrder extends PlanOrder {
  customerId: string
  requirementType: string
}

/** Where the facts of a plan come from; nothing is an answer that could not be had. */
export interface PlanSources {
  templateItems: (projectTemplateId: string) => Promise<ProjectTemplateItem[] | undefined>
  productionOrder: (templateId: string, customerId: string) => Promise<ProductionOrderInfo | undefined>
  demand: (customerId: string) => Promise<PlanDemand | undefined>
  /** In days; rejects when they can't be worked out. */
  duration: (customerId: string, subCategoryId: string, requirementType: string) => Promise<number>
  /** Tells the user; one text follows the other. */
  tell: (text: string) => void
}

const taskCalled = ({ subCategoryName, name, categoryName }: ProjectTemplateItem) =>
  `任务《${subCategoryName || name || categoryName || ''}》`

/** What a plan takes over from its template. */
const copied = (item: ProjectTemplateItem, projectId: string) => ({
  name: item.name || item.subCategoryName || item.categoryName || '',
  projectId,
  checkTemplateId: item.checkTemplateId,
  type: item.type,
  notice: item.notice,
  postIdList: item.postIdList,
  nodeType: item.nodeType,
  customerConfirm: item.customerConfirm ?? 0,
  customerEvaluation: item.customerEvaluation ?? 0,
})

/** A plan whose items start on the days that the template gives. Null when the template could not be read. */
export async function planFromTemplate({ template, base, calendar, projectId }: PlanOrder, sources: PlanSources) {
  const nodes = await sources.templateItems(template.id)
  if (!nodes) return null
  const planned = (item: ProjectTemplateItem): ProjectTask => ({
    ...copied(item, projectId),
    planStartDt: offsetToDate(base, item.startDtOffset || 1, calendar),
    planDuration: item.duration,
  })
  return nodes.map((node) => ({ ...planned(node), childrenList: (node.childrenList ?? []).map(planned) }))
}

/** Lets the customer's demands decide which task comes before another one. */
function applyDemand(task: ProjectTemplateItem, { customerDemandList }: PlanDemand, tell: PlanSources['tell']) {
  const choices = task.beforeSubCategoryList
  if (!choices?.length) return task
  const demand = customerDemandList?.find(({ demandCode }) => demandCode === task.demandCode)
  if (!demand) {
    tell(`${taskCalled(task)}的前置任务中关联的需求配置有误，请检查模板任务配置`)
    return task
  }
  const choice = choices.find(({ demandValue }) => String(demandValue) === String(demand.demandValue))
  if (!choice?.subCategoryId) {
    tell(`${taskCalled(task)}的前置任务未找到，请检查前置任务配置是否正确`)
    return task
  }
  return { ...task, beforeSubCategoryId: choice.subCategoryId, beforeTaskType: choice.beforeTaskType }
}

/** Whether work waits for ordered goods of which nobody knows yet when they come. */
export const lacksDelivery = (goods: ProductionOrderInfo | undefined) =>
  !!goods?.subCategoryIdList?.length && !goods.productOrderDate

/**
 * A plan worked out from the customer's order: what comes before what, how much there is to do and when the ordered
 * goods arrive. Null when it can't be made; the user has then been told why.
 */
export async function scheduleTemplate(order: BoundPlanOrder, sources: PlanSources) {
  const { template, base, calendar, projectId, customerId, requirementType } = order
  const { tell } = sources
  const nodes = await sources.templateItems(template.id)
  if (!nodes) return null

  const goods = await sources.productionOrder(template.id, customerId)
  if (lacksDelivery(goods)) {
    tell(`当前客户没有kova订单的交期信息，无法使用${template.name}施工计划模板，请选择其他施工模板。`)
    return null
  }

  const orderedWork = goods?.subCategoryIdList ?? []
  const delivery = goods?.productOrderDate
  let tasks = nodes.flatMap(({ childrenList }) => childrenList ?? [])
  if (tasks.some(({ beforeSubCategoryList }) => beforeSubCategoryList?.length)) {
    const demand = await sources.demand(customerId)
    if (!demand) {
      tell('当前客户的客户需求未完善')
      return null
    }
    tasks = tasks.map((task) => applyDemand(task, demand, tell))
  }

  tell('正在计算每个任务的工期，请稍等..')
  for (const [index, task] of tasks.entries()) {
    if (task.durationType !== 'auto') continue
    try {
      const duration = await sources.duration(customerId, task.subCategoryId ?? '', requirementType)
      tasks[index] = { ...task, duration }
    } catch {
      tell(`${taskCalled(task)}的工期计算失败，请稍后重试`)
      return null
    }
  }

  const day = delivery ? orderDay(delivery, base, calendar) : undefined
  const offsets = startOffsets(tasks, { work: orderedWork, day }, (task) =>
    tell(`${taskCalled(task)}在计算前置任务时进入了死循环，请检查前置任务配置是否正确`),
  )
  const dated = tasks.map((task, index) => ({ ...task, startDtOffset: offsets[index] }))

  const planned = (item: ProjectTemplateItem, start: number | undefined, index: number): ProjectTask => ({
    ...copied(item, projectId),
    planStartDt: offsetToDate(base, Number.isFinite(start) ? start! : 1, calendar),
    planDuration: item.duration,
    sortNum: 10 * (index + 1),
  })
  let taken = 0
  const plan = nodes.map((node, position) => {
    const own = dated.slice(taken, (taken += node.childrenList?.length ?? 0))
    const { start, duration } = spanOfTasks(own)
    const childrenList = own.map((task, index) => planned(task, task.startDtOffset, index))
    return { ...planned({ ...node, duration }, start, position), childrenList }
  })

  const { start } = spanOfTasks(dated)
  if (start !== undefined && start < 1) tell('当前施工计划模版计算的开工日期早于用户计划开工日期，请选择其他施工模板。')
  return plan
}
