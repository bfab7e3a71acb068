import type { DictItem } from '@/api/dictionary'
import { splitCodes } from '@/core/format'
import type { KitOption } from '@/core/kit'

interface ChoiceGroup {
  /** Empty where the choices need no heading. */
  label: string
  options: KitOption<string>[]
}

/** Of a dictionary with two levels the upper one are headings; both together name a choice. */
export function choiceGroups(items: DictItem[]): ChoiceGroup[] {
  if (!items.some(({ children }) => children?.length)) return [{ label: '', options: items }]
  return items.map(({ label, value, children = [] }) => ({
    label,
    options: children.map((child) => ({ label: child.label, value: `${value}-${child.value}` })),
  }))
}

export function chosenLabels(items: DictItem[], codes?: string) {
  const chosen = splitCodes(codes)
  return choiceGroups(items)
    .flatMap((group) =>
      group.options.flatMap(({ label, value }) => (chosen.includes(value) ? group.label + label : [])),
    )
    .join('、')
}
