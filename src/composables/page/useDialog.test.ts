/*
 * Mounts small dialogs in the real document body and checks where the focus goes and which
 * elements are `inert` as they open and close. Each dialog is driven by its `shown` ref: a test
 * changes the ref, waits with `settle`, and then reads the document. Without a page a dialog lies
 * above all pages, with one it lies over that page, and a `level` ranks dialogs that have no page.
 */
import { mount } from '@vue/test-utils'
import { afterEach, expect, it } from 'vitest'
import { nextTick, ref, type Ref } from 'vue'
import { createEntry } from '@/core/navigation'
import { routeByName } from '@/core/routes'
import { useDialog } from './useDialog'
import { pageKey } from './usePage'

const mounted: { unmount(): void }[] = []
// `splice(0)` empties the list while handing out its wrappers, so each is unmounted once and no
// open dialog holds the focus in the next test.
afterEach(() => mounted.splice(0).forEach((wrapper) => wrapper.unmount()))

/** A dialog with a button, of a page or above all of them. */
function open(shown: Ref<boolean>, page?: ReturnType<typeof createEntry>, level?: number) {
  const Dialog = {
    setup() {
      const dialog = useDialog(
        () => shown.value,
        () => (shown.value = false),
        level,
      )
      return { dialog, shown }
    },
    template: '<div v-if="shown" v-bind="dialog"><h2>标题</h2><button /></div>',
  }
  // The element has to be attached to the document, since a detached one can't take the focus.
  const wrapper = mount(Dialog, {
    attachTo: document.body,
    global: { provide: page && { [pageKey as symbol]: page } },
  })
  mounted.push(wrapper)
  return wrapper
}

function focused(html: string) {
  document.body.insertAdjacentHTML('beforeend', html)
  const element = document.body.lastElementChild as HTMLElement
  element.focus()
  return element
}

const settle = () => nextTick().then(nextTick)

it('gives the focus back to what opened the first of several dialogs in a row', async () => {
  const opener = focused('<button>更多</button>')
  const [sheet, question] = [ref(true), ref(false)]
  const first = open(sheet)
  await settle()
  expect(document.activeElement).toBe(first.element)
  // Neither the template nor the computed attributes name a heading, so `aria-labelledby` must
  // have been set on the element as the dialog opened.
  expect(document.getElementById(first.attributes('aria-labelledby')!)?.textContent).toBe('标题')

  // The focus moves inside the first dialog, to a button that vanishes with it. When the second
  // one closes, the focus therefore has to go back further, to the opener outside both.
  first.get('button').element.focus()
  const second = open(question)
  // The second dialog opens before the first one closes, within the same tick, as when a choice in
  // a sheet leads to a question.
  question.value = true
  sheet.value = false
  await settle()
  expect(document.activeElement).toBe(second.element)
  question.value = false
  await settle()
  expect(document.activeElement).toBe(opener)
})

it('brings up no keyboard for a field in which the user was typing', async () => {
  const field = focused('<input />')
  const shown = ref(true)
  open(shown)
  await settle()
  shown.value = false
  await settle()
  expect(document.activeElement).not.toBe(field)
})

it('leaves the focus in a question when something opens on the page below', async () => {
  const question = open(ref(true))
  await settle()
  // Opens later than the question but belongs to a page, while the question has none; so it is
  // this one that rests and the focus doesn't move.
  const below = open(ref(true), createEntry(routeByName('project'), '', 0))
  await settle()
  expect(document.activeElement).toBe(question.element)
  expect([question, below].map(({ element }) => (element as HTMLElement).inert)).toEqual([false, true])
})

it('leaves what is drawn on top in use, whichever has opened last', async () => {
  // The higher level opens first here, so that the order of opening alone would give the opposite
  // result.
  const question = open(ref(true), undefined, 2)
  const sheet = open(ref(true), undefined, 1)
  await settle()
  expect([question, sheet].map(({ element }) => (element as HTMLElement).inert)).toEqual([false, true])
})
