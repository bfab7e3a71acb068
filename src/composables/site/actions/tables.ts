/*
 * Declares what a user can do with a site and arranges it as two menus, one for the rows of a list
 * and one for the foot of a site's page. Every entry comes from one small factory and carries a
 * name, a permission, the function to run, its guards in order and, where needed, a test of
 * whether it shows. Both menus draw on the same entries; where they need different parameters or
 * guards, a function makes the entry for each. The site itself arrives only as the target handed
 * to those functions.
 */
import { showAlert, showToast } from '@/core/feedback'
import type { PageParams } from '@/core/navigation'
import { openForm, openPage, previewSheet } from '../../record/actionEffects'
import {
  hasCostControl,
  leaveSheet,
  noApprovedChangeOrders,
  notSwitchedOff,
  permitted,
} from '../../record/actionGuards'
import type { FeedKind } from '../recordKinds'
import { allowBlanking, cancelCompletion, closeProject, startWork } from './effects'
import {
  canComplete,
  completedLately,
  isBuilding,
  isCompleted,
  isStopped,
  isWaiting,
  noPendingStop,
  notCompleted,
  siteNotStopped,
  siteStarted,
} from './guards'
import type { SiteAction, SiteGuard, SiteTarget } from './useSiteActions'

/**
 * The order counts: lists that add a check of their own place it before or after these three.
 * Actions that name no guards share this very array, so it must not be changed in place.
 */
const usual: SiteGuard[] = [notSwitchedOff, permitted, leaveSheet]
const onceStarted = [...usual, siteStarted]

/**
 * Guards given in `more` replace the usual ones, because it is spread last; a call that wants both
 * has to spread `usual` or `onceStarted` itself. 派工 passes nothing and gets the three usual
 * guards, while 停工 spreads them and adds noPendingStop, which makes four.
 */
const action = (
  name: string,
  permission: string,
  run: SiteAction['run'],
  more: Partial<SiteAction> = {},
): SiteAction => ({ name, permission, run, guards: usual, ...more })

/**
 * Keeps to the usual guards without siteStarted, since this is the step that starts the work.
 */
const start = action(
  '开工',
  'startWork',
  (target) => startWork(target, '您的工地是否确定今日开工，开工后不可恢复，是否立即开工'),
  { icon: 'kaigong1', visible: isWaiting },
)

/**
 * The sheet comes with the target, so the list and the page can each open their own. It is renamed
 * while unpacking because this constant already has its name.
 */
const clockIn = action('打卡', 'checkIn', ({ id, clockIn: openSheet }) => openSheet(id), {
  icon: 'daka1',
  guards: onceStarted,
})

/** What begins a record of each kind. */
const records: Record<FeedKind, SiteAction> = {
  broadcast: action('播报', 'broadcast', openForm('work-site-broadcast'), { icon: 'bobao', guards: onceStarted }),
  acceptance: action('验收', 'acceptance', openForm('work-site-acceptance'), {
    icon: 'yanshou',
    guards: [...onceStarted, notCompleted(() => showToast('该工地状态为已竣工，不能操作验收。'))],
  }),
  inspection: action('巡检', 'inspection', openForm('work-site-inspection'), {
    icon: 'xunjian',
    guards: [...onceStarted, notCompleted(() => showToast('该工地状态为已竣工，不能操作巡检。'))],
  }),
  rectification: action('整改', 'rectification', openForm('work-site-rectification'), {
    icon: 'zhenggai',
    guards: onceStarted,
  }),
  penaltyTicket: action('罚单', 'penaltyTicket', openForm('work-site-penalty-ticket'), { guards: onceStarted }),
  postpone: action('延期申请', 'extensionRequest', openForm('work-site-postpone'), {
    guards: [...onceStarted, notCompleted(() => showToast('当前工地已竣工，不能申请延期'))],
  }),
  suspendResume: action(
    '停工',
    'suspendAndResume',
    openForm('work-site-suspend-resume', { title: '停工', stopWorkId: '' }),
    {
      // The opposite of the test for 复工, which has the same permission and form, so the two take
      // turns and never show together.
      visible: (target) => !isStopped(target),
      enabled: isBuilding,
      guards: [...usual, noPendingStop],
    },
  ),
}
/** Those that have no place of their own below stand with the papers. */
const { broadcast, acceptance, inspection, rectification, penaltyTicket, suspendResume: stop, ...others } = records

// How far the site has got.
const dispatchWork = action('派工', 'dispatchWork', openForm('work-site-dispatch-work'))
/**
 * The parameters depend on the site, so the opener is made at the moment of use and called at once
 * with the same target. A missing stopWorkId becomes an empty string, which is what 停工 sends.
 */
const resume = action(
  '复工',
  'suspendAndResume',
  (target) => openForm('work-site-suspend-resume', { title: '复工', stopWorkId: target.site.stopWorkId ?? '' })(target),
  { visible: isStopped, guards: [...usual, noPendingStop] },
)
/**
 * A function, because the two menus give the form different titles. siteNotStopped stands before
 * the usual guards, so its check has its turn ahead of leaveSheet.
 */
const finishNodes = (title: string) =>
  action('完工', 'projectFinished', openForm('work-site-select-task-nodes', { title, finished: 'true' }), {
    icon: 'wangong',
    guards: [siteNotStopped('任务完工'), ...onceStarted],
  })
/**
 * Opens the same form as 完工, but with finishedCancel in place of finished; the two must not be
 * mixed up, as the route alone doesn't tell them apart.
 */
const reopenNodes = action(
  '取消完工',
  'FinishWorkCancel',
  openForm('work-site-select-task-nodes', {
    title: '选择取消完工节点任务',
    finishedCancel: 'true',
    completeSelect: 'true',
  }),
  {
    guards: [
      siteNotStopped('任务取消完工'),
      ...onceStarted,
      notCompleted(() => showAlert('当前工地已竣工，不能操作取消任务完工。')),
    ],
  },
)
const complete = action(
  '竣工',
  'projectCompleted',
  openPage('project-completed', ({ id, customerId }) => ({ projectId: id, customerId })),
  {
    // Gives way to 取消竣工 once isCompleted holds, since that entry uses the same test without the
    // negation.
    visible: (target) => !isCompleted(target),
    guards: [siteNotStopped('工地竣工'), ...onceStarted, canComplete],
  },
)
const undoCompletion = action('取消竣工', 'projectCompletedCancel', cancelCompletion, {
  visible: isCompleted,
  guards: [...usual, completedLately],
})

// Money, materials and papers.
const inPayments = (tagsChecked: string) => ({ tab: 'PaymentRecords', tagsChecked, pathName: 'project-detail' })
/**
 * The spread adds the tab to the ids: the page gets projectId, customerId, tab 'PaymentRecords',
 * tagsChecked 'requestFunds' and pathName 'project-detail'. 收款 uses the same helper with another
 * tag.
 */
const requestFunds = action(
  '项目请款',
  'requestFunds',
  openPage('request-funds', ({ id, customerId }) => ({ projectId: id, customerId, ...inPayments('requestFunds') })),
)
const blanking = action('工地下料', 'workSiteBlanking', openForm('work-site-blanking'))
/**
 * The menus differ only in the parameters: rows send customerId, showType and tableType, the
 * site's page just customerId.
 */
const orderMaterials = (params: (target: SiteTarget) => PageParams) =>
  action('选材下单', 'materialSelectionOrdering', openPage('material-selection-ordering', params))
/**
 * Whatever is left in `others` lands here, at present only 延期申请. A kind newly added to `records`
 * thus turns up in both menus by itself, unless it is taken out by name above.
 */
const papers = [
  action('材料签收', 'materialSign', openForm('material-sign')),
  action('项目变更', 'projectChange', openForm('change-project-contract'), {
    guards: [...usual, noApprovedChangeOrders],
  }),
  ...Object.values(others),
  action(
    '注意事项',
    '',
    openPage('precautions-list', ({ customerId }) => ({ fromType: 'project', customerId })),
  ),
  action(
    '分配门店',
    'assignStore',
    openPage('assign-store', ({ id, tableType }) => ({ projectId: id, tableType })),
  ),
  action('传资料', 'uploadDrawings', openForm('uploadDrawings')),
  action('收款', 'paymentInfo', openForm('paymentInfo', inPayments('collectAndRefund'))),
]

/** The figures of cost control. All but the account open over the sheet, which is there again afterwards. */
const costControl = (guards: SiteGuard[], accountGuards: SiteGuard[]) => [
  action(
    '施工预算',
    'constructionBudget',
    openPage('construction-budget-info', ({ customerId, site }) => ({ customerId, name: site.name })),
    { guards },
  ),
  action('项目结算', 'finalAccount', openForm('final-account'), { guards: accountGuards }),
  action('项目成控', 'projectCostControl', previewSheet('CustomerCostSchemeFile'), { guards }),
  action('项目利润', 'projectProfit', previewSheet('CustomerProjectProfitFile'), { guards }),
]

/**
 * Two pairs of opposites. The boolean handed to closeProject or allowBlanking is the state to
 * reach, not the present one, so it has to stay in step with the test beside it.
 */
const switches = [
  action('项目完结', 'completeProject', closeProject(true), {
    // Without closesProjects neither half of the pair shows. With it, an empty or missing
    // completionStatus offers 项目完结 and a set one offers the way back.
    visible: ({ closesProjects, site }) => closesProjects && !site.completionStatus,
  }),
  action('取消项目完结', 'cancelCompleteProject', closeProject(false), {
    visible: ({ closesProjects, site }) => closesProjects && !!site.completionStatus,
  }),
  action('禁止工地下料', 'prohibitedBlanking', allowBlanking(false), {
    // A set cuttingStatus means that blanking is allowed, so what is offered is to forbid it.
    visible: ({ controlsBlanking, site }) => controlsBlanking && !!site.cuttingStatus,
  }),
  action('恢复工地下料', 'recoverBlanking', allowBlanking(true), {
    // A missing cuttingStatus counts as forbidden: with controlsBlanking on and no status, this
    // entry shows and the one above doesn't.
    visible: ({ controlsBlanking, site }) => controlsBlanking && !site.cuttingStatus,
  }),
]

/** In the rows of the site list. */
export const ROW_ACTIONS: SiteAction[] = [
  ...[start, broadcast, clockIn, acceptance, rectification, penaltyTicket, dispatchWork, stop, resume],
  ...[finishNodes('选择完工节点'), complete, reopenNodes, undoCompletion, requestFunds, blanking],
  orderMaterials(({ customerId, tableType }) => ({ customerId, showType: 'project', tableType })),
  ...papers,
  ...costControl([notSwitchedOff, permitted, hasCostControl], [notSwitchedOff, permitted, hasCostControl, leaveSheet]),
  ...switches,
]

/** At the foot of a site's page. Whoever asks there for figures that don't exist learns that first, whatever the rights. */
export const PAGE_ACTIONS: SiteAction[] = [
  ...[start, broadcast, acceptance, inspection, finishNodes('选择完工节点任务'), rectification, penaltyTicket],
  ...[clockIn, dispatchWork, stop, resume, complete, reopenNodes, undoCompletion, requestFunds, blanking],
  orderMaterials(({ customerId }) => ({ customerId })),
  ...papers,
  ...costControl([hasCostControl, permitted], [hasCostControl, ...usual]),
  ...switches,
]
