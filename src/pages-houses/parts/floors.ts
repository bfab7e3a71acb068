import type { KitOption } from '@/core/kit'

const GROUP = 5

/** "12F" is the 12th; a basement has no number. */
export const numberOf = (floorNumber: string) => Number(floorNumber.replaceAll('F', ''))

/** A building that is higher than one group can be looked at in parts, each named by the floor below it. */
export function floorGroups(floorNumbers: string[]): KitOption<number>[] {
  const top = Math.max(0, ...floorNumbers.map(numberOf).filter((floor) => floor > 0))
  if (top <= GROUP) return []
  return Array.from({ length: Math.ceil(top / GROUP) }, (_, index) => ({
    label: `${index * GROUP + 1}-${(index + 1) * GROUP}`,
    value: index * GROUP,
  }))
}

export const isInGroup = (floorNumber = '', below: number) =>
  numberOf(floorNumber) > below && numberOf(floorNumber) <= below + GROUP

/** As the page of the floors hands them over. */
export function floorOptions(text = '[]'): KitOption<string>[] {
  try {
    const options: unknown = JSON.parse(text)
    return Array.isArray(options) ? options : []
  } catch {
    return []
  }
}
