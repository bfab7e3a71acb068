/*
 * Seeds notes on customers who have a project and shapes the author fields that go with a written
 * record. The tips collection draws notes for a customer, then spreads writtenBy over each of them
 * with a randomly drawn colleague and a past date.
 */
import type { CustomerTip } from '../../src/api/customer.ts'
import { collection } from '../database.ts'
import { customers } from './customers.ts'
import { colleague, type Staff } from './staff.ts'

const NOTES = [
  ['业主家中有老人，中午 12 点到 14 点请勿施工。'],
  ['小区装修时间为工作日 8:00–18:00，周末不得产生噪音。'],
  ['主卧飘窗台面由业主自购，请预留 2 公分。', 'sites/node_masonry-2'],
  ['进场请走 2 号货梯，先到物业登记。', 'sites/node_start-2'],
]

/** What the service notes down of the author. */
export const writtenBy = ({ id, name, avatar, position }: Staff, createTime = Date.now()) => ({
  createTime,
  creator: name,
  creatorId: id,
  userAvatar: avatar,
  positionName: position.name,
})

/** What everybody who serves a customer should know. */
export const tips = collection('tips', (db, random): CustomerTip[] =>
  customers(db).flatMap(({ id: customerId, projectId }) => {
    // Without a project the condition stops before any random draw, and about half of the others
    // get one or two notes. Only the first is shown to the customer.
    const notes = projectId && random.chance(0.5) ? random.some(NOTES, random.whole(1, 2)) : []
    return notes.map(([content, picture], index) => ({
      id: `${customerId}7${index}`,
      customerId,
      content,
      isCustomerView: index === 0,
      attachments: picture ? [{ path: `VELK/images/${picture}.png`, name: '现场照片.png', suffix: '.png' }] : [],
      ...writtenBy(colleague(db, random, 'EngineeringHousekeeper'), db.day(-random.whole(1, 30), 10)),
    }))
  }),
)
