/*
 * Edits the owner of a door and checks what the page sends and shows when the save succeeds, when
 * a colleague was quicker, and when an answer gets lost. `editOwner` mounts the page, opens the
 * editor and returns helpers to type and tap. Each test keeps the server's record in `stored` and
 * replaces it to play what happens there in the meantime.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { pageKey } from '@/composables/page/usePage'
import { createEntry } from '@/core/navigation'
import { routeByName } from '@/core/routes'
import { fakeServer, ok, type SentRequest } from '@/test/fakeServer'
import DoorRecordDetail from './DoorRecordDetail.vue'

const DOOR = { id: '7', houseNo: '301', name: '孙清怡', tel: '187****2835', whetherFiling: '0' }

/** The page of a door, whose owner is being edited. */
async function editOwner(answer: (request: SentRequest) => unknown) {
  setActivePinia(createPinia())
  const sent = fakeServer(answer)
  const page = createEntry(routeByName('door-record-detail'), 'id=7', 1)
  page.scroller = document.body.appendChild(document.createElement('div'))
  const door = mount(DoorRecordDetail, { global: { provide: { [pageKey as symbol]: page } } })
  await flushPromises()
  await door.get('[aria-label=编辑业主信息]').trigger('click')
  await flushPromises()
  // Looks in the whole document, where the editor is rendered, not in the wrapper. That is why
  // each test unmounts the page at its end: fields left behind could be found by the next one.
  const field = (hint: string) => document.querySelector<HTMLInputElement>(`[placeholder=${hint}]`)
  async function type(hint: string, text: string) {
    field(hint)!.value = text
    // Setting `value` from a script fires no event, so the page would not learn of the text
    // without this.
    field(hint)!.dispatchEvent(new Event('input'))
    await flushPromises()
  }
  async function tap(text: string, among = 'button') {
    const found = [...document.querySelectorAll<HTMLElement>(among)]
    // Compares the whole trimmed text, so a label that merely contains the word isn't tapped.
    found.find(({ textContent }) => textContent?.trim() === text)!.click()
    await flushPromises()
  }
  return { door, sent, field, type, tap }
}

it('shows an owner as they have just been edited', async () => {
  let stored = DOOR
  const { door, field, type, tap } = await editOwner(({ path, data }) => {
    // Merges the update into the record, so that loading the owner again yields the new name.
    if (path.endsWith('/re/customer/update')) stored = { ...stored, ...data }
    return ok(path.endsWith('/re/customer/info') ? stored : undefined)
  })
  await type('请输入姓名', '孙先生')
  await tap('保存')
  expect(door.text()).toContain('业主姓名孙先生')
  expect(field('请输入姓名')).toBeNull()
  door.unmount()
})

it('shows whom a colleague has filed there meanwhile, and files nobody else', async () => {
  let stored = DOOR
  const { door, sent, type, tap } = await editOwner(({ path }) => ok(path.endsWith('/info') ? stored : undefined))
  // Changed only after the editor was opened on an owner not yet filed, so the page can learn of
  // it only by asking again when it saves.
  stored = { ...DOOR, name: '顾晓晨', tel: '138****5678', whetherFiling: '1' }
  await type('请输入姓名', '沈一诺')
  await tap('保存')
  expect(door.text()).toContain('业主姓名顾晓晨')
  expect(sent.filter(({ path }) => path.endsWith('/update'))).toEqual([])
  door.unmount()
})

it('does not ask whether an owner is on file who has been filed without an answer', async () => {
  let stored = DOOR
  const { door, sent, type, tap } = await editOwner(({ path, data }) => {
    if (path.endsWith('/info')) return ok(stored)
    if (!path.endsWith('/re/customer/update')) return ok({})
    // True for the first update alone, as `stored` is a new object afterwards. That update is
    // recorded but answered with an error, as when the connection breaks on the way back.
    const isLost = stored === DOOR
    stored = { ...stored, ...data }
    return isLost ? new Error('offline') : ok()
  })
  await type('请输入手机号码', '13812345678')
  await tap('是', '[role=radio]')
  await tap('保存')
  await tap('保存')
  const asked = sent
    .map(({ path }) => path.split('/').at(-1))
    .filter((path) => /^(checkCustomerRepeat|update)$/.test(path!))
  // Saving again repeats the update but not the check, which could now come upon the very filing
  // that the first attempt left behind.
  expect(asked).toEqual(['checkCustomerRepeat', 'update', 'update'])
  door.unmount()
})
