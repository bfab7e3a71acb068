import { nextTick } from 'vue'

const inputsOf = (element: Element) => [
  ...element.querySelectorAll<HTMLInputElement | HTMLTextAreaElement>('input, textarea'),
]
/** What has been chosen is the value of the button that shows it. */
const isEmpty = (field: Element) => !inputsOf(field).some(({ value }) => value) && !field.querySelector('button[value]')
const canBeTyped = (input: HTMLInputElement | HTMLTextAreaElement) =>
  !input.readOnly && !input.closest('[inert]') && !['radio', 'file'].includes(input.type)

/**
 * Takes the user to the field that a failed check is about: checks name it by its label. Of fields with one label, as
 * in lists, it is the first that is empty.
 */
export async function showField(form: Element, problem: string) {
  const named = [...form.querySelectorAll<HTMLElement>('[data-field]')].filter(
    ({ dataset }) => dataset.field && problem.includes(dataset.field),
  )
  const longest = Math.max(...named.map(({ dataset }) => dataset.field!.length))
  const meant = named.filter(({ dataset }) => dataset.field!.length === longest)
  const field = meant.find(isEmpty) ?? meant[0]
  if (!field) return
  field.dispatchEvent(new CustomEvent('unfold', { bubbles: true }))
  await nextTick()
  field.scrollIntoView({ block: 'center', behavior: 'smooth' })
  field.animate([{ background: 'color-mix(in srgb, var(--danger) 14%, transparent)' }, {}], {
    duration: 1600,
    easing: 'ease-in',
  })
  inputsOf(field).find(canBeTyped)?.focus({ preventScroll: true })
}

/** The keyboard's own button leads from line to line, and closes the keyboard after the last. */
export function goToNextField({ currentTarget, target }: Event) {
  if (!(target instanceof HTMLInputElement)) return
  const inputs = inputsOf(currentTarget as Element).filter(canBeTyped)
  const next = inputs[inputs.indexOf(target) + 1]
  if (next) next.focus()
  else target.blur()
}
