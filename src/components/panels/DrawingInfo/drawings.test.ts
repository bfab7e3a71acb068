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
const filed = [
  { ...drawing, id: '1', type: 'other', remark: '物业图纸' },
  { ...drawing, id: '2', type: 'chuchi', remark: '旧图', deleted: true },
  { ...drawing, id: '3', type: 'unheard-of', remark: '未知' },
]

it('files drawings under their kind, keeps them when a deletion is refused, and wants a house before pictures of it', async () => {
  setActivePinia(createPinia())
  fakeServer(({ path }) => (path.endsWith('/list') ? ok(filed) : refused('已归档')))
  const context = {
    customerId: 'c',
    house: {},
    operable: true,
    platform: 'B',
    can: (action: string) => action === 'deleteDrawings',
  }
  const page = defineComponent({
    setup: () => (provideRecordContext(context as unknown as RecordContext), () => h(DrawingInfo)),
  })
  const panel = mount(page, onPage('customer-info-index'))
  await flushPromises()
  const groups = () => panel.findAll('section').map((group) => group.text())
  expect(groups().filter((text) => text.includes('暂时没有相关数据'))).toHaveLength(5)
  expect(groups().at(-1)).toContain('物业图纸')
  expect(panel.find('[aria-label=编辑]').exists()).toBe(false)

  await panel.get('[aria-label=删除]').trigger('click')
  feedback.modal!.close({ confirm: true, content: '' })
  await flushPromises()
  expect(groups().at(-1)).toContain('物业图纸')

  await panel.get('[aria-label=添加初尺图]').trigger('click')
  expect(push).toHaveBeenLastCalledWith('uploadDrawings', { customerId: 'c', contentType: 'chuchi' })
  await panel.get('[aria-label=添加效果图]').trigger('click')
  expect(feedback.modal?.content).toContain('客户房屋信息')
  expect(push).toHaveBeenCalledTimes(1)
})
