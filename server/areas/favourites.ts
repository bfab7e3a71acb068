/*
 * Keeps the favourites of users and shows what customers have marked. A page request with a
 * customerId is answered from the behaviour trail through markedBy; without one it reads the
 * favourites list, narrowed to the signed-in user and a category. Creating, cancelling, checking
 * and counting work on that same list, where an entry is found by businessId.
 */
import { behaviors } from '../data/behaviors.ts'
import { favourites, type Favourite } from '../data/favourites.ts'
import { isAbout } from '../data/leads.ts'
import type { Database } from '../database.ts'
import { passes } from '../filters.ts'
import { pageOf, type Service } from '../service.ts'

interface FavouriteQuery {
  /** Whose they are: a customer or a lead; left out, the user's own. */
  customerId?: string
  businessCategory: string
  pageNo: number
  pageSize: string
}

/** Customers mark things in a program of their own, which notes it in their trail. */
function markedBy(db: Database, customerId: string) {
  const marks = behaviors(db)
    .filter(isAbout(db, customerId))
    .filter(({ actionType }) => actionType === 'collect')
  // A Map keeps the place of a key's first mark but the value of its last: marks A, B, A give A,
  // B, with A's name taken from the third mark.
  return [...new Map(marks.map((mark) => [mark.businessId, mark])).values()].map(({ businessId, businessName }) => ({
    businessId,
    displayName: businessName,
    thumbnailUrl: `VELK/images/homes/home-${businessId}.jpg`,
  }))
}

export function favouriteArea(rest: Service) {
  for (const path of ['/userFavorites/page', '/userFavorites/materialPage']) {
    rest.post<FavouriteQuery>(path, ({ input, db, user }) => {
      if (input.customerId) return pageOf(markedBy(db, input.customerId), input)
      const mine = favourites(db).filter(({ userId }) => userId === user.id)
      return pageOf(
        mine.filter(({ businessCategory }) => passes(businessCategory, input.businessCategory)),
        input,
      )
    })
  }
  rest.post<Favourite>('/userFavorites/create', ({ input, db, user }) => {
    // The fields set here come after the spread, so an id, userId or status in the input can't
    // override them.
    favourites(db).unshift({ ...input, id: db.newId(), userId: user.id, status: 1 })
  })
  rest.post<{ id: string }>('/userFavorites/cancel', ({ input, db, user }) => {
    const index = favourites(db).findIndex(({ userId, businessId }) => userId === user.id && businessId === input.id)
    // Without the check, an index of -1 would make splice remove the last favourite in the list.
    if (index >= 0) favourites(db).splice(index, 1)
  })
  rest.get('/userFavorites/isFavorites', ({ input, db, user }) =>
    favourites(db).some(({ userId, businessId }) => userId === user.id && businessId === input.id),
  )
  // Counts the marks of all users, and answers 0 for an id that nobody marked.
  rest.post<{ businessIdList: string[] }>('/userFavorites/count', ({ input, db }) =>
    input.businessIdList.map((id) => ({
      id,
      count: favourites(db).filter(({ businessId }) => businessId === id).length,
    })),
  )
}
