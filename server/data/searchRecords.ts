import { collection } from '../database.ts'
import { staff } from './staff.ts'

/** What everybody has searched for, the latest first. */
export const searchRecords = collection('searchRecords', (db) =>
  staff(db).flatMap(({ id: userId }) =>
    ['奶油风', '三居', '水电验收', '厨房台面'].map((keyword) => ({ userId, businessType: 'global-search', keyword })),
  ),
)
