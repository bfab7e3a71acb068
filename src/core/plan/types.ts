/** How far a node or task has got. */
export const NOT_STARTED = 0
export const IN_PROGRESS = 1
export const FINISHED = 2

/** The dictionary of what a node's `nodeType` says. */
export const NODE_TYPES = 'root_erp_project_template_node_type'

/** A node of a site's construction plan, or a task of such a node. Times are in milliseconds. */
export interface ProjectTask {
  /** Missing until the plan is saved. */
  id?: string
  projectId?: string
  /** On tasks: their node. */
  parentId?: string
  name: string
  /** What the item asks for; see `TASK_TYPES`. */
  type?: number
  typeDesc?: string
  nodeType?: string
  /** 0 not started, 1 in progress, 2 finished. */
  status?: number
  statusDesc?: string
  /** A day's first moment. */
  planStartDt?: number
  /** In working days, or calendar days where the site builds on weekends and holidays. */
  planDuration?: number
  /** 23:59:59 of the last planned day. */
  planFinishDt?: number
  /** Real start and finish. */
  startDt?: number | null
  finishDt?: number | null
  /** Days late, or early when negative. */
  delayDuration?: number
  /** How an acceptance is checked. */
  checkTemplateId?: string
  /** 1 when the owner has to confirm an acceptance. */
  customerConfirm?: number
  /** 1 when the owner is asked to rate an acceptance. */
  customerEvaluation?: number
  /** Posts that answer for the item, as values of `PositionTypeEnum`. */
  postIdList?: (number | string)[]
  /** Whether those posts find the item among their to-dos. */
  notice?: boolean
  remark?: string
  sortNum?: number
  childrenList?: ProjectTask[]
}

/** Where an item stands in a plan: a node, or a task of that node. */
export type PlanPlace = [node: number, task?: number]

/** An item as the user chose it from a plan. */
export interface PickedTask extends ProjectTask {
  id: string
  /** Name of a task's node. */
  parentName?: string
  /** A task's name after that of its node; only where any item may be chosen. */
  allName?: string
  disabled?: boolean
}

/** The working days that a plan reckons with. */
export interface PlanCalendar {
  /** Every calendar day is a working day. */
  constructionHolidays: boolean
  /** The company's holidays, each by its first moment. */
  holidays: number[]
}

/** A pattern for the plans of new sites. */
export interface ProjectTemplate {
  id: string
  name: string
  /** 0 of the mall, 1 of the platform. */
  type: number
  /** "est_const_period" for templates that work out durations and dates from the customer's order. */
  category?: string
  categoryDesc?: string
  /** In days. */
  duration?: number
  /** 1 when the site builds on weekends and holidays. */
  constructionHolidays?: number
  autoIndentDur?: number
}

/** From where on a task's start is counted: its predecessor's start or last day. */
export type PredecessorLink = 'before_start' | 'before_end'

/** A node of a template, or a task of such a node. */
export interface ProjectTemplateItem {
  id?: string
  name?: string
  subCategoryName?: string
  categoryName?: string
  /** The kind of work, by which tasks name their predecessors. */
  subCategoryId?: string
  type?: number
  nodeType?: string
  checkTemplateId?: string
  postIdList?: (number | string)[]
  notice?: boolean
  customerConfirm?: number
  customerEvaluation?: number
  duration?: number
  /** "auto" when the duration follows from the quantities of the customer's order. */
  durationType?: string
  /** Working day of the start; 1 is the plan's first day. */
  startDtOffset?: number
  beforeSubCategoryId?: string
  beforeTaskType?: PredecessorLink
  /** Whether the task starts some days after the link, or ends on the day before it. */
  beforeStartType?: 'fixed_days' | 'sub_current_task_duration'
  beforeStartDtOffset?: number
  /** The customer's demand that decides which task comes before this one. */
  demandCode?: string
  beforeSubCategoryList?: PredecessorChoice[]
  childrenList?: ProjectTemplateItem[]
}

interface PredecessorChoice {
  demandValue: string | number
  subCategoryId?: string
  beforeTaskType?: PredecessorLink
}

/** What waits for the delivery of the customer's production order. */
export interface ProductionOrderInfo {
  subCategoryIdList?: string[] | null
  productOrderDate?: number | string | null
}

/** What the scheduling reads of a customer's demands. */
export interface PlanDemand {
  customerDemandList?: { demandCode: string; demandValue?: string | number | null }[] | null
}

/** A whole plan on its way to the server. */
export interface PlanSaveRequest {
  taskList: ProjectTask[]
  deleteTaskIdList: string[]
  projectInfo: {
    id: string
    constructionHolidays: boolean
    constructionTemplateId?: string
    planDuration?: number
    planStartDt?: number
    planFinishDt?: number
    autoIndentDur: number
  }
}
