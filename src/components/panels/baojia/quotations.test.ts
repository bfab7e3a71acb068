/*
 * Mounts the quotation panel with given records and checks which actions it offers, how it groups
 * the records and what it requests. Three things decide about an action: the user's permission,
 * the context of the page and the state of the quotation. `show` lets a test vary them one by one.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { provideRecordContext, type RecordContext } from '@/composables/record/recordContext'
import { feedback } from '@/core/feedback'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import QuotationPanel from './index.vue'

async function show(records: object[], may = true, shown: Partial<RecordContext> = {}) {
  setActivePinia(createPinia())
  vi.spyOn(useUserStore(), 'checkPermissionBtn').mockReturnValue(may)
  // Only the list succeeds, so withdrawing a quotation is refused as if somebody else had been
  // faster.
  const sent = fakeServer(({ path }) => (path.endsWith('/list') ? ok(records) : refused('已被他人处理')))
  const context = { customerId: 'c', platform: 'B', operable: false, can: () => true, ...shown } as RecordContext
  const page = defineComponent({ setup: () => (provideRecordContext(context), () => h(QuotationPanel)) })
  const panel = mount(page, onPage('customer-info-index'))
  await flushPromises()
  return { panel, sent }
}

const budget = { type: 'quotation_type_yusuan', canDel: true, canUpdate: true }

it('offers for each quotation what its approval leaves open, also on a page that only shows the customer', async () => {
  const states = ['auditing', 'pass', 'auto_pass', 'cancel']
  const { panel } = await show(states.map((auditStatus) => ({ ...budget, id: auditStatus, auditStatus })))
  // The search covers the whole markup of an article, so a word in a label counts just like one on
  // a button.
  const offered = panel
    .findAll('article')
    .map((quotation) => ['编辑', '删除', '作废'].filter((action) => quotation.html().includes(action)).join())
  // In the order of `states`: nothing while the approval runs, everything after `auto_pass`, and
  // no editing after `pass` or `cancel`.
  expect(offered).toEqual(['', '删除,作废', '编辑,删除,作废', '删除,作废'])
  // `can` agrees to everything here, but the page is not `operable`, so nothing can be added.
  expect(panel.find('[aria-label=添加预算报价]').exists()).toBe(false)

  // The same record that offered all three actions offers none once the permission is gone.
  const { panel: unentitled } = await show([{ ...budget, id: '1', auditStatus: 'auto_pass' }], false)
  expect(unentitled.get('article').html()).not.toMatch(/编辑|删除|作废/)
})

it('files every other kind below the budgets, and asks anew when a quotation could not be withdrawn', async () => {
  const { panel, sent } = await show([
    { id: '1', type: 'unheard-of', auditStatus: 'pass' },
    { ...budget, id: '2', auditStatus: 'auditing' },
  ])
  // The unknown type comes first in the reply but gets a group of its own, apart from the budget.
  expect(panel.findAll('section').map((group) => group.findAll('article').length)).toEqual([1, 1])
  await panel.get('.cancel').trigger('click')
  feedback.modal!.close({ confirm: true, content: '' })
  await flushPromises()
  // The second `list` follows the refusal: the panel fetches the quotations again rather than keep
  // a state the server has denied.
  expect(sent.map(({ path }) => path.split('/').at(-1))).toEqual(['list', 'cancel', 'list'])
})

it.each([true, false])('lets quotations be added only with the right to: %s', async (may) => {
  // The permission mock stays true in both rows, so the button depends on this one right.
  const can = (action: string) => may && action === 'contractQuotation'
  const { panel } = await show([], true, { operable: true, can })
  expect(panel.find('[aria-label=添加预算报价]').exists()).toBe(may)
})
