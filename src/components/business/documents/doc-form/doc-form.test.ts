/*
 * Runs useDocForm together with DocForm in a small host page and checks the life of a document:
 * filling, typing, presets, sending, drafts and approvals. openForm builds the page from a working
 * default definition, of which a test replaces just the parts it is about. Many tests keep a
 * promise open and settle it by hand, to fix the order in which answers and user actions meet.
 * Whether the user may leave is read from holdsBack.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { APPROVAL_UNKNOWN } from '@/composables/approval/useApprovalStart'
import type { DocFields } from '@/composables/forms/docFields'
import { followUp } from '@/composables/forms/followUps'
import { useDocForm, type DocFormDefinition } from '@/composables/forms/useDocForm'
import { pageKey } from '@/composables/page/usePage'
import { feedback } from '@/core/feedback'
import { createEntry, holdsBack, navigation } from '@/core/navigation'
import { routeByName } from '@/core/routes'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { tapOn } from '@/test/pages'
import DocFieldsPart from '../doc-fields/index.vue'
import DocForm from './index.vue'

/**
 * A typed number arrives as text: entering 3 leaves the string '3' in days, hence the union.
 */
interface Doc {
  days: number | string
  price: number
  text: string
  note?: string
  faults: { name: string }[]
}

/**
 * 15 characters times 9 make 135, well over the max of 50 on the text field, so the first test
 * also shows that a given text isn't cut.
 */
const LONG = '尊敬的业主，您家项目将会延期。'.repeat(9)
/**
 * A function, so that the form's document and the expected value never share the faults array;
 * changing one would otherwise change both.
 */
const blank = (): Doc => ({ days: 2, price: -0.125, text: LONG, faults: [{ name: '空鼓' }] })

const fields: DocFields<Doc> = [
  { is: 'number', label: '天数', key: 'days', unit: '天' },
  { is: 'number', label: '单价', key: 'price' },
  { is: 'text', label: '说明', key: 'text', max: 50 },
  { is: 'line', label: '备注', key: 'note' },
  {
    is: 'list',
    key: 'faults',
    heading: (_, index) => `问题${index + 1}`,
    fields: () => [{ is: 'line', label: '名称', key: 'name' }],
    add: { text: '添加', blank: () => ({ name: '' }) },
  },
]

/**
 * Mounts the form within a component's setup, where it can inject the page and the store. What a
 * test passes in is spread last and so wins over the defaults. Promises that can settle have done
 * so on return; those a test holds open are still pending.
 */
async function openForm(also: Partial<DocFormDefinition<Doc, unknown, unknown>> = {}, query = '') {
  const page = createEntry(routeByName('work-site-postpone'), query, 1)
  let form!: ReturnType<typeof useDocForm<Doc, unknown, unknown>>
  const Page = {
    setup() {
      form = useDocForm({
        blank,
        fields: () => fields,
        onEdit: (doc, field) => field === 'days' && (doc.text = `延期${doc.days}天`),
        checks: () => [],
        send: async () => ({ status: true as const }),
        done: () => {},
        ...also,
      })
      return () => h(DocForm<Doc>, { form })
    },
  }
  const wrapper = mount(Page, { global: { plugins: [createPinia()], provide: { [pageKey as symbol]: page } } })
  await flushPromises()
  return { page, form, wrapper }
}

it('leaves what it is given as it is, and lets the user go, until something is typed', async () => {
  const { page, form, wrapper } = await openForm()
  expect(form.doc).toEqual(blank())
  // Assigned by code rather than typed, so it doesn't count as the user's work and the page may
  // still be left.
  form.doc.note = 'The page has looked this up'
  await flushPromises()
  expect(holdsBack(page)).toBe(false)

  await wrapper.get('input').setValue('3')
  expect(form.doc).toMatchObject({ days: '3', text: '延期3天' })
  expect(holdsBack(page)).toBe(true)
})

it('holds what was typed before the presets came, in their place', async () => {
  let answer!: (known: Partial<Doc>) => void
  // The preset stays pending until answer is called, which leaves room to type first. Of its two
  // values days: 9 then loses to the typed '3', while the untouched note is taken over.
  const { page, form, wrapper } = await openForm({ preset: () => new Promise((resolve) => (answer = resolve)) })
  await wrapper.get('input').setValue('3')
  answer({ days: 9, note: '来自报价' })
  await flushPromises()
  expect(form.doc).toMatchObject({ days: '3', note: '来自报价' })
  expect(holdsBack(page)).toBe(true)
})

it('offers a retry only once nothing is on its way that would come over what is typed after it', async () => {
  let answer!: (reply: { status: true; data: object }) => void
  const load = () => new Promise<Parameters<typeof answer>[0]>((resolve) => (answer = resolve))
  // Preparing fails at once while loading is still open. The state must stay 'loading' until the
  // load has answered, and only then turn to 'error'.
  const prepare = vi.fn<() => Promise<void>>().mockRejectedValueOnce(new Error('no answer'))
  const { form } = await openForm({ recordId: '7', load, toDoc: blank, prepare })
  expect(form.state).toBe('loading')
  answer({ status: true, data: {} })
  await flushPromises()
  expect(form.state).toBe('error')
})

it('sends with the rest what follows from a choice, however late that is known', async () => {
  const send = vi.fn(async () => ok())
  const { form } = await openForm({ send })
  let answer!: () => void
  const asked = new Promise<void>((resolve) => (answer = resolve))
  // The follow-up is registered before submit, and writes the note when it settles. Sending has to
  // wait for it, or the document would go out without 西湖区.
  void followUp(asked.then(() => void (form.doc.note = '西湖区')))
  void form.submit()
  await flushPromises()
  expect(send).not.toHaveBeenCalled()
  answer()
  await flushPromises()
  expect(send).toHaveBeenCalledExactlyOnceWith({ ...blank(), note: '西湖区' }, expect.anything())
})

it('waits for nothing that another page has asked for', async () => {
  const send = vi.fn(async () => ok())
  let answer!: () => void
  // Registered before the form's page exists and still open during submit, so a form that waited
  // for it would never get to send.
  void followUp(new Promise<void>((resolve) => (answer = resolve)))
  const { page, form } = await openForm({ send })
  navigation.stack.push(page)
  void form.submit()
  await flushPromises()
  // Tidied up before the check, so that a failing expectation leaves neither the page on the
  // shared stack nor the follow-up open for later tests.
  navigation.stack.pop()
  answer()
  expect(send).toHaveBeenCalledOnce()
})

it('holds a withdrawn document, which is nowhere else now, and lets a saved one go', async () => {
  const { page, form } = await openForm()
  form.startAnew()
  // Also set by code, as the note in the first test, but after startAnew the page does hold the
  // user back. Once submit has succeeded, another startAnew no longer does.
  form.doc.days = 4
  await flushPromises()
  expect(holdsBack(page)).toBe(true)
  await form.submit()
  form.startAnew()
  expect(holdsBack(page)).toBe(false)
})

it('asks for nothing in place of an approval while that is unknown', async () => {
  fakeServer(() => refused())
  const { form } = await openForm({
    approval: () => ({ auditType: 'PROJECT_MEMBER_REVIEW', customerId: '7' }),
    // Without a config the note becomes required, and it is empty here. The toast must still speak
    // of the unknown approval, not of the missing note.
    fields: (_, { config }) => [{ is: 'line', label: '备注', key: 'note', required: !config }],
  })
  await form.submit()
  await vi.waitFor(() => expect(feedback.toast?.text).toBe(APPROVAL_UNKNOWN))
})

it('starts no approval of which it can’t be learnt who decides next', async () => {
  const config = { processDefinitionId: '1', processTemplateId: 'template' }
  // The approval itself is found; only the question of who decides next is refused.
  fakeServer(({ path }) => (path.endsWith('/nextActivityUser') ? refused() : ok(config)))
  const send = vi.fn(async () => ok())
  const { form } = await openForm({
    approval: () => ({ auditType: 'PROJECT_MEMBER_REVIEW', customerId: '7' }),
    send,
  })
  await form.submit()
  await vi.waitFor(() => expect(feedback.toast?.text).toBe('下一步审核人不能为空'))
  expect(send).not.toHaveBeenCalled()
  // A draft lies before nobody yet.
  await form.saveDraft()
  // Exactly one call proves that the failed submit before it sent nothing.
  expect(send).toHaveBeenCalledExactlyOnceWith(blank(), { mode: 'new', draft: true, startInfo: null, again: false })
})

it('is done with a returned document only once it is saved and its approval goes on', async () => {
  // Used up one by one by the approval requests: the first is refused, the second accepted.
  // Together with the one refusal of send this takes three submits: saving fails, then the
  // approval fails, then both succeed.
  const answers = [refused('该任务已处理'), ok()]
  const sent = fakeServer(() => answers.shift())
  const done = vi.fn()
  const send = vi.fn(async () => ok()).mockResolvedValueOnce(refused('金额有误') as never)
  const { page, form, wrapper } = await openForm({ done, send }, 'noProcessDef=yes&taskId=7&processInstanceId=9')
  await wrapper.get('input').setValue('3')
  await form.submit()
  await vi.waitFor(() => expect(feedback.toast?.text).toBe('金额有误'))
  // A refused save must not reach the approval, so no request has gone out yet.
  expect(sent).toEqual([])

  await form.submit()
  await vi.waitFor(() => expect(feedback.toast?.text).toBe('该任务已处理'))
  expect([done.mock.calls, holdsBack(page)]).toEqual([[], true])

  await form.submit()
  expect(done).toHaveBeenCalledOnce()
  const task = { taskId: '7', processInstanceId: '9' }
  // Two requests for three submits, both with the task and process ids from the page's query.
  expect(sent.map(({ data }) => data)).toMatchObject([task, task])
})

it('adds records to a list and takes them away again, down to the first', async () => {
  const { form, wrapper } = await openForm()
  const tap = (name: string) => tapOn(wrapper, name)
  await tap('添加')
  // The added record is drawn last, so its input is the last one.
  await wrapper.findAll('input').at(-1)!.setValue('漏水')
  expect(form.doc.faults).toEqual([{ name: '空鼓' }, { name: '漏水' }])
  // Removes 漏水, the second record; with one record left the button is gone.
  await wrapper.get('[aria-label=删除]').trigger('click')
  expect(form.doc.faults).toEqual([{ name: '空鼓' }])
  expect(wrapper.find('[aria-label=删除]').exists()).toBe(false)
})

it('draws the same fields to be read only', () => {
  const wrapper = mount(DocFieldsPart<Doc>, { props: { fields, doc: blank(), readOnly: true } })
  // An empty note is drawn as a dash, the unit follows its number, and the long text appears in
  // full.
  expect(wrapper.text()).toBe(`天数2天单价-0.125说明${LONG}备注—问题1名称空鼓`)
  expect(wrapper.find('input, textarea, button').exists()).toBe(false)
})
