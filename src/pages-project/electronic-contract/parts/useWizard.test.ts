import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { feedback } from '@/core/feedback'
import { replace } from '@/core/navigation'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import { TEMPLATE, TERMS } from './steps'
import { useWizard } from './useWizard'

vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), replace: vi.fn() }))

const draft = { id: 'draft', electronicContract: 1, draft: 1 }
const live = { id: 'live', electronicContract: 1, draft: 0, signStatus: 'wait_customer' }

/** Goes on from the templates, and answers what is asked then. */
async function goOn(list: unknown, agrees: boolean) {
  setActivePinia(createPinia())
  fakeServer(({ path }) => {
    if (path.endsWith('/contract/list')) return list
    return ok(path.endsWith('/contract/info') ? draft : null)
  })
  let wizard!: ReturnType<typeof useWizard>
  const customer = { customerId: 'c', customerName: '', customerTel: '', projectAddress: '' }
  const setup = () => ((wizard = useWizard(customer)), () => null)
  mount({ setup }, onPage('electronic-contract'))
  wizard.terms.choose('template')
  wizard.step = TEMPLATE
  void wizard.next()
  await flushPromises()
  feedback.modal?.close({ confirm: agrees, content: '' })
  await flushPromises()
  return { step: wizard.step, id: wizard.submission.contractId }
}

it.each([
  ['begins a contract', [], true, { step: TERMS, id: '' }],
  ['goes on with a draft', [draft], true, { step: TERMS, id: 'draft' }],
  ['begins another than the draft for who wants that', [draft], false, { step: TERMS, id: '' }],
  ['shows the contract that the customer has', [draft, live], true, { step: TEMPLATE, id: '' }],
])('%s', async (_, contracts, agrees, outcome) => {
  vi.mocked(replace).mockClear()
  expect(await goOn(ok(contracts), agrees)).toEqual(outcome)
  expect(replace).toHaveBeenCalledTimes(outcome.step === TEMPLATE ? 1 : 0)
})

it('begins no contract while it isn’t known whether the customer has one', async () => {
  expect(await goOn(refused(), true)).toEqual({ step: TEMPLATE, id: '' })
})
