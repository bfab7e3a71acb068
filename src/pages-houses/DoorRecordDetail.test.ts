import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { pageKey } from '@/composables/page/usePage'
import { createEntry } from '@/core/navigation'
import { routeByName } from '@/core/routes'
import { fakeServer, ok } from '@/test/fakeServer'
import DoorRecordDetail from './DoorRecordDetail.vue'

it('shows an owner as they have just been edited', async () => {
  setActivePinia(createPinia())
  let stored = { id: '7', houseNo: '301', name: '孙清怡', tel: '187****2835', whetherFiling: '0' }
  fakeServer(({ path, data }) => {
    if (path.endsWith('/re/customer/update')) stored = { ...stored, ...data }
    return ok(path.endsWith('/re/customer/info') ? stored : undefined)
  })
  const page = createEntry(routeByName('door-record-detail'), 'id=7', 1)
  page.scroller = document.body.appendChild(document.createElement('div'))
  const door = mount(DoorRecordDetail, { global: { provide: { [pageKey as symbol]: page } } })
  await flushPromises()
  await door.get('[aria-label=编辑业主信息]').trigger('click')
  await flushPromises()
  const field = document.querySelector<HTMLInputElement>('[placeholder=请输入姓名]')!
  field.value = '孙先生'
  field.dispatchEvent(new Event('input'))
  const save = [...document.querySelectorAll('button')].find(({ textContent }) => textContent === '保存')!
  save.click()
  await flushPromises()
  expect(door.text()).toContain('业主姓名孙先生')
  expect(document.querySelector('[placeholder=请输入姓名]')).toBeNull()
})
