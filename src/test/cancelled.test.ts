/*
 * Checks that a choice made in a dialog counts only when it is confirmed. The region field and the
 * day range are cancelled and confirmed in turn and judged by what they hand out; five other
 * dialogs are closed after a tap, opened again and judged by what is marked in them. Each test
 * gets a fresh Pinia and has its components unmounted afterwards.
 */
import { enableAutoUnmount, flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { Component } from 'vue'
import RegionField from '@/components/business/documents/doc-fields/RegionField.vue'
import FilterSelectionDialog from '@/components/business/materials/material-filter-popup/FilterSelectionDialog.vue'
import MaterialFilterPopup from '@/components/business/materials/material-filter-popup/index.vue'
import DayRange from '@/components/day-range/index.vue'
import ValueSheet from '@/components/value-sheet/index.vue'
import { formatDate } from '@/core/date'
import HouseChooser from '@/pages-project/space-quotation/parts/HouseChooser.vue'
import MaterialChooser from '@/pages-project/space-quotation/parts/MaterialChooser.vue'
import { fakeServer, ok } from './fakeServer'
import { tapOn } from './pages'

enableAutoUnmount(afterEach)
beforeEach(() => setActivePinia(createPinia()))

/**
 * A child gets its parent's ids in front of its own: region('33', '浙江省', '1,') has the `parentIds`
 * '1,33' and the name path '中国.浙江省'.
 */
const region = (id: string, name: string, parents = '') => ({
  ...{ id, code: id, name, parentIds: parents + id },
  parentIdsName: parents ? `中国.${name}` : name,
})
const CHILDREN: Record<string, object[]> = {
  0: [region('1', '中国')],
  1: [region('11', '北京市', '1,'), region('33', '浙江省', '1,')],
}

it('takes a region over from "确定" alone', async () => {
  fakeServer(({ path, data }) =>
    ok(path.endsWith('/selectRegionById') ? CHILDREN[1]![0] : (CHILDREN[String(data.parentId)] ?? [])),
  )
  const choose = vi.fn()
  const field = { is: 'region', label: '所在地区', text: '中国北京市', code: '11', choose } as const
  const row = mount(RegionField, { props: { field } })
  // Both rounds use the same field, and the calls of `choose` add up. So ['33'] after the second
  // round also proves that the cancelled choice wasn't handed out late.
  for (const [button, taken] of [
    ['取消', []],
    ['确定', ['33']],
  ] as const) {
    await row.get('button').trigger('click')
    await flushPromises()
    await tapOn(row, '2、浙江省')
    await tapOn(row, button)
    expect(choose.mock.calls.map(([{ code }]) => code)).toEqual(taken)
  }
})

/**
 * Carries the fields of several kinds of answer at once, so that one list can serve different
 * dialogs.
 */
const offer = (name: string) => ({
  id: name,
  name,
  type: 'materialCategory',
  materialId: name,
  material: { id: name, name },
})
const trades = ['设计师', '教师'].map((label) => ({ label, value: label }))
const room = { id: 'hall', spaceName: '客餐厅', quotationSpaceId: 'room' }

/** Whatever is marked as chosen, or stands in the middle of a wheel. */
const marked = (dialog: VueWrapper) =>
  dialog
    .findAll('[aria-pressed=true], [aria-checked=true], .van-picker-column__item--selected')
    .map((choice) => choice.text())

it.each<[what: string, dialog: Component, open: string, props: object, tapped: string]>([
  ['a wheel on an empty field', ValueSheet, 'open', { options: trades }, '教师'],
  ['the type of a home', HouseChooser, 'show', { customerId: 'c', scheme: { id: '1' } }, '地板'],
  ['materials for a room', MaterialChooser, 'open', { spaceList: [room], of: { data: [], state: 'ready' } }, '地板'],
  ['the filter of materials', MaterialFilterPopup, 'modelValue', {}, '地板'],
  ['the sections of that filter', FilterSelectionDialog, 'modelValue', { selectedTypes: [] }, '颜色'],
])('opens %s without what was cancelled there', async (_, of, open, props, tapped) => {
  fakeServer(({ path }) => ok(/house\/list|listAndGroup|MaterialList/i.test(path) ? ['瓷砖', '地板'].map(offer) : null))
  // Mounted closed, so that showing it is a change of the prop from false to true.
  const dialog = mount(of, { props: { ...props, [open]: false } })
  const show = async (isOpen: boolean) => {
    await dialog.setProps({ [open]: isOpen })
    await flushPromises()
  }
  await show(true)
  const before = marked(dialog)
  const choice = dialog.findAll('button, li, [role=checkbox]').find((entry) => entry.text() === tapped)!
  await choice.trigger('click')
  // Proves that the tap marks something; without this the last comparison would also pass for a
  // dialog that ignores taps.
  expect(marked(dialog)).not.toEqual(before)
  await show(false)
  await show(true)
  expect(marked(dialog)).toEqual(before)
})

it('counts a wheel that still turns when it is confirmed, and no more once it was cancelled', async () => {
  // Other years lack that day.
  const leapDay = new Date(2028, 1, 29).getTime()
  // Nothing writes an emitted value back into `modelValue`, so each opening starts from the leap
  // day at both ends.
  const range = mount(DayRange, { props: { label: '日期', modelValue: [leapDay, leapDay] } })
  const open = () => range.get('button').trigger('click')
  // Drags the first wheel up by 60 pixels and lets go. Nothing waits for it to come to rest, so
  // the next tap meets it still turning.
  async function fling() {
    const wheel = range.get('.van-picker-column')
    const at = (clientY: number) => ({ touches: [{ clientX: 0, clientY }] })
    await wheel.trigger('touchstart', at(0))
    await wheel.trigger('touchmove', at(-60))
    await wheel.trigger('touchend')
  }
  async function confirm() {
    await tapOn(range, '下一步')
    await tapOn(range, '确认')
    return range.emitted<[number[]]>('update:modelValue')!.at(-1)![0]
  }
  await open()
  await fling()
  await tapOn(range, '取消')
  await open()
  expect(await confirm()).toEqual([leapDay, leapDay])
  await open()
  await fling()
  const [first, last] = await confirm()
  expect(first).toBe(leapDay)
  // Compares year and month alone: 2029-02 passes, while 2028-02 would mean that the turn was
  // lost.
  expect(formatDate(last, 'yyyy-MM')).toMatch(/^20(?!28).+-02$/)
})
