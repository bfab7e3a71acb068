import type { DirectiveBinding } from 'vue'
import { sanitizeDecimalInput } from '@/core/format'

const readerOf = (whole: boolean) => (event: Event) => {
  const input = event.target as HTMLInputElement
  const kept = sanitizeDecimalInput(input.value, { whole })
  if (kept !== input.value) input.value = kept
}
const readers = { whole: readerOf(true), decimal: readerOf(false) }

/**
 * A stepper of the control kit, by what it counts: the kit leaves its buttons and the field without names, and glues all
 * digits together that it finds in a text, so the number is read before.
 */
export function vStepper(stepper: HTMLElement, { value: name, modifiers }: DirectiveBinding<string, 'whole'>) {
  const names = [`减少${name}`, `${name}的数量`, `增加${name}`]
  for (const [at, part] of [...stepper.children].entries()) part.setAttribute('aria-label', names[at]!)
  stepper.addEventListener('input', modifiers.whole ? readers.whole : readers.decimal, true)
}
