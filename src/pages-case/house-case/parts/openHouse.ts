import type { FloorPlan } from '@/api/floorPlan'
import { push } from '@/core/navigation'
import { setStorageJson } from '@/core/storage'

/** The page reads the house type from the storage. */
export const STORED_HOUSE = 'houseCaseDetail'

export function openHouse(house: FloorPlan, areaId?: number | string | null) {
  setStorageJson(STORED_HOUSE, house)
  return push('house-case-details', {
    communityId: house.communityId,
    keyword: house.commName,
    areaId: areaId || null,
  })
}
