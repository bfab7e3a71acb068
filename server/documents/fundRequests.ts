/*
 * Handles requests for money on a building site, from the form through the check against the
 * site's request plan to the payments of the cashier. The plan is divided into periods:
 * requestPeriods adds up what was asked for in each, and validatePeriods decides whether another
 * request is allowed. Payments are not stored but derived by remittances from the age of an agreed
 * request, and the shown status, the statistics and the right to cancel all follow from them.
 * Seeded requests come from the work and material needs of each site's plan.
 */
import type { Reqfund, ReqfundDetail, ReqfundRemit, ReqfundStatus } from '../../src/api/reqfund.ts'
import { periodVerdict } from '../../src/core/fundPeriods.ts'
import { addAmounts, amountOf } from '../../src/core/money.ts'
import { check, isAmount } from '../checks.ts'
import { holders } from '../data/auditTypes.ts'
import {
  budgetOf,
  budgets,
  expenses,
  MAIN_MATERIAL,
  periodOfStage,
  planMode,
  requestPlan,
} from '../data/costControl.ts'
import { projects, siteOf } from '../data/customers.ts'
import { enumerations } from '../data/enumerations.ts'
import { allTasks, siteTasks, type PlanNode } from '../data/plan.ts'
import type { Project } from '../data/projects.ts'
import { buildingAmount } from '../data/receipts.ts'
import { teamMembers } from '../data/team.ts'
import { collection, type Database } from '../database.ts'
import { authorOf, serveDocuments, type StoredDocument } from '../documents.ts'
import { passes } from '../filters.ts'
import { cancelProcess, isAgreed } from '../processes.ts'
import { findIn } from '../records.ts'
import { pageOf, Refusal, type Call, type Service } from '../service.ts'
import { write, type Occasion } from './seed.ts'
import { siteDue } from './siteAccount.ts'

const DAY_MS = 86_400_000
/**
 * Compared with the status of a plan node; a node whose status is 0 has not begun.
 */
const DONE = 2
const WORKS = 1
/** Days after which the cashier pays what has passed. */
const PAID_AFTER = 8
/** Larger amounts are paid in two parts. */
const PAID_AT_ONCE = 12_000

/**
 * Fields that both parents have are taken from StoredDocument; the type, customer and lines are
 * then made mandatory, since the sums and filters below rely on them.
 */
export interface StoredRequest extends StoredDocument, Omit<Reqfund, keyof StoredDocument> {
  type: number
  customerId: string
  reqfundDetailList: ReqfundDetail[]
  cancelReason?: string
}

/** Work that has been done, or material that was needed, on a site: what money was asked for so far. */
function needs(site: Project, nodes: PlanNode[]) {
  const begun = nodes.filter(({ status }) => status)
  // Type 4 is dated when its node starts, the others when it finishes. A node without a finish
  // date counts as finished one day ago.
  const at = (node: PlanNode, type: number) => (type === 4 ? node.startDt! : (node.finishDt ?? Date.now() - DAY_MS))
  return budgets
    .flatMap((budget) => {
      const node = begun.find(({ nodeType }) => nodeType === budget.nodeType)
      // The last type listed for a budget decides which kind of request is seeded.
      const type = budget.types.at(-1)!
      // Wages follow the work.
      if (!node || type === 5 || (type !== 4 && node.status !== DONE)) return []
      // The share shifts the time by ten minutes per unit, which keeps needs of the same node
      // apart: a share of 30 adds five hours.
      return { site, budget, type, node, at: at(node, type) + budget.share * 600_000 }
    })
    .sort((one, other) => other.at - one.at)
}

export const fundRequests = collection('fundRequests', (db, random): StoredRequest[] => {
  // The needs come newest first, so a need with later 0 is the latest of its site.
  const sites = projects(db).flatMap((site) =>
    needs(site, siteTasks(db, site.id)).map((need, later) => ({ ...need, later })),
  )
  const occasions = sites.map(({ node, ...need }) => {
    // The latest request has no suffix: site "5" gets "561", then "5611", "5612" and so on.
    const id = `${need.site.id}61${need.later || ''}`
    return { ...need, id, task: node.childrenList[0]!, tasks: node.childrenList }
  })
  return write(db, random, {
    auditType: 'REQ_FUND',
    occasions,
    fields: (occasion: Occasion) => {
      // The richer occasion is looked up again by its id, because the parameter is typed as a
      // plain Occasion.
      const { site, budget, type, tasks } = occasions.find(({ id }) => id === occasion.id)!
      // The share and the random factor are both percentages, and the result is rounded to whole
      // hundreds. A building amount of 100000 with a share of 10 and a factor of 90 gives 90,
      // times 100, so 9000.
      const amount =
        Math.round((buildingAmount(db, site.customerId) * budget.share * random.whole(78, 96)) / 1_000_000) * 100
      const role = type === 6 ? 'WORKER' : 'PROJECT_MANAGER'
      // The site must have a team member in this role, since the payee's details are read without
      // a check.
      const payee = teamMembers(db).find(({ projectId, userType }) => projectId === site.id && userType === role)!
      const { userId, userName, alipayNo, bankCardNumber, openingBank } = payee
      // Type 6 pays for work and lists the ids of its tasks joined by commas, which showRequest
      // splits again. Other types name the material instead.
      const work: Partial<ReqfundDetail> =
        type === 6
          ? {
              workerType: budget.code,
              workTaskIds: tasks
                .filter((task) => task.type === WORKS)
                .map(({ id }) => id)
                .join(),
            }
          : { materialBaseDataId: budget.code, materialBaseDataName: budget.name }
      // The settlement type is derived from the site's construction mode for types 4 and 6, and a
      // scheme is set for types 2 and 3 only.
      return {
        type,
        settlementType: [4, 6].includes(type) ? site.constructionMode.replace('construction', 'mode') : '',
        requestMoney: amount,
        remark:
          type === 6 ? `本阶段已完工并通过验收，申请支付：${budget.name}。` : `申请支付${budget.name || '现场费用'}。`,
        schemeComprehensiveId: [2, 3].includes(type) ? random.pick(expenses).id : '',
        involvedPeriod: periodOfStage(budget.nodeType),
        attachmentList: [],
        picAttachmentList: [],
        reqfundDetailList: [
          { num: 1, userId, userName, alipayNo, bankCardNumber, openingBank, requestMoney: amount, ...work },
        ],
      }
    },
  })
})

/**
 * Both sides are compared as text, so the number 6 finds an entry stored as "6". An unknown value
 * gives undefined, but the enumeration itself must exist.
 */
const descOf = (enumeration: string, field: 'name' | 'value', value: unknown) =>
  enumerations[enumeration]!.find((entry) => String(entry[field]) === String(value))?.desc

const WAGES = [1, 6]
const MATERIALS = [4, MAIN_MATERIAL]
/** Requests of these types say how the workers are paid. */
const SETTLED_TYPES = [...WAGES, 4]
/** Main materials are the company's own affair. */
export const isPaidBySite = (type: number) => type !== MAIN_MATERIAL
/** What project managers ask for themselves, besides wages and materials. */
const MANAGERS_OWN = [2, 3]

const requestsOf = (db: Database, customerId: string) =>
  fundRequests(db).filter((request) => request.customerId === customerId)

/**
 * Adds up what was asked for, whether or not the cashier has paid it.
 */
export const sumOf = (requests: StoredRequest[]) => addAmounts(requests.map(({ requestMoney }) => requestMoney))

/** What money was asked for on a site, apart from one request, as far as it has been paid or may still be. */
export const spent = (db: Database, customerId: string, exceptId?: string) =>
  requestsOf(db, customerId).filter(
    ({ id, auditStatus }) => id !== exceptId && !['nopass', 'cancel'].includes(auditStatus ?? ''),
  )

/** The periods of a site's request plan with what has been asked for in each, apart from one request. */
export const requestPeriods = (db: Database, customerId: string, exceptId?: string) =>
  requestPlan(db, customerId).map((period) => {
    // The stored period may be text or a number, hence the conversion before comparing.
    const requests = spent(db, customerId, exceptId).filter(
      ({ involvedPeriod }) => Number(involvedPeriod) === period.planNum,
    )
    // Despite its name, payedAmout holds the money asked for, including requests still under
    // approval, so two open requests cannot use the same room.
    return { ...period, payedAmout: sumOf(requests) }
  })

/** Those in which something may still be asked for, from the one that the site has got to. */
function openPeriods(periods: ReturnType<typeof requestPeriods>) {
  // Gives -1 when nothing has been asked for yet; the next line turns that into the first period.
  const reached = periods.findLastIndex(({ payedAmout }) => payedAmout > 0)
  // Periods before the one reached stay closed even if they have room left. With three plans of
  // 100 and requests of 80, 30 and 0, the second and third are open, and the 20 left in the first
  // is out of reach.
  return periods.slice(Math.max(reached, 0)).filter(({ planAmount, payedAmout }) => payedAmout < planAmount)
}

export interface PeriodsQuery {
  customerId: string
  involvedPeriod?: string | number
  requestMoney?: string | number
  /**
   * Names the request being corrected, so that its old amount does not use up the room it needs.
   */
  reqfundId?: string
}

/** Whether a request may be made now: what its periods depend on must have been paid and accepted. */
export function validatePeriods(db: Database, { customerId, involvedPeriod, requestMoney, reqfundId }: PeriodsQuery) {
  const mode = planMode(customerId)
  const periods = requestPeriods(db, customerId, reqfundId)
  const open = openPeriods(periods)
  // What is left in the first open period, or zero if none is open.
  const room = open[0] ? amountOf(open[0].planAmount).minus(open[0].payedAmout) : amountOf(0)
  // In manual mode the chosen period counts. Otherwise the request falls into the first open
  // period if it fits, and into the first two if not: with 5000 left, 5000 involves one period and
  // 5001 involves two. A larger request still involves no more than two.
  const involved =
    mode === 'manual'
      ? periods.filter(({ planNum }) => planNum === Number(involvedPeriod))
      : room.gte(amountOf(requestMoney))
        ? open.slice(0, 1)
        : open.slice(0, 2)
  const periodValidateList = periods.map((period) => {
    // These amounts belong to the receipt plan, so to the customer's payments, not to the request
    // plan. Without a receipt plan both are 0, and the period counts as not completed.
    const { planAmount = 0, payedAmout = 0 } = period.receiptPlan ?? {}
    return {
      period: period.planNum,
      reqfundPlanAmount: period.planAmount,
      reqfundPayedAmount: period.payedAmout,
      receiptPlanValidate: {
        // Nothing has been paid by a contract that was voided.
        completed: !!period.receiptPlan && payedAmout >= planAmount,
        needValidate: true,
        planNum: period.receiptPlanNum,
        planAmount,
        payedAmount: payedAmout,
      },
      checkTaskValidateList: period.acceptances,
    }
  })
  const involvedPeriods = involved.map(({ planNum }) => planNum)
  // A period that is not involved cannot block the request. An involved one needs its receipt
  // completed and all its acceptances done; a period without acceptances meets the second
  // condition.
  const isReady = ({ period, receiptPlanValidate, checkTaskValidateList }: (typeof periodValidateList)[number]) =>
    !involvedPeriods.includes(period) ||
    (receiptPlanValidate.completed && checkTaskValidateList.every(({ completed }) => completed))
  // The check for at least one involved period is needed because every would also hold if none
  // were involved, and a request would pass with no period to charge.
  return {
    mode,
    canReqfund: involvedPeriods.length > 0 && periodValidateList.every(isReady),
    involvedPeriods,
    periodValidateList,
  }
}

/** What the cashier has paid so far. */
export function remittances(db: Database, request: StoredRequest): ReqfundRemit[] {
  // The delay runs from the creation of the request, not from its approval.
  const paidAt = request.createTime + PAID_AFTER * DAY_MS
  if (!isAgreed(request) || paidAt > Date.now()) return []
  const [cashier] = holders(db, 'Finance', request.customerId)
  const total = Number(request.requestMoney)
  // Half of the limit is held back as the second part: 20000 is paid as 14000 and 6000, while
  // exactly 12000 is paid at once. The second part is dated an hour after the first.
  const parts = total > PAID_AT_ONCE ? [total - PAID_AT_ONCE / 2, PAID_AT_ONCE / 2] : [total]
  return parts.map((remitMoney, index) => ({
    id: `${request.id}9${index}`,
    createTime: paidAt + index * 3_600_000,
    ...authorOf(cashier!),
    remitMoney,
    remitUserName: request.reqfundDetailList[0]?.userName,
    attachmentList: [],
  }))
}

const STATES: Record<ReqfundStatus, string> = {
  auditing: '待审核',
  todo_pay: '待打款',
  pay: '已打款',
  nopass: '审核不通过',
  cancel: '已作废',
}

export function showRequest(request: StoredRequest, db: Database) {
  const remits = remittances(db, request)
  // An agreed request is shown as paid or still to be paid, depending on its payments; others keep
  // their stored status. Filters on status must therefore work on the shown request.
  const auditStatus = (isAgreed(request) ? (remits.length ? 'pay' : 'todo_pay') : request.auditStatus) as ReqfundStatus
  const site = siteOf(db, request.projectId)
  const tasks = allTasks(siteTasks(db, site.id))
  // Once there is any payment, a line counts as paid in full. Task ids that are no longer in the
  // site's plan are left out of the names.
  const lines = request.reqfundDetailList.map((line) => ({
    ...line,
    workerTypeName: line.workerType && budgetOf(6, line.workerType)?.name,
    payedRemitMoney: remits.length ? Number(line.requestMoney) : 0,
    workTaskNames: line.workTaskIds
      ?.split(',')
      .flatMap((id) => tasks.find((task) => task.id === id)?.name ?? [])
      .join('、'),
  }))
  // The stored request is spread first, so that the enriched lines and the derived status replace
  // its own.
  return {
    ...request,
    reqfundDetailList: lines,
    no: `QK${request.id}`,
    typeName: descOf('ReqfundTypeEnum', 'value', request.type),
    settlementTypeDesc: descOf('ReqfundSettlementTypeEnum', 'name', request.settlementType),
    schemeComprehensiveName: expenses.find(({ id }) => id === request.schemeComprehensiveId)?.name,
    workerTypeName: lines[0]?.workerTypeName,
    remitUser: [...new Set(lines.map(({ userName }) => userName))].join('、'),
    auditStatus,
    auditStatusName: STATES[auditStatus],
    project: { constructionMode: site.constructionMode },
    lastRemitDt: remits.at(-1)?.createTime,
  }
}

/** All that the list of a project manager's requests tells of one: its payments are summed up. */
const SUMMED = [
  ...['id', 'no', 'type', 'typeName', 'workerTypeName', 'requestMoney', 'remitUser', 'remark', 'lastRemitDt'],
  ...['auditStatus', 'auditStatusName', 'createTime', 'creator', 'postName', 'avatar'],
  ...['attachmentList', 'picAttachmentList'],
]

/**
 * The lines are cut down to their material names; fields outside SUMMED do not reach the list.
 */
const sumUp = (request: ReturnType<typeof showRequest>) => ({
  ...Object.fromEntries(Object.entries(request).filter(([field]) => SUMMED.includes(field))),
  reqfundDetailList: request.reqfundDetailList.map(({ materialBaseDataName }) => ({ materialBaseDataName })),
})

/** With how the site stands, for those who decide on it. */
function showWithSite(request: StoredRequest, db: Database) {
  const { settlementMoney } = siteDue(db, siteOf(db, request.projectId))
  // The request being decided on is left out, so the remainder tells what is available before it.
  // Main materials do not count against the site.
  const others = spent(db, request.customerId, request.id).filter(({ type }) => isPaidBySite(type))
  const projectReqfundMoney = sumOf(others)
  // With a settlement of 50000 and 30000 asked for by others, 20000 remains. The figure turns
  // negative when more was asked for than is due.
  const remainingReqfundMoney = addAmounts([settlementMoney, -projectReqfundMoney])
  return { ...showRequest(request, db), settlementMoney, projectReqfundMoney, remainingReqfundMoney }
}

interface RequestQuery {
  customerId: string
  involvedPeriod?: string
  auditStatusList?: string[]
  types?: number[]
  userReqfundTypeList?: number[]
  userType?: string | null
  permission?: boolean
  pageNo: number
  pageSize: number
}

const find = (db: Database, id?: string) => findIn(fundRequests(db), id, '请款单不存在或已删除')

export function fundRequestArea(rest: Service) {
  serveDocuments(rest, {
    auditType: 'REQ_FUND',
    records: fundRequests,
    isCorrected: true,
    isVoidedFirst: true,
    paths: { detail: 'GET /reqfund/detail', save: ['/reqfund/save', '/reqfund/update'], remove: '/reqfund/delete' },
    toRecord(form: Reqfund, { db, known }) {
      const { settlementType, remark, schemeComprehensiveId, attachmentList, picAttachmentList } = form
      // A missing type becomes NaN, which the first check refuses like 0.
      const [type, lines] = [Number(form.type), form.reqfundDetailList ?? []]
      // An empty list satisfies each of the every tests, so the last check also asks for at least
      // one line.
      check([
        [type, '请选择请款类型'],
        [!SETTLED_TYPES.includes(type) || settlementType, '请选择结算类型'],
        [!WAGES.includes(type) || lines.every(({ workerType }) => workerType), '请选择工资类型'],
        [!MATERIALS.includes(type) || lines.every(({ materialBaseDataId }) => materialBaseDataId), '请选择材料类别'],
        // The number 0 stands for what was no amount; a typed "0" is one.
        [lines.every(({ requestMoney }) => requestMoney && isAmount(requestMoney)), '请输入正确的请款金额'],
        [lines.length && lines.every(({ userId }) => userId), '请选择打款对象'],
      ])
      const { customerId } = form
      // The total is computed from the lines; a total sent with the form is not used.
      const requestMoney = addAmounts(lines.map((line) => line.requestMoney))
      // The period comes from the form, then from the stored request, then from the first open
      // period. An empty string in the form counts as not given.
      const involvedPeriod =
        form.involvedPeriod || (known?.involvedPeriod ?? openPeriods(requestPeriods(db, customerId))[0]?.planNum)
      // The known request is excepted, so a correction is measured as if it replaced the old
      // amount.
      const verdict = validatePeriods(db, { customerId, involvedPeriod, requestMoney, reqfundId: known?.id })
      // Those who approve a request know how the site stands: they may correct it all the same.
      check([[verdict.canReqfund || known?.auditStatus === 'auditing', periodVerdict(verdict)]])
      return {
        ...{ settlementType, remark, schemeComprehensiveId, attachmentList, picAttachmentList },
        ...{ type, requestMoney, reqfundDetailList: lines, involvedPeriod },
      }
    },
    show: showWithSite,
  })

  const page = ({ input, db, user }: Call<RequestQuery>) => {
    const shown = requestsOf(db, input.customerId)
      .filter(({ creatorId }) => input.permission !== false || creatorId === user.id)
      .filter(({ type }) => !input.userType || isPaidBySite(type))
      .map((request) => showRequest(request, db))
      .filter(
        ({ involvedPeriod, auditStatus, type }) =>
          passes(String(involvedPeriod), input.involvedPeriod) &&
          passes(auditStatus, input.auditStatusList) &&
          passes(type, input.types),
      )
    return pageOf(
      shown.sort((one, other) => other.createTime - one.createTime),
      input,
    )
  }
  rest.post('/reqfund/page', page)
  rest.post<RequestQuery>('/reqfund/queryListByUserType', ({ input, ...call }) => {
    // A non-empty list merely switches on types 2 and 3; its own values are not used. They are
    // added to the types asked for, so the result holds both groups.
    const own = input.userReqfundTypeList?.length ? MANAGERS_OWN : []
    const { records, total } = page({ ...call, input: { ...input, types: [...(input.types ?? []), ...own] } })
    return { records: records.map(sumUp), total }
  })
  rest.get('/reqfund/remit/list', ({ input, db }) => remittances(db, find(db, input.id)))
  // Here permission is compared as the text "false", unlike in page, where it is a boolean.
  rest.get('/reqfund/statisticsMoney', ({ input, db, user }) => {
    const requests = requestsOf(db, input.customerId!).filter(
      (request) => isAgreed(request) && (input.permission !== 'false' || request.creatorId === user.id),
    )
    const requestMoneyTotal = sumOf(requests)
    const paid = requests.flatMap((request) => remittances(db, request))
    const payedRemitMoneyTotal = addAmounts(paid.map(({ remitMoney }) => remitMoney))
    // What is agreed but not yet paid: 30000 agreed with 20000 paid leaves 10000.
    const payingRemitMoneyTotal = addAmounts([requestMoneyTotal, -payedRemitMoneyTotal])
    return { requestMoneyTotal, payingRemitMoneyTotal, payedRemitMoneyTotal }
  })

  rest.post<{ id: string; cancelReason: string }>('/reqfund/cancel', ({ input, db }) => {
    const request = find(db, input.id)
    if (!input.cancelReason) throw new Refusal('请输入作废原因')
    if (request.auditStatus === 'cancel') throw new Refusal('该请款单已作废')
    // Payments depend on the age of the request, so an agreed one can be cancelled only until its
    // payment falls due.
    if (remittances(db, request).length) throw new Refusal('该请款单已打款，不能作废')
    request.cancelReason = input.cancelReason
    // An agreed request has its status set directly, while one that is not agreed is ended through
    // its process and so needs a process id.
    if (isAgreed(request)) request.auditStatus = 'cancel'
    else cancelProcess(db, request.processInstanceId!)
  })
}
