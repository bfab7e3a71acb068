/*
 * Mounts the cart or the bill with a given set of rights and compares which of the buttons for
 * ordering are offered. The rights go straight into the user store before mounting, and the fake
 * server supplies just enough for both pages to show their materials.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import type { Component } from 'vue'
import { useAppStore } from '@/stores/appState'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import MaterialBill from './materialBill.vue'
import ShoppingCar from './shoppingCar.vue'

/**
 * The cart asks for `goBlanking` and the bill for `blanking`; the cases swap them to show that
 * neither right stands in for the other.
 */
const RIGHTS = '/project/project/myServe/workSiteBlanking'

it.each<[of: Component, rights: string[] | null, offered: string]>([
  [ShoppingCar, [`${RIGHTS}/goBlanking`], '去下料'],
  [ShoppingCar, [`${RIGHTS}/blanking`], ''],
  [MaterialBill, [`${RIGHTS}/blanking`], '保存 确认下料'],
  // Whoever may not place it can still write it down.
  [MaterialBill, [`${RIGHTS}/goBlanking`], '保存'],
  // Rights that can't be read don't turn an order into a note.
  [MaterialBill, null, '点击重试'],
])('lets a site’s materials be ordered only with the right: %#', async (of, rights, offered) => {
  setActivePinia(createPinia())
  useUserStore().permissionButton = rights
  useAppStore().getDictEnums = async () => [{ name: 'store', value: 'WAREHOUSE_DIRECT', desc: '仓库直发' }]
  fakeServer(({ path }) => {
    if (path.endsWith('/getByProjectId')) return ok([{ materialCO: { id: 'sand', name: '黄沙' }, quantity: 1 }])
    if (/dict/i.test(path)) return ok([])
    // One object answers for both the project and the order, which is why `id` and `projectId` are
    // the same.
    return ok(path.endsWith('/info') ? { id: '7', projectId: '7', status: 0, pickingOrderMaterials: [] } : null)
  })
  const wrapper = mount(of, onPage('work-site-material-bill', 'id=7&projectId=7&type=edit&tableType=myServe'))
  await flushPromises()
  const names = wrapper.findAll('button').map((button) => button.text())
  // Other buttons are ignored; the rest are joined in the order in which the page shows them.
  expect(names.filter((name) => /^(去下料|保存|确认下料|点击重试)$/.test(name)).join(' ')).toBe(offered)
})
