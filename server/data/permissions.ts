/*
 * Works out which permission codes a position gets and returns them as buttons under their menus.
 * `within` and `below` spell out the full codes once, when the module loads, and `MENUS` holds
 * them. `permissionMenu` then takes the position's rules from `MEMBERS` and keeps a code if a rule
 * matches it and no refusal pattern does. The rules are broad and the refusals cut pieces out of
 * them, so a change to either has to be checked against the other.
 */
import type { PositionType } from './positions.ts'

const SCOPES = ['myCreate', 'myServe', 'myManage']
/**
 * Gives each scope's own code first, then one for each action: `/project/potential` with
 * `myCreate` and `create follow` yields `/project/potential/myCreate`, then the same with
 * `/create` and with `/follow`. The empty string in front is what yields the bare code.
 */
const within = (list: string, scopes: string[], actions: string) =>
  scopes.flatMap((scope) =>
    ['', ...actions.split(/\s+/).map((action) => `/${action}`)].map((end) => list + '/' + scope + end),
  )
const below = (base: string, ends: string) => ends.split(/\s+/).map((end) => `${base}/${end}`)

/**
 * Spliced into the lists of both 工地 and 客户, so an action added here appears in each of their
 * scopes. As the lists are split at whitespace, line breaks do no harm, but a list has to start
 * right after its backtick, or an empty action comes first.
 */
const PANEL_ACTIONS = `addServiceTeam editServiceTeam deleteServiceTeam editDrawings deleteDrawings
  importantFile importantFile/add cancelContract deleteContractAttachment
  viewCollectAndRefund viewCollectPlan viewRequestFunds cancelPay deleteCancelPay deletePaymentAttachment
  Pleaseinvoice deleteCancelPleaseinvoice materialSelectionOrdering/modifyRemark`

/** All permission codes that the app's pages ask for, by the menu they belong to. */
const MENUS: Record<string, string[]> = {
  工作台: [
    ...below('/workbench', 'customerServer constructionManagement constructionSupervision'),
    ...below('/workbench/toolbox', 'report-work-list clock-in-record other-approval'),
    ...within(
      '/workbench/customerServer',
      ['myServe', 'myManage'],
      `daiGenJin daiPaiChi daiLiangChi daiChuTu daiBaoJia daiHeTongQianDing daiShouKuan daiXuanCai xiangMuFaQi
       zhuCaiXiaDan`,
    ),
    ...within(
      '/workbench/constructionManagement',
      ['myServe', 'myManage'],
      'daiKaiGong shiGongZhong daiZhengGai shiGongYanQi junGongYanQi yiTingGong daiChuKuApp daiQianShou',
    ),
    ...within('/workbench/constructionSupervision', ['myServe', 'myManage'], 'sheBeiZaiXian sheBeiLiXian'),
  ],
  工地: [
    ...below('/project/project', 'showTel showDelay showAmountQuantity'),
    '/customerViewToggle',
    ...below('/project/project', 'precautions/edit precautions/delete'),
    ...within(
      '/project/project',
      SCOPES,
      `startWork broadcast checkIn acceptance inspection rectification penaltyTicket dispatchWork suspendAndResume
       projectFinished projectCompleted FinishWorkCancel projectCompletedCancel requestFunds materialSelectionOrdering
       materialSelectionOrdering/modifyRemark
       materialSign projectChange extensionRequest assignStore uploadDrawings paymentInfo constructionBudget finalAccount
       projectCostControl projectProfit completeProject cancelCompleteProject prohibitedBlanking recoverBlanking
       workSiteBlanking workSiteBlanking/goBlanking workSiteBlanking/blanking workSiteBlanking/copy
       workSiteBlanking/editOrder workSiteBlanking/sign workSiteBlanking/cancel workSiteBlanking/moveBack
       workSiteBlanking/forward editName importTemplate addTaskStage planStartDtEditAfterProjectStarted
       editOthersBroadcast DeleteSnapshot offlineReport gongdima contractQuotation checkContractQuotation/checkContract
       checkContractQuotation/checkQuotation ${PANEL_ACTIONS}`,
    ),
  ],
  客户: [
    ...below('/project/service', 'showTel showAmountQuantity customerViewToggle'),
    ...below('/project/service', 'precautions/edit precautions/delete'),
    ...within(
      '/project/service',
      SCOPES,
      `create sendRuler uploadDrawings collection contractQuotation contractQuotation/contract contractQuotation/quote
       contractQuotation/editContract projectInit follow lostOrder distribution projectChange requestFunds
       projectControl suspendAndResume materialSelection materialSelection/ordering materialSelection/edit
       materialSelection/delete materialSelection/view materialSelectionOrdering/modifyRemark ${PANEL_ACTIONS}`,
    ),
    ...SCOPES.flatMap((scope) =>
      below('/customer/material/information', `update/${scope}_project delete/${scope}_project`),
    ),
  ],
  潜客: within('/project/potential', ['myCreate', 'myManage'], 'create follow trajectory distribution delete'),
  扫楼: below('/houses', 'manage realEstate manage/add manage/edit manage/delete manage/view manage/addRoom'),
  物料库: ['/materialManage', '/materialManage/viewCostPrice', '/materialManage/viewPackagePrice'],
  金额与报价: [
    ...below(
      '/project',
      'hidePrice showControlCost showCostControlAmount quotation/edit quotation/delete quotation/cancel',
    ),
    '/customerTable/checkPaymentRequest/otherConstructionMode',
  ],
  工地监控: ['/project/findProblem', '/project/holdAndTalk'],
  工地报名: ['/projectSign/showTel'],
}

/**
 * Matches anywhere in a code and minds case: `Control` hits `projectCostControl` and
 * `showControlCost`, and `[cC]ompleteProject` hits `cancelCompleteProject` but not
 * `projectCompleted`.
 */
const NOT_FOR_MEMBERS =
  /assignStore|distribution|finalAccount|Profit|Control|[cC]ompleteProject|(prohibited|recover)Blanking|deleteCancel|editOthers/

/** Who only builds voids nothing, fines nobody and takes no money. */
const NOT_FOR_WORKERS = /cancel(Contract|Pay)?$|Pleaseinvoice|penaltyTicket|paymentInfo/

/** Codes that a star ends stand for all that begin like them. */
const ENGINEERING =
  `/project/project/myCreate* /project/project/myServe* /project/project/show* /project/project/precautions*
  /project/service/myServe /project/findProblem /project/holdAndTalk /project/hidePrice /materialManage
  /workbench/constructionManagement /workbench/constructionManagement/myServe* /workbench/constructionSupervision
  /workbench/constructionSupervision/myServe* /workbench/toolbox*`.split(/\s+/)
/**
 * Without a star `/project/project/myServe` grants that code alone; the `check*` and `view*` rules
 * then add such actions as `checkIn` and `viewCollectPlan`. `update/my*` covers all three scopes,
 * while deleting that information has no rule.
 */
const SALES = `/project/service/myCreate* /project/service/myServe* /project/service/show* /project/service/precautions*
  /project/potential/myCreate* /project/project/myServe /project/project/myServe/check* /project/project/myServe/view*
  /project/project/show* /workbench/customerServer /workbench/customerServer/myServe* /workbench/toolbox* /houses*
  /customer/material/information/update/my* /materialManage`.split(/\s+/)

/**
 * A position that isn't listed here has no rules and so gets every code; one that is to be limited
 * needs an entry.
 */
const MEMBERS: Partial<Record<PositionType, string[]>> = {
  ProjectManager: ENGINEERING,
  ProjectManagerOutside: ENGINEERING,
  EngineeringHousekeeper: ENGINEERING,
  Worker: ENGINEERING,
  WorkerOutside: ENGINEERING,
  ShoppingGuide: SALES,
  Designer: SALES,
  CustomerService: SALES,
}

/**
 * A star compares plain text, not path segments, and also admits the bare code before it.
 * `/materialManage` without one doesn't let `/materialManage/viewCostPrice` through.
 */
const matches = (code: string, rule: string) =>
  rule.endsWith('*') ? code.startsWith(rule.slice(0, -1)) : code === rule

/** The menu tree with the buttons that a position may use; managers may use them all. */
export function permissionMenu(position: string) {
  const rules = MEMBERS[position as PositionType]
  // `startsWith` takes in `WorkerOutside` too. Both lose `workSiteBlanking/cancel`, which a
  // `ProjectManager` keeps.
  const isRefused = (code: string) =>
    NOT_FOR_MEMBERS.test(code) || (position.startsWith('Worker') && NOT_FOR_WORKERS.test(code))
  // The test for rules comes first, so refusals never touch a position without them.
  const allowed = (code: string) => !rules || (rules.some((rule) => matches(code, rule)) && !isRefused(code))
  // Menus stay even when no button is left. Button ids count what remains after filtering, so the
  // same code can have another id for another position; menu ids don't shift.
  return Object.entries(MENUS).map(([name, codes], index) => ({
    id: String(index + 1),
    name,
    type: 'MENU',
    children: codes
      .filter(allowed)
      .map((permission, order) => ({ id: `${index + 1}-${order + 1}`, type: 'BUTTON', permission, children: [] })),
  }))
}
