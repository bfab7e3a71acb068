import { formatDecimal } from '@/core/format'
import { amountOf, type Amount } from '@/core/money'

/** How the final account writes amounts: "￥1234.50", and a bare "￥0" for what the server doesn't tell. */
export const plain = (amount: Amount) => `￥${formatDecimal(amount)}`

export const signed = (amount: Amount) => (Number(amount) < 0 ? `-${plain(-Number(amount))}` : plain(amount))

/** What is taken off reads as less than nothing. */
export const deducted = (amount?: Amount) =>
  amount === undefined ? plain(amount) : signed(amountOf(amount).times(-1).toNumber())
