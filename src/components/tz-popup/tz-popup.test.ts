/*
 * Closes the popup under fake timers, which let the test look between the two steps: the close
 * event comes at once, the model turns false within the next 500 ms.
 */
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import TzPopup from './index.vue'

it('reports its closing at once and lets the page go on after the animation', async () => {
  vi.useFakeTimers()
  const wrapper = mount(TzPopup, { props: { modelValue: true } })
  await wrapper.get('[aria-label=关闭]').trigger('click')
  expect(wrapper.emitted('close')).toHaveLength(1)
  expect(wrapper.emitted('update:modelValue')).toEqual([[true]])
  await vi.advanceTimersByTimeAsync(500)
  expect(wrapper.emitted('update:modelValue')).toEqual([[true], [false]])
  vi.useRealTimers()
})
