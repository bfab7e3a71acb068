/*
 * Mounts the collection plan panel as a customer's page would, clicks the buttons of its cards and
 * compares the navigation they cause. The fake server answers the contract list with an approved
 * contract and an approved change, and other requests with the plan. The cards stay the same
 * whoever looks on; whether money can be booked depends on the record context.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { provideRecordContext, type RecordContext } from '@/composables/record/recordContext'
import { push } from '@/core/navigation'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import PlanPanel from './index.vue'

vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), push: vi.fn() }))

const contract = { id: '1', contractType: 'contract_package', dataType: 'contract_common', auditStatus: 'pass' }
const change = { ...contract, id: '2', dataType: 'contract_change', contractChangeType: 'add' }
const plan = { planList: [{ planNum: 1, planAmount: 500 }], receiptItem: 'agreed', receiptChangeItem: 'changed' }

it.each([
  ['on the full page', { operable: true, platform: 'B' }, ['agreed', 'changed']],
  ['not on one that only shows the customer', { operable: false, platform: 'B' }, []],
  ['not where the site is only shown', { operable: true, platform: 'Z' }, []],
])('books money as what it is paid for, %s', async (_, shown, items) => {
  setActivePinia(createPinia())
  // The mock is shared by the cases, so clicks of an earlier one would otherwise be counted here.
  vi.mocked(push).mockClear()
  fakeServer(({ path }) => ok(path.endsWith('/contract/list') ? [contract, change] : plan))
  const context = { customerId: 'c', ...shown } as unknown as RecordContext
  const page = defineComponent({ setup: () => (provideRecordContext(context), () => h(PlanPanel)) })
  const panel = mount(page, onPage('customer-info-index'))
  await flushPromises()
  expect(panel.findAll('section')).toHaveLength(3)
  // Clicks go in card order, so 'agreed' must come before 'changed'; where nothing may be booked,
  // push must stay uncalled.
  for (const button of panel.findAll('section > button')) await button.trigger('click')
  const forms = items.map((receiptItem) => ['paymentInfo', { customerId: 'c', receiptItem, disabled: 'yes' }])
  expect(vi.mocked(push).mock.calls).toEqual(forms)
})
