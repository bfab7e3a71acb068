import type { ApiResponse, PageResult } from '@/core/rest'
import { sharedByPage } from '../page/sharedByPage'
import type { FeedKind } from './recordKinds'

type Answer<Record> = Promise<ApiResponse<PageResult<Record>>>

export const FEED_PAGE = 20
/** A panel that is opened later asks by itself, as the feed may have changed. */
const FRESH_MS = 10_000

/**
 * The feed with which a site's page opens is asked for together with the site, a round trip before its panel can be
 * drawn. The panel takes the answer in place of its own first question, if it is a good one.
 */
export const useEarlyFeed = sharedByPage(() => {
  let early: { kind: FeedKind; askedAt: number; answer: Promise<unknown> } | undefined
  return {
    keep(kind: FeedKind, answer: Answer<unknown>) {
      early = { kind, askedAt: Date.now(), answer: answer.catch(() => null) }
    },
    async takeOr<Record>(kind: FeedKind, ask: () => Answer<Record>) {
      const taken = early
      early = undefined
      const isFresh = taken?.kind === kind && Date.now() - taken.askedAt < FRESH_MS
      const reply = isFresh ? ((await taken.answer) as Awaited<Answer<Record>> | null) : null
      return reply?.status ? reply : ask()
    },
  }
})
