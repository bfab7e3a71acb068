/*
 * Tests the selection of materials together with the parts that change it: its template, its final
 * state, deletion and the adding of categories. Most tests go through open, which sets up a
 * selection on its page against a fake server with answers by path; openDialog draws the template
 * dialog over it. The others mount a component or the whole page. Questions to the user are
 * answered by closing feedback.modal, followed by a flush so that what hangs on the answer can
 * run.
 */
import { flushPromises, mount, type DOMWrapper } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { h } from 'vue'
import { OWNER_BUYS, type CustomerMaterial } from '@/api/selection'
import ValueSheet from '@/components/value-sheet/index.vue'
import { REFUSED, SALE_PLACED, SIGNED } from '@/composables/materials/orderStates'
import { feedback } from '@/core/feedback'
import { navigation } from '@/core/navigation'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage, tapOn } from '@/test/pages'
import SelectionPage from '../index.vue'
import SelectedMaterial from './SelectedMaterial.vue'
import TemplateDialog from './TemplateDialog.vue'
import { useAdding } from './useAdding'
import { useDeletion } from './useDeletion'
import { gapIn, useFinalDraft } from './useFinalDraft'
import { useSelection, type Selection } from './useSelection'

// Toasts are silenced; the rest of the module stays real, because the tests answer its questions
// through feedback.modal.
vi.mock(import('@/core/feedback'), async (original) => ({ ...(await original()), showToast: vi.fn() }))

beforeEach(() => setActivePinia(createPinia()))

const category = (count: number, remark = ''): CustomerMaterial => ({
  id: 'c',
  remark,
  children: Array.from({ length: count }, (_, index) => ({ id: String(index) })),
})

// The limit counts over all categories of a space: 60 and 40 make 100 and pass, 60 and 41 make 101
// and don't.
it.each([
  ['a space without categories', [], ''],
  ['a category without materials', [category(1), category(0)], '没有完成'],
  ['one for which the owner buys elsewhere', [category(1), category(0, OWNER_BUYS)], ''],
  ['as many materials as a list may hold', [category(60), category(40)], ''],
  ['one more', [category(60), category(41)], '上限为100条'],
])('makes a list final or says why not: %s', (_, children, gap) => {
  expect(gapIn([{ id: 's', children }])).toContain(gap)
  // Each text contains the empty string, so the line above proves nothing where no gap is
  // expected; this one does.
  expect(!gapIn([{ id: 's', children }])).toBe(!gap)
})

/** A selection on its page, with what is drawn over it. */
async function open(answers: Record<string, unknown>, draw: (selection: Selection) => unknown = () => null) {
  // Looked up at each request, so a test can change its answers while it runs. A path without an
  // entry gets an empty list.
  const sent = fakeServer(({ path }) => answers[path.replace('/service', '')] ?? ok([]))
  let selection!: Selection
  const wrapper = mount(
    {
      setup() {
        selection = useSelection('7')
        return () => draw(selection)
      },
    },
    onPage('material-selection', '', { stubs: { teleport: true } }),
  )
  await flushPromises()
  const sentTo = (path: string) => sent.filter((request) => request.path.endsWith(path)).map(({ data }) => data)
  return { selection, wrapper, sentTo }
}

/** The dialog over a selection that follows the template "t1". */
async function openDialog(answers: Record<string, unknown> = {}) {
  const draw = (selection: Selection) => h(TemplateDialog, { open: true, selection })
  const { selection, wrapper: dialog, sentTo } = await open(answers, draw)
  const wheel = dialog.findComponent(ValueSheet)
  return {
    selection,
    // Stands for turning the wheel; nothing is to be switched until a button is tapped.
    pick: (id: string) => wheel.vm.$emit('update:modelValue', id),
    tap: (text: string) => tapOn(dialog, text),
    // Functions, as the requests have to be counted at the time of asking.
    cleared: () => sentTo('/material/cleared').length,
    switches: () => sentTo('/switchTemplate').map(({ templateId }) => templateId),
  }
}
/**
 * The list follows "t1", and "t2" is there to switch to.
 */
const linked = {
  '/customer/material/firstClickInit': ok({ templateId: 't1' }),
  '/material/template/getLocalTemplate': ok([
    { id: 't1', name: '舒适' },
    { id: 't2', name: '品质' },
  ]),
}

it('keeps the linked template until a switch has succeeded, and switches once', async () => {
  const { selection, pick, tap, switches } = await openDialog(linked)
  pick('t2')
  await tap('取消')
  expect([selection.templateId, switches()]).toEqual(['t1', []])
  // Cancelling has dropped "t2", so there is nothing to switch to.
  await tap('确认切换')
  expect(switches()).toEqual([])
  pick('t2')
  await tap('确认切换')
  // The second tap sends nothing, since "t2" is the linked template by then.
  await tap('确认切换')
  expect([selection.templateId, switches()]).toEqual(['t2', ['t2']])
})

it('links no template, which would empty the list, where a colleague has begun to select meanwhile', async () => {
  const init = '/customer/material/firstClickInit'
  // No template id in the answer: the selection waits for one to be chosen.
  const answers: Record<string, unknown> = { ...linked, [init]: ok({ type: 1 }) }
  const { selection, pick, tap, switches } = await openDialog(answers)
  pick('t2')
  // From here on the server names "t1". The confirmation has to find that out and take it over,
  // instead of sending the "t2" that was picked before.
  answers[init] = ok({ templateId: 't1', type: 0 })
  await tap('确认')
  expect([selection.awaitsTemplate, selection.templateId, switches()]).toEqual([false, 't1', []])
})

it('empties the selection only once the user has agreed', async () => {
  const { tap, cleared } = await openDialog(linked)
  // First a no, then a yes. The count is still 0 at the start of the second round, which shows
  // that the no has sent nothing.
  for (const confirm of [false, true]) {
    await tap('清空')
    expect(cleared()).toBe(0)
    feedback.modal!.close({ confirm, content: '' })
    await flushPromises()
  }
  expect(cleared()).toBe(1)
})

it.each([
  ['that has not been ordered', 0, '变更物料 编辑 删除'],
  ['whose order has been placed', SALE_PLACED, ''],
  ['whose order has been signed for', SIGNED, ''],
  ['whose order has come back', REFUSED, '删除'],
])('offers for a material %s what can still be changed', (_, orderStatus, offered) => {
  const material = { id: 'm', materialName: '白色墙砖', orderStatus }
  const props = { material, isPackage: false, tellsMakeUpPrice: false, mayEdit: true, mayDelete: true, locked: false }
  // Permissions are granted and nothing is locked, so the state of the order alone decides which
  // buttons are drawn.
  const actions = mount(SelectedMaterial, { props, ...onPage('material-selection') }).findAll('footer button')
  expect(actions.map((action) => action.text()).join(' ')).toBe(offered)
})

it('follows the old template when the switch was refused', async () => {
  // The switch is sent and refused, so the id must not be changed ahead of the reply.
  const { selection, pick, tap } = await openDialog({ ...linked, '/customer/material/switchTemplate': refused() })
  pick('t2')
  await tap('确认切换')
  expect(selection.templateId).toBe('t1')
})

it('is final, and a draft again, only once the server has agreed', async () => {
  const turn = '/customer/material/updateFinalDraft'
  const answers: Record<string, unknown> = { [turn]: refused() }
  const { selection, sentTo } = await open(answers)
  const draft = useFinalDraft(selection)
  async function tap(text: string, confirm = true) {
    // Not awaited: the action may stop at a question, which is answered below. Where none has come
    // up, there is nothing to close.
    void draft.actions.find((action) => action.text === text)!.run()
    await flushPromises()
    feedback.modal?.close({ confirm, content: '' })
    await flushPromises()
    return selection.isFinal
  }
  // A category without materials is a gap, so the request isn't even sent.
  selection.list.data = [{ id: 's', children: [category(0)] }]
  expect([await tap('设为终稿'), sentTo(turn)]).toEqual([false, []])
  // An empty list has no gap: now it is the server that refuses.
  selection.list.data = []
  expect(await tap('设为终稿')).toBe(false)
  answers[turn] = ok()
  expect(await tap('设为终稿')).toBe(true)
  // Going back to a draft needs the server as well: the list stays final after a refusal, and also
  // after the user's no below.
  answers[turn] = refused()
  expect(await tap('取消终稿')).toBe(true)
  answers[turn] = ok()
  expect(await tap('取消终稿', false)).toBe(true)
  expect(await tap('取消终稿')).toBe(false)
})

// A path means that there is a signature, null that there is none. A failed request leaves it
// unknown, and then no question may come up.
it.each([
  ['says that the owner’s signature goes with the final list', ok({ path: 'signature.png' }), /业主已签字.*取消终稿/],
  ['asks simply where there is none', ok(null), /^确认是否取消终稿？$/],
  ['opens no final list while that is unknown', new Error('offline'), undefined],
])('%s', async (_, signature, question) => {
  const { selection } = await open({ '/signature/getSignature': signature })
  // The list has to be final first, so that the first action is the one that opens it again.
  selection.setFinal(true)
  void useFinalDraft(selection).actions[0]!.run()
  await flushPromises()
  if (question) expect(feedback.modal!.content).toMatch(question)
  else expect(feedback.modal).toBeNull()
  // Closed with a no, so that the question doesn't stay open for the next case.
  feedback.modal?.close({ confirm: false, content: '' })
})

/**
 * One space, one category and one material: deleting the space takes 1 category and 1 material
 * along, deleting the category 1 material.
 */
const HALL = { id: 'hall', space: '客餐厅', children: [{ id: 'tiles', children: [{ id: 'white' }] }] }

it.each([
  ['a space with all that is in it', 'hall', '1 个材料类别和 1 个物料'],
  ['a category with its materials', 'tiles', '1 个物料'],
  ['an empty space', 'attic', undefined],
  ['a single material', 'white', undefined],
])('deletes %s by the slide, or after a question where nothing goes with it', async (_, id, warning) => {
  const spaces = [HALL, { id: 'attic', space: '阁楼', children: [] }]
  const { selection, sentTo } = await open({ '/customer/material/list': ok(spaces) })
  // What goes with a node is counted in the loaded list, not in the node handed over, whose
  // children are empty here.
  const deletion = useDeletion(selection)
  // Filters have hidden what is in it.
  void deletion.ask({ id, children: [] })
  await flushPromises()
  // One of the two has to be there, and not both: the slide where something goes with it, the
  // question where nothing does.
  expect([deletion.isSliding, !!feedback.modal]).toEqual([!!warning, !warning])
  expect(sentTo('/customer/material/delete')).toEqual([])
  if (warning) {
    expect(deletion.warning?.description).toContain(warning)
    // The slide ends in confirm, the question in the closing of the modal; both have to lead to
    // the same single request.
    void deletion.confirm()
  } else {
    feedback.modal!.close({ confirm: true, content: '' })
  }
  await flushPromises()
  expect(sentTo('/customer/material/delete')).toEqual([{ id }])
})

it('adds categories to the space for which they were chosen', async () => {
  const sent = fakeServer(() => ok([]))
  let adding!: ReturnType<typeof useAdding>
  // The same adding serves both rounds below, as it would on a page that stays open.
  const setup = () => ((adding = useAdding(useSelection('7'))), () => null)
  mount({ setup }, onPage('material-selection'))
  // In the second round the space of the first must not linger: the categories belong to "attic"
  // then.
  for (const id of ['hall', 'attic']) {
    adding.chooseCategories({ id, personalizedType: 'MATERIAL_PACKAGE' })
    await adding.saveCategories([{ id: 't', name: '瓷砖' }])
  }
  const added = sent.filter(({ path }) => path.endsWith('/saveMaterialCategory')).map(({ data }) => data)
  expect(added).toMatchObject([[{ parentId: 'hall' }], [{ parentId: 'attic' }]])
})

it('opens and asks nothing of what would change a final selection', async () => {
  const spaces = [
    {
      ...{ id: 'hall', space: '客餐厅', personalizedType: 'MATERIAL_PACKAGE' },
      children: [{ id: 'tiles', materialCategory: '瓷砖', children: [{ id: 'white', materialName: '白色墙砖' }] }],
    },
  ]
  fakeServer(({ path }) => {
    // This mark on the customer is what makes the selection final when the page opens.
    if (path.endsWith('/customer/info')) return ok({ id: '7', materialSelectFinalDraft: 1 })
    return ok(path.endsWith('/customer/material/list') ? spaces : path.endsWith('Init') ? { templateId: 't' } : [])
  })
  // Every permission is given, so the buttons are drawn and it is left to the final state to hold
  // them back.
  vi.spyOn(useUserStore(), 'checkPermissionBtn').mockReturnValue(true)
  const page = onPage('material-selection', 'id=7&tableType=myServe', { stubs: { teleport: true } })
  const wrapper = mount(SelectionPage, page)
  await flushPromises()
  const before = wrapper.html()
  const nameOf = (button: DOMWrapper<Element>) => button.attributes('aria-label') ?? button.text()
  const changes = wrapper.findAll('button').filter((button) => /^(切换|新增|添加|变更|编辑|删除)/.test(nameOf(button)))
  // Without these names the loop below might run over no button at all and still pass.
  expect(changes.map(nameOf)).toEqual(expect.arrayContaining(['删除客餐厅', '删除瓷砖', '删除', '编辑', '变更物料']))
  for (const change of changes) {
    await change.trigger('click')
    await flushPromises()
    // Nothing drawn has changed, no question is open and no page was pushed. The name of the
    // button tells which one failed.
    expect([wrapper.html(), feedback.modal, navigation.stack.length], nameOf(change)).toEqual([before, null, 0])
  }
})
