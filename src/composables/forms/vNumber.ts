import type { DirectiveBinding } from 'vue'
import { sanitizeDecimalInput } from '@/core/format'

/** While the keyboard composes, what it writes must not change under it: it would write it twice. */
export const isComposing = (event: Event) => (event as InputEvent).isComposing

const readerOf = (whole: boolean) => (event: Event) => {
  if (isComposing(event)) return event.stopPropagation()
  const input = event.target as HTMLInputElement
  const kept = sanitizeDecimalInput(input.value, { whole })
  if (kept !== input.value) input.value = kept
}
const readDecimal = readerOf(false)
const readWhole = readerOf(true)
const composed = ({ target }: Event) => target!.dispatchEvent(new Event('input', { bubbles: true }))

/**
 * Reads the number that is typed into a stepper of the control kit before the kit does, which glues all digits together.
 * One for whole numbers must not be `integer`: then the kit takes the point away that "2.5" needs to be 2.
 */
export function vNumber(stepper: HTMLElement, { modifiers }: DirectiveBinding<undefined, 'whole'>) {
  stepper.addEventListener('input', modifiers.whole ? readWhole : readDecimal, true)
  stepper.addEventListener('compositionend', composed)
}
