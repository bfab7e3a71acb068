/*
 * Checks what stands between a tap and an order: the questions that have to be agreed to one after
 * another, and a second try after a lost answer. The first test changes the server's answer about
 * the excess halfway, the second empties the log of requests between two taps.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { feedback } from '@/core/feedback'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage, tapOn } from '@/test/pages'
import MaterialSelectList from './MaterialSelectList.vue'
import OrderPopup from './SelectionConfirmOrderingPopop.vue'
import type { Orderable } from './useOrderableMaterials'

/**
 * Two are wanted and no stock is named, which brings up the question about short stock.
 */
const TILES = { id: '1', materialId: 'tiles', materialName: '瓷砖', materialCategory: '墙面', materialQty: 2 }

it('orders what is short, or beyond the cost control, only once the user has agreed, and nothing while that is unknown', async () => {
  setActivePinia(createPinia())
  // Refused at first, so that the excess is unknown.
  let excess: unknown = refused()
  fakeServer(({ path }) => {
    if (path.endsWith('/customerMaterial/order/page')) return ok({ records: [{ ...TILES }], total: 1 })
    return path.endsWith('/getExcess') ? excess : ok()
  })
  const page = onPage('material-selection-ordering', 'customerId=c', { stubs: { teleport: true } })
  const wrapper = mount(MaterialSelectList, { props: { customerId: 'c' }, ...page })
  await flushPromises()
  await wrapper.get('[role=checkbox]').trigger('click')
  await flushPromises()

  /** Answers as many questions with a yes, then one with a no; tells the last of them, and whether an order begins. */
  async function order(agreed: number) {
    await tapOn(wrapper, '确认下单(1)')
    let question: string | undefined
    // Each yes may bring up another question. With agreed = 1 the first gets a yes and the second
    // a no, and the loop ends when none is open.
    for (let asked = 0; feedback.modal; asked++) {
      question = feedback.modal.content
      feedback.modal.close({ confirm: asked < agreed, content: '' })
      await flushPromises()
    }
    return [question, wrapper.findComponent(OrderPopup).exists()]
  }
  expect(await order(0)).toEqual([expect.stringContaining('可用库存数量不足'), false])
  expect(await order(1)).toEqual([expect.stringContaining('确认所有物料的采购方式'), false])
  // Nine would be enough for every question, yet no order begins: the excess could not be learned.
  expect(await order(9)).toEqual([expect.stringContaining('确认所有物料的采购方式'), false])
  excess = ok([{ materialId: 'tiles', materialName: '瓷砖', excessQuantity: 1 }])
  // Now a third question follows. Two agreements leave it with a no, three open the order.
  expect(await order(2)).toEqual(['瓷砖主材下单已超额，是否确认下单', false])
  expect(await order(3)).toEqual(['瓷砖主材下单已超额，是否确认下单', true])
})

it('asks nobody twice how an order starts whose answer got lost', async () => {
  setActivePinia(createPinia())
  const sent = fakeServer(({ path }) => {
    if (path.endsWith('/createPlaceOrder')) return new Error('The answer is lost')
    return path.endsWith('/customer/info')
      ? ok({ region: 'r1', houseProjectName: '江景苑' })
      : ok({ userName: '李师傅' })
  })
  const props = { modelValue: true, customerId: 'c', checkedList: [TILES as unknown as Orderable] }
  const wrapper = mount(OrderPopup, { props, ...onPage('material-selection-ordering') })
  await flushPromises()
  // Fills just the fields that the answers of the server have left empty.
  wrapper.findAll('input').forEach((field) => field.element.value || void field.setValue('13900001234'))
  await tapOn(wrapper, '确认下单')
  // Forgets the first try, so that what is compared is the second alone: the order, with no other
  // request before it.
  sent.length = 0
  await tapOn(wrapper, '确认下单')
  expect(sent.map(({ path }) => path.split('/').at(-1))).toEqual(['createPlaceOrder'])
})
