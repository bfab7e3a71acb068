import { readdirSync, readFileSync } from 'node:fs'
import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { describe, expect, it, vi } from 'vitest'
import { shallowRef, type Component } from 'vue'
import type { AuditType, WorkflowTaskInfo } from '@/api/approval'
import AuditFlowPart from '@/components/business/approval/audit-flow-part/index.vue'
import InputField from '@/components/business/documents/doc-fields/InputField.vue'
import DocForm from '@/components/business/documents/doc-form/index.vue'
import type { AnyDoc, DocField } from '@/composables/forms/docFields'
import type { DocFormDefinition } from '@/composables/forms/useDocForm'
import { pageKey } from '@/composables/page/usePage'
import { createEntry, navigation, push } from '@/core/navigation'
import { routeByName } from '@/core/routes'
import AuditForm from '@/pages-flow/parts/AuditForm.vue'
import { AUDIT_TYPES } from '@/pages-flow/parts/auditTypes'
import type { ApprovalDetail } from '@/pages-flow/parts/useApprovalDetail'
import { useReEdit } from '@/pages-flow/parts/useReEdit'
import { useAppStore } from '@/stores/appState'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok, type SentRequest } from './fakeServer'

/**
 * Every form as its user fills it in: what is seen there on sending must be in the request. A new form is found by
 * itself; what it needs to open, besides what others do, is given by `open` and `answer`.
 */
const FORMS = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .map((file) => file.replaceAll('\\', '/'))
  .filter((file) => /(?<!demo)\.vue$/.test(file) && readFileSync(`src/${file}`, 'utf8').includes('useDocForm('))
const components = import.meta.glob<{ default: Component }>('../**/*.vue')

type Definition = DocFormDefinition<object, unknown, unknown>
type Field = Extract<DocField<AnyDoc>, { label: string }>

/** What holds a form back, and what follows it, has tests of its own. */
vi.mock('@/composables/forms/useDocForm', async (original) => {
  const { useDocForm } = await original<{ useDocForm: (definition: Definition) => unknown }>()
  const alone = { checks: undefined, mustBeComplete: () => false, confirm: undefined, okToast: undefined, done() {} }
  return { useDocForm: (definition: Definition) => useDocForm({ ...definition, ...alone }) }
})

vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), push: vi.fn() }))

const { marks } = vi.hoisted(() => ({ marks: { count: 0 } }))
const lastMark = () => `mark${marks.count}.`
/** A text that stands nowhere else. */
function newMark() {
  marks.count++
  return lastMark()
}

/** The answer of any picker: people, stores, nodes or a place. */
vi.mock('@/composables/pickers/pick', () => ({
  async pick() {
    const mark = newMark()
    const entry = { id: mark, userId: mark, name: '某某', address: mark, location: '120,30', position: {} }
    return Object.assign([entry], entry)
  },
}))

const listOf = (source: string) =>
  [1, 2].map((entry) => {
    const mark = `${source}${entry}.`
    return { id: mark, value: mark, paramValue: mark, label: mark, name: mark, isOptional: true }
  })
const processOf = (id: string) => ({ processDefinitionId: id, processTemplateId: 'template', processName: `${id}.` })

/** Any record that can still be changed, which the customer doesn't see. */
const STORED = {
  ...{ id: 'stored', customerId: 'c', projectId: 'p', status: 0 },
  ...{ isCustomerView: false, customerCanLook: false, visible: 0 },
  // A request for the wages of one worker.
  ...{ type: 6, reqfundDetailList: [{}] },
}

/** A service that knows no more than the forms need to open. What is for this customer has to be approved. */
function answer({ path, data }: SentRequest) {
  const operation = path.split('/').at(-1)!
  const processes = data.customerId === 'c' ? [processOf('first'), processOf('second')] : []
  switch (operation) {
    case 'selectDictTreeByType':
      return ok((data.typeList as string[]).map((code) => ({ code, children: listOf(code) })))
    case 'getWorkflowAuditConfigByCustomerId':
      return ok(processes[0])
    case 'listWorkflowAuditConfigByCustomerId':
      return ok(processes)
    case 'nextActivityUser':
      return ok([{ nextActivityId: `after ${data.processDefinitionId}`, userList: [{ name: '陈立军' }] }])
    case 'trovoQualified':
    case 'currentUserRecord':
      return ok()
    case 'listByQuery':
      return ok([])
    case 'getValue':
      return ok({ paramValue: JSON.stringify(['ProjectMemberUserTypeEnum1.']) })
    default:
      // The site has no acceptance that could be gone on with.
      if (path.endsWith('/check/detail') && !data.id) return ok()
      if (/list$/i.test(operation)) return ok(listOf(path))
      return ok(/page$/i.test(operation) ? { records: listOf(path) } : { ...STORED, id: data.id ?? STORED.id })
  }
}

const IDS =
  'id importanFileId acceptanceId broadcastId inspectionId rectificationId stopWorkId orderId saleOrderId pickingOrderId'
const named = (ids: string) => Object.fromEntries(ids.split(' ').map((id) => [id, 'stored']))
const WAYS = {
  'when it is new': {},
  'when it is changed': named(IDS),
  'when it was returned': { ...named(`${IDS} reviewId`), noProcessDef: 'yes' },
}
type Way = keyof typeof WAYS

async function open(file: string, way: Way) {
  const floorList = JSON.stringify(listOf('floor'))
  const query = new URLSearchParams({ projectId: 'p', customerId: 'c', floorList, ...WAYS[way] })
  // These are only read, unless they are opened to be edited.
  if (/materialInfo|Bill/.test(file)) query.set('type', 'edit')
  // To these the customer is known as "id".
  if (/launchProject|follow/.test(file)) query.set('id', 'c')
  return openAt(file, query)
}

async function openAt(file: string, query: URLSearchParams) {
  const page = createEntry(routeByName('work-site-postpone'), query.toString(), 1)
  navigation.stack = [page]
  // The page's user has no rights, which is known.
  useUserStore().permissionButton = []
  const { default: Form } = await components[`../${file}`]!()
  const props = file.includes('return-form') ? { kind: 'sale' } : {}
  const wrapper = mount(Form, { props, global: { provide: { [pageKey as symbol]: page } } })
  await flushPromises()
  return wrapper
}

const formOf = (page: VueWrapper) =>
  (page.getComponent(DocForm).vm.$props as { form: { mode: string; doc: object; submit: () => Promise<void> } }).form

const fieldsOf = (form: VueWrapper) =>
  form.findAllComponents(InputField).map(({ vm }) => {
    const { field, modelValue: value } = vm.$props as { field: Field; modelValue?: unknown }
    return { field, value, id: vm.$.uid, fill: (other: unknown) => vm.$emit('update:modelValue', other) }
  })
type Drawn = ReturnType<typeof fieldsOf>[number]

/** Fills in a field with something new; answers its mark when the document keeps that in a way of its own. */
async function fillIn({ field, value, fill }: Drawn) {
  switch (field.is) {
    case 'pick':
      await field.pick()
      return lastMark()
    case 'people':
      await field.choose()
      return lastMark()
    case 'region':
      field.choose({ code: newMark(), parentIdsName: '', selectedCity: '' })
      return lastMark()
    case 'radio':
    case 'choice':
    case 'several':
      return fill(field.options.findLast((option) => option.value !== value)?.value)
    case 'files':
      return fill([{ path: newMark() }])
    case 'date':
    case 'moment':
      return fill(Date.UTC(2031, 0, ++marks.count))
    case 'number':
      return fill(`${70000 + ++marks.count}${field.whole ? '' : '.25'}`)
    case 'rooms':
      return fill('bedroom-3')
    default:
      return fill(newMark())
  }
}

/** Whether the value of a drawn field is in the request: under its own name, if that occurs there. */
function isIn(request: string, { field, value }: Drawn) {
  const { key } = field as { key: string }
  // A question that follows the form decides how an owner is filed.
  if (key === 'whetherFiling') return true
  const trace = String(field.is === 'files' ? (value as { path: string }[])[0]!.path : value)
  const values = request.split(`"${key}":`).slice(1)
  if (!values.length && (!('options' in field) || trace.endsWith('.'))) return request.includes(trace)
  return values.some((rest) => rest.replace(/^[[{"]*(path":")?/, '').startsWith(trace))
}

/** By which the server knows what is sent again. */
const keyOf = ({ headers }: SentRequest) => headers.get('Idempotency-Key')

type Expected = [label: string, isIn: (request: string) => boolean][]

/** Fills in field after field, also those that only then appear, and tells what must be in the request. */
async function fillInAll(form: VueWrapper) {
  const expected: Expected = []
  const filled = new Set<number>()
  for (let next; (next = fieldsOf(form).find(({ id }) => !filled.has(id)));) {
    filled.add(next.id)
    const trace = await fillIn(next)
    if (trace) expected.push([next.field.label, (request) => request.includes(trace)])
    await flushPromises()
  }
  // As they stand now: some follow others.
  for (const drawn of fieldsOf(form)) {
    if ('key' in drawn.field && drawn.field.key) expected.push([drawn.field.label, (request) => isIn(request, drawn)])
  }
  return expected
}

function expectAll(expected: Expected, request: string) {
  const missing = expected.filter(([, isIn]) => !isIn(request)).map(([label]) => label)
  expect(missing, 'What the form shows, and its request lacks').toEqual([])
  expect(expected, 'What was found to fill in').not.toEqual([])
}

/** New buildings are handed to the page of their estate, which sends them; bills are of orders that there are. */
const waysOf = (file: string) =>
  (Object.keys(WAYS) as Way[]).filter((way) => way !== 'when it is new' || !/AddBuilding|Bill|supplementary/.test(file))

describe.each(FORMS)('%s', (file) => {
  it.each(waysOf(file))('sends what stands there %s', async (way) => {
    setActivePinia(createPinia())
    useAppStore().getDictEnums = async (name) => listOf(name).map(({ value }) => ({ name: value, value, desc: value }))
    let isLost = false
    const sent = fakeServer((request) => (isLost && keyOf(request) ? new Error('offline') : answer(request)))
    const page = await open(file, way)
    const form = formOf(page)
    const isShown = fieldsOf(page).some(({ field, value }) => field.label === '给不给客户看' && value)
    if (form.mode !== 'new') expect(isShown).toBe(false)

    const expected = await fillInAll(page)
    const approval = page.findComponent(AuditFlowPart)
    if (approval.exists()) {
      approval.vm.$emit('update:processDefinitionId', 'second')
      const remark = approval.find('textarea')
      if (remark.exists()) {
        const trace = newMark()
        await remark.setValue(trace)
        expected.push(['remark for the approvers', (request) => request.includes(trace)])
      }
      await flushPromises()
      // A returned document goes on in the approval that it has.
      if (form.mode !== 'reEdit') expected.push(['approval', (request) => request.includes('"after second"')])
    }

    // Whoever hears nothing from the server tries again, a little later.
    const submit = async () => {
      sent.length = 0
      await form.submit()
      return sent.flatMap((request) => keyOf(request) ?? [])
    }
    isLost = true
    const keys = await submit()
    vi.setSystemTime(Date.now() + 5000)
    isLost = false
    expect(await submit(), 'What the server would take for another one').toEqual(expect.arrayContaining(keys))
    vi.useRealTimers()
    expect(keys).not.toEqual([])
    const request = JSON.stringify(sent.filter(({ method }) => method !== 'GET'))
    expectAll(expected, request)
    const others = request.match(/"(customerId|projectId)":(?!"[cp]")[^,}]*/g)
    expect(others, 'Other customers and sites than the one for which the form was opened').toBeNull()
    const holdsRecord = JSON.stringify(form.doc).includes(':"stored"')
    if (form.mode !== 'new' && holdsRecord)
      expect(request, 'Sent without the record that was opened').toContain('"stored"')
    // Returns ask for theirs in the question that is left out here.
    if (form.mode === 'reEdit' || file.includes('return-form')) return
    expect(request, 'Sent without the approval that the customer needs').not.toContain('"processStartInfo":null')
  })
})

const RETURNED = (Object.keys(AUDIT_TYPES) as AuditType[]).filter(
  (type) => typeof AUDIT_TYPES[type].reEdit === 'object',
)

it.each(RETURNED)('saves a returned %s in its own place, and takes its own approval on', async (type) => {
  setActivePinia(createPinia())
  useAppStore().getDictEnums = async (name) => listOf(name).map(({ value }) => ({ name: value, value, desc: value }))
  const sent = fakeServer(answer)
  const approval = { taskId: 'task', processInstanceId: 'process' }
  const task = { ...approval, businessKey: 'stored', customerId: 'c', projectId: 'p' }
  const detail = { task, type: AUDIT_TYPES[type] } as ApprovalDetail
  mount({ setup: () => (void useReEdit(detail, shallowRef(null)).reEdit(), () => null) })
  const [page, params] = vi.mocked(push).mock.lastCall!
  const form = await openAt(`${routeByName(page).path}.vue`, new URLSearchParams(params as Record<string, string>))

  sent.length = 0
  await formOf(form).submit()
  const [saved, ...others] = sent.filter(({ method }) => method !== 'GET')
  expect(saved!.path).toMatch(/update/i)
  expect(Object.values(saved!.data)).toContain('stored')
  expect(others.at(-1)).toMatchObject({ path: '/service/api/workflow/agree', data: approval })
})

it.each(['acceptance', 'postpone', 'rectification'])(
  'shows the customer a hidden %s that has to be signed',
  async (kind) => {
    setActivePinia(createPinia())
    useAppStore().getDictEnums = async () => []
    const signed = { customerConfirmSignature: 1, task: { customerConfirm: 1 } }
    const sent = fakeServer((request) => {
      const { data, ...reply } = answer(request)
      const sign = (record: unknown) => Object.assign({}, record, signed)
      return { ...reply, data: Array.isArray(data) ? data.map(sign) : sign(data) }
    })
    const page = await open(`pages-project/work-site/${kind}/index.vue`, 'when it is changed')
    await formOf(page).submit()
    expect(sent.at(-1)!.data).toMatchObject(kind === 'rectification' ? { customerCanLook: true } : { visible: 1 })
  },
)

/** Purchases draw what can be corrected in them themselves; in what was quoted at the desk nothing can. */
const WITHOUT_FIELDS = ['PURCHASE', 'QUOTATION', 'QUOTATION_CHANGE']
const CORRECTABLE = Object.entries(AUDIT_TYPES).flatMap(([type, { form, alwaysReadOnly }]) =>
  form && !alwaysReadOnly && !WITHOUT_FIELDS.includes(type) ? [[type, form] as const] : [],
)

it.each(CORRECTABLE)('sends what an approver corrects in a %s with the decision', async (_, form) => {
  setActivePinia(createPinia())
  useAppStore().getDictEnums = async (name) => listOf(name).map(({ value }) => ({ name: value, value, desc: value }))
  const sent = fakeServer(answer)
  const task = { businessKey: 'stored', customerId: 'c', projectId: 'p', processStatus: '审核中' } as WorkflowTaskInfo
  const page = mount(AuditForm, {
    props: { form, context: { task, uploadTip: '' }, readOnly: false, waits: false },
    global: { provide: { [pageKey as symbol]: createEntry(routeByName('flow-details'), '', 1) } },
  })
  await flushPromises()
  const expected = await fillInAll(page)
  sent.length = 0
  const { data } = await page.vm.handOver()
  expectAll(expected, String(data))
})
