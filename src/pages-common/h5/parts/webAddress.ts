import { isOwnPage, isWebAddress } from '@/core/hosts'
import { decodeSafely } from '@/core/query'

/** The web address that a page was opened with, encoded once more or not; empty for anything else. */
export function readAddress(text = '') {
  const address = isWebAddress(text) ? text : decodeSafely(text)
  return isWebAddress(address) && URL.canParse(address) ? address : ''
}

/** Only own pages are told the token. They may read their parameters behind a "#": it goes wherever theirs are. */
export function withToken(address: string, token: string | null) {
  if (!token || !isOwnPage(address)) return address
  return `${address}${address.includes('?') ? '&' : '?'}token=${encodeURIComponent(token)}`
}
