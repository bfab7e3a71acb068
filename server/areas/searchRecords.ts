/*
 * Keeps what users have searched for, separately for each user and business type, with the newest
 * first. Reading and deleting share ofUser, so both touch only the caller's own records.
 */
import { searchRecords } from '../data/searchRecords.ts'
import type { Staff } from '../data/staff.ts'
import type { Database } from '../database.ts'
import { pageOf, type Service } from '../service.ts'

const ofUser = (db: Database, user: Staff, businessType?: string) =>
  searchRecords(db).filter((record) => record.userId === user.id && record.businessType === businessType)

export function searchRecordArea(rest: Service) {
  rest.get('/user/search/record/page', ({ input, db, user }) => pageOf(ofUser(db, user, input.businessType), input))
  rest.post<{ businessType: string; keyword: string }>('/user/search/record/save', ({ input, db, user }) => {
    searchRecords(db).unshift({ userId: user.id, businessType: input.businessType, keyword: input.keyword })
  })
  rest.post<{ businessType: string }>('/user/search/record/delete', ({ input, db, user }) => {
    // The filtered result is an array of its own, so cutting records out of the stored list does
    // not make the loop skip any.
    for (const record of ofUser(db, user, input.businessType)) {
      searchRecords(db).splice(searchRecords(db).indexOf(record), 1)
    }
  })
}
