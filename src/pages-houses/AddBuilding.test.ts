/*
 * Opens a building of 18 floors for editing and checks two changes that need the user's consent:
 * fewer floors, and the removal of an operator. Each is declined first, which must leave the old
 * value in place, and then agreed to. The save at the end must carry both agreed changes.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { feedback } from '@/core/feedback'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage, tapOn } from '@/test/pages'
import AddBuilding from './AddBuilding.vue'

const BUILDING = {
  ...{ id: '7', realEstateId: '1', number: '3幢', floor: 18, householdsPerFloor: 4 },
  ...{ operatorIdList: ['a', 'b'], operatorList: ['林晓彤', '叶知秋'] },
}

it('makes a building smaller, or takes it from somebody, only once the user knows what goes with that', async () => {
  setActivePinia(createPinia())
  const sent = fakeServer(({ path }) => ok(path.endsWith('/building/info') ? BUILDING : null))
  const wrapper = mount(AddBuilding, onPage('add-building', 'id=7&isEdit=yes&type=edit'))
  await flushPromises()
  const answer = async (confirm: boolean) => (feedback.modal!.close({ confirm, content: '' }), await flushPromises())
  const floors = () => wrapper.get('[placeholder=请输入楼层数]')
  // Leaves the field after typing 6, as a user would who has finished the entry.
  const shrink = async () => (await floors().setValue('6'), await floors().trigger('blur'))
  const dismiss = () => wrapper.get('[aria-label=移除林晓彤]').trigger('click')

  await shrink()
  expect(feedback.modal?.content).toContain('将影响已创建的扫楼记录')
  await answer(false)
  expect((floors().element as HTMLInputElement).value).toBe('18')
  await shrink()
  await answer(true)
  await dismiss()
  await answer(false)
  expect(wrapper.text()).toContain('林晓彤')
  await dismiss()
  await answer(true)

  await tapOn(wrapper, '保存')
  // Names and ids are parallel lists: removing the first name must drop `a`, the first id, and
  // keep `b`.
  expect(sent.at(-1)!.data).toMatchObject({ id: '7', floor: 6, householdsPerFloor: 4, operatorIdList: ['b'] })
})
