import { amountOf, type Amount } from '@/core/money'

const DIGITS = '零壹贰叁肆伍陆柒捌玖'
const PLACES = ['仟', '佰', '拾', '']
const GROUPS = ['亿', '万', '元']
const MOST_DIGITS = PLACES.length * GROUPS.length

const inWords = (digits: string, units: string[]) =>
  [...digits].map((digit, place) => DIGITS[Number(digit)]! + (digit === '0' ? '' : units[place])).join('')

/** A thousand and less; zeros at its end are not read. */
const groupInWords = (digits: string) => inWords(digits, PLACES).replace(/零+$/, '')

/** An amount in the figures that can't be altered on paper; empty for what is no amount. */
export function toChineseCapitalAmount(amount: Amount): string {
  if (!Number.isFinite(Number(amount ?? 0))) return ''
  const exact = amountOf(amount)
  if (exact.lt(0)) return `负${toChineseCapitalAmount(exact.abs().toNumber())}`
  const [whole = '', decimals = ''] = exact.toFixed().split('.')
  const padded = whole.padStart(MOST_DIGITS, '0')
  const yuan = GROUPS.map((unit, group) => {
    const words = groupInWords(padded.slice(group * 4, group * 4 + 4))
    return words ? words + unit : '零'
  })
    .join('')
    .replace(/零+/g, '零')
    .replace(/^零|零$/g, '')
  const parts = inWords(decimals.slice(0, 2), ['角', '分']).replaceAll('零', '')
  if (!yuan) return parts || '零元整'
  return `${yuan.endsWith('元') ? yuan : `${yuan}元`}${parts || '整'}`
}
