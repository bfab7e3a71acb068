import type { DirectiveBinding } from 'vue'
import { sanitizeDecimalInput } from '@/core/format'

const readerOf = (whole: boolean) => (event: Event) => {
  const input = event.target as HTMLInputElement
  const kept = sanitizeDecimalInput(input.value, { whole })
  if (kept !== input.value) input.value = kept
}
const readDecimal = readerOf(false)
const readWhole = readerOf(true)

/**
 * Reads the number that is typed into a stepper of the control kit before the kit does, which glues all digits together.
 * One for whole numbers must not be `integer`: then the kit takes the point away that "2.5" needs to be 2.
 */
export function vNumber(stepper: HTMLElement, { modifiers }: DirectiveBinding<undefined, 'whole'>) {
  stepper.addEventListener('input', modifiers.whole ? readWhole : readDecimal, true)
}
