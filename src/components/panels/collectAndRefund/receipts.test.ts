/*
 * Shows a single payment to a user with one right and checks which buttons to void or delete it
 * gets. What is offered depends on the payment's state, on that right and on whether the user has
 * booked the payment. The last test follows a tap through the dialog to the request that deletes a
 * picture.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { defineComponent, h } from 'vue'
import { provideRecordContext, type RecordContext } from '@/composables/record/recordContext'
import { feedback } from '@/core/feedback'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import ReceiptPanel from './index.vue'

/** What who holds that right can do with a payment that has two pictures. */
async function show(receipt: object, right: string) {
  setActivePinia(createPinia())
  // A payment whose `creatorId` is `me` counts as booked by this user.
  useUserStore().userInfo = { id: 'me' } as never
  const attachmentList = ['f', 'g'].map((id) => ({ id, path: `${id}.png` }))
  // `receipt` is spread last, so a row can set the state and the creator over these defaults.
  const stored = { id: '1', createTime: 0, receiptAmount: 5, attachmentList, ...receipt }
  const sent = fakeServer(({ path }) => ok(path.endsWith('/receipt/list') ? [stored] : null))
  // The empty string in one row names no action, so that user has no right but that of having
  // booked the payment.
  const can = (action: string) => action === right
  const context = { customerId: 'c', platform: 'B', operable: true, can } as unknown as RecordContext
  const page = defineComponent({ setup: () => (provideRecordContext(context), () => h(ReceiptPanel)) })
  const panel = mount(page, onPage('customer-info-index'))
  await flushPromises()
  const buttons = panel.findAll('article button').map((button) => {
    return { name: button.attributes('aria-label') ?? button.text(), tap: () => button.trigger('click') }
  })
  // The pattern looks at the start of a name, which keeps both `删除` and `删除图片` and drops unrelated
  // buttons.
  return { actions: buttons.filter(({ name }) => /^(作废|删除)/.test(name)), sent }
}

it.each([
  ['voided by who may do that', { auditStatus: 'pass' }, 'cancelPay', ['作废']],
  ['deleted once it is void', { auditStatus: 'cancel' }, 'deleteCancelPay', ['删除']],
  ['voided only once', { auditStatus: 'cancel' }, 'cancelPay', []],
  ['left without its pictures once it is void', { auditStatus: 'cancel' }, 'deletePaymentAttachment', ['删除图片']],
  ['so by who has booked it', { auditStatus: 'cancel', creatorId: 'me' }, '', ['删除图片']],
  ['changed by nobody else', { auditStatus: 'pass', creatorId: 'me' }, 'deletePaymentAttachment', []],
])('lets a payment be %s', async (_, receipt, right, actions) => {
  const offered = (await show(receipt, right)).actions.map(({ name }) => name)
  // Two pictures give two buttons of the same name, which the set reduces to one.
  expect([...new Set(offered)]).toEqual(actions)
})

it('takes out the picture that was tapped, once the user has agreed', async () => {
  const { actions, sent } = await show({ auditStatus: 'cancel' }, 'deletePaymentAttachment')
  const deleted = () => sent.filter(({ path }) => path.endsWith('/batchDelete')).map(({ data }) => data)
  // The first round declines and the second agrees. The check after the tap thus proves in the
  // second round that declining has sent nothing.
  for (const confirm of [false, true]) {
    // Index 1 is the button of the second picture, so the request must name `g` and leave `f`
    // alone.
    await actions[1]!.tap()
    expect(deleted()).toEqual([])
    feedback.modal!.close({ confirm, content: '' })
    await flushPromises()
  }
  expect(deleted()).toEqual([{ idList: ['g'] }])
})
