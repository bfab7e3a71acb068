/*
 * Mounts the parts with which users log in or change their data, company or password, and checks
 * what they send or emit. Many fake replies are promises that never settle: the request is
 * recorded, but nothing that would follow a reply runs. Questions to the user are answered through
 * the shared `feedback.modal`.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it } from 'vitest'
import PasswordPair from '@/components/account/password-pair/index.vue'
import { feedback } from '@/core/feedback'
import { phone } from '@/platform/shell'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import PasswordLogin from './login/parts/PasswordLogin.vue'
import SmsLogin from './login/parts/SmsLogin.vue'
import EditOwnField from './parts/EditOwnField.vue'
import SwitchAccount from './switch-account.vue'

beforeEach(() => {
  setActivePinia(createPinia())
  // Company 1 is the present one, so the second choice is a real move. The token matters too:
  // `useTenantSwitch` asks the server for nothing without it.
  Object.assign(useUserStore(), { userInfo: { id: 'me', tenant: { id: '1' } }, Authorization: 'token' })
})

it.each([
  ['name', '林晓彤'],
  ['email', 'lin@example.com'],
  ['address', '江南大道1090号'],
] as const)('changes of the user’s own data the %s alone', async (field, value) => {
  const sent = fakeServer(() => new Promise(() => {}))
  const wrapper = mount(EditOwnField, { props: { field }, ...onPage('edit-name') })
  await wrapper.get('input').setValue(value)
  await wrapper.get('form').trigger('submit')
  await flushPromises()
  // The whole payload is compared, so any other field of the user sent along would fail.
  expect(sent.map(({ data }) => data)).toEqual([{ id: 'me', [field]: value }])
})

it('moves to another company only once the user has agreed', async () => {
  // `switchTenant` stops before any request when the network is 'none'.
  phone.answers.networkType = 'wifi'
  const sent = fakeServer(({ path }) =>
    path.endsWith('/listTenant') ? ok([{ id: '1' }, { id: '2' }]) : new Promise(() => {}),
  )
  const wrapper = mount(SwitchAccount, onPage('switch-account'))
  await flushPromises()
  await wrapper.findAll('[role=radio]')[1]!.trigger('click')
  const moves = () => sent.filter(({ path }) => path.endsWith('/switchTenant')).map(({ data }) => data)
  // The user declines first and agrees second. The check inside the loop runs while the question
  // is open, so the second round also proves that declining sent nothing.
  for (const confirm of [false, true]) {
    await wrapper.get('.enter').trigger('submit')
    expect(moves()).toEqual([])
    feedback.modal!.close({ confirm, content: '' })
    await flushPromises()
  }
  expect(moves()).toEqual([{ id: '2' }])
})

it.each([
  ['password', PasswordLogin],
  ['SMS code', SmsLogin],
])('logs nobody in by %s who has not agreed to the terms', async (_, of) => {
  const sent = fakeServer(() => new Promise(() => {}))
  const wrapper = mount(of, { ...onPage('login'), attachTo: document.body })
  const [number, secret] = wrapper.findAll('input')
  await number!.setValue('13900001111')
  await secret!.setValue('123456')
  // The check stands before the click: in the second round it shows that the click without
  // agreement sent nothing.
  for (const isAgree of [false, true]) {
    expect(sent).toEqual([])
    await wrapper.setProps({ isAgree })
    await wrapper.get('[type=submit]').trigger('click')
    await flushPromises()
  }
  expect(sent).toHaveLength(1)
  // The form was attached to the document and would otherwise still be there for the next case.
  wrapper.unmount()
})

it('takes no new password that was repeated differently', async () => {
  const pair = mount(PasswordPair)
  const [password, repetition] = pair.findAll('input')
  // The last emitted value counts, and no event at all reads as empty, so the pair may either stay
  // silent or emit an empty value while the two differ.
  const accepted = () => pair.emitted('update:modelValue')?.at(-1)?.[0] ?? ''
  await password!.setValue('Qizhu2027')
  await repetition!.setValue('Qizhu2072')
  expect(accepted()).toBe('')
  await repetition!.setValue('Qizhu2027')
  expect(accepted()).toBe('Qizhu2027')
})
