import type { ApiResponse, PageResult } from '@/core/rest'
import type { PageRequest } from '../lists/usePagedList'
import { sharedByPage } from '../page/sharedByPage'

type Fetch<Record> = (query: { projectId: string } & PageRequest) => Promise<ApiResponse<PageResult<Record>>>

export const FEED_PAGE = 20

/**
 * The feed with which a site's page opens is asked for together with the site, a round trip before its panel can be
 * drawn. The panel takes the answer in place of its own first question.
 */
export const useEarlyFeed = sharedByPage(() => {
  let early: { fetch: unknown; answer: Promise<unknown> } | undefined
  return {
    ask<Record>(fetch: Fetch<Record>, projectId: string) {
      const answer = fetch({ projectId, pageNo: 1, pageSize: FEED_PAGE })
      early = { fetch, answer }
      // The panel tells of a failure, if it is ever drawn.
      answer.catch(() => {})
    },
    take<Record>(fetch: Fetch<Record>) {
      const taken = early?.fetch === fetch ? early.answer : undefined
      early = undefined
      return taken as ReturnType<Fetch<Record>> | undefined
    },
  }
})
