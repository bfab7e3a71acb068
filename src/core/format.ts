import { decodeSafely } from './query'

/** Text with that many decimals; 0 for what is no number. */
export function formatDecimal(value: string | number | null | undefined, decimals = 2) {
  const number = parseFloat(String(value ?? ''))
  return Number.isNaN(number) ? 0 : number.toFixed(decimals)
}

/** Holds what is typed into a field to digits, one point and two decimals. */
export function sanitizeDecimalInput(text: string) {
  return text
    .replace(/[^\d.]/g, '')
    .replace(/^\./, '')
    .replace(/\.{2,}/g, '.')
    .replace(/^(\d+\.\d\d).*$/, '$1')
    .replace(/(\..*)/, (rest) => `.${rest.replaceAll('.', '')}`)
}

export interface NumberLimits {
  most?: number
  /** Takes no decimals. */
  whole?: boolean
  /** May be below zero. */
  signed?: boolean
}

/** ".5" is half, not five. */
const decimalOf = (typed: string) => (/^-?\.$/.test(typed) ? '.' : sanitizeDecimalInput(typed.replace(/^-?\./, '0.')))

/** Its point stays while it is being typed: "2.5" is no 25. */
const wholeOf = (typed: string) =>
  typed
    .replace(/[^\d.]/g, '')
    .replace(/\..*/, '.')
    .replace(/^0+(?=\d)/, '')

/** Holds what is typed to the numbers that a field can mean. */
export function typedNumber(typed: string, { most = Infinity, whole, signed }: NumberLimits = {}) {
  // Chinese keyboards also write wide digits.
  const plain = typed.normalize('NFKC')
  const text = whole ? wholeOf(plain) : decimalOf(plain)
  const limited = Number(text) > most ? String(most) : text
  return signed && plain.startsWith('-') ? `-${limited}` : limited
}

/** 1234 gives 1k+, 1234567 gives 123w+. */
export function abbreviateCount(count: string | number | null | undefined) {
  const number = Number(count)
  if (number >= 10_000) return `${Math.floor(number / 10_000)}w+`
  if (number >= 1000) return `${Math.floor(number / 1000)}k+`
  return String(count ?? 0)
}

/** How many empty cells complete the last row of a grid. */
export const countToFillRow = (count: number, columns: number) => (columns - (count % columns)) % columns

export const padTwoDigits = (number: number) => (number < 10 ? `0${number}` : number)

/** Undoes encodings that were applied one over the other. */
export function decodeUriFully(text = ''): string {
  const decoded = decodeSafely(text)
  return decoded === text ? text : decodeUriFully(decoded)
}

/** Joins fields into a readable query: escaped is only what would end a value early or begin another. */
export function toQueryString(fields: object) {
  return Object.entries(fields)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([name, value]) => `${name}=${String(value).replace(/[&=#%?]/g, encodeURIComponent)}`)
    .join('&')
}

/** Puts values in place of "{name}"; names without a value stay as they are. */
export const fillTemplate = (text = '', values: Record<string, string | number> = {}) =>
  text.replace(/\{([^{}]+)\}/g, (placeholder, name: string) =>
    Object.hasOwn(values, name) ? String(values[name]) : placeholder,
  )

/** An address without the parts that the server did not know and spelled "null". */
export const withoutNullParts = (address?: string | null) => (address ?? '').replace(/\s*\bnull\b/g, '').trim()

export const stripQuery = (address: string) => address.split('?')[0]!

/** All that is asked of the number of an account: the server knows which ones there are. */
export const isAccountPhone = (text = '') => /^1\d{10}$/.test(text)

/** A number that can be in use on the mainland, as customers have. */
export const isMobilePhone = (text = '') => /^1[3-9]\d{9}$/.test(text)

/** Phone numbers are pasted with blanks, dashes and a country code. */
export const phoneDigits = (text: string) => text.replace(/^\s*\+86|\D/g, '')

/** The codes of a list that is kept as one text. */
export const splitCodes = (codes = '') => codes.split(',').filter(Boolean)

/** The text to show for a value of a server enumeration. */
export function getEnumDesc(list: object[] | null | undefined, value: unknown, key = 'name', text = 'desc') {
  if (value === undefined || value === null || value === '') return ''
  const item = list?.find((entry) => (entry as Record<string, unknown>)[key] === value)
  return String((item as Record<string, unknown> | undefined)?.[text] ?? '')
}

/** 1536 bytes are "1.5 KB". */
export function formatFileSize(bytes = 0) {
  if (bytes < 1024) return `${bytes} B`
  return bytes < 1024 ** 2 ? `${(bytes / 1024).toFixed(1)} KB` : `${(bytes / 1024 ** 2).toFixed(2)} MB`
}
