import { currentPage, type PageEntry } from './navigation'

const LONGEST_MS = 400
/** How far apart a finger comes down twice. */
const WIDEST = 24

/**
 * The second tap of a double tap is meant for what was there at the first. Where another page has come since, it would press
 * whatever lies below the finger now, unseen.
 */
export function ignoreDoubleTaps() {
  let last: { at: number; x: number; y: number; page?: PageEntry } = { at: -Infinity, x: 0, y: 0 }

  function look(event: MouseEvent) {
    const { timeStamp: at, clientX: x, clientY: y, detail } = event
    // Keys and screen readers press buttons, not places.
    if (!detail) return
    const isSecond = at - last.at < LONGEST_MS && Math.hypot(x - last.x, y - last.y) < WIDEST
    const page = isSecond ? last.page : currentPage()
    last = { at, x, y, page }
    if (page === currentPage()) return
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  addEventListener('click', look, { capture: true })
}
