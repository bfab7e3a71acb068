/*
 * Mounts the contract panel with a given record context and stored contracts, and checks its sums,
 * its groups and the actions it offers. show() answers requests by the end of their path and keeps
 * them in sent, while answer() closes the modal that an action has opened, so a test taps, answers
 * and then compares. The cases turn on who looks, what rights are held and whether a contract is
 * still valid.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, onTestFinished, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { feedback } from '@/core/feedback'
import { onAppEvent } from '@/composables/page/appEvents'
import { provideRecordContext, type RecordContext } from '@/composables/record/recordContext'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok, type SentRequest } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import ContractPanel from './index.vue'

const contracts = [
  { id: '1', contractType: 'contract_decoration', contractAmount: 1000, electronicContract: 1, signStatus: 'signed' },
  { id: '2', contractType: 'contract_package', contractAmount: 5000 },
  {
    ...{ id: '3', contractType: 'contract_custom', contractAmount: 2500.5, startSignature: true },
    ...{ auditStatus: 'cancel', creatorId: 'me', attachmentList: [{ id: 'f', path: 'a.pdf', name: 'a.pdf' }] },
  },
  { id: '4', contractType: 'contract_custom', contractAmount: 0.2, startSignature: true, auditStatus: 'pass' },
]
/**
 * The total is 1000 + 0.2 + 5000 = 6000.2; the voided contract of 2500.5 is left out.
 */
const summary = { zxAmount: 1000, dzAmount: 0.2, contractPackageAmount: 5000, totalAmount: 6000.2 }

let sent: SentRequest[]

async function show(
  context: Partial<RecordContext>,
  stored: { contracts: object[]; summary: object } = { contracts, summary },
) {
  setActivePinia(createPinia())
  useUserStore().userInfo = { id: 'me' } as never
  // stored is read at each request, so a test can change it midway and the next load sees the new
  // state.
  sent = fakeServer(({ path }) =>
    ok(path.endsWith('summaryStatistics') ? stored.summary : path.endsWith('list') ? stored.contracts : []),
  )
  const record = { customerId: 'c', platform: 'B', operable: true, can: () => true, ...context } as RecordContext
  const page = defineComponent({ setup: () => (provideRecordContext(record), () => h(ContractPanel)) })
  const panel = mount(page, onPage('customer-info-pc'))
  await flushPromises()
  return panel
}

it('shows on the office’s console what was agreed by kind, and offers nothing', async () => {
  const onPhone = await show({})
  expect(onPhone.text()).toMatch(/整装合同金额汇总.*发起签字.*作废/s)

  const reading = { inConsole: true, platform: 'Z', operable: false, can: () => false } as const
  // The summary says 0, so the expected figures must come from the contracts themselves: 1000 +
  // 0.2 = 1000.2, without the package and the voided one. The voided one is still listed, hence
  // two articles in the second group.
  const onConsole = await show(reading, { contracts, summary: { totalAmount: 0 } })
  expect(
    onConsole
      .findAll('dd')
      .slice(0, 3)
      .map((figure) => figure.text()),
  ).toEqual(['¥1000', '¥0.2', '¥1000.2'])
  expect(onConsole.findAll('section').map((group) => group.findAll('article').length)).toEqual([1, 2])
  expect(onConsole.text()).not.toMatch(/整装|优惠金额|发起签字|作废$|删除/)
})

const buttonsOf = (panel: Awaited<ReturnType<typeof show>>) => panel.findAll('article button')
const namesOf = (panel: Awaited<ReturnType<typeof show>>) =>
  buttonsOf(panel).map((button) => button.attributes('aria-label') ?? button.text())

async function answer(confirm: boolean) {
  feedback.modal?.close({ confirm, content: '' })
  await flushPromises()
}

it('voids a contract only once the user has agreed, and then neither counts it nor lets it be signed', async () => {
  const valid = contracts[3]!
  const stored = { contracts: [valid], summary: { totalAmount: 0.2 } }
  const panel = await show({}, stored)
  const customerChanged = vi.fn()
  // onAppEvent returns what removes the listener; it runs when the test ends, so later events do
  // not reach it.
  onTestFinished(onAppEvent('updateCustomerInfo', customerChanged))
  expect([panel.get('dd').text(), ...namesOf(panel)]).toEqual(['¥0.2', '审核通过', '发起签字', '作废'])

  await buttonsOf(panel).at(-1)!.trigger('click')
  await answer(false)
  expect(sent.filter(({ path }) => path.endsWith('/cancel'))).toEqual([])
  await buttonsOf(panel).at(-1)!.trigger('click')
  // Changed between the tap and the agreement, so that the reload after voiding finds the contract
  // cancelled. A copy is stored, since the fixtures are shared by the tests.
  Object.assign(stored, { contracts: [{ ...valid, auditStatus: 'cancel' }], summary: { totalAmount: 0 } })
  await answer(true)
  expect([panel.get('dd').text(), ...namesOf(panel)]).toEqual(['¥0', '已作废'])
  expect(customerChanged).toHaveBeenCalledOnce()
})

// The contract used here is voided and belongs to the viewer unless a case overrides that. can()
// grants just the right a case names, so 'cancelContract' proves that the right to void does not
// extend to deleting files.
it.each([
  ['its author once it is voided', { creatorId: 'me' }, '', true],
  ['who holds the right to', { creatorId: 'x' }, 'deleteContractAttachment', true],
  ['nobody else', { creatorId: 'x' }, 'cancelContract', false],
  ['nobody while it is valid', { creatorId: 'me', auditStatus: 'pass' }, 'deleteContractAttachment', false],
])('lets the files of a contract be taken out by %s', async (_, contract, right, may) => {
  const stored = { contracts: [{ ...contracts[2], ...contract }], summary }
  const panel = await show({ can: (action) => action === right }, stored)
  expect(namesOf(panel).includes('删除')).toBe(may)
})

it('takes a file out only once the user has agreed', async () => {
  const panel = await show({}, { contracts: [contracts[2]!], summary })
  const remove = buttonsOf(panel).find((button) => button.text() === '删除')!
  const sent = fakeServer(() => ok([]))
  // The check at the top of the second round shows that the refusal sent nothing.
  for (const agreed of [false, true]) {
    expect(sent).toEqual([])
    await remove.trigger('click')
    await answer(agreed)
  }
  expect(sent[0]!.data).toEqual({ idList: ['f'] })
})

it.each([
  ['service', 'contractQuotation/editContract', true],
  ['project', 'contractQuotation', true],
  ['project', 'contractQuotation/editContract', false],
] as const)('lets contracts be added on the page of a %s with the right %s: %s', async (from, right, may) => {
  // One right at a time: on a project's page 'contractQuotation/editContract' alone is not enough,
  // though it is on a service's.
  const panel = await show({ from, can: (action) => action === right })
  expect(panel.find('[aria-label=添加装修合同]').exists()).toBe(may)
})
