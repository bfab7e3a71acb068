/*
 * Checks which delivery day the form takes over when the contract type is changed and the
 * customer's contracts arrive only afterwards. The reply is held back by a promise, so that the
 * test can write to the form between the edit and the answer.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import type { CustomerContract } from '@/api/contract'
import DocForm from '@/components/business/documents/doc-form/index.vue'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import ChangePage from './changeProjectContract.vue'

const CONTRACTS = [
  { contractType: 'wood', contractDeliverDt: 1, createTime: 1 },
  { contractType: 'wood', contractDeliverDt: 2, createTime: 2 },
  { contractType: 'stone', contractDeliverDt: 3, createTime: 3 },
]

it.each([
  ['the day agreed on last', 'wood', {}, 2],
  ['the day that the user has chosen meanwhile', 'wood', { contractDeliverDt: 9 }, 9],
  // Left out of the request, a stored one would stay.
  ['no day where there is none', 'glass', {}, null],
])('takes over %s once the contracts have come', async (_, contractType, written, day) => {
  setActivePinia(createPinia())
  // Settled by hand further down; until then the request for the list stays pending.
  let answer!: (reply: unknown) => void
  const contracts = new Promise((resolve) => (answer = resolve))
  fakeServer(({ path }) => (path.endsWith('/customer/contract/list') ? contracts : ok()))
  const page = mount(ChangePage, onPage('change-project-contract', 'customerId=c'))
  await flushPromises()
  const { form } = page.getComponent(DocForm).props() as {
    form: { doc: CustomerContract; onEdit: (field: string) => void }
  }
  form.doc.contractType = contractType
  form.onEdit('contractType')
  // Written while the list is still on its way: a day chosen now, 9, must win over the stored 2.
  Object.assign(form.doc, written)
  answer(ok(CONTRACTS))
  await flushPromises()
  // The comparison is strict, so an undefined day would fail the row that expects null.
  expect(form.doc.contractDeliverDt).toBe(day)
})
