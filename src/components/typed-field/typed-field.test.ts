import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { NumberLimits } from '@/core/format'
import TypedField from './index.vue'

it.each<[string, NumberLimits, string[]]>([
  ['33.3', { whole: true }, ['3 3', '33 33', '33. 33', '33. 33', '33 33']],
  ['-.5', { signed: true }, ['- ', '-. ', '-.5 -0.5', '-0.5 -0.5']],
  ['1。50', {}, ['1 1', '1. 1', '1.5 1.5', '1.50 1.50', '1.50 1.50']],
])('shows "%s" with %o as it is typed, and hands on the number that it means so far', async (text, number, steps) => {
  const wrapper = mount(TypedField, {
    props: {
      number,
      modelValue: '',
      'onUpdate:modelValue': (modelValue?: string | number) => wrapper.setProps({ modelValue }),
    },
  })
  const input = wrapper.get('input')
  const seen = () => `${input.element.value} ${wrapper.props('modelValue')}`
  const told: string[] = []
  await input.trigger('focus')
  for (const letter of text) {
    await input.setValue(input.element.value + letter)
    told.push(seen())
  }
  await input.trigger('blur')
  expect([...told, seen()]).toEqual(steps)
})
