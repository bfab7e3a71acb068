/*
 * Runs the page for filing a contract against a fake server, from opening to the request that is
 * sent. The tests cover replies that come after the user has typed, contracts signed online,
 * withdrawn contracts that are filed anew, and the choice of a final quotation. They share open(),
 * which mounts the page and gives back a way to submit.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import DocForm from '@/components/business/documents/doc-form/index.vue'
import type { ContractDoc } from '@/composables/documents/contract'
import { feedback } from '@/core/feedback'
import { back } from '@/core/navigation'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage, tapOn } from '@/test/pages'
import FinalQuotation from './parts/FinalQuotation.vue'
import UploadContract from './uploadContract.vue'

// Everything else in navigation stays real; only back is replaced, so that leaving the page can be
// counted.
vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), back: vi.fn() }))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

async function open(query: string, answers: Record<string, unknown>) {
  setActivePinia(createPinia())
  // Answers are looked up by the last two parts of the path, such as 'contract/info'; whatever a
  // test doesn't name gets an empty success.
  const sent = fakeServer(({ path }) => answers[path.split('/').slice(-2).join('/')] ?? ok())
  const wrapper = mount(UploadContract, onPage('uploadContract', `customerId=c&${query}`))
  await flushPromises()
  async function submit() {
    await tapOn(wrapper, '提交')
    // Timers are faked, so this lets pending promises and timers that are due now run without
    // moving the clock.
    await vi.advanceTimersByTimeAsync(0)
    // Undefined if neither a save nor an update has been sent.
    return sent.find(({ path }) => /contract.(save|update)$/.test(path))
  }
  return { wrapper, submit, sent }
}

it('files the amounts that stand there on sending, whatever was quoted', async () => {
  // Holds the quoted amount back until the test lets it go, after the user has typed.
  let quote!: (reply: unknown) => void
  const quoted = new Promise((resolve) => (quote = resolve))
  const { wrapper, submit } = await open('contractType=contract_custom', { 'scheme/newAmount': quoted })
  await wrapper.get('[placeholder=请输入合同金额]').setValue('1000')
  quote(ok(5000))
  await flushPromises()
  // The button takes the tap while the field still has the focus.
  await wrapper.get('[placeholder=请输入优惠金额]').setValue('100.5')
  // The quoted 5000 must not replace the typed 1000, and 1000 less 100.5 leaves 899.5.
  const amounts = { contractAmount: 1000, discountAmount: 100.5, receivableAmount: 899.5 }
  expect((await submit())?.data).toMatchObject(amounts)
})

it('begins with the quoted amount and the only plan, whatever has been chosen or taken off before they came', async () => {
  let quote!: (reply: unknown) => void
  const planList = [{ planNum: 1, receiptRatioType: 'ratio', receiptRatio: 100 }]
  const { wrapper, submit } = await open('', {
    'scheme/newAmount': new Promise((resolve) => (quote = resolve)),
    'planconfig/info': ok({ isOpenPlan: true, planGroupList: [{ id: 'only', mode: 'installment_ratio', planList }] }),
  })
  const { form } = wrapper.getComponent(DocForm).props() as {
    form: { doc: ContractDoc; onEdit: (key: string) => void }
  }
  form.doc.contractType = 'contract_package'
  // Changed directly on the form while the quotation is still pending, as a user's choice would
  // be.
  form.onEdit('contractType')
  const discount = wrapper.get('[placeholder=请输入优惠金额]')
  await discount.setValue('100')
  await discount.trigger('blur')
  quote(ok(5000))
  await flushPromises()
  // The discount was typed before there was an amount: 5000 less 100 gives 4900. The plan is
  // chosen by itself because it is the only one.
  expect(form.doc).toMatchObject({ discountAmount: 100, receivableAmount: 4900, planGroupId: 'only' })
  expect((await submit())?.data).toMatchObject({ planGroupId: 'only', mode: 'installment_ratio', planList })
})

it('files no second contract in place of the signed one that could not be loaded', async () => {
  const { wrapper } = await open('contractType=contract_custom', {
    'contract/list': ok([{ id: 'signed', customerContractElectronic: {} }]),
    'contract/info': refused(),
  })
  // Says yes to using the signed contract, whose details the server then refuses.
  feedback.modal!.close({ confirm: true, content: '' })
  await flushPromises()
  // The page must offer a retry in place of the form; going on would file the same contract twice.
  expect(wrapper.text()).toContain('重试')
  expect(wrapper.text()).not.toContain('提交')
})

// In the first two rows the contract doesn't qualify, so nothing need be asked; in the third it
// does, but the user declines. Either way a new contract is saved with the typed 1000 and not the
// signed 8000.
it.each([
  ['only what nobody has filed yet', { auditStatus: 'pass' }, true],
  ['nothing that was cancelled', { signStatus: 'cancelled' }, true],
  ['nothing without a yes', {}, false],
])('takes from what was signed online %s', async (_, state, agrees) => {
  const signed = { id: 'signed', customerContractElectronic: {}, contractAmount: 8000, ...state }
  const { wrapper, submit } = await open('contractType=contract_custom', {
    'contract/list': ok([signed]),
    'contract/info': ok(signed),
  })
  feedback.modal?.close({ confirm: agrees, content: '' })
  await flushPromises()
  await wrapper.get('[placeholder=请输入合同金额]').setValue('1000')
  expect(await submit()).toMatchObject({ path: expect.stringMatching(/save$/), data: { contractAmount: 1000 } })
})

// The copy must not carry over the ids of the old contract: its own is emptied, the instalment
// loses id and businessId, and the attachment loses its id.
it('files a withdrawn contract anew, with instalments and files of its own', async () => {
  const row = { id: 'row', businessId: '7', planNum: 1, receiptRatioType: 'ratio', receiptRatio: 100 }
  const stored = {
    id: '7',
    contractType: 'contract_package',
    auditStatus: 'cancel',
    contractAmount: 10,
    planList: [row],
    attachmentList: [{ id: 'scan', path: 'a.pdf' }],
    customerContractElectronic: {},
  }
  const { wrapper, submit } = await open('id=7&noProcessDef=yes', { 'contract/info': ok(stored) })
  // What the customer was to sign online no longer settles the amounts.
  await wrapper.get('[placeholder=请输入合同金额]').setValue('20')
  const { path, data } = (await submit())!
  // A save and not an update, although the page was opened with the id of a stored contract.
  expect(path).toMatch(/save$/)
  expect(data).toMatchObject({ id: '', contractAmount: 20 })
  expect(data.planList).toEqual([{ planNum: 1, receiptRatioType: 'ratio', receiptRatio: 100 }])
  expect(data.attachmentList).toEqual([{ path: 'a.pdf' }])
})

it('stays until the user has said which of the approved quotations is the final one', async () => {
  // Two quotations, so that the page can't settle on one without asking.
  const quotations = ['1', '2'].map((id) => ({ id, schemeName: `预算${id}`, totalAmount: 1000 }))
  const { wrapper, submit, sent } = await open('contractType=contract_custom', {
    'scheme/listByQuery': ok(quotations),
  })
  await wrapper.get('[placeholder=请输入合同金额]').setValue('1000')
  await submit()
  // Long enough for a delayed return to have happened; the open question must hold it back.
  await vi.advanceTimersByTimeAsync(3000)
  expect(back).not.toHaveBeenCalled()
  const dialog = wrapper.getComponent(FinalQuotation)
  // Picks the second quotation, which is why id '2' is expected in the request below.
  await dialog.findAllComponents({ name: 'van-radio' })[1]!.trigger('click')
  await dialog.findAll('button').at(-1)!.trigger('click')
  await vi.advanceTimersByTimeAsync(3000)
  expect(sent.find(({ path }) => path.endsWith('/confirmQuotation'))?.data).toEqual({
    id: '2',
    isConfirmVersion: 'true',
  })
  expect(back).toHaveBeenCalledOnce()
})
