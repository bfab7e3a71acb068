/*
 * Opens the dialog through its exposed `open` and presses its buttons in the document, outside the
 * wrapper. The caller hands over the change orders, the customer's name and something to hold
 * back, which comes out again with the event if the user continues.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { CustomerContract } from '@/api/contract'
import { pageKey } from '@/composables/page/usePage'
import { createEntry } from '@/core/navigation'
import { routeByName } from '@/core/routes'
import ProjectChangeDialog from './index.vue'

it('adds the change orders up and hands back what was held only when the user insists', async () => {
  const page = createEntry(routeByName('project'), '', 0)
  page.scroller = document.body.appendChild(document.createElement('div'))
  const wrapper = mount(ProjectChangeDialog, { global: { provide: { [pageKey as symbol]: page } } })
  // One amount is a string on purpose: it has to be added as a number, 1000.1 + 2500.2 = 3500.3,
  // not joined as text.
  const orders = [{ contractAmount: 1000.1 }, { contractAmount: '2500.2' }] as CustomerContract[]
  const heldBack = () => {}
  const tap = (label: string) =>
    [...document.querySelectorAll('button')].find(({ textContent }) => textContent === label)!.click()

  wrapper.vm.open(orders, '苏艳', heldBack)
  await wrapper.vm.$nextTick()
  expect(document.body.textContent).toMatch(/当前客户 苏艳 已有 2 张已审的变更单，共计\s+3500\.3 元/)
  tap('取消')
  expect(wrapper.emitted()).toEqual({})

  wrapper.vm.open(orders, '苏艳', heldBack)
  tap('继续发起变更')
  // Functions are equal only when they are the same one, so this proves that the held value comes
  // back unchanged.
  expect(wrapper.emitted('ContinueToInitiate')).toEqual([[heldBack]])
})
