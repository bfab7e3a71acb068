import type { ReqfundCostQuery } from '../../src/api/reqfund.ts'
import { addAmounts, amountOf } from '../../src/core/money.ts'
import { budgetOf, budgets, expenses, granted, planMode, schemeOf } from '../data/costControl.ts'
import { projects } from '../data/customers.ts'
import { siteTasks, type PlanTask } from '../data/plan.ts'
import type { Database } from '../database.ts'
import {
  requestPeriods,
  spent,
  sumOf,
  validatePeriods,
  type PeriodsQuery,
  type StoredRequest,
} from '../documents/fundRequests.ts'
import { Refusal, type Service } from '../service.ts'

const WORKS = 1
const WAGES = [1, 6]
const CONTROLLED_TYPES = [1, 2, 3, 4, 6]

const idsOf = (ids: string[] | string = []) => (Array.isArray(ids) ? ids : ids.split(',')).filter(Boolean)

/** Whether a request draws on what is granted for a kind of work; without one, for its whole type. */
const drawsOn = (type: number, work?: string) => (request: StoredRequest) => {
  const isOfType = request.type === type || (WAGES.includes(type) && WAGES.includes(request.type))
  const budget = work ? budgetOf(type, work) : undefined
  const [line] = request.reqfundDetailList
  return isOfType && (!budget || [line?.workerType, line?.materialBaseDataId].includes(budget.code))
}

/** The tasks of a site's plan that belong to a kind of labour, with what each may cost. */
function workTasks(db: Database, customerId: string, workType: string, exceptId?: string) {
  const budget = budgetOf(6, workType)
  const site = projects(db).find((project) => project.customerId === customerId)
  const node = siteTasks(db, site?.id ?? '').find(({ nodeType }) => nodeType === budget?.nodeType)
  const all: PlanTask[] = node?.childrenList ?? []
  const tasks = all.filter(({ type }) => type === WORKS)
  const days = addAmounts(tasks.map(({ planDuration }) => planDuration))
  const paid = spent(db, customerId, exceptId).flatMap(({ reqfundDetailList: [line] }) => idsOf(line?.workTaskIds))
  return tasks.map(({ id, name, planDuration }) => ({
    taskId: id,
    taskName: name,
    hasReqfund: paid.includes(id),
    costMoney: amountOf(granted(db, customerId, [budget!]))
      .times(planDuration!)
      .div(days)
      .round(2)
      .toNumber(),
  }))
}

function costInfo(db: Database, query: ReqfundCostQuery) {
  const { customerId, workType, settlementType, currentReqAmount, reqfundId } = query
  const type = Number(query.reqfundType)
  const scheme = schemeOf(db, customerId)
  const isLadder = scheme?.packageMode === 'price_add_package'
  const isWhole = isLadder && settlementType === 'mode_package'
  const budget = !isLadder && workType ? budgetOf(type, workType) : undefined
  const earlier = spent(db, customerId, reqfundId)
  const ofTypes = (types: number[]) => {
    const drawn = budgets.filter((entry) => entry.types.some((entryType) => types.includes(entryType)))
    const requests = earlier.filter((request) => types.includes(request.type))
    return { settle: granted(db, customerId, drawn), pay: sumOf(requests) }
  }
  const labour = ofTypes([1, 4, 6])
  const other = ofTypes([2, 3])
  const whole = ofTypes(CONTROLLED_TYPES)
  const single = {
    settle: budget ? granted(db, customerId, [budget]) : ofTypes([type]).settle,
    pay: sumOf(earlier.filter(drawsOn(type, workType))),
  }
  const { settle, pay } = isWhole ? whole : single
  const chosen = idsOf(query.workTaskIds)
  return {
    settleAmount: settle,
    payAmount: pay,
    overPayAmount: addAmounts([pay, currentReqAmount, -settle]),
    rgflAmount: labour.settle,
    rgflPayAmount: labour.pay,
    otherAmount: other.settle,
    otherPayAmount: other.pay,
    personalizedConstruction: isLadder || !scheme ? '' : /item/.test(scheme.packageMode) ? 'control_price' : 'quota',
    workTaskAmountList: workTasks(db, customerId, workType)
      .filter(({ taskId }) => chosen.includes(taskId))
      .map(({ taskId, taskName, costMoney }) => ({ taskId, taskName, amount: costMoney })),
  }
}

/** What a site may spend, and how the requests for funds stand against it. */
export function costControlArea(rest: Service) {
  rest.get('/cost/scheme/getByCustomerId', ({ input, db }) => schemeOf(db, input.customerId))
  rest.get('/cost/scheme/guidance/getByCustomerId', ({ input, db }) => {
    const scheme = schemeOf(db, input.customerId)
    return scheme && { isGuidance: scheme.isGuidance }
  })
  rest.get('/cost/scheme/init/comprehensiveList', () => expenses)

  rest.post<ReqfundCostQuery>('/reqfund/reqfundCostInfo', ({ input, db }) => {
    if (!schemeOf(db, input.customerId)) throw new Refusal('该工地未做成本管控')
    return costInfo(db, input)
  })
  rest.post<ReqfundCostQuery>('/reqfund/limitCheck', ({ input, db }) => {
    const { settleAmount, overPayAmount } = costInfo(db, input)
    const canSubmit = !settleAmount || overPayAmount <= 0
    return { canSubmit, message: canSubmit ? '' : `本次请款将超出成控金额${overPayAmount}元，请与成控专员确认。` }
  })
  rest.get<{ type: string; workType: string; customerId: string; reqfundId?: string }>(
    '/reqfund/worker/cost',
    ({ input, db }) => {
      const type = Number(input.type)
      if (WAGES.includes(type) && !input.workType) throw new Refusal('请选择工资类型')
      const budget = budgetOf(type, input.workType)
      const earlier = spent(db, input.customerId, input.reqfundId).filter(drawsOn(type, input.workType))
      return { costMoney: budget ? granted(db, input.customerId, [budget]) : 0, historyMoney: sumOf(earlier) }
    },
  )
  rest.get<{ customerId: string; workType: string; reqfundId?: string }>('/reqfund/workTask/options', ({ input, db }) =>
    workTasks(db, input.customerId, input.workType, input.reqfundId),
  )

  rest.get<{ customerId: string }>('/reqfund/plangroup/customerPlan', ({ input, db }) => ({
    mode: planMode(input.customerId),
    planList: requestPeriods(db, input.customerId).map(({ planNum }) => ({ planNum })),
  }))
  rest.get<PeriodsQuery>('/reqfund/validate/detail', ({ input, db }) => validatePeriods(db, input))
  rest.get<{ customerId: string }>('/reqfund/plan/customerDetail', ({ input, db }) => {
    const periods = requestPeriods(db, input.customerId)
    return {
      planTotalAmount: addAmounts(periods.map(({ planAmount }) => planAmount)),
      payedTotalAmount: addAmounts(periods.map(({ payedAmout }) => payedAmout)),
      mode: planMode(input.customerId),
      planList: periods.map(({ acceptances, ...period }) => ({
        ...period,
        checkNodeType: acceptances.map(({ nodeType }) => nodeType).join(),
      })),
    }
  })
}
