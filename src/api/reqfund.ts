import type { ReqfundPeriodValidation } from '@/core/fundPeriods'
import type { PageResult } from '@/core/rest'
import type { AuditStatus, ProcessStartInfo } from './approval'
import { get, post, read } from './define'
import type { UploadedFile } from './file'
import type { ReceiptPlanEntry } from './contract'

/** One payment of a request for funds: to whom, and what for. Decided ones keep what its approvers knew of the costs. */
export interface ReqfundDetail extends ReqfundWorkerCost {
  num?: number
  userId: string
  userName: string
  alipayNo?: string
  bankCardNumber?: string
  openingBank?: string
  /** The kind of labour that is paid, a value of `PersonTypeEnum`. */
  workerType?: string
  /** The same as the site's cost control calls it … */
  workerTypeName?: string
  /** … and as the user has chosen it. */
  workerTypeName2?: string
  /** As typed; the number 0 stands for what was no amount. */
  requestMoney: string | number
  /** What of it has been paid. */
  payedRemitMoney?: number
  remark?: string
  materialBaseDataId?: string
  materialBaseDataName?: string
  /** The tasks of the site's plan that are paid, joined by ",". */
  workTaskIds?: string
  workTaskNames?: string
}

/** A request for funds, as it is written and read. */
export interface Reqfund {
  id: string
  customerId: string
  /** A value of `ReqfundTypeEnum`. */
  type: string | number
  /** The name of an entry of `ReqfundSettlementTypeEnum`. */
  settlementType?: string
  requestMoney: string | number
  remark?: string
  schemeComprehensiveId?: string
  schemeComprehensiveName?: string
  attachmentList?: UploadedFile[]
  picAttachmentList?: UploadedFile[]
  reqfundDetailList?: ReqfundDetail[]
  /** The period of the request plan that the user has chosen. */
  involvedPeriod?: string | number
  project?: { constructionMode?: string }
  /** What is due to the site so far, what has been requested, and what is left of it. */
  settlementMoney?: number
  projectReqfundMoney?: number
  remainingReqfundMoney?: number
}

/** "todo_pay": has passed and waits for its money. */
export type ReqfundStatus = Exclude<AuditStatus, 'pass' | 'auto_pass'> | 'todo_pay' | 'pay'

/** A request as lists show it. */
export interface ReqfundRecord extends Reqfund {
  no?: string
  typeName?: string
  settlementTypeDesc?: string
  workerTypeName?: string
  /** Who gets the money. */
  remitUser?: string
  auditStatus?: ReqfundStatus
  auditStatusName?: string
  receiptStatus?: string
  createTime: number
  creator: string
  avatar?: string
  /** Some lists call it `postName`. */
  positionName?: string
  postName?: string
  /** Present once something has been paid. */
  lastRemitDt?: number
}

/** A payment that was made on a request. */
export interface ReqfundRemit {
  id: string
  createTime: number
  creator: string
  avatar?: string
  positionName?: string
  remitMoney: number
  remitUserName?: string
  attachmentList?: UploadedFile[]
}

interface ReqfundPageQuery {
  /** The customer's store. */
  id?: string
  customerId: string
  /** Only those of one period of the request plan. */
  involvedPeriod?: string
  pageNo: number
  pageSize: number
  /** Whether the user may see other people's requests. */
  permission?: boolean
  auditStatusList?: ReqfundStatus[] | null
  /** Only what is paid out of the project manager's settlement. */
  userType?: 'PROJECT_MANAGER' | null
}

export const apiReqfundPage = read<PageResult<ReqfundRecord>, ReqfundPageQuery>('/reqfund/page')
/** The same for some types of request, and for those that the project manager makes for himself. */
export const apiReqfundQueryListByUserType = read<
  PageResult<ReqfundRecord>,
  ReqfundPageQuery & { types: number[]; userReqfundTypeList: number[] }
>('/reqfund/queryListByUserType')
export const apiReqfundDetail = get<Reqfund, { id: string }>('/reqfund/detail')
export const apiReqfundSave = post<unknown, Reqfund & { processStartInfo: ProcessStartInfo | null }>('/reqfund/save', {
  toast: false,
})
export const apiReqfundUpdate = post<unknown, Reqfund>('/reqfund/update', { toast: false })
export const apiReqfundCancel = post<unknown, { id: string; cancelReason: string }>('/reqfund/cancel')
export const apiReqfundDelete = post<unknown, { id: string }>('/reqfund/delete')
export const apiReqfundRemitList = get<ReqfundRemit[], { id: string }>('/reqfund/remit/list')

export interface ReqfundMoneyStatistics {
  requestMoneyTotal: number
  payingRemitMoneyTotal: number
  payedRemitMoneyTotal: number
}

export const apiReqfundStatisticsMoney = get<ReqfundMoneyStatistics, { customerId: string; permission: boolean }>(
  '/reqfund/statisticsMoney',
)

/** Whether the company settles how its workers are paid. */
export const apiCostSchemeGuidanceGetByCustomerId = get<{ isGuidance?: boolean }, { customerId: string }>(
  '/cost/scheme/guidance/getByCustomerId',
)
/** Expenses that belong to no kind of work, as a cost scheme lists them. */
export const apiCostSchemeInitComprehensiveList = get<{ id: string; name: string }[], string>(
  '/cost/scheme/init/comprehensiveList',
  { wrap: 'schemeId', fixed: { itemType: 'ITEM_TYPE_COST' } },
)

/** How the requests of a site stand against its cost control. Amounts are in yuan. */
export interface ReqfundCostInfo {
  settleAmount?: number
  payAmount?: number
  overPayAmount?: number
  /** Labour and auxiliary material. */
  rgflAmount?: number
  rgflPayAmount?: number
  otherAmount?: number
  otherPayAmount?: number
  /** "control_price" and none allow every settlement type. */
  personalizedConstruction?: string
  workTaskAmountList?: { taskId: string; taskName: string; amount: number }[]
}

export interface ReqfundCostQuery {
  customerId: string
  reqfundType: string
  /** The kind of labour or material, by its name. */
  workType: string
  settlementType: string
  currentReqAmount: string | number
  /** A list of ids, or their text joined by ",". */
  workTaskIds?: string[] | string
  /** A stored request doesn't count among what has been spent. */
  reqfundId?: string
}

export const apiReqfundReqfundCostInfo = read<ReqfundCostInfo, ReqfundCostQuery>('/reqfund/reqfundCostInfo', {
  toast: false,
})
/** Whether the amount stays within what the site may request; a "no" comes with the reason. */
export const apiReqfundLimitCheck = read<{ canSubmit?: boolean; message?: string }, ReqfundCostQuery>(
  '/reqfund/limitCheck',
)

/** What the cost control grants for a kind of labour or material, and what was requested for it before. */
export interface ReqfundWorkerCost {
  costMoney?: number
  historyMoney?: number
}

export const apiReqfundWorkerCost = get<
  ReqfundWorkerCost,
  { type: string; workType: string; customerId: string; settlementType: string | null; reqfundId?: string }
>('/reqfund/worker/cost')

/** A task of the site's plan that wages can be requested for. */
export interface ReqfundWorkTask {
  taskId: string
  taskName: string
  /** Another request has asked for it already. */
  hasReqfund?: boolean
  costMoney?: number
}

export const apiReqfundWorkTaskOptions = get<
  ReqfundWorkTask[],
  { customerId: string; workType: string; reqfundId?: string }
>('/reqfund/workTask/options')

/** The periods in which money can be requested; "manual": each request names its own. */
export interface ReqfundPlanGroup {
  mode?: string
  planList?: { planNum: number }[]
}

export const apiReqfundPlangroupCustomerPlan = get<ReqfundPlanGroup, { customerId: string }>(
  '/reqfund/plangroup/customerPlan',
)

export const apiReqfundValidateDetail = get<
  ReqfundPeriodValidation,
  { customerId: string; involvedPeriod: string | number; requestMoney: string | number; reqfundId?: string }
>('/reqfund/validate/detail')

/** A period of the plan with what may be requested in it, and what it depends on. */
export interface ReqfundPlanEntry {
  planNum: number
  planAmount?: number
  payedAmout?: number
  receiptPlanNum?: number
  receiptPlan?: Pick<ReceiptPlanEntry, 'planAmount'> & { payedAmout?: number }
  /** Values of the dictionary "root_erp_project_template_node_type", joined by ",". */
  checkNodeType?: string
}

export interface ReqfundPlanInfo {
  planTotalAmount?: number
  payedTotalAmount?: number
  mode?: string
  planList?: ReqfundPlanEntry[]
}

export const apiReqfundPlanCustomerDetail = get<ReqfundPlanInfo, { customerId: string }>('/reqfund/plan/customerDetail')
