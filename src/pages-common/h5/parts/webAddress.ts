import { isOwnPage, isWebAddress } from '@/core/hosts'
import { decodeSafely } from '@/core/query'

/** The web address that a page was opened with, encoded once more or not; empty for anything else. */
export function readAddress(text = '') {
  const address = isWebAddress(text) ? text : decodeSafely(text)
  return isWebAddress(address) ? address : ''
}

/**
 * Where a query leaves room for the session's token, or still holds that of whoever passed the address on: it stands
 * there twice. A `token` by itself may be anything, as the key to a contract.
 */
const TOKENS = /((?:^[^?]*\?|&)token=)([^&]*)(&authorization=)\2(?=&|$)/g

/** Only own pages are told the token. They may read their parameters behind a "#": it goes wherever theirs are. */
export function withToken(address: string, token: string | null) {
  if (!token || !isOwnPage(address)) return address
  const value = encodeURIComponent(token)
  const [, page = '', place = ''] = /^([^#]*)(.*)/.exec(address)!
  const filled = [page, place].map((part) => part.replace(TOKENS, `$1${value}$3${value}`)).join('')
  return `${filled}${filled.includes('?') ? '&' : '?'}token=${value}`
}
