/*
 * Mounts the tab strip over four items and checks what a tap reports, which item is marked and how
 * the counts are written. No update handler is bound, so the model changes only when a test sets
 * the prop.
 */
import { mount } from '@vue/test-utils'
import { describe, expect, it } from 'vitest'
import TzTabs from './index.vue'

/**
 * The counts 98 and 99 lie on either side of the limit, 0 shows that a zero is still written, and
 * the last item has a badge besides its count.
 */
const list = [
  { name: 1, title: '待审核', badgeNum: 98, code: 'a' },
  { name: 2, title: '已审核', badgeNum: 99, code: 'b' },
  { name: 3, title: '抄送', badgeNum: 0, disabled: true },
  { name: 4, title: '全部', badge: '新', badgeNum: 7 },
]

function strip(props = {}) {
  const wrapper = mount(TzTabs<(typeof list)[number]>, { props: { list, modelValue: 1, ...props } })
  return { wrapper, tap: (index: number) => wrapper.findAll('[role=tab]')[index]!.trigger('click') }
}

describe('tz-tabs', () => {
  it('reports every tap, and a change only when there is one', async () => {
    const { wrapper, tap } = strip()
    // Item 0 is the selected one, so the tap is reported but nothing has changed.
    await tap(0)
    expect(wrapper.emitted('tab-click')).toHaveLength(1)
    expect(wrapper.emitted('change')).toBeUndefined()

    await tap(1)
    expect(wrapper.emitted('update:modelValue')).toEqual([[2]])
    // The change event carries the whole item, with its extra fields such as code, and then its
    // index.
    expect(wrapper.emitted('change')).toMatchObject([[{ name: 2, code: 'b' }, 1]])

    await wrapper.setProps({ modelValue: 2 })
    await tap(2)
    expect(wrapper.emitted('change')).toHaveLength(2)
  })

  it('ignores taps when it cannot be operated', async () => {
    // It is the value false that turns taps off here.
    const { wrapper, tap } = strip({ inoperable: false })
    await tap(1)
    expect(wrapper.emitted()).not.toHaveProperty('tab-click')
  })

  it('marks no item for a value of another type', () => {
    // The string '1' is not the number 1 of the first item, so no tab is selected and no line is
    // drawn.
    const { wrapper } = strip({ modelValue: '1' })
    expect(wrapper.findAll('[aria-selected=true]')).toHaveLength(0)
    expect(wrapper.find('.line').exists()).toBe(false)
  })

  it('shows counts up to 98, or the badge alone', () => {
    const texts = strip()
      .wrapper.findAll('[role=tab]')
      .map((tab) => tab.text())
    expect(texts).toEqual(['待审核(98)', '已审核(99+)', '抄送(0)', '全部新'])
  })
})
