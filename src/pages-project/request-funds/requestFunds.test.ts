/*
 * Mounts the request page against a fake server and checks whom the money goes to and which
 * requests get filed. The tests reach the request through the props of DocForm: they write to its
 * first line and call submit() themselves. The server's replies depend on the path and the amount,
 * so one number selects what a case meets. Success is read from whether a save was sent.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import DocForm from '@/components/business/documents/doc-form/index.vue'
import type { FundRequest } from '@/composables/money/fundRequest'
import { feedback } from '@/core/feedback'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import RequestPage from './index.vue'

/**
 * One entry does for each enumeration.
 */
const ENTRIES = [{ name: 'a', value: 'a', desc: 'a' }]
const ENUMERATIONS = { ReqfundTypeEnum: ENTRIES, PersonTypeEnum: ENTRIES, ReqfundSettlementTypeEnum: ENTRIES }

it.each([
  ['who asks for it', '', 'me'],
  ['whom the user has chosen, also when the team comes late', 'worker', 'worker'],
])('pays the money to %s', async (_, chosen, paid) => {
  setActivePinia(createPinia())
  useUserStore().userInfo = { id: 'me' } as never
  let answer!: (reply: unknown) => void
  // Held back until answer() is called, so that the user can choose before the team is there.
  const team = new Promise((resolve) => (answer = resolve))
  fakeServer(({ path }) => {
    if (path.endsWith('/projectMember/list')) return team
    return ok(path.endsWith('/dict/enums') ? ENUMERATIONS : null)
  })
  const page = mount(RequestPage, onPage('request-funds', 'customerId=c'))
  await flushPromises()
  const { form } = page.getComponent(DocForm).props() as { form: { doc: FundRequest } }
  // In the first case this leaves the payee empty, and the page has to fill in the current user
  // once the team has come.
  form.doc.reqfundDetailList[0]!.userId = chosen
  answer(ok([{ userId: 'me', userName: '陈立军' }]))
  await flushPromises()
  expect(form.doc.reqfundDetailList[0]!.userId).toBe(paid)
})

const LIMIT = '本次请款将超出成控金额2202元'

// The amount picks the case: 800 passes both checks; 5000 is not below 5000, so the limit warns,
// but is below 60000, so the periods allow it; 60000 fails the periods as well; 70000 gets no
// verdict; for 700 the limit check itself breaks down.
it.each([
  ['what may be asked for', '800', undefined, true],
  ['what goes beyond the limit, if the user wants to', '5000', '继续提交', true],
  ['nothing beyond the limit otherwise', '5000', '取消', false],
  ['nothing that the periods forbid', '60000', '您暂时无法申请请款！', false],
  ['nothing without an answer', '70000', '请款计划查询失败，请稍后重试', false],
  ['nothing while a warning may be lost', '700', 'ERROR：请检查网络配置', false],
])('files %s, tapped out of the field where %s was typed', async (_, typed, met, isFiled) => {
  setActivePinia(createPinia())
  const sent = fakeServer(({ path, data }) => {
    // The two checks name the amount differently.
    const money = Number(data.requestMoney ?? data.currentReqAmount)
    if (path.endsWith('/dict/enums')) return ok(ENUMERATIONS)
    if (path.endsWith('/limitCheck'))
      return money === 700 ? new Error('offline') : ok({ canSubmit: money < 5000, message: LIMIT })
    if (!path.endsWith('/validate/detail')) return ok()
    return money === 70000 ? refused() : ok({ canReqfund: money < 60000 })
  })
  const page = mount(RequestPage, onPage('request-funds', 'customerId=c&type=2'))
  await flushPromises()
  const { form } = page.getComponent(DocForm).props() as { form: { doc: FundRequest; submit: () => Promise<void> } }
  Object.assign(form.doc.reqfundDetailList[0]!, { userId: 'worker', requestMoney: typed })

  // Not awaited, since at 5000 the submission waits for the answer to a question that is only
  // given below.
  void form.submit()
  if (typed === '5000') {
    await vi.waitFor(() => expect(feedback.modal?.content).toBe(LIMIT))
    // Confirms only if the expected text is that of the confirm button, so the row with 继续提交 also
    // checks its label; 取消 closes with a no.
    feedback.modal!.close({ confirm: met === feedback.modal!.confirmText, content: '' })
  } else if (met) {
    await vi.waitFor(() => expect(feedback.toast?.text).toBe(met))
  }
  await flushPromises()
  // Looks for the request itself, whatever the page says.
  expect(sent.some(({ path }) => path.endsWith('/reqfund/save'))).toBe(isFiled)
})

// The first save reaches the server but its answer is lost, and from then on the periods forbid a
// request.
it('asks nothing more about a request that may have arrived, which would count against itself', async () => {
  setActivePinia(createPinia())
  let isFiled = false
  const sent = fakeServer(({ path }) => {
    if (path.endsWith('/dict/enums')) return ok(ENUMERATIONS)
    if (path.endsWith('/validate/detail')) return ok({ canReqfund: !isFiled })
    if (!path.endsWith('/reqfund/save')) return ok()
    // Set before the error is returned: the server has the request although the page sees a
    // failure.
    isFiled = true
    return new Error('The answer is lost')
  })
  const page = mount(RequestPage, onPage('request-funds', 'customerId=c&type=2'))
  await flushPromises()
  const { form } = page.getComponent(DocForm).props() as { form: { doc: FundRequest; submit: () => Promise<void> } }
  Object.assign(form.doc.reqfundDetailList[0]!, { userId: 'worker', requestMoney: '800' })
  await form.submit()
  await form.submit()
  // The second save shows that the page didn't let a new verdict stop it: validate/detail would by
  // now answer canReqfund false.
  expect(sent.filter(({ path }) => path.endsWith('/reqfund/save'))).toHaveLength(2)
})
