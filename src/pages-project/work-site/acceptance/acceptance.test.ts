/*
 * Drives the acceptance page through its form object and checks which requests go out and what the
 * user is asked. A shared opener mounts the page with a table of canned answers and returns the
 * page, its form and the list of sent requests. The tests cover a new report that the owner must
 * sign, an acceptance already begun, opening while the lookup is pending or fails, and edits to a
 * submitted report. The last group changes the server's answer after opening, so the order of
 * opening, altering and submitting matters there.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import DocForm from '@/components/business/documents/doc-form/index.vue'
import type { Acceptance } from '@/composables/documents/acceptance'
import { pick } from '@/composables/pickers/pick'
import { feedback } from '@/core/feedback'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import AcceptancePage from './index.vue'

// The picker is replaced by a mock, so a test decides what was picked by setting its resolved
// value before the click.
vi.mock('@/composables/pickers/pick', () => ({ pick: vi.fn() }))
// The rest of the navigation module stays real; only going back is stubbed.
vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), back: vi.fn() }))

beforeEach(() => setActivePinia(createPinia()))

async function open(answers: Record<string, unknown> = {}, query = 'projectId=7&customerId=c') {
  // Answers are looked up by the last two segments of the path, so /service/check/update is found
  // under check/update. The lookup happens at each request, which lets a test change the table
  // after the page has opened.
  const sent = fakeServer(({ path }) => answers[path.split('/').slice(-2).join('/')] ?? ok())
  const page = mount(AcceptancePage, onPage('work-site-acceptance', query))
  await flushPromises()
  const { form } = page.getComponent(DocForm).props() as { form: { doc: Acceptance; submit: () => Promise<void> } }
  return { page, form, sent }
}

const config = { processDefinitionId: 'p', processTemplateId: 'template' }
it.each([
  ['at once where nobody approves it', {}, '转发业主签字'],
  [
    'only once it is approved',
    {
      'workflowAuditConfig/getWorkflowAuditConfigByCustomerId': ok(config),
      'workflow/nextActivityUser': ok([{ nextActivityId: 'a', userList: [{ name: '周敏' }] }]),
    },
    undefined,
  ],
])('shows the owner a report that they have to sign, and asks them to %s', async (_, answers, question) => {
  const { page, form, sent } = await open(answers)
  // Starts hidden, so the 1 expected below has to come from picking a node with customerConfirm 1.
  form.doc.visible = 0
  vi.mocked(pick).mockResolvedValue([{ id: 't', name: '泥瓦验收', customerConfirm: 1 }] as never)
  await page.get('[data-field=验收节点任务]').trigger('click')
  await flushPromises()
  // Not awaited, since a question may open that this test leaves unanswered.
  void form.submit()
  await flushPromises()
  expect(sent.find(({ path }) => path.endsWith('/check/create'))!.data).toMatchObject({ taskId: 't', visible: 1 })
  expect(feedback.modal?.confirmText).toBe(question)
})

it('goes on with the acceptance that the site has begun', async () => {
  const begun = { id: 'begun', projectId: '7', taskId: 't', visible: 0, checkItems: [] }
  const { form, sent } = await open({ 'check/detail': ok(begun) })
  await form.submit()
  expect(sent.at(-1)).toMatchObject({ path: '/service/check/update', data: { id: 'begun', visible: 0 } })
})

it.each([
  ['opens once the service knows of none', ok(), true],
  ['or has none to tell of', refused('查询失败'), true],
  ['but not without an answer: there could be a second one', new Error('offline'), false],
])('%s', async (_case, reply, opens) => {
  // Holds the lookup open until the test settles it, so the page can be seen while it waits.
  let answer!: (reply: unknown) => void
  const { page } = await open({ 'check/detail': new Promise((resolve) => (answer = resolve)) })
  expect(page.find('textarea').exists()).toBe(false)
  answer(reply)
  await flushPromises()
  // Either the form or the retry is shown, never both: a refusal still opens the form, a lost
  // connection does not.
  expect([page.find('textarea').exists(), page.text().includes('重试')]).toEqual([opens, !opens])
})

const point = { id: 'p', name: '平整度', result: 1, checkAttachmentList: [{ path: 'wall.png' }] }
const submitted = { id: 'a', projectId: '7', taskId: 't', task: { name: '泥瓦验收' }, status: 1, visible: 1 }
const report = {
  ...submitted,
  description: '墙砖平整',
  checkItems: [point],
  signaturePicture: { path: 'signature.png' },
}
/**
 * Object.assign writes into the caller's own table, which the fake server keeps reading, so later
 * changes to it take effect.
 */
const openReport = (stored: object, answers: Record<string, unknown> = {}) =>
  open(Object.assign(answers, { 'check/detail': ok({ ...report, ...stored }) }), 'projectId=7&acceptanceId=a')

it.each([
  ['a draft', { status: 0 }, true],
  ['no report that has been submitted', {}, false],
])('saves as a draft, and moves to another node, %s', async (_, stored, may) => {
  const { page } = await openReport(stored)
  expect([page.text().includes('保存草稿'), page.find('[data-field=验收节点任务]').exists()]).toEqual([may, may])
})

// Where meanwhile is left out, the server still holds what was opened. The last row opens without
// a signature, and its empty object brings back that of the report.
it.each<[what: string, changes: Partial<Acceptance>, opened: object, asks: boolean, meanwhile?: object]>([
  ['what the owner has signed', { description: '墙砖很平整' }, {}, true],
  ['a point of that', { checkItems: [{ ...point, result: 0 }] }, {}, true],
  ['who may see it', { visible: 0 }, {}, false],
  ['what nobody has signed', { description: '墙砖很平整' }, { signaturePicture: null }, false],
  ['what he has signed meanwhile', { description: '墙砖很平整' }, { signaturePicture: null }, true, {}],
])('asks before a change costs the owner’s signature: of %s', async (_, changes, opened, asks, meanwhile = opened) => {
  const answers: Record<string, unknown> = {}
  const { form, sent } = await openReport(opened, answers)
  // Replaced after the page has loaded and before it submits, as if the owner had signed in
  // between.
  answers['check/detail'] = ok({ ...report, ...meanwhile })
  const isSent = () => sent.some(({ path }) => path.endsWith('/check/update'))
  Object.assign(form.doc, changes)
  void form.submit()
  await flushPromises()
  // Either the question is open and nothing has been sent, or there is no question and the update
  // is out.
  expect([feedback.modal?.content?.includes('业主已签字') ?? false, isSent()]).toEqual([asks, !asks])
  // Optional, because the cases that ask nothing have no modal to confirm.
  feedback.modal?.close({ confirm: true, content: '' })
  await flushPromises()
  expect(isSent()).toBe(true)
})
