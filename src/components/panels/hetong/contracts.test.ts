import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { defineComponent, h } from 'vue'
import { createEntry } from '@/core/navigation'
import { routeByName } from '@/core/routes'
import { pageKey } from '@/composables/page/usePage'
import { provideRecordContext, type RecordContext } from '@/composables/record/recordContext'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok } from '@/test/fakeServer'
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
const summary = { zxAmount: 1000, dzAmount: 0.2, contractPackageAmount: 5000, totalAmount: 6000.2 }

async function show(context: Partial<RecordContext>) {
  setActivePinia(createPinia())
  useUserStore().userInfo = { id: 'me' } as never
  fakeServer(({ path }) => ok(path.endsWith('summaryStatistics') ? summary : path.endsWith('list') ? contracts : []))
  const record = { customerId: 'c', platform: 'B', operable: true, can: () => true, ...context } as RecordContext
  const page = defineComponent({ setup: () => (provideRecordContext(record), () => h(ContractPanel)) })
  const entry = createEntry(routeByName('customer-info-pc'), '', 0)
  const panel = mount(page, { global: { provide: { [pageKey as symbol]: entry } } })
  await flushPromises()
  return panel
}

it('shows on the office’s console what was agreed by kind, and offers nothing', async () => {
  const onPhone = await show({})
  expect(onPhone.text()).toMatch(/整装合同金额汇总.*发起签字.*作废/s)

  const onConsole = await show({ inConsole: true, platform: 'Z', operable: false, can: () => false })
  expect(
    onConsole
      .findAll('dd')
      .slice(0, 3)
      .map((figure) => figure.text()),
  ).toEqual(['¥1000', '¥0.2', '¥1000.2'])
  expect(onConsole.findAll('section').map((group) => group.findAll('article').length)).toEqual([1, 2])
  expect(onConsole.text()).not.toMatch(/整装|发起签字|作废$|删除/)
})
