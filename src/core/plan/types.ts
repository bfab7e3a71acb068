/** How far a node or task has got. */
export const NOT_STARTED = 0
export const IN_PROGRESS = 1
export const FINISHED = 2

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
