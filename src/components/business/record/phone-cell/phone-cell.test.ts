/*
 * Taps through the phone cell with a fake server and a fake phone, and checks what each of them
 * was asked to do. A tap reads the user's call lines first; without any, the number is decrypted
 * and dialled from the phone, otherwise the user picks a line. The phone, the feedback state and
 * the document are shared between tests, which is why the phone is reset before each one and why
 * an open choice is answered through `feedback.actions`.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it } from 'vitest'
import { nextTick } from 'vue'
import { pageKey } from '@/composables/page/usePage'
import { feedback } from '@/core/feedback'
import { createEntry } from '@/core/navigation'
import { routeByName } from '@/core/routes'
import { phone } from '@/platform/shell'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok, refused, type SentRequest } from '@/test/fakeServer'
// Loaded beforehand: how long that takes is nothing to the test.
import '../tz-phone-call-popup/index.vue'
import PhoneCell from './index.vue'

const LINES = [
  { id: 'own', channelPlatform: 'MOBILE', caller: '13800000003' },
  { id: 'system', channelPlatform: 'HOUPU', caller: '0571-87886001' },
]

beforeEach(() => {
  setActivePinia(createPinia())
  useUserStore().Authorization = 'token'
  // The list is emptied in place, since the fake phone is one object for all tests and calls of an
  // earlier one would be counted again.
  phone.calls.length = 0
  phone.answers = { dial: true }
})

/**
 * Answers are keyed by path without `/service`; a path that is not listed is refused. Passing
 * `props` replaces the default altogether, so a test that still wants call lines has to name
 * `lines` again.
 */
function cell(answers: Record<string, unknown>, props: object = { lines: true }) {
  const sent = fakeServer(({ path }: SentRequest) => answers[path.replace('/service', '')] ?? refused('没有'))
  const page = createEntry(routeByName('login'), '', 0)
  page.scroller = document.body
  const wrapper = mount(PhoneCell, {
    props: { tel: '138****0001', customerId: '7', ...props },
    global: { provide: { [pageKey as symbol]: page } },
  })
  // Waits for the requests that follow the tap, so that a test can look at the outcome right away.
  const tap = async () => (await wrapper.get('button').trigger('click'), await flushPromises())
  const requests = (path: string) => sent.filter((request) => request.path.endsWith(path)).map(({ data }) => data)
  return { wrapper, tap, requests }
}

it.each([
  ['without call lines', { '/call/org/line/getBindListByUser': ok([]) }],
  ['when the lines cannot be read', { '/call/org/line/getBindListByUser': new Error('offline') }],
])('%s dials the plain number from the phone and notes the call', async (_, lines) => {
  const answers = { ...lines, '/decrypt/tel': ok('13812340001') }
  const { wrapper, tap, requests } = cell(answers, { lines: true, followUp: true })
  await tap()
  expect(phone.calls).toEqual([{ name: 'dial', args: ['13812340001'] }])
  expect(requests('/followup/save')).toEqual([{ customerId: '7', followupMode: 'followup_mode_other' }])
  expect(wrapper.text()).toBe('13812340001')
})

it('calls nobody once the user thinks better of it', async () => {
  const { tap } = cell({ '/call/org/line/getBindListByUser': ok(LINES), '/decrypt/tel': ok('13812340001') })
  await tap()
  // The tap has opened the choice of lines, and nothing may be dialled before one is chosen.
  feedback.actions!.cancel()
  await flushPromises()
  expect(phone.calls).toEqual([])
})

it('neither dials nor notes a number that stays hidden', async () => {
  // No answers are given, so decrypting is refused and there is no plain number to dial or to
  // note.
  const { tap, requests } = cell({}, { followUp: true })
  await tap()
  expect([phone.calls, requests('/followup/save')]).toEqual([[], []])
})

it('shows a number that has been revealed also when its record is loaded anew, but no other', async () => {
  const { wrapper } = cell({ '/decrypt/tel': ok('13812340001') })
  // Plays the parent with a `v-model`: the revealed number comes back as the prop, as it would on
  // a real page.
  await wrapper.setProps({ 'onUpdate:tel': (tel) => wrapper.setProps({ tel }) })
  await wrapper.get('[aria-label=显示号码]').trigger('click')
  await flushPromises()
  // Reloading the record brings the masked number back. The cell recognises it as the one it has
  // revealed, while 138****0002 below is shown as it comes.
  await wrapper.setProps({ tel: '138****0001' })
  expect(wrapper.text()).toBe('13812340001')
  await wrapper.setProps({ tel: '138****0002' })
  expect(wrapper.text()).toBe('138****0002')
})

it('registers the number with the line that refused it', async () => {
  const { tap, requests } = cell({
    '/call/org/line/getBindListByUser': ok(LINES),
    '/customer/call': refused('', '30012'),
    '/call/houpu/seat/checkSmsCode': ok(),
  })
  await tap()
  expect(feedback.actions!.texts).toEqual(['本机拨打', '智能外呼'])
  // Index 1 is the second line, so the call goes out with `bindId` system. Its refusal with code
  // 30012 opens the form for the SMS code.
  feedback.actions!.choose(1)
  // The popup is loaded on demand and may need more than one flush, hence the polling.
  await expect.poll(() => document.querySelector('input')).toBeTruthy()
  expect(requests('/customer/call')).toEqual([{ id: '7', bindId: 'system' }])

  const field = document.querySelector('input')!
  const send = async (code: string) => {
    field.value = code
    // Setting `value` by script fires no event, so the component would not notice the code without
    // this one.
    field.dispatchEvent(new Event('input'))
    await nextTick()
    field.form!.requestSubmit()
    await flushPromises()
  }
  // A code of three digits is held back by the form and never reaches the server.
  await send('123')
  expect(requests('/checkSmsCode')).toEqual([])
  await send('246810')
  expect(requests('/checkSmsCode')).toEqual([{ mobileBindId: 'system', smsCode: '246810' }])
})
