import Big from 'big.js'

/** As the server writes it: a number or its text, or nothing. */
export type Amount = string | number | null | undefined

/** An amount to count with, exact in every place: 0.1 and 0.2 make 0.3. What is no number counts as 0. */
export function amountOf(amount: Amount) {
  const number = Number(amount)
  return new Big(Number.isFinite(number) ? number : 0)
}

const YUAN = new Intl.NumberFormat('en-US', { minimumFractionDigits: 2, maximumFractionDigits: 2 })
/** An amount to read: 1234.5 is "1,234.50". */
export const inYuan = (amount: Amount) => YUAN.format(amountOf(amount).toNumber())

export const addAmounts = (amounts: Amount[]) =>
  amounts.reduce((sum, amount) => sum.plus(amountOf(amount)), amountOf(0)).toNumber()

/** How many hundredths of the whole a part is; nothing of nothing is 0. */
export const percentOf = (part: Amount, whole: Amount) =>
  amountOf(whole).eq(0) ? 0 : amountOf(part).times(100).div(amountOf(whole)).toNumber()
