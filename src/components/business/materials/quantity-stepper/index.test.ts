/*
 * Types into the stepper or taps its buttons, and checks both the number shown and the updates
 * told to the parent. The maximum is 10 throughout; the least is 0.01 or 0.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import QuantityStepper from './index.vue'

/** Where there must be some of a material, and where there may be none. */
const SOME = 0.01
const NONE = 0

// Input that gives no allowed number falls back to the one before: '' and '.' return to 5, as does
// 0 if the least is 0.01. Typing 11 after 5 is cut to 10, but after 12 it stands.
it.each([
  ['nothing typed', SOME, 5, '', 5],
  ['nothing typed', NONE, 5, '', 5],
  ['a lone point', SOME, 5, '.', 5],
  ['no piece where there must be some', SOME, 5, '0', 5],
  ['no piece where there may be none', NONE, 5, '0', 0],
  ['half a piece', SOME, 5, '0.5', 0.5],
  ['a Chinese point', SOME, 5, '2。5', 2.5],
  ['more than there are', SOME, 5, '11', 10],
  ['nothing typed, where there were more', SOME, 12, '', 12],
  ['less, where there were more', SOME, 12, '11', 11],
  ['a tap on "less" at the last piece', SOME, 1, 'less', 1],
  ['a tap on "less" just above it', SOME, 1.5, 'less', 1],
  ['a tap on "less" below it', SOME, 0.5, 'less', 0.5],
  ['a tap on "less" at the last piece that may go', NONE, 1, 'less', 0],
  ['a tap on "less" below the last piece that may go', NONE, 0.5, 'less', 0],
  ['a tap on "more"', SOME, 1, 'more', 2],
])('after %s (least %d) makes %d "%s" %d', async (_, min, before, input, after) => {
  const told: unknown[] = []
  const wrapper = mount(QuantityStepper, {
    props: {
      ...{ min, max: 10, modelValue: before },
      'onUpdate:modelValue'(modelValue: number | undefined) {
        // Plays a parent with v-model: it notes the update and passes the value back down.
        told.push(modelValue)
        return wrapper.setProps({ modelValue })
      },
    },
  })
  await flushPromises()
  const field = wrapper.get('input')
  const [less, more] = wrapper.findAll('button')
  if (input === 'less') await less!.trigger('click')
  else if (input === 'more') await more!.trigger('click')
  else {
    await field.setValue(input)
    // Typing is judged after the field is left, so the blur belongs to each typed case.
    await field.trigger('blur')
  }
  await flushPromises()
  expect(field.element.value).toBe(after.toFixed(2))
  // A value that ends where it began must not be told at all.
  expect(told).toEqual(after === before ? [] : [after])
})
