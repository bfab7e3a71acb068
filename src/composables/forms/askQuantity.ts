import { askText, showToast } from '@/core/feedback'
import { numberIn } from '@/core/format'

const MOST = 1_000_000_000

function problemOf(number: string) {
  if (!number) return '必须为数字'
  if (Number(number) < 0) return '必须为正数'
  return Number(number) > MOST ? '数量过大，请检查' : ''
}

/** Asks how much there is of something, to the hundredth, until the answer makes sense; null on "cancel". */
export async function askQuantity(title: string, placeholderText: string, known: string | number = '') {
  for (let text: string | null = String(known); ;) {
    text = await askText({ title, placeholderText, text, inputMode: 'decimal' })
    if (text === null) return null
    const number = numberIn(text, { signed: true, decimals: Infinity })
    const problem = problemOf(number)
    if (!problem) return Math.round(Number(number) * 100) / 100
    showToast(problem)
  }
}
