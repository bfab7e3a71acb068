/*
 * Mounts the editor's composables together on one plan and drives them as a user would, by setting
 * plan fields, calling their actions and answering the dialogs that wait in feedback. A fake
 * server answers by path and records what is sent, so most outcomes are read from the saved
 * requests. The save path has no answer by default, so saves are refused and the editor keeps its
 * unsaved state afterwards. Time is faked, so pending questions and delayed answers only move on
 * when a test advances the clock.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { PlanSaveRequest, ProjectTask, ProjectTemplate } from '@/api/plan'
import { BUILDING, WAITING } from '@/api/project'
import { pageKey } from '@/composables/page/usePage'
import { wait } from '@/core/clock'
import { feedback } from '@/core/feedback'
import { createEntry, holdsBack, navigation } from '@/core/navigation'
import { dayStart } from '@/core/plan/calendar'
import { addTask, removeItem } from '@/core/plan/edit'
import { routeByName } from '@/core/routes'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { loadBasis } from './planBasis'
import { usePlanChanges } from './usePlanChanges'
import { usePlanDraft } from './usePlanDraft'
import { usePlanMaking } from './usePlanMaking'
import { usePlanSaving } from './usePlanSaving'
import { usePlanSettings } from './usePlanSettings'

/** The user has saved what was opened. */
vi.mock('@/composables/pickers/pick', () => ({ pick: async () => 'c' }))

beforeEach(() => {
  // The clock has to be faked before an editor is mounted, since settled() and the delayed answer
  // further down both count on it.
  vi.useFakeTimers()
  setActivePinia(createPinia())
})
afterEach(() => vi.useRealTimers())

const template: ProjectTemplate = { id: 't', name: '整装标准', type: 0, duration: 5 }
/**
 * A Monday, on which both nodes start. They run side by side for 2 days, so the plan takes 2 days
 * and not 4.
 */
const planStartDt = dayStart('2026-03-02')
const item = (id: string, planDuration = 2): ProjectTask => ({ id, name: id, planStartDt, planDuration })
const stored = [
  { ...item('1'), childrenList: [item('11')] },
  { ...item('2'), childrenList: [item('21')] },
]

/** The site's template is the one above, unless it is said to be another. */
function openEditor(answers: Record<string, unknown> = {}, constructionTemplateId = 't', constructionStatus = WAITING) {
  // A path that is not listed here is refused, which includes /projectTask/saveBatch. Answers
  // given by a test come last and so override the defaults.
  const known: typeof answers = { '/quotation/scheme/list': ok([]), '/projectTask/list': ok(stored), ...answers }
  const sent = fakeServer(({ path }) => known[path.replace('/service', '')] ?? refused('稍后再试'))
  const project = { id: 'p', customerId: 'c', constructionStatus, constructionTemplateId, planStartDt }
  const page = createEntry(routeByName('project-plan-edit'), '', 1)
  // The page must be on the stack, because the composables compare themselves with the current
  // page and look below it.
  navigation.stack = [page]
  const basis = { project, nodes: stored, templates: [template], holidays: [] }
  const editor = () => {
    const plan = usePlanDraft(basis)
    const making = usePlanMaking(plan, basis.templates)
    return { plan, making, saving: usePlanSaving(plan, stored, 'myServe', making.isBound) }
  }
  // Composables that inject the page need a component's setup. Mounting runs it at once, so the
  // parts are there when openEditor returns.
  let parts!: ReturnType<typeof editor>
  const setup = () => ((parts = editor()), () => null)
  mount({ setup }, { global: { provide: { [pageKey as symbol]: page } } })
  // Evaluated anew at each call, so it lists the bodies of the saves sent so far.
  const saved = () => sent.filter(({ path }) => path.endsWith('/saveBatch')).map(({ data }) => data)
  // The same object that the server looks answers up in, so a test can change a reply between two
  // saves.
  return { ...parts, page, saved, answers: known }
}

/**
 * Lets pending promises run and passes 50 ms, more than the 20 ms that the slowest answer here
 * takes.
 */
const settled = () => vi.advanceTimersByTimeAsync(50)

// The first editor gets no template items, so making fails and the stored plan has to survive. The
// second gets one item, and that alone replaces the plan.
it('keeps the plan until another one has been made', async () => {
  const { plan, making } = openEditor()
  await making.make()
  expect(plan.nodes).toEqual(stored)

  const fresh = openEditor({ '/projectTemplateItem/list': ok([{ name: '水电', duration: 3 }]) })
  await fresh.making.make()
  expect(fresh.plan.nodes.map(({ name }) => name)).toEqual(['水电'])
})

it('saves how long the plan itself takes, and what else was set for it, whatever its template says', async () => {
  const { plan, saving, saved } = openEditor()
  // The template says 5 days, but the nodes cover 2, and that is what must be saved.
  expect(plan.period.days).toBe(2)
  await saving.submit()
  plan.nodes = [item('1', 9)]
  plan.buildsAlways = true
  plan.autoIndentDur = 3
  await saving.submit()
  expect(saved()).toMatchObject([
    { projectInfo: { id: 'p', planDuration: 2, constructionHolidays: false, autoIndentDur: 0 } },
    { projectInfo: { id: 'p', planDuration: 9, constructionHolidays: true, autoIndentDur: 3 } },
  ])
})

// A refused save leaves the removed items on the server. The second request must therefore name
// node 1 and its task 11 again, or they would stay there.
it('names what was taken out again when saving has failed', async () => {
  const { plan, saving, saved } = openEditor()
  plan.nodes = removeItem(plan.nodes, [0])
  await saving.submit()
  await saving.submit()
  const request = { deleteTaskIdList: ['1', '11'], taskList: [{ id: '2' }] }
  expect(saved()).toMatchObject([request, request])
})

it('never saves an empty plan, nor one without its template', async () => {
  const empty = openEditor()
  // An item of 0 days is not sent, so this plan counts as empty although it has a node.
  empty.plan.nodes = [item('1', 0)]
  void empty.saving.submit()
  await settled()
  expect([empty.saved(), feedback.toast?.text]).toEqual([[], '施工计划中没有任务，不能保存'])

  // No template has this id, so the plan has none, and the check for it comes before the others.
  const lost = openEditor({}, 'withdrawn')
  void lost.saving.submit()
  await settled()
  expect([lost.saved(), feedback.toast?.text]).toEqual([[], '请先选择所有的模板信息'])
})

it.each([
  ['items without days are dropped', '计划历时0天的节点和任务将被丢弃删除', { nodes: [item('1', 0), item('2')] }],
  ['the site is handed over later than agreed', '计划完工日期晚于施工合同交期', { nodes: [item('2', 9)] }],
])('asks before %s', async (_, question, change) => {
  const { plan, saving, saved } = openEditor()
  // The first case ends on 3 March and is asked only about the dropped node. The second takes 9
  // days from 2 March and ends after the 6th, even if no day is skipped.
  plan.project.contractDeliverDt = dayStart('2026-03-06')
  Object.assign(plan, change)
  for (const confirm of [false, true]) {
    // Not awaited, since the submit stays pending until the dialog below is answered.
    void saving.submit()
    await settled()
    expect([feedback.modal?.content, saved()]).toEqual([expect.stringContaining(question), []])
    feedback.modal!.close({ confirm, content: '' })
    await settled()
  }
  expect(saved()).toMatchObject([{ taskList: [{ id: '2' }] }])
})

// A task is asked about in a modal, a node in a list of actions. Refusing either must leave the
// plan as it was.
it('takes a task or a node out only once the user has agreed', async () => {
  const { plan } = openEditor()
  const { remove } = usePlanChanges(plan)
  const left = () =>
    plan.nodes.flatMap(({ id, childrenList = [] }) => [id, ...childrenList.map((task) => task.id)]).join()
  for (const confirm of [false, true]) {
    expect(left()).toBe('1,11,2,21')
    // It runs as far as its question before it returns, so the modal can be closed straight away.
    void remove([0, 0])
    feedback.modal!.close({ confirm, content: '' })
    await settled()
  }
  expect(left()).toBe('1,2,21')
  void remove([0])
  feedback.actions!.cancel()
  await settled()
  expect(left()).toBe('1,2,21')
  void remove([0])
  // The first action deletes the node alone, with its tasks, and leaves node 2 in place.
  feedback.actions!.choose(0)
  await settled()
  expect(left()).toBe('2,21')
})

it.each([
  ['to build on holidays', { buildsAlways: true }],
  ['another start', { start: dayStart('2026-04-01') }],
])('gives the plan up for %s only once the user has agreed', async (_, chosen) => {
  const { plan, making } = openEditor()
  const { values } = usePlanSettings(plan, making, usePlanChanges(plan), true)
  const before = { buildsAlways: false, start: planStartDt, nodes: stored }
  for (const confirm of [false, true]) {
    // In the second round this proves that the refusal of the first changed nothing.
    expect(plan).toMatchObject(before)
    Object.assign(values, chosen)
    feedback.modal!.close({ confirm, content: '' })
    await settled()
  }
  expect(plan).toMatchObject({ ...before, ...chosen, nodes: [] })
})

it('keeps the plan of a site on which work has begun, and moves its start only for who may', async () => {
  const { plan, making } = openEditor({}, 't', BUILDING)
  // Both settings share one plan and differ only in the right to move the start. The one without
  // it can still change the holidays.
  const settings = [false, true].map((may) => usePlanSettings(plan, making, usePlanChanges(plan), may))
  settings[0]!.values.buildsAlways = true
  feedback.modal!.close({ confirm: true, content: '' })
  await settled()
  expect(plan).toMatchObject({ buildsAlways: true, nodes: stored })
  const starts = settings.map(({ fields }) => fields.find((field) => field && field.label === '计划开工日期'))
  expect(starts).toMatchObject([{ disabled: true }, { disabled: false }])
})

it('makes a plan anew after other quantities, but not that of a site on which work has begun', async () => {
  const answers = { '/projectTemplateItem/list': ok([{ name: '水电', duration: 3 }]) }
  for (const [state, names] of [
    [WAITING, ['水电']],
    [BUILDING, ['1', '2']],
  ] as const) {
    const { plan, making } = openEditor(answers, 't', state)
    void making.editQuantities()
    // Only the started site asks first, hence the optional call. The mocked picker then reports a
    // save, and just the waiting site makes its plan again.
    feedback.modal?.close({ confirm: true, content: '' })
    await settled()
    expect(plan.nodes.map(({ name }) => name)).toEqual(names)
  }
})

it('stays with the changes that the user wants to save before leaving, as long as they are not', async () => {
  const { plan, page, saved } = openEditor()
  plan.nodes = removeItem(plan.nodes, [0])
  expect(holdsBack(page)).toBe(true)
  // Chooses to save. The server refuses, so the page must go on holding the user back.
  feedback.actions!.choose(0)
  await settled()
  expect(saved()).toHaveLength(1)
  expect(holdsBack(page)).toBe(true)
})

it.each(['/projectTask/list', '/projectTemplate/list'])('makes no plan while %s is unknown', async (unknown) => {
  // The site itself is found, because loadBasis would otherwise return null instead of rejecting.
  fakeServer(({ path }) => (path.endsWith(unknown) ? refused() : ok(path.endsWith('/info') ? { id: 'p' } : [])))
  await expect(loadBasis('p')).rejects.toThrow()
})

it('asks before it replaces a plan that was saved meanwhile, and takes all of that one away', async () => {
  const { saving, saved } = openEditor({ '/projectTask/list': wait(20).then(() => ok([item('9')])) })
  void saving.submit()
  await flushPromises()
  // A message that the user taps meanwhile opens a page over the editor.
  navigation.stack = [...navigation.stack, createEntry(routeByName('flow-index'), '', 2)]
  await settled()
  expect(saved()).toEqual([])
  feedback.modal!.close({ confirm: true, content: '' })
  await settled()
  // After the user agrees, the server's plan counts as the stored one. Item 9 is therefore the one
  // to delete, and the second look at the server finds nothing new to ask about.
  expect(saved()).toMatchObject([{ deleteTaskIdList: ['9'], taskList: [{ id: '1' }, { id: '2' }] }])
})

it('asks before it undoes what others have planned, but not about work that goes on nor about its own save', async () => {
  const { plan, saving, saved, answers } = openEditor()
  // Returns the text of the question if one was asked, otherwise the number of saves sent so far.
  // A question is declined, so it adds no save.
  const save = async (there: ProjectTask[]) => {
    answers['/projectTask/list'] = ok(there)
    void saving.submit()
    await settled()
    const question = feedback.modal?.content
    feedback.modal?.close({ confirm: false, content: '' })
    await settled()
    return question ?? saved().length
  }
  const [first, second] = stored
  expect(await save([{ ...first!, planDuration: 12 }, second!])).toMatch('施工计划已被更新')
  // Progress on a node, such as its status and actual start, does not count as another plan.
  expect(await save([{ ...first!, status: 1, startDt: 1 }, second!])).toBe(1)

  plan.nodes = addTask(stored, 0)
  expect(await save(stored)).toBe(2)
  const { taskList } = saved()[1] as unknown as PlanSaveRequest
  // Plays the server that did store the second save and gave the added task an id. It must be
  // recognised by what was sent, since id 12 is not in the stored plan.
  const named = taskList[0]!.childrenList!.map((task) => ({ ...task, id: task.id ?? '12' }))
  expect(await save([{ ...taskList[0]!, childrenList: named }, taskList[1]!]), 'its answer got lost').toBe(3)
})

// The site has no template of its own here. Without a delivery date nothing is suggested. With
// one, the quotation's template is taken, and the refused request for the customer's demand opens
// no form.
it.each([
  { goods: null, chosen: undefined },
  { goods: '2026-04-01', chosen: 't' },
])('suggests the template of the quotation only once a plan can be made from it: $goods', async ({ goods, chosen }) => {
  const { plan } = openEditor(
    {
      '/quotation/scheme/list': ok([{ id: 'q', isConfirmVersion: 1 }]),
      '/quotation/scheme/selectSchemeTemplate': ok([{ quotationTemplateId: 'overall' }]),
      '/quotation/template/info': ok({ requirementType: 'overall', projectTemplateList: [{ configId: 't' }] }),
      '/projectTemplate/getCustomerProductionOrderDate': ok({ subCategoryIdList: ['w'], productOrderDate: goods }),
    },
    '',
  )
  await settled()
  expect(plan.template?.id).toBe(chosen)
})
