import type { Measures } from '@/api/scheme'
import { formatDecimal } from '@/core/format'

const SIDES: (keyof Measures)[] = ['length', 'width', 'height']

const given = (wall: Measures) => SIDES.filter((side) => Number(wall[side]))

/** A wall has two measures: once they are there, the third is locked. */
export const isLocked = (wall: Measures, side: keyof Measures) => given({ ...wall, [side]: 0 }).length === 2

export const hasSize = (wall: Measures) => given(wall).length >= 2

/** The area that two of the measures give; "~" as long as there is none. */
export function areaOfWall(wall: Measures) {
  const [one, other] = given(wall).map((side) => Number(wall[side]))
  if (!one) return '~'
  return other ? formatDecimal(one * other) : 0
}
