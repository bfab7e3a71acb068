/*
 * Checks which tabs and tags of a customer's file can be opened, depending on the user's position
 * and rights. The tabs are run through useRecordTabs, so what is tested is the panel the user ends
 * up on, not just the list.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { defineComponent } from 'vue'
import { useRecordTabs, type RecordTabs } from '@/composables/record/useRecordTabs'
import { onPage } from '@/test/pages'
import { customerTabs } from './customerTabs'

/**
 * Grants every right except those named; with no names it grants all.
 */
const allBut =
  (...missing: string[]) =>
  (right: string) =>
    !missing.includes(right)

function tabsOf(can: (right: string) => boolean, position?: string) {
  let tabs!: RecordTabs
  // The composable runs within a component's setup, and the closure hands its result out; the
  // component itself draws nothing.
  const setup = () => ((tabs = useRecordTabs(() => customerTabs(can, position))), () => null)
  mount(defineComponent({ setup }), onPage('customer-info-index'))
  return tabs
}

it('shows contracts and payments to nobody who only builds, whatever the page was asked for', () => {
  const tabs = tabsOf(allBut(), 'Worker')
  // Asking for a tab that isn't offered lands on the first one.
  tabs.open('PaymentRecords', 'collectPlan')
  expect(tabs.panel).toBe('InteractTrail')
  expect(tabs.offered.map(({ title }) => title)).not.toContain('合同报价')
  expect(tabs.offered.slice(-2).map(({ title }) => title)).toEqual(['重要文件', '竣工信息'])
})

// All rows ask for 'hetong'. Without that right the remaining tag 'baojia' opens; without both,
// the tab itself stays as the panel and is marked as denied.
it.each([
  ['both rights', [], 'hetong', false],
  ['the right to quotations alone', ['contractQuotation/contract'], 'baojia', false],
  ['neither right', ['contractQuotation/contract', 'contractQuotation/quote'], 'ContractQuotation', true],
] as const)('opens contracts and quotations with %s', (_, missing, panel, denied) => {
  const tabs = tabsOf(allBut(...missing))
  tabs.open('ContractQuotation', 'hetong')
  expect([tabs.panel, tabs.denied]).toEqual([panel, denied])
})
