import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import DocForm from '@/components/business/documents/doc-form/index.vue'
import type { FundRequest } from '@/composables/money/fundRequest'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import RequestPage from './index.vue'

const ENTRIES = [{ name: 'a', value: 'a', desc: 'a' }]
const ENUMERATIONS = { ReqfundTypeEnum: ENTRIES, PersonTypeEnum: ENTRIES, ReqfundSettlementTypeEnum: ENTRIES }

it.each([
  ['who asks for it', '', 'me'],
  ['whom the user has chosen, also when the team comes late', 'worker', 'worker'],
])('pays the money to %s', async (_, chosen, paid) => {
  setActivePinia(createPinia())
  useUserStore().userInfo = { id: 'me' } as never
  let answer!: (reply: unknown) => void
  const team = new Promise((resolve) => (answer = resolve))
  fakeServer(({ path }) => {
    if (path.endsWith('/projectMember/list')) return team
    return ok(path.endsWith('/dict/enums') ? ENUMERATIONS : null)
  })
  const page = mount(RequestPage, onPage('request-funds', 'customerId=c'))
  await flushPromises()
  const { form } = page.getComponent(DocForm).props() as { form: { doc: FundRequest } }
  form.doc.reqfundDetailList[0]!.userId = chosen
  answer(ok([{ userId: 'me', userName: '陈立军' }]))
  await flushPromises()
  expect(form.doc.reqfundDetailList[0]!.userId).toBe(paid)
})
