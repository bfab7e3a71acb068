import type { DirectiveBinding } from 'vue'

/** What a stepper of the control kit counts: the kit leaves its buttons and the field without names. */
export function vNames(stepper: HTMLElement, { value: name }: DirectiveBinding<string>) {
  const names = [`减少${name}`, `${name}的数量`, `增加${name}`]
  for (const [at, part] of [...stepper.children].entries()) part.setAttribute('aria-label', names[at]!)
}
