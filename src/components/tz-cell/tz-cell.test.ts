/*
 * Checks how the cell treats taps while it is disabled: folding goes on working, while the events
 * for the arrow and the value stop.
 */
import { mount } from '@vue/test-utils'
import { describe, expect, it } from 'vitest'
import TzCell from './index.vue'

describe('tz-cell', () => {
  it('folds its value open and shut, also while disabled', async () => {
    const wrapper = mount(TzCell, {
      props: { title: '更多', content: '内容', isShrink: true, shrinkToggle: false, disabled: true },
    })
    // A present attribute may have an empty value, which is falsy, so its absence is what gets
    // tested.
    const isShut = () => wrapper.get('.tz-fold').attributes('inert') !== undefined
    expect(isShut()).toBe(true)
    await wrapper.get('.head').trigger('click')
    expect(isShut()).toBe(false)
  })

  it('tells the arrow from the value, and neither while disabled', async () => {
    const wrapper = mount(TzCell, { props: { content: '地址', arrowRight: true } })
    const tapBoth = async () => {
      await wrapper.get('button').trigger('click')
      await wrapper.get('.value').trigger('click')
    }
    // This round gives one event of each kind; the round after disabling must add none, so both
    // counts stay at 1.
    await tapBoth()
    await wrapper.setProps({ disabled: true })
    await tapBoth()
    expect(wrapper.emitted('onClick')).toHaveLength(1)
    expect(wrapper.emitted('onContentClick')).toHaveLength(1)
  })
})
