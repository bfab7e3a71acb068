import { nextTick, shallowRef, watchPostEffect } from 'vue'
import type { PageEntry } from './navigation'

/**
 * What must be dealt with before anything below it: its page with all that had opened there, or without a page
 * everything.
 */
export interface Dialog {
  /** Of its element. */
  id: string
  page?: PageEntry
  /** How high it lies among those without a page, whichever has opened last. */
  level?: number
  /** What had the focus before. */
  opener?: Element | null
}

/** From the lowest to the one on top. */
const dialogs = shallowRef<Dialog[]>([])

const levelOf = ({ page, level = 0 }: Dialog) => (page ? -1 : level)

/** Whether a dialog lies over the page, or over this one there. */
export const isHeld = (page?: PageEntry, dialog?: Dialog) =>
  dialogs.value.slice(dialog && dialogs.value.indexOf(dialog) + 1).some((above) => !above.page || above.page === page)

/** The one on top, of the page or of all. */
export const dialogOver = (page?: PageEntry) => dialogs.value.findLast((dialog) => !dialog.page || dialog.page === page)

const focus = (element?: Element | null) => (element as HTMLElement | null)?.focus({ preventScroll: true })

/** It is called like its heading, unless it has a name of its own. The control kit leaves its cross without one. */
function nameDialog(element: Element) {
  const heading = !element.hasAttribute('aria-label') && element.querySelector('h1, h2, h3')
  if (heading) element.setAttribute('aria-labelledby', (heading.id ||= `${element.id}-heading`))
  element.querySelector('.van-popup__close-icon')?.setAttribute('aria-label', '关闭')
}

/** Takes the focus for as long as the dialog is on top. Call the answer when it has closed. */
export function openDialog(dialog: Dialog) {
  const { id, page } = dialog
  dialog.opener = document.activeElement
  dialogs.value = [...dialogs.value, dialog].sort((one, other) => levelOf(one) - levelOf(other))

  const takeFocus = () => {
    const element = document.getElementById(id)
    if (!element) return
    nameDialog(element)
    if (!element.contains(document.activeElement)) focus(element.querySelector('[autofocus]') ?? element)
  }
  // Once it has been drawn, and whenever it is on top again.
  const stop = watchPostEffect(() => {
    if (!isHeld(page, dialog) && page?.visible !== false) void nextTick(takeFocus)
  })

  return () => {
    const { opener } = dialog
    const element = document.getElementById(id)
    stop()
    dialogs.value = dialogs.value.filter((other) => other !== dialog)
    // Until then what lies below can't take the focus.
    void nextTick(() => {
      for (const other of dialogs.value) if (element?.contains(other.opener!)) other.opener = opener
      const { activeElement } = document
      const isFree = activeElement?.contains(opener!) || element?.contains(activeElement)
      // A field in which one was typing has opened nothing, and would bring up the keyboard.
      if (isFree && !opener?.matches('input:not([readonly]), textarea')) focus(opener)
    })
  }
}
