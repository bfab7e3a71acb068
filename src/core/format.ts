import { decodeSafely } from './query'

/** Text with that many decimals; 0 for what is no number. */
export function formatDecimal(value: string | number | null | undefined, decimals = 2) {
  const number = parseFloat(String(value ?? ''))
  return Number.isNaN(number) ? 0 : number.toFixed(decimals)
}

export interface NumberLimits {
  most?: number
  whole?: boolean
  /** How many at most; two unless told otherwise. */
  decimals?: number
  /** May be below zero. */
  signed?: boolean
}

/** Chinese keyboards also write wide letters and digits, and "。" for the point. */
const plainLetters = (text: string) =>
  text.replace(/[！-～]/g, (wide) => String.fromCharCode(wide.charCodeAt(0) - 0xfee0)).replace(/。/g, '.')

/**
 * What a field for numbers keeps of a text that is typed or pasted there: the first number in it, without its unit and
 * its thousands separators; the comma of "2,8" is a point. A point, a sign or the dash of "3-5" stays at its end, so that
 * the digits typed next aren't glued to those before.
 */
export function sanitizeDecimalInput(
  text: string,
  { most = Infinity, whole, decimals = whole ? 0 : 2, signed }: NumberLimits = {},
) {
  const plain = plainLetters(text)
    .replace(/[−–—]/g, '-')
    .replace(/(\d)[,\s](?=\d{3}(?!\d))/g, '$1')
    .replace(/(\d),(?=\d{1,2}(?!\d))/g, '$1.')
  const [, sign = '', digits = '', dash = ''] = /(-?)[\s¥￥]*(\.?\d[\d.]*|\.$|$)(-?)/.exec(plain)!
  const [units = '', ...parts] = digits.split('.')
  const number = parts.length ? `${units}.${parts.join('').slice(0, decimals)}` : units
  const limited = Number(number) > most ? String(most) : number
  return (signed ? sign : '') + limited + (limited.endsWith('.') ? '' : dash)
}

/** The first number in a text, as it is stored; empty where there is none. */
export const numberIn = (text: string, limits?: NumberLimits) =>
  sanitizeDecimalInput(text, limits)
    .replace(/[.-]+$/, '')
    .replace(/^(-?)0+(?=\d)/, '$1')
    .replace(/^(-?)\./, '$10.')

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

/**
 * The digits of a phone number as people type and copy it: with blanks, dashes, invisible marks and a country code, which
 * stays only until the number behind it is complete.
 */
export function phoneDigits(text: string, most = 11) {
  const digits = plainLetters(text)
    .replace(/\D/g, '')
    .replace(/^(?:00)?86(?=1\d{10})/, '')
  const [country = ''] = /^(?:00)?86/.exec(digits) ?? []
  return digits.slice(0, country.length + most)
}

/** A text that is nothing but a mobile phone number as its digits; any other stays as it is. */
export function plainPhone(text = '') {
  const digits = phoneDigits(text, Infinity)
  return isMobilePhone(digits) && !/[^\d\s\p{Cf}\p{Pd}+().]/u.test(plainLetters(text)) ? digits : text
}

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
