/*
 * Keeps a list of what users did with business objects, newest first, and answers queries on it.
 * Cancelling, listing and counting share one filter over five fields.
 */
import { behaviors, type Behavior } from '../data/behaviors.ts'
import { isAbout } from '../data/leads.ts'
import { passes } from '../filters.ts'
import { pageOf, type Service } from '../service.ts'

type Filter = Partial<Record<'businessId' | 'businessType' | 'actionType' | 'appType' | 'creatorId', string>>

const matching = (filter: Filter) => (behavior: Behavior) =>
  (['businessId', 'businessType', 'actionType', 'appType', 'creatorId'] as const).every((name) =>
    passes(behavior[name], filter[name]),
  )

/** Views, likes, favourites and shares. */
export function behaviorArea(rest: Service) {
  rest.post<Behavior>('/behavior/save', ({ input, db, user }) => {
    // The creator falls back to the signed-in user, and cancelling uses the same fallback to find
    // such a record again. The time comes last so that it overrides one in the input.
    behaviors(db).unshift({ ...input, creatorId: input.creatorId || user.id, createTime: Date.now() })
  })
  rest.post<Behavior>('/behavior/cancel', ({ input, db, user }) => {
    const undone = matching({ ...input, creatorId: input.creatorId || user.id })
    // As the newest come first, one call undoes just the latest match.
    const index = behaviors(db).findIndex(undone)
    if (index >= 0) behaviors(db).splice(index, 1)
  })
  rest.get<Filter>('/behavior/list', ({ input, db }) => behaviors(db).filter(matching(input)))
  rest.get<Filter>('/behavior/count', ({ input, db }) => behaviors(db).filter(matching(input)).length)
  rest.get('/behavior/query', ({ input, db }) => pageOf(behaviors(db).filter(isAbout(db, input.customerId)), input))
}
