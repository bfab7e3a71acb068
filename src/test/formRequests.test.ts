import { readdirSync, readFileSync } from 'node:fs'
import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { describe, expect, it, vi } from 'vitest'
import type { Component } from 'vue'
import AuditFlowPart from '@/components/business/approval/audit-flow-part/index.vue'
import InputField from '@/components/business/documents/doc-fields/InputField.vue'
import DocForm from '@/components/business/documents/doc-form/index.vue'
import type { AnyDoc, DocField } from '@/composables/forms/docFields'
import type { DocFormDefinition } from '@/composables/forms/useDocForm'
import { pageKey } from '@/composables/page/usePage'
import { createEntry, navigation } from '@/core/navigation'
import { routeByName } from '@/core/routes'
import { useAppStore } from '@/stores/appState'
import { fakeServer, ok, type SentRequest } from './fakeServer'

/** Every form as its user fills it in: what is seen there on sending must be in the request. */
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
    const entry = { id: mark, userId: mark, name: mark, address: mark, location: '120,30', position: {} }
    return Object.assign([entry], entry)
  },
}))

const listOf = (source: string) =>
  [1, 2].map((entry) => {
    const mark = `${source}${entry}.`
    return { id: mark, value: mark, paramValue: mark, label: mark, name: mark, isOptional: true }
  })
const processOf = (id: string) => ({ processDefinitionId: id, processTemplateId: 'template', processName: `${id}.` })

/** Any record, which the customer doesn't see. */
const STORED = { id: 'stored', isCustomerView: false, customerCanLook: false, visible: 0 }

/** A service that knows no more than the forms need to open. */
function answer({ path, data }: SentRequest) {
  const operation = path.split('/').at(-1)!
  switch (operation) {
    case 'selectDictTreeByType':
      return ok((data.typeList as string[]).map((code) => ({ code, children: listOf(code) })))
    case 'getWorkflowAuditConfigByCustomerId':
      return ok(processOf('first'))
    case 'listWorkflowAuditConfigByCustomerId':
      return ok([processOf('first'), processOf('second')])
    case 'nextActivityUser':
      return ok([{ nextActivityId: `after ${data.processDefinitionId}`, userList: [{ name: '陈立军' }] }])
    case 'trovoQualified':
      return ok()
    default:
      if (/list$/i.test(operation)) return ok(listOf(path))
      return ok(/page$/i.test(operation) ? { records: listOf(path) } : STORED)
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
  const page = createEntry(routeByName('work-site-postpone'), query.toString(), 1)
  navigation.stack = [page]
  const { default: Form } = await components[`../${file}`]!()
  const props = file.includes('return-form') ? { kind: 'sale' } : {}
  const wrapper = mount(Form, { props, global: { provide: { [pageKey as symbol]: page } } })
  await flushPromises()
  return wrapper
}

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
      return fill(`${70000 + ++marks.count}`)
    case 'rooms':
      return fill('bedroom-3')
    default:
      return fill(newMark())
  }
}

/** Whether the value of a drawn field is in the request. A choice that others have, too, stands beside its name. */
function isIn(request: string, { field, value }: Drawn) {
  // A question that follows the form decides how an owner is filed.
  if ('key' in field && field.key === 'whetherFiling') return true
  const trace = String(field.is === 'files' ? (value as { path: string }[])[0]!.path : value)
  if (!('options' in field) || trace.endsWith('.')) return request.includes(trace)
  return request.includes(`"${field.key}":${trace}`) || request.includes(`"${field.key}":"${trace}"`)
}

/** New buildings are handed to the page of their estate, which sends them. */
const waysOf = (file: string) =>
  (Object.keys(WAYS) as Way[]).filter((way) => way !== 'when it is new' || !file.endsWith('AddBuilding.vue'))

describe.each(FORMS)('%s', (file) => {
  it.each(waysOf(file))('sends what stands there %s', async (way) => {
    setActivePinia(createPinia())
    useAppStore().getDictEnums = async (name) => listOf(name).map(({ value }) => ({ name: value, value, desc: value }))
    const sent = fakeServer(answer)
    const page = await open(file, way)
    const { form } = page.getComponent(DocForm).vm.$props as { form: { mode: string; submit: () => Promise<void> } }
    const isShown = fieldsOf(page).some(({ field, value }) => field.label === '给不给客户看' && value)
    if (form.mode !== 'new') expect(isShown).toBe(false)

    const expected: [label: string, isIn: (request: string) => boolean][] = []
    const filled = new Set<number>()
    for (let next; (next = fieldsOf(page).find(({ id }) => !filled.has(id)));) {
      filled.add(next.id)
      const trace = await fillIn(next)
      if (trace) expected.push([next.field.label, (request) => request.includes(trace)])
      await flushPromises()
    }
    const approval = page.findComponent(AuditFlowPart)
    if (approval.exists()) {
      approval.vm.$emit('update:processDefinitionId', 'second')
      await flushPromises()
      // A returned document goes on in the approval that it has.
      if (form.mode !== 'reEdit') expected.push(['approval', (request) => request.includes('"after second"')])
    }
    // As they stand now: some follow others.
    for (const drawn of fieldsOf(page)) {
      if ('key' in drawn.field && drawn.field.key) expected.push([drawn.field.label, (request) => isIn(request, drawn)])
    }

    sent.length = 0
    await form.submit()
    const request = JSON.stringify(sent.filter(({ method }) => method !== 'GET'))
    expect(expected.filter(([, isIn]) => !isIn(request)).map(([label]) => label)).toEqual([])
  })
})
