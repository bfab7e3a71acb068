/*
 * Mounts the gift card over a reactive gift and checks which number typing leaves in it.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { reactive } from 'vue'
import GiftCard from './GiftCard.vue'

it('counts what is typed into the emptied field, letter by letter', async () => {
  const gift = reactive({ materialId: '7', name: '智能门锁', qty: 3 })
  const wrapper = mount(GiftCard, { props: { modelValue: gift } })
  await wrapper.get('button').trigger('click')
  const input = wrapper.get('input[role=spinbutton]')
  const field = input.element as HTMLInputElement
  await input.trigger('focus')
  await input.setValue('')
  // Each letter is put after what the field shows at that moment: '1' first, then '12'.
  for (const letter of '12') await input.setValue(field.value + letter)
  await input.trigger('blur')
  expect(gift.qty).toBe(12)
})
