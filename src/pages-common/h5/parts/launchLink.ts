/*
 * Builds the link that opens the app from the parameters of a web address, and reads from a user
 * agent what device is visiting. launchLink decodes the target first, then tries the project page,
 * the customer page and finally any other path.
 */
import { decodeSafely } from '@/core/query'

const DEFAULT_SCHEME = 'tesseraInterior'
/**
 * Letters and digits only, so a colon or slash can't slip in ahead of the "://".
 */
const PLAIN_SCHEME = /^[a-z][a-z0-9]*$/i
/** Schemes that a page must never be sent to from a link's parameter. */
const BROWSER_SCHEMES = ['javascript', 'data', 'vbscript', 'blob', 'file', 'about', 'http', 'https', 'intent']

type LinkQuery = Partial<Record<'appUrl' | 'toPath' | 'projectId' | 'customerId' | 'query', string>>

function schemeOf(appUrl = '') {
  // Lower case for the comparison, as schemes ignore case.
  const isAppScheme = PLAIN_SCHEME.test(appUrl) && !BROWSER_SCHEMES.includes(appUrl.toLowerCase())
  return isAppScheme ? appUrl : DEFAULT_SCHEME
}

/** The link that opens the installed app at the page that the address of the download page names. */
export function launchLink({ appUrl, toPath = '', projectId, customerId, query = '' }: LinkQuery) {
  const target = decodeSafely(toPath)
  const open = (page: string) => `${schemeOf(appUrl)}://${page}`
  if (target === 'projectDetail') {
    // The project id wins over the customer id; with neither, record is falsy and the bare link is
    // returned.
    const record = projectId
      ? `id=${encodeURIComponent(projectId)}`
      : customerId && `customerId=${encodeURIComponent(customerId)}`
    return record ? open(`pages-project/project-detail/index?${record}`) : `${DEFAULT_SCHEME}://`
  }
  if (customerId && (!target || target === 'customerDetail')) {
    return open(`pages-project/customer-info/index?id=${encodeURIComponent(customerId)}&isCheckTenant=true`)
  }
  if (!target) return `${DEFAULT_SCHEME}://`
  // The query is decoded as a whole: id%3D3 becomes ?id=3.
  return open(target + (query && `?${decodeSafely(query)}`))
}

export interface Visitor {
  isPhone: boolean
  platform: 'Android' | 'iPhone' | 'iPad' | 'pc'
  inWechat: boolean
}

export function visitorOf(userAgent: string): Visitor {
  const agent = userAgent.toLowerCase()
  const has = (...words: string[]) => words.some((word) => agent.includes(word))
  const isPhone = has('mobile', 'android', 'iphone', 'ipad', 'ipod', 'applewebkit')
  // Android browsers name AppleWebKit too, so Android has to be ruled out first.
  const isApple = !has('android') && has('iphone', 'ipad', 'ipod', 'applewebkit')
  const phone = isApple ? (has('ipad') ? 'iPad' : 'iPhone') : 'Android'
  return { isPhone, platform: isPhone ? phone : 'pc', inWechat: has('micromessenger') }
}
