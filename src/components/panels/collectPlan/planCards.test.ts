/*
 * Checks the collection plan in two ways: planCards alone, with exact sums and the contracts that
 * bring no card, and the mounted panel, where clicks must open the payment form with the right
 * item. One plan serves both parts, and a changed amount in it alters the sums expected below. The
 * tests of planCards call it directly and need neither store nor server.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import type { CustomerContract } from '@/api/contract'
import { provideRecordContext, type RecordContext } from '@/composables/record/recordContext'
import { push } from '@/core/navigation'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import CollectPlan from './index.vue'
import { planCards } from './planCards'

vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), push: vi.fn() }))

const contract = (terms: Partial<CustomerContract>): CustomerContract => ({
  id: '1',
  contractAmount: 0,
  contractType: 'contract_package',
  dataType: 'contract_common',
  auditStatus: 'auditing',
  ...terms,
})
/**
 * Needs both a change type and an approved status to count, whereas the contract itself already
 * counts while it is being approved.
 */
const change = contract({ dataType: 'contract_change', contractChangeType: 'add', auditStatus: 'pass' })

const plan = {
  contractType: 'contract_package',
  planList: [
    { planNum: 1, planAmount: 10000, payedAmout: 12000 },
    { planNum: 2, planAmount: 4500.1, payedAmout: 0.2 },
    { planNum: 3, planAmount: 500 },
  ],
  ysDecorationChangeAmout: 3000.5,
  dsDecorationChangeAmout: 3000.5,
}
const figures = (contracts: CustomerContract[]) =>
  planCards(plan, contracts).map((card) => [card.title, ...card.figures.map(({ amount }) => amount)])

it('adds what is owed, paid and left, of the contract and of its changes', () => {
  // Owed is 10000 + 4500.1 + 500 = 15000.10, and left is -2000 + 4499.9 + 500 = 2999.90: the 2000
  // paid too much on the first instalment lowers what the others still need.
  const planned = ['整装收款计划', '15000.10', '12000.20', '2999.90']
  expect(figures([contract({})])).toEqual([planned])
  // Both together owe 15000.10 + 3000.50 and have 2999.90 + 3000.50 left. The change's own amounts
  // come through unformatted, so its missing paid amount stays undefined on its card and adds
  // nothing to the sum.
  expect(figures([contract({}), change])).toEqual([
    ['整装收款计划 + 整装变更', '18000.60', '12000.20', '6000.40'],
    planned,
    ['整装变更', 3000.5, undefined, 3000.5],
  ])
})

it.each([
  ['a change that is still being approved', { ...change, auditStatus: 'auditing' as const }],
  ['a contract that was refused', contract({ auditStatus: 'nopass' })],
  ['a contract for furniture', contract({ contractType: 'contract_custom' })],
])('shows nothing for %s', (_, other) => {
  expect(planCards(plan, [other])).toEqual([])
  // Even a contract that counts gives no card while the plan has no instalments.
  expect(planCards({}, [contract({})])).toEqual([])
})

it.each([
  ['on the full page', { operable: true, platform: 'B' }, ['agreed', 'changed']],
  ['not on one that only shows the customer', { operable: false, platform: 'B' }, []],
  ['not where the site is only shown', { operable: true, platform: 'Z' }, []],
])('books money as what it is paid for, %s', async (_, shown, items) => {
  setActivePinia(createPinia())
  vi.mocked(push).mockClear()
  const stored = { ...plan, receiptItem: 'agreed', receiptChangeItem: 'changed' }
  fakeServer(({ path }) => ok(path.endsWith('/contract/list') ? [contract({}), change] : stored))
  const context = { customerId: 'c', ...shown } as RecordContext
  const page = defineComponent({ setup: () => (provideRecordContext(context), () => h(CollectPlan)) })
  const panel = mount(page, onPage('customer-info-index'))
  await flushPromises()
  expect(panel.text()).toContain('整装收款计划')
  expect(panel.text().includes('录入收款')).toBe(!!items.length)
  for (const button of panel.findAll('section > button')) await button.trigger('click')
  const forms = items.map((receiptItem) => ['paymentInfo', { customerId: 'c', receiptItem, disabled: 'yes' }])
  expect(vi.mocked(push).mock.calls).toEqual(forms)
})
