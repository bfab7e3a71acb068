/*
 * Fills in a return of materials for a picking order and follows it through the approval sheet to
 * the save request. The fake server supplies one line, an approval config and the next steps; the
 * test then submits twice, first giving up in the sheet and then confirming.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import ApprovalSheet from '@/components/business/approval/approval-sheet/index.vue'
import DocForm from '@/components/business/documents/doc-form/index.vue'
import TzPopup from '@/components/tz-popup/index.vue'
import type { ReturnChoices } from '@/composables/materials/returnableLines'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import ReturnForm from './index.vue'

it('sends materials back only through the approval that the user has started', async () => {
  setActivePinia(createPinia())
  const config = { processDefinitionId: 'p', processTemplateId: 'template' }
  const steps = [{ nextActivityId: 'first', userList: [{ name: '沈嘉明' }] }]
  const sent = fakeServer(({ path }) => {
    if (path.endsWith('/getAllByPickingOrderId'))
      return ok({ pickingOrderMaterials: [{ id: 'l', refundableQuantity: 5 }] })
    if (path.endsWith('/nextActivityUser')) return ok(steps)
    // Only paths ending in ByCustomerId find a config; the rest get an empty reply.
    return ok(path.endsWith('ByCustomerId') ? [config] : null)
  })
  const wrapper = mount(ReturnForm, {
    props: { kind: 'picking' },
    ...onPage('retreat-material', 'pickingOrderId=7&customerId=c'),
  })
  await flushPromises()
  const { form } = wrapper.getComponent(DocForm).props() as {
    form: { doc: { lines: ReturnChoices }; submit: () => unknown }
  }
  // Returns 2 of the 5 that the server says are refundable.
  form.doc.lines.detailList[0]!.editQuantity = 2
  const sheet = wrapper.getComponent(ApprovalSheet)
  const returns = () => sent.filter(({ path }) => path.endsWith('/return/save')).map(({ data }) => data)

  void form.submit()
  await flushPromises()
  // Closing the sheet abandons the submit, so nothing may be saved.
  sheet.getComponent(TzPopup).vm.$emit('close')
  await flushPromises()
  expect(returns()).toEqual([])

  void form.submit()
  await flushPromises()
  // The sheet's last button confirms.
  await sheet.findAll('button').at(-1)!.trigger('click')
  await flushPromises()
  // The array must match in length too, so the abandoned submit has added no second return.
  expect(returns()).toMatchObject([
    {
      materialReturnList: [{ orderMaterialId: 'l', quantity: 2 }],
      processStartInfo: { processDefinitionId: 'p', nextActivityUserList: steps },
    },
  ])
})
