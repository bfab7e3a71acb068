/*
 * Derives the drawings of customers from one table of kinds, which says when a kind appears and
 * what it holds. The collection goes through the customers, finds the designer on each one's team,
 * and makes a drawing for each kind that the customer's stage or age allows. The same table
 * answers which stage a drawing type leads to. The author stamps are exported separately, with the
 * current time as their default.
 */
import type { CustomerDrawing } from '../../src/api/customer.ts'
import { collection, type Database } from '../database.ts'
import type { Random } from '../random.ts'
import { customers, hasReached, type Customer } from './customers.ts'
import { staff, type Staff } from './staff.ts'
import { teamMembers } from './team.ts'

const DAY_MS = 86_400_000

const picture = (path: string, name: string) => ({
  name: `${name}.png`,
  suffix: '.png',
  path: `VELK/images/${path}.png`,
})
const plan = (random: Random, name: string) => picture(`plans/plan-${random.whole(2, 4)}`, name)
const paper = (name: string) => ({ name: `${name}.pdf`, suffix: '.pdf', path: 'VELK/files/sample.pdf' })

/**
 * A kind with leadsTo appears by the customer's stage; one without it appears once enough days
 * have passed.
 */
interface Kind {
  type: string
  /** Days after the customer was filed. */
  after: number
  /** The stage at which customers are once they have one. */
  leadsTo?: string
  /**
   * A function, so that random pictures are drawn anew for each drawing; what it returns overrides
   * the common fields.
   */
  fields: (random: Random) => Partial<CustomerDrawing>
}

/** In the order in which a house comes to its papers. */
const KINDS: Kind[] = [
  {
    type: 'chuchi',
    after: 10,
    leadsTo: 'n_chutu',
    fields: (random) => ({
      remark: '已量房，层高2.85米，厨房烟道位置与原始图纸不符，以本图为准。',
      imageAttachmentList: [plan(random, '初尺图')],
      attachmentList: [paper('原始结构图')],
    }),
  },
  {
    type: 'xiaoguotu',
    after: 17,
    leadsTo: 'n_baojia',
    fields: (random) => ({
      remark: '客厅、主卧效果图，客户已确认风格。',
      fullImageUrl: random.chance(0.6) ? 'https://panorama.example.com/view' : '',
      imageAttachmentList: random
        .some([1, 2, 3, 4, 5, 6, 7, 8], random.whole(2, 4))
        .map((number) => picture(`homes/home-${number}`, `效果图${number}`)),
    }),
  },
  {
    type: 'shigongjiaodi',
    after: 66,
    fields: (random) => ({
      remark: '水电点位与业主现场核对，已签字。',
      isCustomerView: false,
      imageAttachmentList: [plan(random, '水电点位图')],
      attachmentList: [paper('施工交底单')],
    }),
  },
  { type: 'fuchi', after: 90, fields: (random) => ({ imageAttachmentList: [plan(random, '橱柜复尺图')] }) },
  {
    type: 'zhuangxiushipai',
    after: 150,
    fields: () => ({
      remark: '完工实拍，已整理成册。',
      imageAttachmentList: [
        picture('homes/home-3', '客厅实拍'),
        picture('homes/home-6', '卧室实拍'),
        { name: '全屋实拍.mp4', suffix: '.mp4', path: 'VELK/videos/site-tour.mp4' },
      ],
    }),
  },
]

/**
 * Gives undefined for an unknown or omitted type, and for kinds that move the customer to no
 * further stage, such as 'fuchi'.
 */
export const stageAfter = (drawingType?: string) => KINDS.find(({ type }) => type === drawingType)?.leadsTo

/** What the service notes down of whoever has changed a drawing … */
export const updatedBy = ({ name, avatar, position }: Staff, updateTime = Date.now()) => ({
  updater: name,
  updaterUser: { avatar, position },
  updateTime,
})

/** … and of whoever has filed it. */
export function drawnBy(author: Staff, createTime = Date.now()) {
  // A new drawing counts its author as its last updater too, with updateTime equal to createTime.
  const updated = updatedBy(author, createTime)
  return { creator: updated.updater, creatorUser: updated.updaterUser, createTime, ...updated }
}

function drawingsFor(db: Database, random: Random, customer: Customer): CustomerDrawing[] {
  const designer = teamMembers(db).find(
    ({ customerId, userType }) => customerId === customer.id && userType === 'DESIGNER',
  )
  // Without a designer the id sought is undefined, no author is found, and the customer gets no
  // drawings.
  const author = staff(db).find(({ id }) => id === designer?.userId)
  if (!author) return []
  return KINDS.flatMap(({ type, after, leadsTo, fields }, index) => {
    const createTime = customer.createTime + after * DAY_MS
    // With leadsTo, the stage alone decides. Otherwise the date does: for a customer filed 80 days
    // ago, 'fuchi' at 90 days still lies ahead and is left out, while 'shigongjiaodi' at 66 is
    // kept.
    if (leadsTo ? !hasReached(customer, leadsTo) : createTime > Date.now()) return []
    // The index is the place in KINDS, not among the drawings made, so skipped kinds do not shift
    // ids: 'fuchi' ends in 73 for every customer. Reordering KINDS would change the ids.
    const drawing = { id: `${customer.id}7${index}`, customerId: customer.id, type, isCustomerView: true }
    // The kind's fields must be spread last: 'shigongjiaodi' sets isCustomerView to false over the
    // default true.
    return { ...drawing, ...drawnBy(author, createTime), ...fields(random) }
  })
}

export const drawings = collection('drawings', (db, random) =>
  customers(db).flatMap((customer) => drawingsFor(db, random, customer)),
)
