/*
 * Runs the whole wizard on a mounted page against a fake server. The first tests go on from the
 * templates and vary which contracts the customer already has and how the question about them is
 * answered. The others try to leave the page and watch whether it is held back and what is asked.
 * Questions appear in the shared feedback state, so a test starts an action, lets it reach its
 * question, and then answers.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, expect, it, vi } from 'vitest'
import { isAnythingUnsaved } from '@/composables/forms/useUnsaved'
import { usePage } from '@/composables/page/usePage'
import { revealPhone } from '@/composables/record/revealPhone'
import { feedback } from '@/core/feedback'
import { holdsBack, replace, type PageEntry } from '@/core/navigation'
import { restClient } from '@/core/rest'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import { SIGNER, TEMPLATE, TERMS } from './steps'
import { useWizard } from './useWizard'

// Only replace is a mock, so the redirect can be counted; holdsBack and the rest stay real.
vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), replace: vi.fn() }))

// Each test mounts a page of its own, which must not live on into the next test.
enableAutoUnmount(afterEach)

/**
 * Both differ from what begin chooses, so a test can tell a kept choice from one taken over from
 * the draft.
 */
const electronic = { organizeId: 'other company', elecContractTemplateId: 'other template' }
const draft = { id: 'draft', electronicContract: 1, draft: 1, customerContractElectronic: electronic }
const live = { id: 'live', electronicContract: 1, draft: 0, signStatus: 'wait_customer' }

/**
 * Does nothing where no question is open, so the same steps also fit a customer without contracts.
 */
async function answer(confirm: boolean) {
  feedback.modal?.close({ confirm, content: '' })
  await flushPromises()
}

/** On the templates, one of which has been chosen for a company. */
async function begin(list: unknown = ok([])) {
  setActivePinia(createPinia())
  restClient.connect({ sessionToken: () => 'session', endSession: () => {}, logError: () => {} })
  fakeServer(({ path }) => {
    if (path.endsWith('/unifiedToken')) return ok({ token: 'token' })
    if (path.endsWith('/contract/list')) return list
    if (path.endsWith('/organize/page'))
      return ok({ records: ['company', 'other company'].map((id) => ({ id, orgAuthorized: 1 })) })
    if (path.endsWith('/newAmount')) return ok(5000)
    if (path.endsWith('/decrypt/tel')) return ok('13800000001')
    return ok(path.endsWith('/contract/info') ? draft : null)
  })
  let wizard!: ReturnType<typeof useWizard>
  let page!: PageEntry
  const customer = { customerId: 'c', customerName: '陈先生', customerTel: '138****0001', projectAddress: '' }
  const setup = () => ((page = usePage()), (wizard = useWizard(customer)), () => null)
  mount({ setup }, onPage('electronic-contract'))
  await flushPromises()
  // The organisations must have been loaded by now, as the first of them is taken from the list.
  wizard.signer.choose(wizard.signer.organizations.data![0]!)
  wizard.terms.choose('template')
  wizard.step = TEMPLATE
  return { wizard, page }
}

/** Goes on from the templates, and answers what is asked then. */
async function goOn(list: unknown, agrees: boolean) {
  const { wizard } = await begin(list)
  // Not awaited, since it may be waiting for the answer that is given below.
  void wizard.next()
  await flushPromises()
  await answer(agrees)
  return { step: wizard.step, id: wizard.submission.contractId }
}

it.each([
  ['begins a contract', [], true, { step: TERMS, id: '' }],
  ['goes on with a draft', [draft], true, { step: TERMS, id: 'draft' }],
  ['begins another than the draft for who wants that', [draft], false, { step: TERMS, id: '' }],
  ['shows the contract that the customer has', [draft, live], true, { step: TEMPLATE, id: '' }],
])('%s', async (_, contracts, agrees, outcome) => {
  // The mock is shared by all cases, and calls from an earlier one would be counted here too.
  vi.mocked(replace).mockClear()
  expect(await goOn(ok(contracts), agrees)).toEqual(outcome)
  // Only the contract that the customer already has leads to another page. It comes after the
  // draft in the list and still takes precedence.
  expect(replace).toHaveBeenCalledTimes(outcome.step === TEMPLATE ? 1 : 0)
})

it('begins no contract while it isn’t known whether the customer has one', async () => {
  // A refused list is not an empty one: agreeing doesn't help, and the wizard stays on the
  // templates.
  expect(await goOn(refused(), true)).toEqual({ step: TEMPLATE, id: '' })
})

it('keeps the company and the template that were chosen when it goes on with a draft', async () => {
  const { wizard } = await begin(ok([draft]))
  void wizard.next()
  await flushPromises()
  await answer(true)
  // The draft names another company and another template, but the choices made before it was
  // resumed win.
  expect([wizard.signer.entity?.id, wizard.terms.templateId]).toEqual(['company', 'template'])
})

it('leaves with what was filled in only after a yes, and keeps it for another template', async () => {
  const { wizard, page } = await begin()
  wizard.step = SIGNER
  // To look at the customer's number changes nothing.
  wizard.terms.values.customerTel = (await revealPhone({ customerId: 'c' }))!
  // The full number belongs to the masked one that was seeded, so it doesn't count as typed and
  // the page may be left.
  expect(holdsBack(page)).toBe(false)
  // Nothing was seeded for this field, so the value counts as the user's own work.
  wizard.terms.values.houseArea = '120'
  wizard.terms.choose('another')
  expect([wizard.terms.values.houseArea, isAnythingUnsaved()]).toEqual(['120', true])

  // "取消" leaves from any step; for those who stay after all, "back" leads to the step before again.
  wizard.step = TERMS
  void wizard.leave()
  // The page is held back while the question is open, and the step has not moved yet.
  expect([holdsBack(page), wizard.step, feedback.modal?.content]).toEqual([true, TERMS, expect.any(String)])
  await answer(false)
  // The order matters: holdsBack is called first and itself takes the step from the terms to the
  // templates, which the next element then reads. No new question is raised.
  expect([holdsBack(page), wizard.step, feedback.modal]).toEqual([true, TEMPLATE, null])
})

it('says before it goes that a contract was submitted and can’t be signed yet', async () => {
  const { wizard, page } = await begin()
  // Set directly, which gives the state after a submission whose link failed, without going
  // through the requests.
  wizard.submission.isSubmitted = true
  await flushPromises()
  // Trying to leave is what raises the question, so holdsBack has to be called before the modal is
  // read.
  expect([holdsBack(page), feedback.modal?.content]).toEqual([true, expect.stringContaining('签约链接还没有生成')])
  // Closes the question, which would otherwise stay open in the shared feedback state.
  await answer(false)
})
