import { addAmounts, inYuan, type Amount } from './money'

interface Room {
  spaceName: string
  spaceAreaNum?: Amount
  spaceWorkTotalAmount?: Amount
  addWorkTotalAmount?: Amount
}

/** What each room of a quotation comes to, and what is left of its total. */
export function roomAmounts(total: Amount, rooms: Room[]) {
  const lines = rooms.map(({ spaceName, spaceAreaNum, spaceWorkTotalAmount, addWorkTotalAmount }) => {
    const amount = addAmounts([spaceWorkTotalAmount, addWorkTotalAmount])
    return { label: spaceName, amount, value: `${spaceAreaNum ?? 0}㎡ ￥${inYuan(amount)}` }
  })
  const amount = addAmounts([total, ...lines.map((line) => -line.amount)])
  return amount ? [...lines, { label: '其他费用', amount, value: `￥${inYuan(amount)}` }] : lines
}
