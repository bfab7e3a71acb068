/*
 * Mounts the confirmation page for a customer's phone number and checks that the button for
 * signing shows for the user with that number and not for another.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import ListConfirm from './listConfirm.vue'

it.each([
  ['its owner', '13900001111', true],
  ['nobody else', '13900002222', false],
])('lets a selection be signed by %s', async (_, phone, may) => {
  setActivePinia(createPinia())
  // Set before mounting, to be held against customerTel in the query.
  useUserStore().userInfo = { id: '1', phone } as never
  fakeServer(() => ok([]))
  const wrapper = mount(ListConfirm, onPage('material-selection-listConfirm', 'customerId=c&customerTel=13900001111'))
  await flushPromises()
  expect(wrapper.text().includes('签字确认')).toBe(may)
})
