/*
 * Opens the page for an order of two parts, taps the copy button of the second and checks the link
 * that reaches the phone's clipboard.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { phone } from '@/platform/shell'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import CopySupplierLink from './copySupplierLink.vue'

it('gives each supplier the link to his own part of the order', async () => {
  setActivePinia(createPinia())
  phone.answers.writeClipboard = undefined
  const parts = ['a', 'b'].map((id) => ({ id, status: '1', purchaseOrderSubNo: id }))
  fakeServer(({ path }) => ok(path.endsWith('/getBySaleOrderId') ? parts : []))
  const wrapper = mount(CopySupplierLink, onPage('copy-supplier-link', 'id=9&type=SALE_ORDER'))
  await flushPromises()
  const buttons = wrapper.findAll('button').filter((button) => button.text() === '复制链接')
  await buttons[1]!.trigger('click')
  // The `?` or `&` before `id` keeps a longer parameter name that ends in these letters from
  // matching. The link of part a, or one with the order's id 9, would fail.
  expect(phone.calls.at(-1)).toEqual({ name: 'writeClipboard', args: [expect.stringMatching(/[?&]id=b&/)] })
})
