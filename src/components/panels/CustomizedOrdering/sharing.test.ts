/*
 * Taps the switch three times, each time with another reply, and reads `aria-checked` after it.
 * The switch may only turn once the server has agreed.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { defineComponent, h } from 'vue'
import { provideRecordContext, type RecordContext } from '@/composables/record/recordContext'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import CustomizedOrdering from './index.vue'

it('tells whether the customer sees the orders as the server has it, also after a refusal', async () => {
  setActivePinia(createPinia())
  useUserStore().permissionButton = ['/project/service/customerViewToggle']
  // The fake server reads this at the time of the request, so `tap` can set a new reply before it
  // clicks.
  let answer: unknown
  const sent = fakeServer(({ path }) => {
    if (path.endsWith('/updateProductionOrderCustomerCanLook')) return answer
    // The customer starts out unshared, which is why the switch is off before the first tap.
    return ok(path.endsWith('/customer/info') ? { id: 'c', productionOrderCustomerCanLook: false } : null)
  })
  const context = { customerId: 'c' } as RecordContext
  const page = defineComponent({ setup: () => (provideRecordContext(context), () => h(CustomizedOrdering)) })
  const panel = mount(page)
  await flushPromises()
  const isShared = () => panel.get('[role=switch]').attributes('aria-checked')
  async function tap(reply: unknown) {
    answer = reply
    await panel.get('[role=switch]').trigger('click')
    await flushPromises()
    return isShared()
  }
  expect(isShared()).toBe('false')
  expect(await tap(refused())).toBe('false')
  expect(await tap(new Error('offline'))).toBe('false')
  expect(await tap(ok())).toBe('true')
  // Two failed taps have left the switch off, so the third still asks for true.
  expect(sent.at(-1)!.data).toEqual({ id: 'c', productionOrderCustomerCanLook: true })
})
