import { get, post } from './define'
import type { ReqfundRecord } from './reqfund'

/* What sites are due, what has been paid, and what is left. Amounts are in yuan. */

/** One of the sites that a project manager runs. */
export interface ProjectManagerSettlementItem {
  projectId: string
  customerId: string
  projectName?: string
  projectManagerName?: string
  /** What is due to the site in all, and what of it has been paid. */
  settlementMoney?: number
  remitMoney?: number
  /** What the due amount comes from: the contract, its changes, and less the materials and the fines. */
  packageMoney?: number
  modifyMoney?: number
  materialMoney?: number
  ticketMoney?: number
  /** How much of it has been paid, from 0 to 1. */
  percentage?: number
  /** 1 and 2: the site has a final account. */
  controlMethod?: number
}

export interface ProjectManagerSettlementSummary {
  projectManagerName?: string
  projectCount?: number
  /** How many of them are built by contractors. */
  packageProjectCount?: number
  settlementMoney?: number
  remitMoney?: number
  listCOS?: ProjectManagerSettlementItem[]
}

export const apiProjectInfoProjectManagerSettlement = get<ProjectManagerSettlementSummary>(
  '/projectInfo/projectManagerSettlement',
)

/** The wages that the user has asked for, or gets. */
export interface WorkerWageStatistics {
  nickName?: string
  positionTypeName?: string
  projectCount?: number
  requestMoneyTotal?: number
  auditingRequestMoneyTotal?: number
  todoPayMoneyTotal?: number
  payedRemitMoneyTotal?: number
}

export interface WorkerWageProject {
  projectId: string
  projectName?: string
  requestMoneyTotal?: number
  auditingRequestMoneyTotal?: number
  payingRemitMoneyTotal?: number
  payedRemitMoneyTotal?: number
  reqfundList?: ReqfundRecord[]
}

export const apiWorkerWagesStatistics = get<WorkerWageStatistics>('/worker/wages/statistics')
export const apiWorkerWagesProject = get<WorkerWageProject[]>('/worker/wages/project')

/** Work of one kind in the final account of a site. */
export interface ProjectCompletionItem {
  materialCategory: string
  materialCategoryName?: string
  /** "mode_package" for work that a contractor does for a fixed sum, "mode_own" for the company's own. */
  constructionMode?: string
  constructionModeName?: string
  /** What labour and auxiliary materials may cost; the first holds both where the sum is fixed. */
  controlAmount?: number
  auxiliaryControlAmount?: number
  ticketAmount?: number
  settlementAmount?: number
  materialAmount?: number
  reqfundAmount?: number
  paidAmount?: number
  /** Asked for and not paid yet. */
  pendingAmount?: number
  pendingSettlementAmount?: number
  remark?: string
}

/** The final account of a site under cost control. */
export interface ProjectCompletionInfo {
  projectId?: string
  customerId?: string
  customerName?: string
  projectManagerName?: string
  packageArea?: number
  contractDeliverDt?: number
  startDt?: number
  finishDt?: number
  constructionMode?: string
  packageMode?: string
  /** Whether the account is closed. */
  projectCompletionStatus?: boolean
  settleAmount?: number
  totalPackageAmount?: number
  ticketAmount?: number
  /** Auxiliary materials that the company has sent. */
  fuliaoReqAmount?: number
  paidAmount?: number
  reqAmount?: number
  unpaidAmount?: number
  pendingSettlementAmount?: number
  /** Whether the items tell what materials were sent for them. */
  whetherCheckOrderAmount?: boolean
  projectCompletionRemark?: string
  settlementItemCOS?: ProjectCompletionItem[]
}

export const apiProjectCompletionInfo = get<ProjectCompletionInfo, { customerId: string }>('/project/completion/info')
export const apiProjectCompletionUpdateCompletionStatus = post<unknown, { id: string }>(
  '/project/completion/updateCompletionStatus',
)
export const apiProjectCompletionUpdateCompletionRemark = post<
  unknown,
  { projectId?: string; projectCompletionRemark: string }
>('/project/completion/updateCompletionRemark')
export const apiProjectCompletionUpdateCompletionItemRemark = post<
  unknown,
  { customerId?: string; materialCategory: string; remark: string }
>('/project/completion/updateCompletionItemRemark')
