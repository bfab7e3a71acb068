/*
 * Finds floor plans in one fixed list, either by area, keyword and tags or by the community they
 * belong to. Both requests filter first and page afterwards, so the total covers all matches.
 */
import type { FloorPlanQuery } from '../../src/api/floorPlan.ts'
import { floorPlans, type StoredFloorPlan } from '../data/floorPlans.ts'
import { mentions } from '../filters.ts'
import { pageOf, type Service } from '../service.ts'

/** Where the tags of sizes part, in square metres; the last tag of rooms takes all larger homes in. */
const SIZES = [60, 80, 100, 120, 150, 250, 500]
const MOST_ROOMS = 5

/**
 * A missing tag lets everything pass. Seven rooms count as 5; a size of 90 has reached the limits
 * 60 and 80, so its tag is 2 + 1 = 3, and exactly 60 already falls under tag 2.
 */
const fits = ({ rooms, size }: StoredFloorPlan, { specType, areaType }: FloorPlanQuery) =>
  (!specType || Math.min(rooms, MOST_ROOMS) === specType) &&
  (!areaType || SIZES.filter((limit) => size >= limit).length + 1 === areaType)

/** The floor-plan service. */
export function floorPlanArea(rest: Service) {
  rest.post<FloorPlanQuery>('/proxy/brightlead/floorPlan/communityPage', ({ input }) =>
    pageOf(
      floorPlans.filter(
        (plan) =>
          (!input.areaId || plan.areaId === input.areaId) &&
          mentions([plan.commName], input.keyword) &&
          fits(plan, input),
      ),
      input,
    ),
  )
  rest.post<FloorPlanQuery>('/proxy/brightlead/floorPlan/pageByCommunityQuery', ({ input, request }) => {
    // The community comes from the address, while paging comes from the input.
    const wanted = new URL(request.url).searchParams.get('communityId')
    return pageOf(
      floorPlans.filter(({ communityId }) => communityId === wanted),
      input,
    )
  })
}
