/*
 * Mounts the supplement sheet, picks a file in it and submits twice, to check that the page hears
 * of it only after the server has accepted. The file picker and the signing call are replaced, so
 * neither a phone nor a server is needed.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { apiCustomerContractSupplementEsign } from '@/api/contractSigning'
import { ok, refused } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import SupplementSheet from './SupplementSheet.vue'

/**
 * Hoisted, because the `vi.mock` calls are moved above ordinary constants and their factory needs
 * the file.
 */
const file = vi.hoisted(() => ({ path: 'blob:1', name: '补充协议.pdf', size: 9 }))
vi.mock('@/platform/media', async (original) => ({ ...(await original<object>()), pickFiles: async () => [file] }))
vi.mock('@/api/contractSigning', () => ({ apiCustomerContractSupplementEsign: vi.fn() }))

it('has a supplement signed once the server has taken it', async () => {
  setActivePinia(createPinia())
  const contract = { id: '7', contractAmount: 1 }
  const page = onPage('electronic-contract-detail', '', { stubs: { teleport: true } })
  const sheet = mount(SupplementSheet, { props: { contract, name: '装修合同' }, ...page })
  void sheet.vm.open()
  await flushPromises()
  await sheet.get('.add').trigger('click')
  await flushPromises()
  // The check at the head of the second round is what proves that the refusal in the first emitted
  // nothing.
  for (const answer of [refused('原合同已作废'), ok()]) {
    expect(sheet.emitted('sent')).toBeUndefined()
    vi.mocked(apiCustomerContractSupplementEsign).mockResolvedValueOnce(answer as never)
    await sheet.findAll('footer button').at(-1)!.trigger('click')
    await flushPromises()
  }
  expect(sheet.emitted('sent')).toHaveLength(1)
  expect(apiCustomerContractSupplementEsign).toHaveBeenLastCalledWith('7', file)
})
