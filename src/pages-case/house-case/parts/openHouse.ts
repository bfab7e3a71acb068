import type { FloorPlan } from '@/api/floorPlan'
import { push } from '@/core/navigation'
import { setStorageJson } from '@/core/storage'

/** The house type that was tapped last, so that its page needn't wait for the estate. */
export const STORED_HOUSE = 'houseCaseDetail'

/** What the page of a house type is told: the floor-plan service finds one only among those of its estate. */
export const houseParams = ({ id, communityId, commName }: FloorPlan, areaId?: number | string | null) => ({
  id,
  communityId,
  keyword: commName,
  areaId: areaId || null,
})

export function openHouse(house: FloorPlan, areaId?: number | string | null) {
  setStorageJson(STORED_HOUSE, house)
  return push('house-case-details', houseParams(house, areaId))
}
