import { askText, showToast } from '@/core/feedback'

const MOST = 1_000_000_000

function problemOf(typed: string) {
  if (!typed || !Number.isFinite(Number(typed))) return '必须为数字'
  if (Number(typed) < 0) return '必须为正数'
  return Number(typed) > MOST ? '数量过大，请检查' : ''
}

/** Asks how much there is of something, to the hundredth, until the answer makes sense; null on "cancel". */
export async function askQuantity(title: string, placeholderText: string, known: string | number = '') {
  for (let text: string | null = String(known); ;) {
    text = await askText({ title, placeholderText, text, inputMode: 'decimal' })
    if (text === null) return null
    const problem = problemOf(text)
    if (!problem) return Math.round(Number(text) * 100) / 100
    showToast(problem)
  }
}
