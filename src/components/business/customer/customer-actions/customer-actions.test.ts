/*
 * Drives the action buttons of a customer through the real document and checks where each action
 * leads: to a page, a notice or a request. A test opens the component with prepared server
 * answers, taps buttons by their labels, and then reads the mocked push, the shared feedback
 * object or the list of sent requests. Timers are faked, so every step has to be followed by
 * settle before its outcome can be read. Feedback, navigation and the store are shared state,
 * which is set up anew before each test.
 */
import { mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import type { Customer } from '@/api/customer'
import { emitAppEvent } from '@/composables/page/appEvents'
import { pageKey } from '@/composables/page/usePage'
import { feedback } from '@/core/feedback'
import { createEntry, navigation, push, runHooks, type PageEntry } from '@/core/navigation'
import { restClient } from '@/core/rest'
import { routeByName } from '@/core/routes'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok, refused, type SentRequest } from '@/test/fakeServer'
// Loaded beforehand: how long that takes is nothing to the tests.
import '../contract-type-popup/index.vue'
import '@/components/business/record/project-change-dialog/index.vue'
import '../waiver/index.vue'
import CustomerActions from './index.vue'

// Only push is replaced; the page stack and the hooks stay real, since the tests work with them.
// The calls it records are what opened and query read.
vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), push: vi.fn(async () => {}) }))

const HOUSE = { address: '火炬大道88号', region: '330108', houseProjectName: '春江郦城', houseNum: '18幢' }
/**
 * The house data is complete on purpose: with an empty houseNum, 派尺 ends in a notice instead of
 * opening its page.
 */
const SU: Customer = { id: '7', name: '苏艳', projectId: 'p', shopId: 's', ...HOUSE }
const RIGHTS = 'sendRuler uploadDrawings collection contractQuotation projectInit follow lostOrder projectChange'
const MORE_RIGHTS = 'materialSelection requestFunds projectControl'

interface Situation {
  customer?: Partial<Customer>
  inFile?: boolean
  answers?: Record<string, unknown>
}

let page: PageEntry
let unmount = () => {}

/**
 * Advancing the faked clock asynchronously also lets pending promises go on between timers. A
 * plain wait on a real timeout would never end here.
 */
const settle = () => vi.advanceTimersByTimeAsync(400)

function open({ customer, inFile = false, answers = {} }: Situation = {}) {
  // The keys of answers leave out the leading /service or /gateway, so '/service/customer/lost' is
  // looked up as '/customer/lost'. A path without an entry gets a bare ok().
  const sent = fakeServer(({ path }: SentRequest) => answers[path.replace(/^\/(service|gateway)/, '')] ?? ok())
  const wrapper = mount(CustomerActions, {
    props: { customer: { ...SU, ...customer }, tableType: 'myServe', inFile },
    global: { provide: { [pageKey as symbol]: page } },
    attachTo: document.body,
  })
  // Kept outside so that afterEach can remove the component. A test that opens twice has to call
  // it in between, or the buttons of both would be in the document.
  unmount = () => wrapper.unmount()
  return { wrapper, requests: (path: string) => sent.filter((request) => request.path.endsWith(path)) }
}

/**
 * Searches the whole document rather than the wrapper, so that buttons rendered outside the
 * component's own element are found too.
 */
const buttons = () =>
  [...document.querySelectorAll('button')].map((button) => ({ button, text: button.textContent!.trim() }))
/**
 * The label must match exactly, and of several buttons with the same label the last in the
 * document is clicked. A missing one throws and so fails the test.
 */
async function tap(label: string) {
  buttons()
    .findLast(({ text }) => text === label)!
    .button.click()
  await settle()
}
async function choose(label: string) {
  await tap('更多')
  await tap(label)
}
/**
 * Needs an open modal, and throws if there is none.
 */
async function answer(confirm: boolean) {
  feedback.modal!.close({ confirm, content: '' })
  await settle()
}

const opened = () => vi.mocked(push).mock.calls.map(([route]) => route)
const query = () => vi.mocked(push).mock.calls.at(-1)?.[1]
/**
 * A modal goes before a toast; with neither the result is undefined.
 */
const told = () => feedback.modal?.content ?? feedback.toast?.text

// Pinia has to be active before the store is used. The call list of push and the feedback outlive
// a test, so without clearing them opened and told would report what an earlier test did.
beforeEach(() => {
  vi.useFakeTimers()
  setActivePinia(createPinia())
  // The rights are checked under the tableType that open passes: 'follow' becomes
  // '/project/service/myServe/follow'.
  useUserStore().permissionButton = `${RIGHTS} ${MORE_RIGHTS}`
    .split(' ')
    .map((right) => `/project/service/myServe/${right}`)
  vi.mocked(push).mockClear()
  Object.assign(feedback, { modal: null, toast: null, loading: [] })
  page = createEntry(routeByName('project'), '', 0)
  page.scroller = document.body
  navigation.stack = [page]
})
afterEach(() => {
  unmount()
  vi.useRealTimers()
})

it('offers the list and the file what each of them needs', async () => {
  const inSight = () =>
    buttons()
      .slice(0, 5)
      .map(({ text }) => text)
  open()
  expect(inSight()).toEqual(['派尺', '传图纸', '收款', '合同报价', '更多'])
  await choose('跟进')
  expect(query()).toMatchObject({ id: '7', projectId: 'p', tab: 'FollowupRecords' })
  unmount()

  open({ inFile: true })
  expect(inSight()).toEqual(['派尺', '收款', '合同', '传资料', '更多'])
  await choose('跟进')
  expect(query()).not.toHaveProperty('tab')
})

/**
 * The first four are tapped directly, the others only after 更多 has been opened.
 */
const SHOWN = ['派尺', '传图纸', '收款', '合同报价']
const IN_SHEET = ['项目发起', '跟进', '弃单', '分配', '项目变更', '业主选材', '项目请款', '项目成控']

it('does nothing without the right to, also once the notice is closed', async () => {
  useUserStore().permissionButton = []
  const { requests } = open()
  for (const name of [...SHOWN, ...IN_SHEET]) {
    if (SHOWN.includes(name)) await tap(name)
    else await choose(name)
    expect(told(), name).toContain('当前账号暂无此权限')
    // Even confirming the notice must not let the action go on.
    await answer(true)
  }
  expect([opened(), requests('/checkLost'), requests('/checkBeforeSave')]).toEqual([[], [], []])
})

it.each(['派尺', '收款', '项目变更'])('opens the form for %s with its own customer and project', async (name) => {
  open()
  if (SHOWN.includes(name)) await tap(name)
  else await choose(name)
  expect(query()).toMatchObject({ customerId: '7', projectId: 'p' })
})

it('hides the cost control that has nothing to show', async () => {
  // An answer with nothing but the customerId hides the button. The bare ok() used by default
  // leaves it in place, as the table below relies on.
  open({ answers: { '/cost/scheme/getByCustomerId': ok({ customerId: '7' }) } })
  await tap('更多')
  expect(buttons().map(({ text }) => text)).not.toContain('项目成控')
})

const approved = { status: 'pass' }
const material = (...schemes: object[]) => ({
  '/customer/material/list': ok([]),
  '/quotation/scheme/list': ok(schemes),
})

// A string must equal the outcome, a pattern must match it; the outcome is the first page opened
// or, if there is none, the notice. For 业主选材, an approved scheme that is not the confirmed version
// leads to a notice in the list, but opens the page in the file.
it.each<[name: string, outcome: unknown, Situation]>([
  ['派尺', /客户房屋信息/, { customer: { houseNum: '' } }],
  ['派尺', 'dispatchMeasure', {}],
  ['业主选材', 'material-selection', { answers: material({ status: 'auditing' }) }],
  ['业主选材', 'material-selection', { answers: material(approved, { isConfirmVersion: true }) }],
  ['业主选材', /您还未确认预算报价终稿/, { answers: material(approved) }],
  ['业主选材', 'material-selection', { answers: material(approved), inFile: true }],
  ['业主选材', '稍后再试', { answers: { '/customer/material/list': refused('稍后再试') } }],
  ['项目请款', '当前客户未发起项目，无法请款', {}],
  ['项目请款', '稍后再试', { answers: { '/projectInfo/info/bycustomerid': refused('稍后再试') } }],
  ['项目成控', '该客户还未进行成控，暂无成控数据', {}],
  ['弃单', /该客户有收款记录/, { answers: { '/customer/checkLost': ok('EXIST_RECEIPT') } }],
])('%s leads to %s', async (name, outcome, situation) => {
  open(situation)
  if (buttons().some(({ text }) => text === name)) await tap(name)
  else await choose(name)
  const met = opened()[0] ?? told()
  if (outcome instanceof RegExp) expect(met).toMatch(outcome)
  else expect(met).toBe(outcome)
})

it('opens nothing over a page to which the user has gone meanwhile', async () => {
  let answer = (_: unknown) => {}
  // The answer is held back until another page is on top of the stack, so the action finishes too
  // late to open anything.
  open({ answers: { '/customer/contract/list': new Promise((resolve) => (answer = resolve)) } })
  await choose('项目变更')
  navigation.stack = [createEntry(routeByName('workbench'), '', 0)]
  answer(ok([]))
  await settle()
  expect(opened()).toEqual([])
})

// An approved addition brings up a notice first, and going on from there opens the form without
// the project. One still being audited opens it at once with project 'p'.
it('begins a change in spite of earlier ones without the project', async () => {
  const contract = { contractChangeType: 'add', contractAmount: 1000 }
  open({ answers: { '/customer/contract/list': ok([{ ...contract, auditStatus: 'pass' }]) } })
  await choose('项目变更')
  expect(opened()).toEqual([])
  await tap('继续发起变更')
  expect(query()).toMatchObject({ id: '7', customerId: '7', projectId: undefined })
  unmount()

  open({ answers: { '/customer/contract/list': ok([{ ...contract, auditStatus: 'auditing' }]) } })
  await choose('项目变更')
  expect(query()).toMatchObject({ projectId: 'p' })
})

describe('launching a project', () => {
  // Answers that lead the launch to the page for the demands. The confirmed quotation 'q' and the
  // type 'overall' turn up again in that page's query.
  const demanding = {
    '/quotation/scheme/selectFinalProjectTemplate': ok([{ configId: '3' }]),
    '/quotation/scheme/getRequirementType': ok('overall'),
    '/quotation/scheme/list': ok([{ id: 'q', schemeName: '终稿', isConfirmVersion: true }]),
  }
  // Differs from the customer's own 18幢, so the last query shows which house was used.
  const saved = { ...HOUSE, customerId: '7', houseNum: '20幢' }

  it('goes on with the house that was saved with the demands', async () => {
    open({ answers: demanding })
    await choose('项目发起')
    expect(query()).toEqual({ customerId: '7', quotationSchemeId: 'q', quotationSchemeName: '终稿', type: 'overall' })
    // The event has to come before the page is shown again; the next test runs the show hook
    // first, and then the same event is ignored.
    emitAppEvent('projectInit', saved)
    runHooks(page, 'show')
    await settle()
    expect(opened()).toEqual(['customer-info-demand', 'launchProject'])
    expect(query()).toMatchObject({ id: '7', projectId: 'p', houseNum: '20幢' })
  })

  it.each([
    ['after the user has come back without saving', () => runHooks(page, 'show'), '7'],
    ['for another customer', () => {}, '8'],
  ])('takes no demands that are saved %s', async (_, before, customerId) => {
    open({ answers: demanding })
    await choose('项目发起')
    before()
    emitAppEvent('projectInit', { ...saved, customerId })
    runHooks(page, 'show')
    await settle()
    expect(opened()).toEqual(['customer-info-demand'])
  })

  // This setting leads to another page, which reports back through 'projectInit2' rather than
  // 'projectInit'.
  it('waits for the needs where designers enter them', async () => {
    open({ answers: { '/cost/config/info': ok({ quotationSchemeModes: ['enter_by_designer'] }) } })
    await choose('项目发起')
    emitAppEvent('projectInit2', { ...SU, houseNum: '20幢' })
    runHooks(page, 'show')
    await settle()
    expect(opened()).toEqual(['customer-info-demandCustomerNeeds', 'launchProject'])
    expect(query()).toMatchObject({ id: '7', houseNum: '20幢' })
  })

  // Each row stops the launch at some point, and no page may open. The rows with the demanding
  // answers get past the earlier questions. A refusal without a message yields the general text, a
  // thrown error the one about the network.
  it.each<[told: string, answers: Record<string, unknown>]>([
    ['客户未签约', { '/projectInfo/checkBeforeSave': refused('客户未签约') }],
    ['暂时无法发起项目，请稍后重试', { '/projectInfo/checkBeforeSave': refused() }],
    ['请检查网络配置', { '/projectInfo/checkBeforeSave': new Error('offline') }],
    ['该客户已发起过项目，请勿重复发起', { ...demanding, '/projectInfo/page': ok({ records: [{ id: 'p' }] }) }],
    ['稍后再试', { '/projectInfo/page': refused('稍后再试') }],
    ['稍后再试', { '/cost/config/info': refused('稍后再试') }],
    ['不存在有工期预估的施工模板的预算报价设为终稿的数据', { ...demanding, '/quotation/scheme/list': ok([]) }],
  ])('ends with: %s', async (reason, answers) => {
    open({ answers })
    await choose('项目发起')
    expect([told(), opened()]).toEqual([reason, []])
  })
})

describe('giving a customer up', () => {
  const reasons = [
    {
      code: 'root_erp_customer_lost_reason',
      children: [
        { label: '其他', value: 'qita' },
        { label: '价格', value: 'price' },
      ],
    },
  ]
  const answers = { '/customer/checkLost': ok('NORMAL'), '/dict/selectDictTreeByType': ok(reasons) }

  // The first try is cancelled after a remark was typed. The second must send the label 价格, not
  // the value 'price', and an empty remark; the list with one entry also proves that the cancelled
  // try sent nothing.
  it('sends the reason by its name, and no remark that was meant for another time', async () => {
    const { requests } = open({ answers })
    await choose('弃单')
    await tap('确认弃单')
    expect(feedback.toast?.text).toBe('请选择弃单原因')
    await tap('其他')
    const remark = document.querySelector('textarea')!
    remark.value = '搬去外地'
    // Setting the value from code fires no event, so the component would not notice the remark
    // without this.
    remark.dispatchEvent(new Event('input'))
    await tap('取消')

    await choose('弃单')
    await tap('价格')
    await tap('确认弃单')
    await answer(true)
    expect(requests('/customer/lost').map(({ data }) => data)).toEqual([
      { id: '7', lostReason: '价格', lostRemark: '' },
    ])
  })
})

describe('the type of a contract', () => {
  const quota = (reply: unknown) => ({
    '/auth/unifiedToken': ok({ token: 'unified' }),
    '/crmecontract/econtract/open/esign/quota': reply,
    '/tenant/switch/config/list': ok([{ switchType: 'ONLINE_ESIGN', enabled: 1 }]),
  })
  // Each row gives the reply, the text on the button and the notice after a click. With 20 left
  // the button warns but the click goes on to the next check; with 0 both tell to buy more; an
  // unreadable number shows up only after the click.
  it.each([
    ['is running out', ok({ remainingQuantity: 20 }), /即将用完/, /必须为真实信息/],
    ['is used up', ok({ remainingQuantity: 0 }), /购买充值/, /购买充值/],
    ['cannot be read', refused(), /推送客户在线签署$/, /读取失败/],
  ])('tells when the number of online signatures %s', async (_, reply, shown, answer) => {
    restClient.connect({ sessionToken: () => 'session', endSession: () => {}, logError: () => {} })
    open({ answers: quota(reply) })
    await tap('合同报价')
    // The label carries the hint about the quota after its name, so the exact comparison in tap
    // would not find it.
    const online = buttons().find(({ text }) => text.startsWith('发起线上电子合同'))!
    expect(online.text).toMatch(shown)
    online.button.click()
    await settle()
    expect(told()).toMatch(answer)
    expect(opened()).toEqual([])
  })
})
