/*
 * Serves the library of works and books extra works on rooms. The page request filters
 * quotaLibrary by name, category and kind of space. Adding puts works marked isExtra among the
 * usual ones in a space's works list, and that mark alone tells the delete request which of them
 * to take out again.
 */
import type { ExtraWork } from '../../src/api/schemeExtras.ts'
import { FLOOR } from '../data/quotationSchemes.ts'
import { findQuota, quotaLibrary } from '../data/quotaLibrary.ts'
import { mentions, passes } from '../filters.ts'
import { pageOf, Refusal, type Service } from '../service.ts'
import { findSpace } from './roomQuotation.ts'

interface LibraryQuery {
  name: string
  category: string
  spaceType?: string
  pageNo: number
  pageSize: number
}

/** The quota library, and what customers want from it besides the usual works of a room. */
export function extraWorkArea(rest: Service) {
  rest.post<LibraryQuery>('/quotation/work/page', ({ input }) => {
    const { name, category, spaceType } = input
    const found = quotaLibrary.filter(
      (work) => mentions([work.name], name) && passes(work.category, category) && passes(work.spaceTypes, spaceType),
    )
    return pageOf(found, input)
  })

  rest.post<{ workList: ExtraWork[] }>('/quotation/scheme/work/batch/add', ({ input, db }) => {
    // Looks up the whole batch before anything is pushed, so an unknown work late in the list
    // refuses the request while the spaces are still unchanged.
    const added = input.workList.map(({ spaceId, quotationWorkId, qty }) => {
      const quota = findQuota(quotationWorkId)
      if (!quota) throw new Refusal('定额项不存在或已删除')
      const { space } = findSpace(db, ({ id }) => id === spaceId)
      return { space, quota, qty }
    })
    for (const { space, quota, qty } of added) {
      // Hangs the work on the view named FLOOR, else on the space's first view; without views,
      // viewId stays undefined.
      space.works.push({
        id: db.newId(),
        quotationWorkId: quota.id,
        viewId: space.views.find(({ viewName }) => viewName === FLOOR)?.id ?? space.views[0]?.id,
        isExtra: true,
        qty,
        attributes: Object.fromEntries(
          (quota.attributeList ?? []).map((entry) => [entry.attributeName, entry.attributeValue ?? '']),
        ),
      })
    }
  })

  rest.post<{ spaceId: string }>('/quotation/scheme/work/deleteBySpaceId', ({ input, db }) => {
    const { space } = findSpace(db, ({ id }) => id === input.spaceId)
    // Works without the mark stay, so a second call changes nothing.
    space.works = space.works.filter(({ isExtra }) => !isExtra)
  })
}
