import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { pageKey } from '@/composables/page/usePage'
import { createEntry } from '@/core/navigation'
import { routeByName } from '@/core/routes'
import TzNavbar from './index.vue'

it.each([
  [{ title: '%E6%A1%88%E4%BE%8B' }, 'title=A', '案例'],
  [{ title: '完成 100%' }, '', '完成 100%'],
  [{ title: 'B', priorityComponentTitle: false }, 'title=100%25', '100%'],
  [{ title: 'B', priorityComponentTitle: false }, '', 'B'],
  [{}, 'title=A', 'A'],
  [{}, '', '工地详情'],
])('with %o on a page opened with "%s" is titled %s', (props, query, title) => {
  const page = createEntry(routeByName('project-detail'), query, 0)
  const wrapper = mount(TzNavbar, { props, global: { provide: { [pageKey as symbol]: page } } })
  expect(wrapper.get('h1').text()).toBe(title)
})
