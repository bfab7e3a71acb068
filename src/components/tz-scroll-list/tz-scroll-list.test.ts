/*
 * Tests the list in its two ways of use: with dataLength and loading as plain props, which choose
 * the text at its end, and with a bound list object, whose rows it draws and whose more and retry
 * it calls. Scrolling is checked through the page entry that the list gets by injection.
 */
import { mount } from '@vue/test-utils'
import { describe, expect, it, vi } from 'vitest'
import { pageKey } from '@/composables/page/usePage'
import { createEntry } from '@/core/navigation'
import { routeByName } from '@/core/routes'
import TzScrollList from './index.vue'

describe('tz-scroll-list', () => {
  it.each([
    [0, 'loading', '努力加载中'],
    [0, 'finished', '暂时没有数据'],
    [0, 'loadmore', ''],
    [3, 'loading', '努力加载中'],
    [3, 'loadmore', '上拉加载更多'],
    [3, 'finished', '用心到底'],
    [3, 'anything', ''],
  ])('with %i records and the state "%s" shows "%s"', (dataLength, loading, text) => {
    expect(mount(TzScrollList, { props: { dataLength, loading } }).text()).toBe(text)
  })

  // The failure has to offer its button in an empty list as well as below existing rows. A tap
  // both calls retry on the bound list and emits reload.
  it.each([0, 3])('asks again on a tap after a failure, with %i records there', async (total) => {
    const list = { rows: [], total, state: 'error', more: vi.fn(), retry: vi.fn() }
    const wrapper = mount(TzScrollList, { props: { list } })
    expect(wrapper.text()).toContain('加载失败')
    await wrapper.get('button').trigger('click')
    expect(list.retry).toHaveBeenCalledOnce()
    expect(wrapper.emitted('reload')).toHaveLength(1)
  })

  it('asks for more rows when the end has come into sight, however late it hears of that', () => {
    let report!: IntersectionObserverCallback
    // The component calls this with new, which an arrow function would not allow. The returned
    // object takes the place of the observer, and the callback is kept so that the test can report
    // by hand.
    const Observer = vi.fn(function (callback: IntersectionObserverCallback) {
      report = callback
      return { observe: vi.fn(), disconnect: vi.fn() }
    })
    // The stub must stand before the mount, as the list gets its observer from the global name.
    vi.stubGlobal('IntersectionObserver', Observer)
    const list = { rows: [{}], total: 1, state: 'loadmore', more: vi.fn(), retry: vi.fn() }
    mount(TzScrollList, { props: { list } })
    // One report can carry several moves, the oldest first, and only the last tells where the end
    // is now. So false then true asks for more, while the reversed order leaves the count at 1.
    const moves = [false, true].map((isIntersecting) => ({ isIntersecting }) as IntersectionObserverEntry)
    report(moves, {} as IntersectionObserver)
    expect(list.more).toHaveBeenCalledOnce()
    report(moves.toReversed(), {} as IntersectionObserver)
    expect(list.more).toHaveBeenCalledOnce()
    vi.unstubAllGlobals()
  })

  it('tells its page how far it is scrolled, and begins at its top with another selection', async () => {
    const entry = createEntry(routeByName('project'), '', 0)
    const tops: number[] = []
    entry.hooks.scroll.add((top: number) => tops.push(top))
    // Providing the entry under pageKey makes it the page of this list, so the hook added above
    // hears the scrolling.
    const provide = { [pageKey as symbol]: entry }
    const wrapper = mount(TzScrollList, { props: { dataLength: 20, loading: 'loadmore' }, global: { provide } })
    wrapper.element.scrollTop = 900
    await wrapper.trigger('scroll')
    // Zero records while loading is how another selection looks to the list. The position must
    // return to 0, and the hook has heard of 900 alone.
    await wrapper.setProps({ dataLength: 0, loading: 'loading' })
    expect([tops, wrapper.element.scrollTop]).toEqual([[900], 0])
  })

  it('draws the rows of a bound list in their order', () => {
    const rows = Array.from({ length: 45 }, (_, index) => ({ id: `r${index}` }))
    const list = { rows, total: 45, state: 'finished', more: vi.fn(), retry: vi.fn() }
    const wrapper = mount(TzScrollList<{ id: string }>, {
      props: { list },
      slots: { row: '<template #row="{ row, index }"><b>{{ row.id }}-{{ index }}</b></template>' },
    })
    expect(wrapper.findAll('b').map((row) => row.text())).toEqual(rows.map(({ id }, index) => `${id}-${index}`))
  })

  it('leaves rows as they are, with what is open in them, when others come above them', async () => {
    const listOf = (...ids: string[]) => {
      const rows = ids.map((id) => ({ id }))
      return { rows, total: rows.length, state: 'finished', more: vi.fn(), retry: vi.fn() }
    }
    const ids = Array.from({ length: 12 }, (_, index) => `r${index}`)
    const wrapper = mount(TzScrollList<{ id: string }>, {
      props: { list: listOf(...ids) },
      slots: { row: '<template #row="{ row }"><b>{{ row.id }}</b></template>' },
    })
    // Maps the text of each row to its element. Keys such as "r0" keep the order in which they
    // were added, so the keys also show the order of drawing.
    const drawn = () => Object.fromEntries(wrapper.findAll('b').map((row) => [row.text(), row.element]))
    const before = drawn()
    await wrapper.setProps({ list: listOf('new', ...ids) })
    expect(Object.keys(drawn())).toEqual(['new', ...ids])
    // The elements themselves are compared: a row that was built anew would show the same text but
    // lose what was open in it.
    for (const id of ids) expect(drawn()[id]).toBe(before[id])
  })
})
