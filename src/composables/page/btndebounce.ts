import type { Directive } from 'vue'

const PAUSE_MS = 1000

/** `v-btndebounce`: of several taps in a row the first one counts. */
export const btndebounce: Directive<HTMLElement> = {
  created(element) {
    let last = 0
    const drop = (event: Event) => {
      if (Date.now() - last < PAUSE_MS) event.stopImmediatePropagation()
      else last = Date.now()
    }
    element.addEventListener('click', drop, true)
  },
}

declare module 'vue' {
  interface GlobalDirectives {
    vBtndebounce: typeof btndebounce
  }
}
