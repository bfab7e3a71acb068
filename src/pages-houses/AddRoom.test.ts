/*
 * Opens the household page from a building, fills in floor and number, and checks what is saved.
 * The record has to join three sources: the query, the building that the server returns, and the
 * user's entries.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import InputField from '@/components/business/documents/doc-fields/InputField.vue'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage, tapOn } from '@/test/pages'
import AddRoom from './AddRoom.vue'

it('adds a household to the building from which it was opened', async () => {
  setActivePinia(createPinia())
  const building = { id: 'b', realEstateId: 'e', number: '3幢' }
  const sent = fakeServer(({ path }) => ok(path.endsWith('/building/info') ? building : null))
  const floors = encodeURIComponent(JSON.stringify([{ label: '6', value: '6' }]))
  const wrapper = mount(
    AddRoom,
    onPage('add-room', `id=b&realEstateName=${encodeURIComponent('白鹭郡')}&floorList=${floors}`),
  )
  await flushPromises()
  // Relies on the order of the fields on the page: the floor first, then the number.
  const [floor, number] = wrapper.findAllComponents(InputField)
  floor!.vm.$emit('update:modelValue', '6')
  number!.vm.$emit('update:modelValue', '601')
  await tapOn(wrapper, '保存')
  // The estate's name can only come from the query, as the loaded building has just the estate's
  // id.
  expect(sent.at(-1)!.data).toMatchObject({
    ...{ floorNumber: '6', houseNo: '601', realEstateName: '白鹭郡' },
    ...{ realEstateId: 'e', buildingId: 'b', buildingNumber: '3幢' },
  })
})
