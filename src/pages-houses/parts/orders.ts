/*
 * Compares rows of estates and buildings for sorting, and sums up building rows that were counted
 * in parts. Each comparator applies the sign itself rather than being negated by its caller, which
 * is what lets `byBuilding` hold one part of its order fixed in both directions.
 */
import type { ScannedBuilding } from '@/api/canvassing'
import { firstLetterSortFn } from '@/core/firstLetter'

/** Compares two rows; the sign is -1 for a descending order. */
export type Order<Row> = (one: Row, other: Row, sign: 1 | -1) => number

export const byEstate: Order<{ realEstateName?: string }> = (one, other, sign) =>
  sign * firstLetterSortFn(one, other, 'realEstateName')

/**
 * A missing count sorts as 0.
 */
export const byHouseholds: Order<{ totalHouseholds?: number }> = (one, other, sign) =>
  sign * ((one.totalHouseholds ?? 0) - (other.totalHouseholds ?? 0))

export const byScanned: Order<ScannedBuilding> = (one, other, sign) =>
  sign * ((one.scannedCount ?? 0) - (other.scannedCount ?? 0))

const isDigit = (character: string) => /^\d$/.test(character)

/** By the first character; numbers stand before names in both directions. */
export const byBuilding: Order<ScannedBuilding> = (one, other, sign) => {
  // A missing building number gives an empty character, which is no digit and so stands among the
  // names.
  const [first, second] = [one, other].map(({ buildingNumber = '' }) => buildingNumber.slice(0, 1)) as [string, string]
  // The sign is left out here: with it, a descending order would put the names first.
  if (isDigit(first) !== isDigit(second)) return isDigit(first) ? -1 : 1
  return sign * first.localeCompare(second, 'zh')
}

/** A building may be counted in parts: they belong together. */
export function byWholeBuildings(parts: ScannedBuilding[]) {
  const buildings: ScannedBuilding[] = []
  for (const part of parts) {
    const { realEstateName, buildingNumber, totalHouseholds = 0, scannedCount = 0 } = part
    // Both fields must match, so 1幢 in two estates stays two rows.
    const known = buildings.find(
      (building) => building.realEstateName === realEstateName && building.buildingNumber === buildingNumber,
    )
    // A copy is pushed, so the sums below leave the rows of the caller alone. It also fills in
    // both counts, on which the `!` below rely.
    if (!known) buildings.push({ ...part, totalHouseholds, scannedCount })
    else {
      known.totalHouseholds! += totalHouseholds
      known.scannedCount! += scannedCount
    }
  }
  return buildings
}
