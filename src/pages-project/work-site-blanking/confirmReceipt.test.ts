/*
 * Drives the order page through the form object that it hands to its `DocForm`, and looks at what
 * reaches the fake server and what the user is asked. The chosen materials lie in the storage
 * under `carData`, while the site's cart comes from the server, so a test can let the two drift
 * apart. `openOrder` prepares an order of one material under fake timers for the tests that submit
 * twice.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, onTestFinished, vi } from 'vitest'
import type { DefineComponent } from 'vue'
import { feedback } from '@/core/feedback'
import { setStorageJson } from '@/core/storage'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import DocForm from '@/components/business/documents/doc-form/index.vue'
import ConfirmReceipt from './confirmReceipt.vue'

interface OrderForm {
  doc: { expectedDeliveryTime?: number; receiver?: string }
  submit: () => Promise<void>
}

it('orders what the user has typed, and nothing that a colleague has taken out of the same cart or changed in it meanwhile', async () => {
  setActivePinia(createPinia())
  setStorageJson('carData', [
    { materialId: 'sand', materialName: '黄沙', quantity: 2 },
    { materialId: 'glue', materialName: '瓷砖胶', quantity: 1 },
  ])
  // Compared with the stored choice, the sand has gone from 2 to 5 and the glue is missing.
  let cart = [{ materialCO: { id: 'sand' }, quantity: 5 }]
  const sent = fakeServer(({ path }) => {
    if (path.endsWith('/getByProjectId')) return ok(cart)
    if (path.endsWith('/projectInfo/info')) return ok({ id: '7', customerId: 'c', region: '1', houseNum: '1室' })
    if (path.endsWith('/getOneByDefaultType')) return ok({ userName: '陈立军', userPhone: '138' })
    // What follows a saved order would outlast the test.
    if (path.endsWith('/picking/order/save')) return new Promise(() => {})
    return ok()
  })
  const wrapper = mount(ConfirmReceipt, onPage('work-site-confirm-receipt', 'projectId=7'))
  const { form } = wrapper.getComponent<DefineComponent<{ form: OrderForm }>>(DocForm as never).props()
  // Typed before the site has answered who usually takes the materials.
  Object.assign(form.doc, { expectedDeliveryTime: 1, receiver: '李师傅' })
  await flushPromises()
  const saved = () => sent.find(({ path }) => path.endsWith('/picking/order/save'))?.data

  // Can be awaited, since a missing material ends the attempt with a message and without a save.
  await form.submit()
  expect(feedback.modal?.content).toContain('【瓷砖胶】已不在选料清单中')
  expect(saved()).toBeUndefined()

  // With the glue back at its quantity of 1, only the sand still differs.
  cart = [...cart, { materialCO: { id: 'glue' }, quantity: 1 }]
  // Not awaited: it goes on only when the question is closed below, and the save after that gets
  // no answer.
  void form.submit()
  await flushPromises()
  expect(feedback.modal?.content).toContain('【黄沙】2→5，仍按原数量下料')
  expect(saved()).toBeUndefined()
  feedback.modal!.close({ confirm: true, content: '' })
  await flushPromises()
  // The typed receiver outlasts the site's later answer, which fills in only the telephone number
  // that was left open.
  expect(saved()).toMatchObject({ receiver: '李师傅', receiverTel: '138' })
})

/** The order of one material, complete; what the page asks for is answered by `answer` first. */
function openOrder(answer: (path: string) => unknown) {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  setActivePinia(createPinia())
  setStorageJson('carData', [{ materialId: 'sand', materialName: '黄沙', quantity: 2 }])
  let cart = [{ materialCO: { id: 'sand' } }]
  const sent = fakeServer(({ path }) => {
    // `answer` gives something falsy for the paths that it leaves alone, and those fall through to
    // the defaults.
    const own = answer(path)
    if (own) return own
    if (path.endsWith('/getByProjectId')) return ok(cart)
    if (path.endsWith('/projectInfo/info')) return ok({ id: '7', customerId: 'c', region: '1', houseNum: '1室' })
    if (path.endsWith('/getOneByDefaultType')) return ok({ userName: '陈立军', userPhone: '13800001111' })
    if (!path.endsWith('/picking/order/save')) return ok()
    // Saving empties the cart, so a second attempt has to get by without finding the material
    // there.
    cart = []
    return ok('9')
  })
  const wrapper = mount(ConfirmReceipt, onPage('work-site-confirm-receipt', 'projectId=7'))
  const { form } = wrapper.getComponent<DefineComponent<{ form: OrderForm }>>(DocForm as never).props()
  form.doc.expectedDeliveryTime = 1
  return { form, sentTo: (end: string) => sent.filter(({ path }) => path.endsWith(end)) }
}

it.each([
  ['could not be checked', '/checkexcess', refused(), ['', '9']],
  // It may have been placed, and can't be changed then.
  ['was sent without an answer', '/processstart', new Error('lost'), ['']],
])('saves one order, however often it has to be placed because it %s', async (_, failing, failure, savedAs) => {
  const { form, sentTo } = openOrder((path) => path.endsWith(failing) && failure)
  for (let attempt = 0; attempt < 2; attempt++) {
    void form.submit()
    await vi.advanceTimersByTimeAsync(5000)
    feedback.modal?.close({ confirm: true, content: '' })
    await vi.advanceTimersByTimeAsync(5000)
  }
  // After a refused check the order is saved again, under the id 9 that the first save was
  // answered with. After a placing without an answer it isn't saved a second time.
  expect(sentTo('/picking/order/save').map(({ data }) => data.id)).toEqual(savedAs)
  expect(sentTo(failing)).toHaveLength(2)
  // The two attempts must not differ in their key, by which a repeat can be told from a new
  // request.
  expect(new Set(sentTo(failing).map(({ headers }) => headers.get('Idempotency-Key'))).size).toBe(1)
})

it('asks before it saves the order over what a colleague has made of it since', async () => {
  let order = { id: '9', status: 0, remark: '' }
  const { form, sentTo } = openOrder((path) => {
    // The refusal stops the first attempt after its save, so the second one starts from an order
    // that exists.
    if (path.endsWith('/checkexcess')) return refused()
    return path.endsWith('/picking/order/info') && ok(order)
  })
  void form.submit()
  await vi.advanceTimersByTimeAsync(5000)
  order = { ...order, remark: '北门' }
  void form.submit()
  await vi.advanceTimersByTimeAsync(5000)
  expect(feedback.modal?.content).toBe('订单内容已被他人修改，保存后以您填写的为准，是否继续？')
  // This one save is from the first attempt; the second still waits for an answer to the question.
  expect(sentTo('/picking/order/save')).toHaveLength(1)
})
