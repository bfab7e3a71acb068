/*
 * Mounts the popup against a fake server and checks what the promise of its `show` answers. `ask`
 * sets the replies, opens the popup for one phone number and reads either the answer or the word
 * that means it still waits. The table covers what is settled on opening; the last test goes on to
 * tap the footer buttons. Popups share the document's body, so it has to be emptied between them.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it } from 'vitest'
import { pageKey } from '@/composables/page/usePage'
import { createEntry } from '@/core/navigation'
import { routeByName } from '@/core/routes'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import FillingValidPopup from './FillingValidPopup.vue'

const buttons = () => [...document.querySelectorAll<HTMLElement>('footer button')]

async function ask(found: unknown, mayRepeat = true) {
  fakeServer(({ path }) => (path.endsWith('Status') ? ok(mayRepeat) : found))
  const page = createEntry(routeByName('add-door-record'), '', 0)
  page.scroller = document.body.appendChild(document.createElement('div'))
  const popup = mount(FillingValidPopup, { global: { provide: { [pageKey as symbol]: page } } })
  // Stays 'asks' until the promise settles, which tells an open question from an answer of null.
  let answer: unknown = 'asks'
  void popup.vm.show('13812345678', 'b').then((given) => (answer = given))
  await flushPromises()
  // The `answer` that `ask` returns is a snapshot from before any tap; only the result of `tap`
  // shows what a tap led to.
  const tap = async (text: string) => {
    buttons()
      .find(({ innerText, textContent }) => (innerText || textContent) === text)!
      .click()
    await flushPromises()
    return answer
  }
  return { answer, tap, offered: buttons().map(({ textContent }) => textContent) }
}

beforeEach(() => void (document.body.innerHTML = ''))

// The two rows with `otherSalesRepeat` differ in `mayRepeat` alone: true answers at once, false
// leaves the popup asking.
it.each([
  ['nobody is on file', ok({ customers: [], salesRepeat: false }), true, { whetherFiling: '1' }],
  [
    'the file is none of the user’s business',
    ok({ customers: [], otherSalesRepeat: true }),
    true,
    { whetherFiling: '1' },
  ],
  ['the server does not know', refused('忙'), true, null],
  ['the user may link the file', ok({ customers: [{ id: '7' }], salesRepeat: true }), true, 'asks'],
  ['the list is missing', ok({ salesRepeat: true }), true, 'asks'],
  ['nobody is filed twice', ok({ customers: [], otherSalesRepeat: true }), false, 'asks'],
])('when %s', async (_, found, mayRepeat, expected) => {
  expect((await ask(found, mayRepeat)).answer).toEqual(expected)
})

it('files the owner anyway, or not at all where nobody is filed twice', async () => {
  const known = ok({ customers: [{ id: '7' }], salesRepeat: true })
  const open = await ask(known)
  expect(open.offered).toEqual(['不关联', '关联客户'])
  expect(await open.tap('不关联')).toEqual({ whetherFiling: '1' })
  // `buttons` searches the whole document, so whatever the first popup left there would mix with
  // the footer of the second.
  document.body.innerHTML = ''
  const strict = await ask(known, false)
  expect(strict.offered).toEqual(['关联客户', '取消同步'])
  expect(await strict.tap('取消同步')).toEqual({ whetherFiling: '0' })
})
