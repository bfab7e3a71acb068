/*
 * Mounts the order popup and the two kinds of return form, fills them in and checks what they send
 * for approval. Each row of the table gives a component, its two button texts, the path and the
 * expected body. The first button opens the approval sheet; the request may go out only after the
 * second one. Both are judged by the requests that the fake server has kept.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { h, type Component } from 'vue'
import ApprovalSheet from '@/components/business/approval/approval-sheet/index.vue'
import InputField from '@/components/business/documents/doc-fields/InputField.vue'
import ReturnForm from '@/components/business/materials/return-form/index.vue'
import QuantityStepper from '@/components/business/materials/quantity-stepper/index.vue'
import TzPopup from '@/components/tz-popup/index.vue'
import OrderPopup from '@/pages-project/material-selection/parts/SelectionConfirmOrderingPopop.vue'
import type { Orderable } from '@/pages-project/material-selection/parts/useOrderableMaterials'
import { fakeServer, ok } from './fakeServer'
import { onPage, tapOn } from './pages'

const TILES = { id: 'm', materialId: 'tiles', materialQty: 2 } as Orderable
const Order = () => h(OrderPopup, { modelValue: true, customerId: 'c', checkedList: [TILES], isExcess: true })
const Return = () => h(ReturnForm, { kind: 'sale' })
const SiteReturn = () => h(ReturnForm, { kind: 'picking' })

const APPROVERS = [{ nextActivityId: 'a', userList: [{ id: '1', name: '周敏' }] }]
const FILES = [{ id: 'f', name: '现场.png', path: 'a.png', suffix: '.png' }]
/**
 * Keyed by the `key` of a form field; a form takes the entries for which it has a field, and the
 * rest stay unused.
 */
const TYPED: Record<string, unknown> = {
  ...{ receiver: '李师傅', receiverTel: '139', receiverAddress: '江景苑北门', remark: '请送至楼层' },
  ...{ expectedDeliveryTime: 1_800_000_000_000, attachmentList: FILES },
}

it.each<[what: string, Component, texts: [send: string, start: string], path: string, sent: object]>([
  [
    'an order',
    Order,
    ['确认下单', '提交审核'],
    '/saleOrder/createPlaceOrder',
    {
      expectedDeliveryTime: TYPED.expectedDeliveryTime,
      saleOrderDelivery: { receiver: '李师傅', receiverTel: '139', region: 'r1', address: '江景苑北门' },
      saleOrderMaterialList: [{ materialId: 'tiles', materialQty: 2, customerMaterialId: 'm' }],
      processStartInfo: { auditTypeEnum: 'SALE_ORDER_EXCESS' },
    },
  ],
  ['a return', Return, ['确认退货', '确认提交'], '/saleOrder/return/save', { materialReturnList: [{ quantity: 2 }] }],
  [
    'a return from a site',
    SiteReturn,
    ['确认退料', '确认提交'],
    '/return/save',
    { materialReturnList: [{ orderMaterialId: 'l', quantity: 2 }] },
  ],
])(
  'sends %s as it is written, and only once the user has chosen how it is approved',
  async (_, of, texts, path, expected) => {
    setActivePinia(createPinia())
    // These answers feed the expected body: the 3 refundable pieces leave room for the 2 entered
    // later, the region r1 reaches the order from the customer, and the process p and the
    // approvers come back in `processStartInfo`.
    const sent = fakeServer((request) => {
      if (request.path.endsWith('/getAllBySaleOrderId'))
        return ok({ saleOrderItemList: [{ id: 'l', refundableQuantity: 3 }] })
      if (request.path.endsWith('/getAllByPickingOrderId'))
        return ok({ pickingOrderMaterials: [{ id: 'l', refundableQuantity: 3 }] })
      if (request.path.includes('/workflowAuditConfig/list')) return ok([{ processDefinitionId: 'p' }])
      if (request.path.endsWith('/nextActivityUser')) return ok(APPROVERS)
      if (request.path.endsWith('/customer/info')) return ok({ id: 'c', region: 'r1' })
      // What follows would outlast the test.
      return request.path.endsWith(path) ? new Promise(() => {}) : ok()
    })
    // Teleport is stubbed so that popups render inside the wrapper, where its searches can find
    // them.
    const wrapper = mount(
      of,
      onPage('material-selection-retreat', 'saleOrderId=9&pickingOrderId=9&customerId=c', {
        stubs: { teleport: true },
      }),
    )
    await flushPromises()
    for (const input of wrapper.findAllComponents(InputField)) {
      const { field } = input.props()
      if ('key' in field && field.key! in TYPED) input.vm.$emit('update:modelValue', TYPED[field.key!])
    }
    wrapper.findAllComponents(QuantityStepper).forEach((stepper) => stepper.vm.$emit('update:modelValue', 2))
    // Gives the body of the first request to the path under test, or undefined as long as none was
    // sent.
    async function tap(text: string) {
      await tapOn(wrapper, text)
      return sent.find((request) => request.path.endsWith(path))?.data
    }
    await tap(texts[0])
    wrapper.getComponent(ApprovalSheet).getComponent(TzPopup).vm.$emit('close')
    await flushPromises()
    // Covers the cancelled round and the new one: neither closing the sheet nor opening it again
    // may have sent anything.
    expect(await tap(texts[0])).toBeUndefined()
    // The `processStartInfo` written last replaces the one from `expected`, which is why that one
    // is spread into it; otherwise the order's `auditTypeEnum` would go unchecked.
    expect(await tap(texts[1])).toMatchObject({
      ...{ remark: TYPED.remark, attachmentList: FILES },
      ...expected,
      processStartInfo: {
        ...(expected as { processStartInfo?: object }).processStartInfo,
        processDefinitionId: 'p',
        nextActivityUserList: APPROVERS,
      },
    })
  },
)
