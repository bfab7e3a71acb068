/*
 * Mounts the drawings panel inside a record context and checks which drawings it lists and what
 * its buttons lead to. `show` sets up a fresh store, a fake server and the context, of which a
 * test overrides what it needs. `push` is a spy, so a tap that would open a page is only recorded.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { provideRecordContext, type RecordContext } from '@/composables/record/recordContext'
import { feedback } from '@/core/feedback'
import { push } from '@/core/navigation'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import DrawingInfo from './index.vue'

vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), push: vi.fn() }))

const drawing = { updater: '苏婉清', updateTime: 0 }
/**
 * One drawing of a known kind, one marked as deleted and one of an unknown kind; if the deleted
 * one were listed under `chuchi`, fewer than five groups would be empty.
 */
const filed = [
  { ...drawing, id: '1', type: 'other', remark: '物业图纸' },
  { ...drawing, id: '2', type: 'chuchi', remark: '旧图', deleted: true },
  { ...drawing, id: '3', type: 'unheard-of', remark: '未知' },
]

async function show(context: Partial<RecordContext>, filed: object[]) {
  setActivePinia(createPinia())
  // Any request other than the list is refused, so a deletion fails even after the user has
  // confirmed it.
  fakeServer(({ path }) => (path.endsWith('/list') ? ok(filed) : refused('已归档')))
  const record = { customerId: 'c', house: {}, platform: 'B', ...context } as RecordContext
  const page = defineComponent({ setup: () => (provideRecordContext(record), () => h(DrawingInfo)) })
  const panel = mount(page, onPage('customer-info-index'))
  await flushPromises()
  return panel
}

it('tells the office’s console who has filed a drawing and when, if the customer may see it', async () => {
  const creatorUser = { position: { name: '设计师' } }
  // Months count from 0 in `Date.UTC`, so 4 is May; 06:07:09 UTC is expected as 14:07:09, eight
  // hours ahead.
  const drawn = { type: 'other', creator: '苏婉清', creatorUser, createTime: Date.UTC(2026, 4, 6, 6, 7, 9) }
  // The second drawing lacks `isCustomerView` and must not appear, hence one article for two
  // records.
  const panel = await show({ inConsole: true }, [{ ...drawn, isCustomerView: true }, drawn])
  expect(panel.findAll('article').map((article) => article.text())).toEqual(['苏婉清（设计师）2026/05/06 14:07:09'])
})

it('files drawings under their kind, keeps them when a deletion is refused, and wants a house before pictures of it', async () => {
  const panel = await show({ operable: true, can: (action) => action === 'deleteDrawings' }, filed)
  const groups = () => panel.findAll('section').map((group) => group.text())
  expect(groups().filter((text) => text.includes('暂时没有相关数据'))).toHaveLength(5)
  expect(groups().at(-1)).toContain('物业图纸')
  // The context grants `deleteDrawings` alone, so there is a button to delete but none to edit.
  expect(panel.find('[aria-label=编辑]').exists()).toBe(false)

  await panel.get('[aria-label=删除]').trigger('click')
  feedback.modal!.close({ confirm: true, content: '' })
  await flushPromises()
  expect(groups().at(-1)).toContain('物业图纸')

  await panel.get('[aria-label=添加初尺图]').trigger('click')
  expect(push).toHaveBeenLastCalledWith('uploadDrawings', { customerId: 'c', contentType: 'chuchi' })
  await panel.get('[aria-label=添加效果图]').trigger('click')
  // The `house` of the context is empty: the `chuchi` drawing could be added without one, but this
  // kind opens a dialog, and the count of pushes stays at 1.
  expect(feedback.modal?.content).toContain('客户房屋信息')
  expect(push).toHaveBeenCalledTimes(1)
})
