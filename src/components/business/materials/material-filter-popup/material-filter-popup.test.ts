/*
 * Covers the popup for filtering materials in two parts: how many choices a section shows before
 * and after asking for more, and what remains of the filters when the category changes.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { expect, it } from 'vitest'
import { fakeServer, ok } from '@/test/fakeServer'
import { tapOn } from '@/test/pages'
import FilterSection from './FilterSection.vue'
import MaterialFilterPopup from './index.vue'

/**
 * Odd positions are 木纹 and even ones 素色, so a search for 木 finds exactly half: 20 of 40.
 */
const chips = (count: number) =>
  Array.from({ length: count }, (_, at) => ({ label: at % 2 ? `木纹${at}` : `素色${at}`, value: String(at) }))

it.each([
  [8, 8, '', 8, ''],
  [9, 8, '点击更多', 9, ''],
  [16, 8, '点击更多', 16, ''],
  [40, 8, '点击更多', 16, '更多请进行搜索'],
])('of %i choices shows %i and "%s", then %i and "%s"', async (count, few, hint, many, lastHint) => {
  const section = mount(FilterSection, { props: { title: '颜色', options: chips(count) } })
  const shown = () => [
    section.findAll('[aria-pressed]').length,
    section.find('.more').exists() ? section.find('.more').text() : '',
  ]
  expect(shown()).toEqual([few, hint])
  if (hint) await section.find('.more').trigger('click')
  expect(shown()).toEqual([many, lastHint])
  // Only the row of 40 goes on to search. Its 20 matches all show, though unsearched choices stop
  // at 16; clearing the search returns to the first 8.
  if (!lastHint) return
  await section.find('input').setValue('木')
  expect(shown()).toEqual([count / 2, ''])
  await section.find('input').setValue('')
  expect(shown()).toEqual([few, hint])
})

it('forgets with a category what only its materials have, and tells the page names', async () => {
  fakeServer(({ path, data }) => {
    if (path.endsWith('/material/baseData/listAndGroup'))
      return ok(['瓷砖', '地板'].map((name) => ({ id: name, name, type: 'materialCategory' })))
    // The brand carries its category's id, so 瓷砖之家 is on offer under 瓷砖 alone and has to go when
    // 地板 is tapped.
    if (path.endsWith('/getMaterialAttrByCategory')) return ok({ brandList: [`${String(data.categoryId)}之家`] })
    return ok(path.endsWith('/dict/enums') ? {} : null)
  })
  const popup = mount(MaterialFilterPopup, {
    props: { modelValue: true, initialFilters: { no: 'A1' } },
    global: { plugins: [createPinia()] },
  })
  await flushPromises()
  const tap = (text: string) => tapOn(popup, text)
  await tap('瓷砖')
  await tap('瓷砖之家')
  await tap('地板')
  await tap('确认')
  const [values, labels] = popup.emitted<[Record<string, string>, Record<string, string>]>('confirm')![0]!
  // The brand is emptied rather than left out, while the number A1 belongs to no category and
  // stays.
  expect(values).toMatchObject({ categoryId: '地板', materialCategory: '地板', brand: '', no: 'A1' })
  expect(labels).toMatchObject({ categoryId: '地板', brand: '', no: 'A1' })
})
