import { amountOf } from './money'

/** Whether what a period depends on has been done: an instalment of the customer's, and acceptances. */
export interface ReqfundPeriod {
  period: number
  reqfundPlanAmount?: number
  reqfundPayedAmount?: number
  receiptPlanValidate?: {
    completed?: boolean
    needValidate?: boolean
    planNum?: number
    planAmount?: number
    payedAmount?: number
  }
  checkTaskValidateList?: { nodeTypeName: string; haveTask?: boolean; completed?: boolean }[]
}

export interface ReqfundPeriodValidation {
  mode?: string
  canReqfund?: boolean
  involvedPeriods?: number[]
  periodValidateList?: ReqfundPeriod[]
}

export const inPeriods = (planNum?: number) => (planNum ? `${planNum}期` : '')

/** The periods that a request touches. */
export const involvedPeriods = ({ involvedPeriods = [], periodValidateList = [] }: ReqfundPeriodValidation = {}) =>
  periodValidateList.filter(({ period }) => involvedPeriods.includes(period))

/** What the customer still owes of the instalment that a period depends on. */
export const amountDue = ({ planAmount, payedAmount }: NonNullable<ReqfundPeriod['receiptPlanValidate']> = {}) =>
  amountOf(planAmount).minus(amountOf(payedAmount)).toNumber()

/** In a sentence, whether money can be requested now, and what it depends on. */
export function periodVerdict(validation: ReqfundPeriodValidation) {
  const periods = involvedPeriods(validation)
  const receipts = periods.map(({ receiptPlanValidate = {} }) => receiptPlanValidate)
  const tasks = periods.flatMap(({ checkTaskValidateList = [] }) => checkTaskValidateList)
  const isIt = (done: boolean) => (done ? '已' : '未')
  return [
    receipts.some(({ needValidate }) => needValidate) &&
      `收款${isIt(receipts.every(({ completed }) => completed))}完成，`,
    tasks.some(({ haveTask }) => haveTask) && `节点任务${isIt(tasks.every(({ completed }) => completed))}验收，`,
    `您${validation.canReqfund ? '可以' : '暂时无法'}申请请款！`,
  ]
    .filter(Boolean)
    .join('')
}
