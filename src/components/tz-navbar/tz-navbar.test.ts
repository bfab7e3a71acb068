/*
 * Checks which title the navbar shows: the prop before the query, the other way round when
 * priorityComponentTitle is false, and the page's own without either. Encoded titles are decoded,
 * while a bare "100%" stays as it is.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { onPage } from '@/test/pages'
import TzNavbar from './index.vue'

it.each([
  [{ title: '%E6%A1%88%E4%BE%8B' }, 'title=A', '案例'],
  [{ title: '完成 100%' }, '', '完成 100%'],
  [{ title: 'B', priorityComponentTitle: false }, 'title=100%25', '100%'],
  [{ title: 'B', priorityComponentTitle: false }, '', 'B'],
  [{}, 'title=A', 'A'],
  [{}, '', '工地详情'],
])('with %o on a page opened with "%s" is titled %s', (props, query, title) => {
  const wrapper = mount(TzNavbar, { props, ...onPage('project-detail', query) })
  expect(wrapper.get('h1').text()).toBe(title)
})
