/*
 * Looks regions up, one by its id or the direct children of a parent for choosing step by step.
 */
import { regions } from '../data/regions.ts'
import type { Service } from '../service.ts'

export function regionArea(rest: Service) {
  rest.open.get('/region/selectRegionById', ({ input }) => regions.find(({ id }) => id === input.id))
  rest.open.get('/region/selectRegionListByParentId', ({ input }) =>
    regions.filter(({ parentId }) => parentId === input.parentId),
  )
}
