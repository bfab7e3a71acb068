/*
 * Switches the day of a work report while the server answers, refuses and answers again. The
 * period shown must stay that of the figures on the page.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import ReportDetail from './detail.vue'
import PeriodPicker from './parts/PeriodPicker.vue'

it('keeps a report and its period together when another one can not be had', async () => {
  setActivePinia(createPinia())
  let isDown = false
  fakeServer(() => (isDown ? refused('拒绝') : ok({ doingNum: 25 })))
  const page = mount(ReportDetail, onPage('report-work-detail', 'type=date&tab=PROJECT_MANAGER'))
  await flushPromises()
  const picker = page.findComponent(PeriodPicker)
  const choose = async (day: string) => {
    picker.vm.$emit('update:modelValue', Date.parse(`${day}T00:00:00+08:00`))
    await flushPromises()
    return picker.text()
  }
  expect(await choose('2026-05-06')).toBe('2026/05/06')
  isDown = true
  // The refused day must not show: the picker stays at the 6th, to which the 25 belongs.
  expect(await choose('2026-05-07')).toBe('2026/05/06')
  expect(page.text()).toContain('25')
  isDown = false
  // Choosing the 7th again has to load it, although it was asked for once before.
  expect(await choose('2026-05-07')).toBe('2026/05/07')
})
