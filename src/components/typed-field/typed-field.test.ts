/*
 * Types into the number field and compares what the input shows with the number handed to the
 * model, after each letter and once more after blur.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { NumberLimits } from '@/core/format'
import TypedField from './index.vue'

function open(number: NumberLimits, modelValue = '') {
  // Each emitted value goes back in as the prop, as v-model does, so the next letter meets the
  // field as a page would leave it.
  const wrapper = mount(TypedField, {
    props: {
      number,
      modelValue,
      'onUpdate:modelValue': (modelValue?: string | number) => wrapper.setProps({ modelValue }),
    },
  })
  const input = wrapper.get('input')
  return { input, seen: () => `${input.element.value} ${wrapper.props('modelValue')}` }
}

// A step is the shown text, a space and the model. With whole numbers "33." still means 33, the 3
// after it is refused, and blur drops the point.
it.each<[string, NumberLimits, string[]]>([
  ['33.3', { whole: true }, ['3 3', '33 33', '33. 33', '33. 33', '33 33']],
  ['-.5', { signed: true }, ['- ', '-. ', '-.5 -0.5', '-0.5 -0.5']],
  ['1。50', {}, ['1 1', '1. 1', '1.5 1.5', '1.50 1.50', '1.50 1.50']],
])('shows "%s" with %o as it is typed, and hands on the number that it means so far', async (text, number, steps) => {
  const { input, seen } = open(number)
  const told: string[] = []
  await input.trigger('focus')
  for (const letter of text) {
    await input.setValue(input.element.value + letter)
    told.push(seen())
  }
  await input.trigger('blur')
  expect([...told, seen()]).toEqual(steps)
})

it.each([
  ['12a34', '1234 1234'],
  ['12-34', '1234 1234'],
  ['-1234', '-1234 -1234'],
  ['12.34', '12.34 12.34'],
  ['3-5天', '3- 3'],
])('makes of 1234, once "%s" stands there, %s', async (text, now) => {
  const { input, seen } = open({ signed: true }, '1234')
  await input.setValue(text)
  expect(seen()).toBe(now)
})
