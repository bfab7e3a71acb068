/*
 * Opens the picker over a fake library of 50 works, turns to its second page and then searches for
 * a single work. The fake server filters and cuts pages itself, so the page number that the picker
 * sends decides what comes back.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it } from 'vitest'
import { fakeServer, ok } from '@/test/fakeServer'
import { tapOn } from '@/test/pages'
import SelectItems from './SelectItems.vue'

enableAutoUnmount(afterEach)
beforeEach(() => setActivePinia(createPinia()))

const library = Array.from({ length: 50 }, (_, index) => ({ id: `${index}`, name: `墙面找平${index}` }))

it('finds what a narrower search leaves, whichever page was open before', async () => {
  fakeServer(({ path, data }) => {
    if (!path.endsWith('/quotation/work/page')) return ok({})
    const { name, pageNo, pageSize } = data as { name: string; pageNo: number; pageSize: number }
    const found = library.filter((work) => work.name.includes(name))
    return ok({ records: found.slice((pageNo - 1) * pageSize, pageNo * pageSize), total: found.length })
  })
  const picker = mount(SelectItems, { props: { open: false, picked: [] }, attachTo: document.body })
  await picker.setProps({ open: true })
  await flushPromises()
  await picker.find('.van-pagination__item--next button').trigger('click')
  await flushPromises()
  expect(picker.text()).toContain('墙面找平20')

  // Only one work matches, so a request that still asked for page 2 would get no records, and the
  // text would be missing.
  await picker.find('input').setValue('找平49')
  await tapOn(picker, '搜索')
  expect(picker.text()).toContain('墙面找平49')
})
