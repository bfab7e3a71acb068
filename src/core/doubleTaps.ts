import { dialogOver } from './dialogs'
import { feedback } from './feedback'
import { currentPage } from './navigation'

const LONGEST_MS = 400
/** Whoever goes on tapping for so long means what is there now, as on the way back over several pages. */
const LONGEST_SERIES_MS = 700
/** How far apart a finger comes down twice. */
const WIDEST = 24

let lists = 0
/** Tells that another list lies below the finger from now on, though the page is the same. */
export const changeList = () => void lists++

/** What a tap is meant for: the question on top, the dialog, or the page, with the list that lies there. */
const onTop = () => ({ view: feedback.modal ?? feedback.actions ?? dialogOver(currentPage()) ?? currentPage(), lists })

/**
 * The second tap of a double tap is meant for what was there at the first. Where another page, question or list has come since,
 * or one has closed, it would press whatever lies below the finger now, unseen.
 */
export function ignoreDoubleTaps() {
  let last = { at: -Infinity, x: 0, y: 0, meant: onTop() }
  let pressedAt = -Infinity

  function look(event: PointerEvent) {
    const { timeStamp: at, clientX: x, clientY: y, detail, pointerType } = event
    // Keys and screen readers press buttons, not places.
    if (!detail) return
    // Mice count their clicks themselves.
    const isSoon = pointerType === 'mouse' ? detail > 1 : at - last.at < LONGEST_MS
    const isNear = isSoon && Math.hypot(x - last.x, y - last.y) < WIDEST
    const now = onTop()
    const meant = isNear && at - pressedAt < LONGEST_SERIES_MS ? last.meant : now
    last = { at, x, y, meant }
    if (meant.view === now.view && meant.lists === now.lists) return void (pressedAt = at)
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  addEventListener('click', look, { capture: true })
}
