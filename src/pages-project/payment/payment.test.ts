/*
 * Mounts the payment page as a to-do would open it and submits twice, refused at first and then
 * booked. Only the booking may announce the to-do as finished.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { onAppEvent } from '@/composables/page/appEvents'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import PaymentPage from './index.vue'

// Only going back is replaced; the rest of the navigation stays real.
vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), back: vi.fn() }))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

it('finishes the to-do that asked for a payment once that is booked, so that nobody books it again', async () => {
  setActivePinia(createPinia())
  // Taken from the front, one for each attempt to save.
  const answers = [refused(), ok()]
  fakeServer(({ path }) => (path.endsWith('/receipt/save') ? answers.shift() : ok([])))
  const finished = vi.fn()
  const release = onAppEvent('finish_task', finished)
  const query = 'customerId=c&receiptItem=deposit&disabled=yes&from=todo-list&taskId=7'
  const wrapper = mount(PaymentPage, onPage('paymentInfo', query))
  await flushPromises()
  await wrapper.get('[placeholder=请输入]').setValue('800.5')
  async function submit() {
    await wrapper
      .findAll('button')
      .find((button) => /^提交/.test(button.text()))!
      .trigger('click')
    // The clock is faked, so what the page puts off happens only when time is moved on.
    await vi.advanceTimersByTimeAsync(3000)
  }
  await submit()
  expect(finished).not.toHaveBeenCalled()
  await submit()
  // The id is the taskId of the query, still a string.
  expect(finished).toHaveBeenCalledExactlyOnceWith('7')
  // Otherwise the listener would outlive the test.
  release()
})
