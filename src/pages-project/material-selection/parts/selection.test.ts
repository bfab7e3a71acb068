import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { h } from 'vue'
import { OWNER_BUYS, type CustomerMaterial } from '@/api/selection'
import ValueSheet from '@/components/value-sheet/index.vue'
import { pageKey } from '@/composables/page/usePage'
import { createEntry } from '@/core/navigation'
import { routeByName } from '@/core/routes'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import TemplateDialog from './TemplateDialog.vue'
import { gapIn } from './useFinalDraft'
import { useSelection, type Selection } from './useSelection'

vi.mock(import('@/core/feedback'), async (original) => ({ ...(await original()), showToast: vi.fn() }))

beforeEach(() => setActivePinia(createPinia()))

const category = (count: number, remark = ''): CustomerMaterial => ({
  id: 'c',
  remark,
  children: Array.from({ length: count }, (_, index) => ({ id: String(index) })),
})

it.each([
  ['a space without categories', [], ''],
  ['a category without materials', [category(1), category(0)], '没有完成'],
  ['one for which the owner buys elsewhere', [category(1), category(0, OWNER_BUYS)], ''],
  ['as many materials as a list may hold', [category(60), category(40)], ''],
  ['one more', [category(60), category(41)], '上限为100条'],
])('makes a list final or says why not: %s', (_, children, gap) => {
  expect(gapIn([{ id: 's', children }])).toContain(gap)
  expect(!gapIn([{ id: 's', children }])).toBe(!gap)
})

/** The dialog over a selection that follows the template "t1". */
async function openDialog(answers: Record<string, unknown> = {}) {
  const sent = fakeServer(({ path }) => answers[path.replace('/service', '')] ?? ok([]))
  let selection!: Selection
  const page = createEntry(routeByName('material-selection'), '', 1)
  const dialog = mount(
    {
      setup() {
        selection = useSelection('7')
        return () => h(TemplateDialog, { open: true, selection })
      },
    },
    { global: { provide: { [pageKey as symbol]: page }, stubs: { teleport: true } } },
  )
  await flushPromises()
  const wheel = dialog.findComponent(ValueSheet)
  const tap = (text: string) =>
    dialog
      .findAll('button')
      .find((button) => button.text() === text)!
      .trigger('click')
  return {
    selection,
    pick: (id: string) => wheel.vm.$emit('update:modelValue', id),
    tap: async (text: string) => (await tap(text), await flushPromises()),
    switches: () => sent.filter(({ path }) => path.endsWith('/switchTemplate')).map(({ data }) => data.templateId),
  }
}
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
  await tap('确认切换')
  expect(switches()).toEqual([])
  pick('t2')
  await tap('确认切换')
  await tap('确认切换')
  expect([selection.templateId, switches()]).toEqual(['t2', ['t2']])
})

it('follows the old template when the switch was refused', async () => {
  const { selection, pick, tap } = await openDialog({ ...linked, '/customer/material/switchTemplate': refused() })
  pick('t2')
  await tap('确认切换')
  expect(selection.templateId).toBe('t1')
})
