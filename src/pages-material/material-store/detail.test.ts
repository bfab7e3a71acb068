/*
 * Mounts the detail page with a fake catalogue and material, and reads its rows as pairs of `dt`
 * and `dd`. The cases vary the folder ids and the user's rights.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import MaterialStoreDetail from './detail.vue'

const TREE = [
  { id: '1', namePath: '主材', children: [{ id: '2', namePath: '主材/瓷砖' }] },
  { id: '3', namePath: '当季推荐' },
]

// The id 'gone' is not in the tree and drops out. With no folder left, or no list at all, the row
// says 暂无数据.
it.each([
  [['2', 'gone', '3'], [], { 所在目录: '主材/瓷砖，当季推荐', 销售价: '¥0.00' }],
  [['gone'], ['/materialManage/viewCostPrice'], { 所在目录: '暂无数据', 成本价: '¥8.50' }],
  [undefined, ['/materialManage/viewPackagePrice'], { 所在目录: '暂无数据', 发包价: '¥9.00' }],
])('lying in %o tells those with the rights %o: %o', async (catalogIdList, rights, told) => {
  setActivePinia(createPinia())
  useUserStore().permissionButton = rights
  const material = { id: '7', name: '仿古砖', costPrice: 8.5, packagePrice: 9, catalogIdList }
  fakeServer(({ path }) => ok(path.endsWith('getListTree') ? TREE : material))
  const wrapper = mount(MaterialStoreDetail, onPage('material-store-detail', 'id=7'))
  await flushPromises()
  const rows = Object.fromEntries(wrapper.findAll('dl').map((row) => [row.get('dt').text(), row.get('dd').text()]))
  const known = ['所在目录', '销售价', '成本价', '发包价'].filter((label) => label in rows)
  expect(rows).toMatchObject(told)
  // Two of these rows are expected without any right and one more for each right, so a price shown
  // without its right breaks the count.
  expect(known).toHaveLength(rights.length + 2)
})
