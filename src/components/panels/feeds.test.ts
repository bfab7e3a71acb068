/*
 * Mounts the panels of a construction site on a fake page and checks what they offer, send and
 * show for one record. show() hands the record to the fake server, builds the site context from
 * the viewer and returns the card, whose footer buttons or text the tests then use. Requests are
 * kept in sent and navigation goes to the mocked push, so both can be compared afterwards. What is
 * offered depends on the record's approval, its author, the viewer's rights and the kind of page.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { defineComponent, h, reactive, type Component } from 'vue'
import { BUILDING, STOPPED } from '@/api/project'
import type { UserInfo } from '@/api/session'
import SharePanel from '@/components/business/share/share-panel/index.vue'
import { provideSiteContext, type SiteContext } from '@/composables/record/recordContext'
import { feedback } from '@/core/feedback'
import { push } from '@/core/navigation'
import { phone } from '@/platform/shell'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok, type SentRequest } from '@/test/fakeServer'
import { onPage, tapOn } from '@/test/pages'
import AcceptancePanel from './acceptance/index.vue'
import BroadcastPanel from './broadcast/index.vue'
import ProblemPanel from './inspection/problem/index.vue'
import InspectionPanel from './inspection/scene/index.vue'
import PostponePanel from './postpone/index.vue'
import StopPanel from './suspendResume/index.vue'
import RectificationPanel from './rectification/index.vue'
import FundsPanel from './requestFunds/index.vue'

vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), push: vi.fn() }))

const ME = 'me'

// The user lives in a Pinia store; a fresh one keeps the position set by one case from reaching
// the next.
beforeEach(() => setActivePinia(createPinia()))

interface Viewer {
  position?: string
  /** May edit what others have written. */
  trusted?: boolean
  /** On a page that only shows the site. */
  reading?: boolean
  /** The works on the site stand still. */
  stopped?: boolean
  inConsole?: boolean
}

let sent: SentRequest[]

/** A panel with one record on the page of its site. */
async function show(
  panel: Component,
  record: object,
  { position = '', trusted = false, reading = false, stopped = false, inConsole = false }: Viewer = {},
) {
  // Whatever is asked for, the same single record comes back. It belongs to the viewer unless the
  // case sets another creatorId, because the case's fields are spread last and win.
  sent = fakeServer(() =>
    ok({ records: [{ id: '1', creator: '陈立军', creatorId: ME, createTime: 0, ...record }], total: 1 }),
  )
  useUserStore().userInfo = { id: ME, position: { type: position } } as UserInfo
  const context = reactive({
    projectId: '7',
    customerId: 'c',
    project: { id: '7', deptId: 'd', constructionStatus: stopped ? STOPPED : BUILDING },
    platform: 'B',
    operable: !reading,
    inConsole,
    // One answer for whatever right is asked about, so these tests tell having rights from having
    // none, not one right from another.
    can: () => trusted,
  }) as unknown as SiteContext
  const site = defineComponent({ setup: () => (provideSiteContext(context), () => h(panel)) })
  const wrapper = mount(site, onPage('project-detail'))
  await flushPromises()
  // get throws when no card was drawn, which the test of unfinished acceptances relies on. The
  // whole page stays reachable as site, for what lies outside the card.
  return Object.assign(wrapper.get('article'), { site: wrapper })
}

/**
 * Passed by an approval process, which takes editing away from the author in the cases below; an
 * administrator still has it.
 */
const approved = { status: 1, processInstanceId: 'p', auditStatus: 'pass' }
/**
 * Passed without a process: the author of a broadcast or an acceptance can still edit it.
 */
const unasked = { status: 1, auditStatus: 'auto_pass' }

// The last column is the exact row of buttons, an empty text meaning none. The right to change
// others' records adds 编辑 and 删除 to a broadcast by 'x', yet a stop by 'x' gets no 编辑 even with it.
// 立即复工 is missing while the stop waits for approval, while the works go on and once returnWorkCO
// is set; in that last case forwarding and copying are expected twice.
it.each<[string, Component, record: object, Viewer, offered: string]>([
  ['a draft', BroadcastPanel, { status: 0 }, {}, '转发到微信 复制文案 编辑 删除'],
  ['while it is approved', BroadcastPanel, { ...approved, auditStatus: 'auditing' }, {}, ''],
  ['once it is refused', BroadcastPanel, { ...approved, auditStatus: 'nopass' }, {}, ''],
  ['once it is approved', BroadcastPanel, approved, {}, '转发到微信 复制文案 删除'],
  [
    'to an administrator',
    BroadcastPanel,
    approved,
    { position: 'SystemAdministrator' },
    '转发到微信 复制文案 编辑 删除',
  ],
  ['written by another', BroadcastPanel, { ...unasked, creatorId: 'x' }, {}, '转发到微信 复制文案'],
  [
    'to who may change it',
    BroadcastPanel,
    { ...unasked, creatorId: 'x' },
    { trusted: true },
    '转发到微信 复制文案 编辑 删除',
  ],
  ['on a page to read', BroadcastPanel, unasked, { reading: true, trusted: true }, '转发到微信 复制文案'],
  [
    'that wants a signature',
    AcceptancePanel,
    { ...unasked, task: { customerConfirm: 1 } },
    {},
    '发起签字 复制文案 编辑 删除',
  ],
  [
    'that is rated',
    AcceptancePanel,
    { ...unasked, projectEvaluationStatus: 'yes' },
    {},
    '转发到微信 查看评价 复制文案 编辑 删除',
  ],
  ['written by another', InspectionPanel, { creatorId: 'x' }, {}, '转发到微信 复制文案'],
  ['once it is approved', InspectionPanel, approved, {}, '转发到微信 复制文案 删除'],
  ['of a stop', StopPanel, unasked, { stopped: true, trusted: true }, '转发到微信 复制文案 立即复工 编辑'],
  [
    'of a stop, written by another',
    StopPanel,
    { ...unasked, creatorId: 'x' },
    { stopped: true, trusted: true },
    '转发到微信 复制文案 立即复工',
  ],
  ['of a stop that waits', StopPanel, { auditStatus: 'auditing' }, { stopped: true, trusted: true }, ''],
  ['of a stop while the works go on', StopPanel, approved, { trusted: true }, '转发到微信 复制文案'],
  [
    'of a stop that has ended',
    StopPanel,
    { ...unasked, returnWorkCO: { creator: '陈立军', createTime: 0 } },
    { stopped: true, trusted: true },
    '转发到微信 复制文案 转发到微信 复制文案',
  ],
  ['that is to be repaired', RectificationPanel, { receiverList: [{ receiverId: ME }] }, {}, '立即整改 编辑 删除'],
  ['for somebody else', RectificationPanel, { creatorId: 'x', receiverList: [{ receiverId: 'y' }] }, {}, ''],
  [
    'that is repaired',
    RectificationPanel,
    { ...approved, startSignature: true, receiverList: [{ receiverId: ME }] },
    {},
    '发起签字 复制文案 删除',
  ],
  ['on a page to read', RectificationPanel, { startSignature: true }, { reading: true }, ''],
  ['for the office', PostponePanel, approved, {}, ''],
  ['for the owner', PostponePanel, { ...approved, startSignature: true }, {}, '发起签字 复制文案'],
  ['of money that is to be paid', FundsPanel, { auditStatus: 'todo_pay' }, { trusted: true }, '作废'],
  ['of money that has been paid', FundsPanel, { auditStatus: 'pay' }, { trusted: true }, ''],
  ['of money that was voided', FundsPanel, { auditStatus: 'cancel' }, { trusted: true }, '删除'],
  ['of money, without the right', FundsPanel, { auditStatus: 'todo_pay' }, {}, ''],
  ['of voided money, without the right', FundsPanel, { auditStatus: 'cancel' }, {}, ''],
])('offers for a record %s what its kind allows', async (_, panel, record, viewer, offered) => {
  const actions = (await show(panel, record, viewer)).findAll('footer button')
  // A button's aria-label goes before its text. Joining keeps the order, so a button that moves
  // fails the test as well as one that is missing.
  expect(actions.map((action) => action.attributes('aria-label') ?? action.text()).join(' ')).toBe(offered)
})

it.each<[string, Component, record: object, text: string, path: string]>([
  ['deletes a site record', BroadcastPanel, { status: 0 }, '删除', '/broadcast/delete'],
  ['deletes a request for funds', FundsPanel, { auditStatus: 'cancel' }, '删除', '/reqfund/delete'],
  ['voids a request for funds', FundsPanel, { auditStatus: 'todo_pay' }, '作废', '/reqfund/cancel'],
])('%s only once the user has agreed', async (_, panel, record, text, path) => {
  const actions = (await show(panel, record, { trusted: true })).findAll('footer button')
  const action = actions.find((button) => [button.text(), button.attributes('aria-label')].includes(text))!
  // A new server once the panel has loaded: this local list starts empty and hides the outer one,
  // so the requests of loading do not get in the way.
  const sent = fakeServer(() => ok())
  async function answer(confirm: boolean) {
    await action.trigger('click')
    // The modal also returns typed text, here with both answers. Voiding must send it as
    // cancelReason; for deletions nothing is expected of it.
    feedback.modal?.close({ confirm, content: '重复' })
    await flushPromises()
  }
  // Refusing first proves that the tap alone sends nothing; the same button must then work a
  // second time.
  await answer(false)
  expect(sent).toEqual([])
  await answer(true)
  const reason = path.endsWith('/cancel') && { cancelReason: '重复' }
  expect(sent[0]).toMatchObject({ path: expect.stringContaining(path), data: { id: '1', ...reason } })
})

it.each([
  [BroadcastPanel, 'work-site-broadcast', 'broadcastId'],
  [AcceptancePanel, 'work-site-acceptance', 'acceptanceId'],
])(
  'edits a record that went out unapproved with its customer, by whom its approval is found',
  async (panel, form, id) => {
    await (await show(panel, unasked)).get('[aria-label=编辑]').trigger('click')
    // The record names neither project nor customer, so '7' and 'c' have to come from the site
    // context.
    expect(push).toHaveBeenLastCalledWith(form, expect.objectContaining({ [id]: '1', projectId: '7', customerId: 'c' }))
  },
)

it('shows every picture of an inspection with its verdict, the failed ones too', async () => {
  const pictures = (name: string, count: number) =>
    Array.from({ length: count }, (_, index) => ({ path: `${name}${index}.png` }))
  // Ten pictures with the failed one last: a list that was cut short would lose just the verdict
  // that matters.
  const record = { qualifiedMaterial: pictures('good', 9), unqualifiedMaterial: pictures('bad', 1) }
  const marks = (await show(InspectionPanel, record)).findAll('[role=img]')
  expect(marks.map((mark) => mark.attributes('aria-label'))).toEqual([...Array(9).fill('合格'), '不合格'])
})

it('edits an inspection without its customer: its approval is not asked for again', async () => {
  // The context does hold customer 'c', so the panel has to leave it out itself, unlike those of
  // broadcasts and acceptances.
  await (await show(InspectionPanel, {})).get('[aria-label=编辑]').trigger('click')
  expect(push).toHaveBeenLastCalledWith(
    'work-site-inspection',
    expect.objectContaining({ inspectionId: '1', projectId: '7', customerId: undefined }),
  )
})

it.each([
  ['has passed', [1, 1], '全部合格，一次性完美解决'],
  ['has failed', [1, 0, -1], '不合格项将及时督促整改到位！'],
  ['has no answer yet', [1, -1], undefined],
  ['is left out', [], undefined],
])('praises an acceptance only when each point has passed, not when one %s', async (_, results, verdict) => {
  // Each case also gets a passed point that is marked as not included. It must count for nothing:
  // with results [] it is the sole point, and no verdict may appear. A failure outweighs a missing
  // answer, so [1, 0, -1] still gives the sentence about repairs.
  const checkItems = [...results.map((result) => ({ result })), { result: 1, notIncluded: true }]
  const text = (await show(AcceptancePanel, { checkItems })).text()
  expect(/全部合格，一次性完美解决|不合格项将及时督促整改到位！/.exec(text)?.[0]).toBe(verdict)
})

it.each([true, false])('asks for the money that others have requested only with the right: %s', async (trusted) => {
  await show(FundsPanel, {}, { trusted })
  // The right travels as the permission field, compared as text. Two such requests go out while
  // loading, and they must agree on it.
  const asked = sent.filter(({ path }) => /reqfund/i.test(path)).map(({ data }) => String(data.permission))
  expect(asked).toEqual([String(trusted), String(trusted)])
})

it.each([
  ['who has reported it', { creatorId: ME }, true],
  ['who is to see to it', { creatorId: 'x', receiverList: [{ receiverId: ME }] }, true],
  ['nobody else', { creatorId: 'x', receiverList: [{ receiverId: 'y' }] }, false],
])('lets a problem that a camera has shown be followed up by %s', async (_, problem, may) => {
  expect((await show(ProblemPanel, { status: 0, ...problem })).text().includes('立即跟进')).toBe(may)
})

it.each([
  ['broadcasts', BroadcastPanel],
  ['acceptances', AcceptancePanel],
])('shows on the console only those %s that the customer may see', async (_, panel) => {
  await show(panel, approved, { inConsole: true })
  // The fake server filters nothing, so the limits are checked in the request itself.
  expect(sent[0]!.data).toMatchObject({ projectId: '7', visible: 1, auditStatusList: ['auto_pass', 'pass'] })
})

it.each([
  ['a draft', { status: 0 }],
  ['what nobody has submitted', {}],
])('keeps %s of an acceptance from the console, whatever the server lists', async (_, unfinished) => {
  // An approved one is drawn first, so that the absence that follows is due to the record and not
  // to the console.
  const { site } = await show(AcceptancePanel, approved, { inConsole: true })
  expect(site.findAll('article')).toHaveLength(1)
  // show() itself rejects here, because its search for the card finds none.
  await expect(show(AcceptancePanel, unfinished, { inConsole: true })).rejects.toThrow('Unable to get article')
})

it('reads a notice of a single fault, as the console’s lists have it', async () => {
  // The fault lies directly on the notice, not in rectificationItemList, and the task name holds
  // two names parted by a space, which become two tags.
  const notice = { taskName: '水电 开槽', content: '线管未固定' }
  const card = await show(RectificationPanel, notice, { inConsole: true })
  expect(card.text()).toMatch(/#水电.*#开槽.*线管未固定/s)
})

it('invites the customer to rate the acceptance that was tapped', async () => {
  const rated = { ...unasked, projectEvaluationStatus: 'no', projectEvaluationId: 'e' }
  const acceptance = await show(AcceptancePanel, rated)
  await tapOn(acceptance, '邀请评价')
  // The shared id is that of the evaluation, 'e', not the record's own '1'.
  expect(acceptance.site.getComponent(SharePanel).props('shareData')).toMatchObject({ id: 'e' })
})

it.each([
  ['what is to be repaired', {}, '#找平\n 1.空鼓;\n 2.开裂'],
  ['how it was repaired', { afterContent: '已重做' }, '#找平\n 整改后：\n1.已重做'],
])('forwards a notice from the console, and copies %s', async (_, repair, text) => {
  phone.answers.writeClipboard = undefined
  // The second fault stays unrepaired. Before any repair both are numbered; once the first has
  // afterContent, the copied text lists repairs alone and leaves the second out.
  const rectificationItemList = [{ beforeContent: '空鼓', ...repair }, { beforeContent: '开裂' }]
  const record = { taskInfoList: [{ id: '1', name: '找平' }], rectificationItemList, startSignature: true }
  // Although startSignature is set, the console offers forwarding instead of 发起签字.
  const actions = (await show(RectificationPanel, record, { inConsole: true })).findAll('footer button')
  expect(actions.map((action) => action.text())).toEqual(['转发到微信', '复制文案'])
  await actions[1]!.trigger('click')
  expect(phone.calls.at(-1)).toEqual({ name: 'writeClipboard', args: [text] })
})
