import dayjs, { type Dayjs } from 'dayjs'
import 'dayjs/locale/zh-cn'

// Weeks begin on Monday.
dayjs.locale('zh-cn')

export { dayjs }

/** A date, milliseconds (also as text) or a date as text. */
export type DateValue = Date | Dayjs | string | number | null | undefined

const WEEKDAYS = '日一二三四五六'
const TOKENS: Partial<Record<string, string>> = {
  yyyy: 'YYYY',
  yy: 'YY',
  MM: 'MM',
  M: 'M',
  dd: 'DD',
  d: 'D',
  HH: 'HH',
  H: 'H',
  mm: 'mm',
  m: 'm',
  ss: 'ss',
  s: 's',
}
const DATE_TEXT = /^\d{4}[-/]?(\d{1,2})[-/]?(\d{1,2})/

/** Null for a text that is no date at all. */
function readText(text: string) {
  if (text.length !== 8 && !Number.isNaN(Number(text))) return dayjs(Number(text))
  const [, month, day] = DATE_TEXT.exec(text) ?? []
  if (!month) return null
  const exists = Number(month) <= 12 && Number(day) <= 31
  return dayjs(exists ? text : NaN)
}

/** Empty for a missing or invalid date. Called with a format alone, it gives the present time in it. */
export function formatDate(value: DateValue, format = 'yyyy-MM-dd'): string {
  if (!value || Number(value) === 0) return ''
  const date = typeof value === 'string' ? readText(value) : dayjs(value)
  if (!date) return formatDate(dayjs(), String(value))
  if (!date.isValid()) return ''
  return (format || 'yyyy-MM-dd').replace(/([a-z])\1*/gi, (token) => {
    if (token === 'W') return WEEKDAYS[date.day()]!
    const known = TOKENS[token]
    return known ? date.format(known) : token
  })
}

/** The last millisecond of the day: filters by date include the whole of it. */
export const endOfDay = (value: DateValue) => dayjs(value).endOf('day').valueOf()
