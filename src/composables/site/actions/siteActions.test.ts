/*
 * These tests tap the actions of a site, in a row of the list and on its own page, and look at
 * what the user meets. actionsOf builds the fake server, the switches, the rights and the target
 * for one situation; meet taps and reduces the result to a single value that the tables can
 * compare. Timers are fake, so a tap is started without being awaited and the clock is then moved
 * on. Warned, changed, feedback, preview and the push mock are shared and must be reset before
 * each test.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import {
  BUILDING,
  COMPLETED,
  STOPPED,
  WAITING,
  apiProjectInfoCheckOperationPermission,
  type ProjectListItem,
} from '@/api/project'
import type { UserInfo } from '@/api/session'
import { feedback } from '@/core/feedback'
import { push } from '@/core/navigation'
import { preview } from '@/core/preview'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok, refused, type SentRequest } from '@/test/fakeServer'
import { useRecordActions } from '../../record/useRecordActions'
import { useSwitchControl } from '../../record/useSwitchControl'
import { PAGE_ACTIONS, ROW_ACTIONS } from './tables'
import type { SiteTarget } from './useSiteActions'

// Only push is replaced, so the tests can read where a tap leads without a real page change.
vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), push: vi.fn() }))

const DAY_MS = 86_400_000
const SWITCH = { switchTypeCategory: 'closed', switchType: 'S' }

/**
 * What is left out is the plain case: a building site in a row, with the right granted and the
 * switch allowing the action.
 */
interface Situation {
  at?: 'row' | 'page'
  site?: Partial<ProjectListItem>
  /** The company has switched the action off for this site. */
  off?: boolean
  /** The user lacks the permission. */
  denied?: boolean
  /**
   * Replies by path without the leading /service; they win over the default answers of actionsOf.
   */
  answers?: Record<string, unknown>
}

let warned: number
let changed: number

/**
 * Each call installs a new fake server and sets the rights in the store again, so the latest call
 * decides what holds.
 */
function actionsOf(name: string, { at = 'row', site = {}, off, denied, answers = {} }: Situation) {
  const sent = fakeServer(({ path }: SentRequest) => {
    const operation = path.replace('/service', '')
    if (operation in answers) return answers[operation]
    // The only switch bears the name of the action under test, so off cannot touch any other
    // action.
    if (operation.endsWith('/config/list')) return ok([{ ...SWITCH, switchTypeDesc: name }])
    if (operation.endsWith('/checkOperationPermission')) return ok({ allowed: !off })
    // The phone number ends up at the end of the notice about a missing right. Other paths succeed
    // without data, which guards that need data read as a no.
    return operation === '/tenant/owner' ? ok({ phone: '139' }) : ok()
  })
  const switches = useSwitchControl({ category: 'closed', checkPermissionApi: apiProjectInfoCheckOperationPermission })
  const target: SiteTarget = {
    site: { id: '7', name: '江语海岸', customerId: 'c', constructionStatus: BUILDING, ...site } as ProjectListItem,
    id: '7',
    customerId: 'c',
    customerName: '苏艳',
    tableType: 'myServe',
    called: '该项目',
    clockIn: () => {},
    params: { from: 'here' },
    closesProjects: true,
    controlsBlanking: true,
    // Counts the reports of a change, so that a test can tell one from none or two.
    changed: () => changed++,
  }
  const table = at === 'row' ? ROW_ACTIONS : PAGE_ACTIONS
  // Grants what the table itself names, so a new action needs no entry here.
  useUserStore().permissionButton = denied
    ? []
    : table.map(({ permission }) => `/project/project/myServe/${permission}`)
  const actions = useRecordActions({ list: 'project', table, target: () => target, switches })
  // Looks through the buttons in sight before those in the sheet. An action that the site is not
  // offered is not found, and the tap then fails.
  const named = () => [...actions.inSight(), ...actions.inSheet()].find((action) => action.name === name)!
  // The callback receives the change orders that stand in the way; only their number is kept.
  const tap = () => actions.tap(named(), (orders) => (warned = orders.length))
  return { ...actions, tap, sent }
}

/** What the user meets after a tap: a page, a dialog, a toast, the pictures, or nothing. */
async function meet(name: string, situation: Situation) {
  // Not awaited, because a tap that opens a dialog stays pending until the dialog is closed.
  void actionsOf(name, situation).tap()
  await vi.advanceTimersByTimeAsync(50)
  const opened = vi.mocked(push).mock.calls.at(-1)?.[0]
  if (warned) return 'change orders'
  // The order matters when several things happened: change orders come first, then an opened page,
  // a dialog, a toast and last the number of pictures. A page therefore hides a toast shown on the
  // way.
  return opened ?? feedback.modal?.content ?? feedback.toast?.text ?? preview.value?.urls.length ?? 'nothing'
}

beforeEach(() => {
  vi.useFakeTimers()
  setActivePinia(createPinia())
  vi.mocked(push).mockClear()
  // Changed in place, since the code under test holds the same object.
  Object.assign(feedback, { modal: null, toast: null, loading: [] })
  preview.value = null
  warned = changed = 0
})
afterEach(() => void vi.useRealTimers())

const stopped = { constructionStatus: STOPPED, stopWorkId: 's' }
const waiting = { constructionStatus: WAITING }
/**
 * One day beyond the 90 within which a completion can be taken back.
 */
const completed = { constructionStatus: COMPLETED, finishDt: Date.now() - 91 * DAY_MS }

const DENIED = '当前账号暂无此权限，如需开通，请联系系统管理员139'
const NOT_CONTROLLED = '该客户还未进行新成控，暂无项目利润数据。'
const PENDING = '当前工地已发起停工审核，请勿重复发起流程'
const scheme = { '/cost/scheme/getByCustomerId': ok({ controlMethod: 'package' }) }
/**
 * One file in the answer, hence the outcome 1 where the sheet is shown.
 */
const sheet = { ...scheme, '/profit/getCustomerFile': ok([{ path: 'a.png' }]) }
const stops = (auditStatus: string) => ({ '/stopReturnWork/selectInfoPage': ok({ records: [{ auditStatus }] }) })
/**
 * The second contract has passed but is no change. The 'auditing' case opens the form in spite of
 * it, so it does not count as a change order.
 */
const contracts = (auditStatus: string) => ({
  '/customer/contract/list': ok([{ contractChangeType: 'add', auditStatus }, { auditStatus: 'pass' }]),
})

// Several obstacles at once show which is met first. Stopped, off and denied together give the
// notice about the stop; off and denied together give nothing, and not the notice about the right.
// For the profit figures the order differs: a row tests the right before it asks for them, the
// page asks first.
describe('a tap is tested in this order', () => {
  it.each<[situation: string, name: string, Situation, outcome: unknown]>([
    ['the stop of the site', '竣工', { site: stopped, off: true, denied: true }, /不能操作工地竣工。请先复工后再操作/],
    ['then the switch', '工地下料', { off: true, denied: true }, 'nothing'],
    ['then the right', '工地下料', { denied: true }, DENIED],
    ['then whether the site has begun', '播报', { site: waiting }, '当前工地待开工，请先进行开工操作'],
    ['at last the action', '播报', {}, 'work-site-broadcast'],

    ['in a row the right, then the figures', '项目利润', { denied: true }, DENIED],
    ['in a row the figures last', '项目利润', {}, NOT_CONTROLLED],
    ['on the page the figures first', '项目利润', { at: 'page', denied: true, off: true }, NOT_CONTROLLED],
    ['on the page then the right', '项目利润', { at: 'page', denied: true, off: true, answers: scheme }, DENIED],
    ['on the page no switch hides them', '项目利润', { at: 'page', off: true, answers: sheet }, 1],
    ['in a row a switch does', '项目利润', { off: true, answers: sheet }, 'nothing'],
    ['the account is switched off on both', '项目结算', { at: 'page', off: true, answers: scheme }, 'nothing'],
  ])('%s (%s)', async (_, name, situation, outcome) => {
    // Text must match exactly and a number counts pictures; a pattern serves where only part of
    // the notice matters.
    const met = await meet(name, situation)
    if (outcome instanceof RegExp) expect(met).toMatch(outcome)
    else expect(met).toBe(outcome)
  })
})

// Pairs that differ in one value mark the limits: a completion 91 days old is refused and one of
// 89 days leads to the question, while a stop under audit or turned down blocks another and a
// passed one does not.
it.each<[name: string, Situation, outcome: string]>([
  ['验收', { site: completed }, '该工地状态为已竣工，不能操作验收。'],
  ['取消完工', { site: completed }, '当前工地已竣工，不能操作取消任务完工。'],
  ['延期申请', { site: completed }, '当前工地已竣工，不能申请延期'],
  ['停工', { site: completed }, DENIED],
  ['取消竣工', { site: completed }, '当前工地竣工已超过90天，不能操作取消竣工。'],
  ['取消竣工', { site: { ...completed, finishDt: Date.now() - 89 * DAY_MS } }, '是否确认取消竣工？'],
  ['停工', { answers: stops('nopass') }, PENDING],
  ['停工', { answers: stops('auditing') }, PENDING],
  ['停工', { answers: stops('pass') }, 'work-site-suspend-resume'],
  ['复工', { site: stopped, answers: { '/stopReturnWork/selectInfoPage': refused() } }, 'work-site-suspend-resume'],
  ['项目变更', { answers: contracts('auto_pass') }, 'change orders'],
  ['项目变更', { answers: contracts('auditing') }, 'change-project-contract'],
  ['项目变更', { answers: { '/customer/contract/list': refused('稍后再试') } }, '稍后再试'],
  ['项目利润', { answers: { '/cost/scheme/getByCustomerId': refused('稍后再试') } }, '稍后再试'],
  ['竣工', { answers: { '/project/completed/canCompleted': ok(true) } }, 'project-completed'],
])('%s: %o', async (name, situation, outcome) => {
  expect(await meet(name, situation)).toBe(outcome)
})

/** Sites among which every action has one that it is meant for. */
const SITES: Partial<ProjectListItem>[] = [
  { cuttingStatus: 1 },
  { completionStatus: 1, cuttingStatus: 0 },
  { constructionStatus: WAITING },
  { constructionStatus: STOPPED },
  { constructionStatus: COMPLETED, finishDt: Date.now() },
]

it.each(['row', 'page'] as const)(
  'runs no action of a %s without its right, also once the notice is closed',
  async (at) => {
    // Walks through the whole table, so an action added later is tested without a change here.
    const table = at === 'row' ? ROW_ACTIONS : PAGE_ACTIONS
    const ran: string[] = []
    // The real effects are replaced by a note of the name. What is tested is whether the guards
    // let an action through, not what it does.
    for (const action of table) vi.spyOn(action, 'run').mockImplementation(() => void ran.push(action.name))
    // Without these answers the guards on profit and completion would stop their actions even for
    // a user who has the right.
    const answers = { ...scheme, '/project/completed/canCompleted': ok(true) }

    async function tapAll(denied: boolean) {
      // Both rounds return this same array, so the first result must be compared before the second
      // round empties it.
      ran.length = 0
      for (const { name } of table) {
        // Tells whether the site shows the action at all, as 开工 needs a waiting site and 复工 a
        // stopped one.
        const offers = (site: Partial<ProjectListItem>) => {
          const { inSight, inSheet } = actionsOf(name, { at, site })
          return [...inSight(), ...inSheet()].some((action) => action.name === name)
        }
        // The search for a site runs before the outer actionsOf, which then sets the rights anew.
        // Otherwise the probing calls, which grant everything, would undo denied.
        void actionsOf(name, { at, site: SITES.find(offers), denied, answers }).tap()
        await vi.advanceTimersByTimeAsync(50)
        // Agrees to a dialog if one is open. For a denied action this closes the notice, after
        // which the action must still not run.
        feedback.modal?.close({ confirm: true, content: '' })
        await vi.advanceTimersByTimeAsync(50)
      }
      return ran
    }
    expect(await tapAll(false)).toEqual(table.map(({ name }) => name))
    // Without rights only those actions run that name no permission.
    expect(await tapAll(true)).toEqual(table.filter(({ permission }) => !permission).map(({ name }) => name))
  },
)

// The same path serves both directions of 工地下料, so the data must tell them apart: 0 forbids and 1
// allows.
it.each<[name: string, site: Partial<ProjectListItem>, path: string, data: object]>([
  ['开工', { constructionStatus: WAITING }, '/projectInfo/start', { projectId: '7' }],
  ['取消竣工', { constructionStatus: COMPLETED }, '/projectInfo/cancelFinish', { id: '7' }],
  ['项目完结', { completionStatus: 0 }, '/projectInfo/completeProject', { id: '7' }],
  ['取消项目完结', { completionStatus: 1 }, '/projectInfo/cancelCompleteProject', { id: '7' }],
  ['禁止工地下料', { cuttingStatus: 1 }, '/projectInfo/updateCuttingStatus', { id: '7', cuttingStatus: 0 }],
  ['恢复工地下料', { cuttingStatus: 0 }, '/projectInfo/updateCuttingStatus', { id: '7', cuttingStatus: 1 }],
])('%s does what it says, and only once the user has agreed', async (name, site, path, data) => {
  const { tap, sent } = actionsOf(name, { site })
  const writes = () => sent.filter((request) => request.path === `/service${path}`).map((request) => request.data)
  // The user declines the first time and agrees the second.
  for (const confirm of [false, true]) {
    void tap()
    await vi.advanceTimersByTimeAsync(50)
    // Checked before each answer, so the second round also proves that declining wrote nothing.
    expect(writes()).toEqual([])
    feedback.modal!.close({ confirm, content: '' })
    await vi.advanceTimersByTimeAsync(50)
  }
  // Comparing the whole list shows that the request was sent once and not twice.
  expect(writes()).toEqual([data])
})

it('lets the works go on that this stop has interrupted', async () => {
  // The id of the stop comes from the site itself and must reach the form among its parameters.
  await meet('复工', { site: stopped })
  expect(push).toHaveBeenCalledWith('work-site-suspend-resume', expect.objectContaining({ stopWorkId: 's' }))
})

it('holds a tap back while the sheet still asks what the company forbids', async () => {
  const { openSheet, tap } = actionsOf('播报', { off: true })
  // Neither call is awaited, so the tap falls into the time in which the answer on the switch is
  // still open. An action without an answer counts as allowed, so a tap that did not wait would
  // open the page.
  void openSheet()
  void tap()
  await vi.advanceTimersByTimeAsync(50)
  expect(push).not.toHaveBeenCalled()
})

it('offers a site what its state and the company allow', () => {
  const names = (site: Partial<ProjectListItem>, at: Situation['at'] = 'row') => {
    // No single action is under test, so the switch gets an empty name that matches none of them.
    const actions = actionsOf('', { site, at })
    return [actions.inSight(), actions.inSheet()].map((part) => part.map(({ name }) => name))
  }
  // Four actions are in sight. When 开工 leads for a waiting site, 整改 gives up its place.
  expect(names(waiting)[0]).toEqual(['开工', '播报', '打卡', '验收'])
  expect(names({})[0]).toEqual(['播报', '打卡', '验收', '整改'])
  expect(names(waiting, 'page')[0]).toEqual(['开工', '播报', '验收', '巡检'])
  expect(names({}, 'page')[0]).toEqual(['播报', '验收', '巡检', '完工'])
  expect(names(stopped)[1]).toContain('复工')
  expect(names(stopped)[1]).not.toContain('停工')
  expect(names(completed)[1]).toContain('取消竣工')
  // On a list toContain compares whole entries, so 取消竣工 is not taken for 竣工.
  expect(names(completed)[1]).not.toContain('竣工')
  expect(names({ completionStatus: 1, cuttingStatus: 0 })[1]!.slice(-2)).toEqual(['取消项目完结', '恢复工地下料'])
})

describe('starting a site', () => {
  // Taps 播报 on a waiting site, agrees to start it and lets the given answer arrive.
  const start = async (answer: unknown, position = '') => {
    useUserStore().userInfo = { position: { type: position } } as UserInfo
    void actionsOf('播报', { site: waiting, answers: { '/projectInfo/start': answer } }).tap()
    await vi.advanceTimersByTimeAsync(50)
    feedback.modal!.close({ confirm: true, content: '' })
    await vi.advanceTimersByTimeAsync(50)
  }

  it('reports the change', async () => {
    await start(ok())
    // The toast alone would not show that the page was told; the count proves that changed ran,
    // and ran once.
    expect([feedback.toast?.text, changed]).toEqual(['开工成功', 1])
  })

  it('leads those who plan to the missing plan, and tells the others whom to ask', async () => {
    const noPlan = refused('当前工地未导入施工计划', '1200001')
    await start(noPlan, 'ProjectManager')
    // The form must not open yet: askForPlan waits two seconds so that the reason can be read.
    expect(push).not.toHaveBeenCalled()
    await vi.advanceTimersByTimeAsync(2000)
    expect(push).toHaveBeenCalledWith('project-plan-edit', expect.objectContaining({ id: '7' }))

    // This position is not among the planners, so the same refusal ends in a toast that names whom
    // to ask.
    await start(noPlan, 'StoreManager')
    expect(feedback.toast?.text).toMatch('请联系工程管家/项目经理导入施工计划后重试')
  })
})
