/*
 * Mounts the supplementary order page against a fake server and checks what reaches the
 * createPlaceOrder request. A helper opens order 9 for its tiles, fills in a delivery time and a
 * quantity of 5, and hands the page to the test, which taps the confirm button. The first tests
 * vary the excess that the server reports and expect the audit type to follow it. The others let
 * an order arrive while its answer fails, then tap again with the same or a changed quantity.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import DocForm from '@/components/business/documents/doc-form/index.vue'
import type { SaleBill } from '@/composables/documents/saleBill'
import { feedback } from '@/core/feedback'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage, tapOn } from '@/test/pages'
import SupplementaryOrder from './supplementaryOrderDetail.vue'

const METHOD = { name: 'WAREHOUSE_DIRECT', value: 'WAREHOUSE_DIRECT', desc: '仓库直发' }
const LINES = [
  { id: '1', materialId: 'tiles', materialQty: 40, purchaseMethods: METHOD.value },
  { id: '2', materialId: 'paint', materialQty: 6, purchaseMethods: METHOD.value },
]
const saleOrderDelivery = { receiver: '李师傅', receiverTel: '139', region: 'r1', address: '江景苑北门' }
const ORDER = { id: '9', customerId: 'c', status: 10, saleOrderDelivery, saleOrderMaterialList: LINES }

/** Opens the order and types how many are wanted. */
async function typeFive() {
  const wrapper = mount(SupplementaryOrder, onPage('work-site-supplementary-order-detail', 'id=9&materialId=tiles'))
  await flushPromises()
  // The document is taken from the props of DocForm, so writing to it edits the page's own state
  // without going through any input.
  const { doc } = (wrapper.getComponent(DocForm).props() as { form: { doc: SaleBill } }).form
  doc.expectedDeliveryTime = 1_800_000_000_000
  doc.lines[0]!.quantity = 5
  return wrapper
}

it.each([
  ['within the cost control as any order', 0, 'SALE_ORDER'],
  ['beyond the cost control as such', 3, 'SALE_ORDER_EXCESS'],
])('has more of a material approved %s', async (_, excessQuantity, auditTypeEnum) => {
  setActivePinia(createPinia())
  const sent = fakeServer(({ path, data }) => {
    if (path.endsWith('/enums')) return ok({ PurchaseMethodsEnum: [METHOD] })
    if (path.endsWith('/saleOrder/detail')) return ok(ORDER)
    if (path.endsWith('/saleOrder/getExcess')) {
      const [line] = data.materialIdList as { materialQty?: number }[]
      // The excess is told only to a question about exactly 5, so a page that asks with another
      // quantity gets 0 and fails the second case.
      return ok([{ materialId: 'tiles', excessQuantity: line!.materialQty === 5 ? excessQuantity : 0 }])
    }
    if (path.includes('/workflowAuditConfig/get')) return ok({ processDefinitionId: 'p' })
    // What follows a placed order would outlast the test.
    if (path.endsWith('/createPlaceOrder')) return new Promise(() => {})
    return ok()
  })
  // How far that goes beyond it isn't known yet.
  const wrapper = await typeFive()
  await tapOn(wrapper, '确认下单')
  // The placing request stays pending, which keeps it the last one sent. Arrays have to match in
  // length too, so the order's paint line must not be sent along with the tiles.
  expect(sent.at(-1)).toMatchObject({
    path: expect.stringContaining('/createPlaceOrder'),
    data: {
      originalOrderId: '9',
      saleOrderMaterialList: [{ materialId: 'tiles', materialQty: 5, excessQuantity }],
      processStartInfo: { processDefinitionId: 'p', auditTypeEnum },
    },
  })
})

/** Orders arrive, and the answers get lost. */
async function loseAnswer() {
  setActivePinia(createPinia())
  const supplementaryOrders: object[] = []
  const sent = fakeServer(({ path }) => {
    if (path.endsWith('/enums')) return ok({ PurchaseMethodsEnum: [METHOD] })
    if (path.endsWith('/saleOrder/detail')) return ok({ ...ORDER, supplementaryOrders })
    // Worked out anew for each request: 5 × 0 = 0 before an order has arrived, 5 × 1 = 5 once the
    // first one has.
    const excessQuantity = 5 * supplementaryOrders.length
    if (path.endsWith('/saleOrder/getExcess')) return ok([{ materialId: 'tiles', excessQuantity }])
    if (!path.endsWith('/createPlaceOrder')) return ok()
    // Recorded before the error is returned, so the server has the order while the page sees a
    // failure.
    supplementaryOrders.push({ orderNo: 'ZC10' })
    return new Error('The answer is lost')
  })
  const wrapper = await typeFive()
  await tapOn(wrapper, '确认下单')
  return { wrapper, placed: () => sent.filter(({ path }) => path.endsWith('/createPlaceOrder')) }
}

it('sends the same again where the answer got lost, though the order may already count against the cost control', async () => {
  const { wrapper, placed } = await loseAnswer()
  await tapOn(wrapper, '确认下单')
  const [first, second] = placed()
  // The whole request is compared: the excess has to stay at the 0 of the first attempt, although
  // the server would now answer 5.
  expect(second).toEqual(first)
})

it('orders nothing else in its place before the user knows that it has arrived', async () => {
  const { wrapper, placed } = await loseAnswer()
  const { doc } = (wrapper.getComponent(DocForm).props() as { form: { doc: SaleBill } }).form
  // With 6 in place of 5 this is no longer a repetition of the first request, so the page has to
  // ask.
  doc.lines[0]!.quantity = 6
  await tapOn(wrapper, '确认下单')
  expect(feedback.modal?.content).toBe('上次添加的内容已保存，是否继续添加？')
  // The question is left unanswered, so the one request is still that of the first tap.
  expect(placed()).toHaveLength(1)
})
