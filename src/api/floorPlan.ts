import type { PageResult } from '@/core/rest'
import { read } from './define'

/** A house type of an estate. */
export interface FloorPlan {
  id: string
  name?: string
  /** What it consists of, as "3室2厅1卫". */
  specsInfo?: string
  /** In square metres. */
  buildArea?: number | string
  insideArea?: number | string
  commName?: string
  communityId?: string
  imageUrl?: string
  stateName?: string
  cityName?: string
  /** Its pictures: in colour, then the walls with their measures, and without. */
  png?: string
  wallCenterLine?: string
  insideTheWall?: string
  withoutDimensionLine?: string
}

export interface FloorPlanQuery {
  pageNo: number
  pageSize: number
  keyword: string
  precise: 0
  /** Rooms and size as the tags count them; 0 for all. */
  specType: number
  areaType: number
  /** The city as the floor-plan service counts them; 0 or nothing for the whole country. */
  areaId?: number
}

export const apiFloorPlanCommunityPage = read<PageResult<FloorPlan>, FloorPlanQuery>(
  '/proxy/brightlead/floorPlan/communityPage',
)
export const apiFloorPlanPageByCommunityQuery = read<
  PageResult<FloorPlan>,
  { communityId: string; keyword?: string; areaId?: string | null; pageNo: number; pageSize: number }
>('/proxy/brightlead/floorPlan/pageByCommunityQuery?communityId={communityId}')
