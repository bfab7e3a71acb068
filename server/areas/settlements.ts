/*
 * Works out what sites and workers are due and compares it with the money requested and remitted.
 * The amounts due come from the site account, the requests and remittances from the fund requests,
 * and sums are made with addAmounts. The same helpers feed a manager's summary, the wage overviews
 * and a site's final account, so paid money is counted alike in all three. Only the remarks and
 * the closed state of an account are stored here; amounts are computed anew for each request.
 */
import type {
  ProjectCompletionInfo,
  ProjectCompletionItem,
  ProjectManagerSettlementSummary,
} from '../../src/api/settlement.ts'
import { addAmounts, type Amount } from '../../src/core/money.ts'
import { schemeOf } from '../data/costControl.ts'
import { customerOf, projects, siteOf } from '../data/customers.ts'
import { WAITING, type Project } from '../data/projects.ts'
import { handoverOf } from '../data/receipts.ts'
import { scopeFilter } from '../data/scopes.ts'
import type { Staff } from '../data/staff.ts'
import { teamMembers } from '../data/team.ts'
import { collection, type Database } from '../database.ts'
import {
  fundRequests,
  isPaidBySite,
  remittances,
  showRequest,
  spent,
  sumOf,
  type StoredRequest,
} from '../documents/fundRequests.ts'
import { describeLine } from '../documents/orderLines.ts'
import { penaltiesOn, SELF_RUN, siteDue, siteWork, usedMaterials, type SiteWork } from '../documents/siteAccount.ts'
import { Refusal, type Service } from '../service.ts'

const DAY_MS = 86_400_000
/** So long after a site was finished its account is still open. */
const OPEN_DAYS = 60
const WAGES = [1, 6]

const sumBy = <Row>(rows: Row[], amount: (row: Row) => Amount) => addAmounts(rows.map(amount))
/**
 * Counts what was actually remitted for these requests, which may be less than was asked for and
 * may come in several parts.
 */
const paidOn = (db: Database, requests: StoredRequest[]) =>
  sumBy(
    requests.flatMap((request) => remittances(db, request)),
    ({ remitMoney }) => remitMoney,
  )
/** What was asked for out of a site's settlement. */
const requestsOn = (db: Database, { customerId }: Project) =>
  spent(db, customerId).filter(({ type }) => isPaidBySite(type))

/**
 * Undefined when the team has no project manager, so callers read its fields with ?.
 */
const managerOf = (db: Database, site: Project) =>
  teamMembers(db).find(({ projectId, userType }) => projectId === site.id && userType === 'PROJECT_MANAGER')

function managerSettlement(db: Database, user: Staff): ProjectManagerSettlementSummary {
  const manages = scopeFilter(db, user, 'myManage')
  // A site counts if the user's scope covers it or if the user is its project manager in the team.
  // Sites that are still waiting to start are left out.
  const sites = projects(db).filter(
    (site) => site.constructionStatus !== WAITING && (manages(site) || managerOf(db, site)?.userId === user.id),
  )
  const listCOS = sites.map((site) => {
    const due = siteDue(db, site)
    const remitMoney = paidOn(db, requestsOn(db, site))
    // The percentage is a fraction of at most 1: 30,000 remitted of 40,000 due gives 0.75, and
    // 50,000 still gives 1. A site with nothing due counts as 1, which also avoids dividing by
    // zero.
    return {
      projectId: site.id,
      customerId: site.customerId,
      projectName: site.name,
      projectManagerName: managerOf(db, site)?.userName,
      ...due,
      remitMoney,
      percentage: due.settlementMoney > 0 ? Math.min(remitMoney / due.settlementMoney, 1) : 1,
      controlMethod: schemeOf(db, site.customerId)?.controlMethod,
    }
  })
  // The totals are summed from the rows returned with them, so the summary and the list agree.
  return {
    projectManagerName: user.name,
    projectCount: sites.length,
    packageProjectCount: sites.filter(({ constructionMode }) => constructionMode !== SELF_RUN).length,
    settlementMoney: sumBy(listCOS, ({ settlementMoney }) => settlementMoney),
    remitMoney: sumBy(listCOS, ({ remitMoney }) => remitMoney),
    listCOS,
  }
}

/** The wages that somebody has asked for, or gets; managers answer for all of them. */
function wagesOf(db: Database, user: Staff) {
  const manages = scopeFilter(db, user, 'myManage')
  return fundRequests(db).filter(
    (request) =>
      WAGES.includes(request.type) &&
      (manages(request) ||
        request.creatorId === user.id ||
        request.reqfundDetailList.some(({ userId }) => userId === user.id)),
  )
}

function wageTotals(db: Database, requests: StoredRequest[]) {
  // A request without a status becomes '' and so falls into neither group.
  const isIn = (states: string[]) => requests.filter(({ auditStatus = '' }) => states.includes(auditStatus))
  const [auditing, passed] = [isIn(['auditing']), isIn(['pass', 'auto_pass'])]
  const paid = paidOn(db, passed)
  // With 500 in audit and 2,000 passed, of which 1,200 is remitted, the total is 2,500, the
  // auditing part 500, the unpaid part 800 and the paid part 1,200. Requests in other states are
  // in none of these sums.
  return {
    requestMoneyTotal: sumOf([...auditing, ...passed]),
    auditingRequestMoneyTotal: sumOf(auditing),
    unpaid: addAmounts([sumOf(passed), -paid]),
    payedRemitMoneyTotal: paid,
  }
}

function wageProjects(db: Database, user: Staff) {
  const wages = wagesOf(db, user)
  return projects(db).flatMap((site) => {
    const requests = wages.filter(({ projectId }) => projectId === site.id)
    // An empty array makes flatMap drop the site, so only sites with wages are listed.
    if (!requests.length) return []
    // The unpaid sum is taken out because each caller returns it under a different field name.
    const { unpaid, ...totals } = wageTotals(db, requests)
    // Sorts the newest first. Sorting in place is harmless, as the filter above made a new array.
    const reqfundList = requests
      .sort((one, other) => other.createTime - one.createTime)
      .map((request) => showRequest(request, db))
    return { projectId: site.id, projectName: site.name, ...totals, payingRemitMoneyTotal: unpaid, reqfundList }
  })
}

/** What people have written on a site's final account, and whether it is closed. */
const accountNotes = collection(
  'accountNotes',
  (db) =>
    new Map(
      projects(db).map(({ id, finishDt }) => [
        id,
        {
          isClosed: !!finishDt && finishDt < Date.now() - OPEN_DAYS * DAY_MS,
          remark: finishDt ? '已与项目经理核对工程量，余款待业主尾款到账后支付。' : '',
          items: {} as Record<string, string>,
        },
      ]),
    ),
)

function siteFor(db: Database, customer?: string) {
  const site = projects(db).find(({ customerId }) => customerId === customer)
  if (!site) throw new Refusal('工地不存在')
  return site
}

function notesOf(db: Database, id: string) {
  const notes = accountNotes(db)
  // A site that has no notes yet gets an open, empty entry. It is put into the map before it is
  // returned, so what callers write to it is kept.
  if (!notes.has(id)) notes.set(id, { isClosed: false, remark: '', items: {} })
  return notes.get(id)!
}

/** Whether a request draws on a kind of work; its first line tells. */
const drawsOn = ({ types, code }: SiteWork['budgets'][number], { type, reqfundDetailList: [line] }: StoredRequest) =>
  types.includes(type) && (!code || code === line?.workerType || code === line?.materialBaseDataId)

function completionInfo(db: Database, site: Project): ProjectCompletionInfo {
  const { modifyMoney, ticketMoney, materialMoney, packageMoney, settlementMoney } = siteDue(db, site)
  const isSelfRun = site.constructionMode === SELF_RUN
  const customer = customerOf(db, site.customerId)
  const notes = notesOf(db, site.id)
  // Fetched once for the whole site; the rows below pick their shares from it, and the site's
  // totals use all of it.
  const requests = requestsOn(db, site)
  // The lines are gathered only if the account has any material money; otherwise every row's
  // material amount is zero.
  const materials = materialMoney ? usedMaterials(db, site.id).map((line) => ({ ...line, ...describeLine(line) })) : []
  const changes = { code: 'change', name: '工程变更', isPackage: !isSelfRun, auxiliary: 0, budgets: [] }
  // Changes get a row of their own when they amount to something. That row has no budgets, so no
  // penalties, materials or requests fall to it, and its settlement is just modifyMoney.
  const work: SiteWork[] = [...siteWork(db, site), ...(modifyMoney ? [{ ...changes, labour: modifyMoney }] : [])]

  const settlementItemCOS = work.map(({ code, name, isPackage, labour, auxiliary, budgets }): ProjectCompletionItem => {
    // Budgets without a code are dropped here, so a material without a category, read as '',
    // matches no row.
    const codes = budgets.map((budget) => budget.code).filter(Boolean)
    // Uses some, so a request counts once in a row even if it fits several of that work's budgets.
    const asked = requests.filter((request) => budgets.some((budget) => drawsOn(budget, request)))
    const ticketAmount = sumBy(
      penaltiesOn(db, site.id).filter(({ nodeMaterial }) => codes.includes(nodeMaterial)),
      ({ price }) => price,
    )
    const materialAmount = sumBy(
      materials.filter(({ materialCategoryId = '' }) => codes.includes(materialCategoryId)),
      ({ amount }) => amount,
    )
    // Penalties and used materials are taken off: labour of 10,000 and auxiliary of 2,000, less
    // 300 and 1,500, leave 10,200.
    const settlementAmount = addAmounts([labour, auxiliary, -ticketAmount, -materialAmount])
    const [reqfundAmount, paidAmount] = [sumOf(asked), paidOn(db, asked)]
    // Packaged work has one control amount covering labour and auxiliary, 12,000 in that example;
    // self-run work shows 10,000 and 2,000 apart. With 6,000 requested and 4,000 paid, 2,000 of
    // the requests is pending, and 6,200 of the settlement.
    return {
      materialCategory: code,
      materialCategoryName: name,
      constructionMode: isPackage ? 'mode_package' : 'mode_own',
      constructionModeName: isPackage ? '发包' : '自营',
      controlAmount: isPackage ? addAmounts([labour, auxiliary]) : labour,
      auxiliaryControlAmount: isPackage ? undefined : auxiliary,
      ...{ ticketAmount, materialAmount, settlementAmount, reqfundAmount, paidAmount },
      pendingAmount: addAmounts([reqfundAmount, -paidAmount]),
      pendingSettlementAmount: addAmounts([settlementAmount, -paidAmount]),
      remark: notes.items[code],
    }
  })
  // Taken over all of the site's requests and not summed from the rows, so a request that fits no
  // kind of work still counts.
  const [reqAmount, paidAmount] = [sumOf(requests), paidOn(db, requests)]
  // The settlement, package, penalty and material totals come from siteDue for the whole site and
  // are not added up from the rows.
  return {
    projectId: site.id,
    customerId: site.customerId,
    customerName: customer.name,
    projectManagerName: managerOf(db, site)?.userName,
    packageArea: Number(customer.houseArea) || undefined,
    contractDeliverDt: handoverOf(db, site.customerId),
    startDt: site.startDt ?? undefined,
    finishDt: site.finishDt ?? undefined,
    constructionMode: site.constructionMode,
    packageMode: schemeOf(db, site.customerId)?.packageMode,
    projectCompletionStatus: notes.isClosed,
    settleAmount: settlementMoney,
    totalPackageAmount: addAmounts([packageMoney, modifyMoney]),
    ticketAmount: ticketMoney,
    fuliaoReqAmount: materialMoney,
    paidAmount,
    reqAmount,
    unpaidAmount: addAmounts([reqAmount, -paidAmount]),
    pendingSettlementAmount: addAmounts([settlementMoney, -paidAmount]),
    whetherCheckOrderAmount: !isSelfRun,
    projectCompletionRemark: notes.remark,
    settlementItemCOS,
  }
}

/** What sites, their managers and their workers are due, and what of it has been paid. */
export function settlementArea(rest: Service) {
  rest.get('/projectInfo/projectManagerSettlement', ({ db, user }) => managerSettlement(db, user))

  rest.get('/worker/wages/statistics', ({ db, user }) => {
    // The figures cover the same requests as the project list, since both start from wagesOf.
    // Projects are counted through a Set, so several requests on one site count as one project.
    const wages = wagesOf(db, user)
    const { unpaid, ...totals } = wageTotals(db, wages)
    return {
      nickName: user.nickName,
      positionTypeName: user.position.typeName,
      projectCount: new Set(wages.map(({ projectId }) => projectId)).size,
      ...totals,
      todoPayMoneyTotal: unpaid,
    }
  })
  rest.get('/worker/wages/project', ({ db, user }) => wageProjects(db, user))

  rest.get('/project/completion/info', ({ input, db }) => completionInfo(db, siteFor(db, input.customerId)))
  rest.post('/project/completion/updateCompletionStatus', ({ input, db }) => {
    const site = siteOf(db, input.id)
    // Checked before the notes are touched, so the account of an unfinished site stays as it is.
    if (!site.finishDt) throw new Refusal('工地尚未竣工，不能完结结算')
    notesOf(db, site.id).isClosed = true
  })
  rest.post<{ projectId: string; projectCompletionRemark: string }>(
    '/project/completion/updateCompletionRemark',
    ({ input, db }) => {
      notesOf(db, siteOf(db, input.projectId).id).remark = input.projectCompletionRemark
    },
  )
  rest.post<{ customerId: string; materialCategory: string; remark: string }>(
    '/project/completion/updateCompletionItemRemark',
    ({ input, db }) => {
      const { id } = siteFor(db, input.customerId)
      // The key is the work's code, which completionInfo returns as materialCategory and uses to
      // find the remark again. An earlier remark under that code is replaced.
      notesOf(db, id).items[input.materialCategory] = input.remark
    },
  )
}
