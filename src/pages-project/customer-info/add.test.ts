/*
 * Checks that the customer page offers no form while the registration behind it can't be loaded,
 * and fills the form in once a retry succeeds.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage, tapOn } from '@/test/pages'
import CustomerPage from './add.vue'

it('files nobody who has signed up without what they have said of themselves', async () => {
  setActivePinia(createPinia())
  let isOffline = true
  fakeServer(({ path }) => {
    if (!path.endsWith('/registration/getById')) return ok([])
    // The flag is read anew on each request, so flipping it below is enough for the retry to
    // succeed.
    return isOffline ? new Error('offline') : ok({ customerName: '朱国庆', customerTel: '13822605422' })
  })
  const page = mount(CustomerPage, onPage('customer-info-add', 'projectIntroduceChargeOffId=1'))
  await flushPromises()
  expect(page.find('input').exists()).toBe(false)
  isOffline = false
  await tapOn(page, '点击重试')
  expect(page.get<HTMLInputElement>('input').element.value).toBe('朱国庆')
})
