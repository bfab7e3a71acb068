/*
 * Makes up a trail of actions for customers and leads and sorts all of it by time. An entry is
 * either a bare remark without any content or an action on one of the `SEEN` titles.
 */
import { collection } from '../database.ts'
import { customers } from './customers.ts'
import { leads } from './leads.ts'

export interface Behavior {
  businessType: string
  businessId: string
  businessName?: string
  actionType: string
  businessActionType?: string
  appType?: string
  remark?: string
  relationId?: string
  creatorId?: string
  customerId?: string
  createTime: number
}

/** What the mini program notes by itself. */
const NOTED = ['通过小程序提交了量房预约', '在装修报价计算器中留下了户型与面积', '通过导购名片添加了企业微信']
/**
 * The position plus one serves as `businessId`, so the second title has the id 2 and reordering
 * the list changes what an id means.
 */
const SEEN = [
  '装修实拍《滨江89㎡奶油风实景，收纳比大平层还多》',
  '案例《运河宸园89㎡》',
  '工地《水电改造现场直播》',
  '物料《通体大理石瓷砖》',
  '装修百科《收房时要检查的 12 个地方》',
]

/** What people did with the company's content, the latest first; customers and leads leave such a trail as well. */
export const behaviors = collection('behaviors', (db, random) =>
  [...customers(db), ...leads(db)]
    .flatMap(({ id, createTime: knownSince }, index) =>
      Array.from({ length: index % 8 === 1 ? 47 : random.whole(0, 6) }, (): Behavior => {
        // Drawn without regard to when the person became known; the filter below removes what is
        // earlier. The lengths above are thus upper limits, and someone added today can end up
        // with no trail.
        const createTime = db.day(-random.whole(1, 40), random.whole(8, 22), random.whole(0, 59))
        if (random.chance(0.1)) {
          return {
            businessType: '',
            businessId: '',
            actionType: '',
            remark: random.pick(NOTED),
            customerId: id,
            createTime,
          }
        }
        const place = random.whole(0, SEEN.length - 1)
        return {
          businessType: 'MCS',
          businessId: String(place + 1),
          businessName: SEEN[place],
          actionType: random.pick(['view', 'view', 'view', 'praise', 'collect', 'share']),
          appType: 'C',
          customerId: id,
          createTime,
        }
      }).filter(({ createTime }) => createTime >= knownSince),
    )
    .sort((a, b) => b.createTime - a.createTime),
)
