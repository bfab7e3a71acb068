import { collection } from '../database.ts'
import { customers } from './customers.ts'

export interface Behavior {
  businessType: string
  businessId: string
  businessName?: string
  actionType: string
  appType?: string
  remark?: string
  relationId?: string
  creatorId?: string
  customerId?: string
  createTime: number
}

const SEEN = ['装修实拍', '案例详情', '工地详情', '物料详情', '装修百科']

/** What people did with the company's content, the latest first; customers leave such a trail as well. */
export const behaviors = collection('behaviors', (db, random) =>
  customers(db)
    .flatMap(({ id }) =>
      Array.from({ length: random.whole(0, 6) }, (): Behavior => {
        const place = random.whole(0, SEEN.length - 1)
        return {
          businessType: 'MCS',
          businessId: String(place + 1),
          businessName: SEEN[place],
          actionType: random.pick(['view', 'view', 'view', 'praise', 'collect', 'share']),
          appType: 'C',
          customerId: id,
          createTime: db.day(-random.whole(1, 40), random.whole(8, 22), random.whole(0, 59)),
        }
      }),
    )
    .sort((a, b) => b.createTime - a.createTime),
)
