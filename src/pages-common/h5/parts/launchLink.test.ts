/*
 * Checks the links built from the download page's parameters, the schemes that are refused, and
 * what is read from a user agent.
 */
import { describe, expect, it } from 'vitest'
import { launchLink, visitorOf } from './launchLink'

describe('launchLink', () => {
  // Covers bare links, both kinds of record and encoded parameters: pages-flow%2Fdetails has to
  // come out as pages-flow/details.
  it.each([
    [{}, 'tesseraInterior://'],
    [
      { toPath: 'projectDetail', projectId: '5', customerId: '9' },
      'tesseraInterior://pages-project/project-detail/index?id=5',
    ],
    [{ toPath: 'projectDetail' }, 'tesseraInterior://'],
    [{ customerId: '9' }, 'tesseraInterior://pages-project/customer-info/index?id=9&isCheckTenant=true'],
    [{ toPath: 'pages-flow%2Fdetails', query: 'id%3D3', appUrl: 'partnerApp' }, 'partnerApp://pages-flow/details?id=3'],
  ])('%o leads to %s', (query, link) => expect(launchLink(query)).toBe(link))

  // The capitals show that case doesn't matter; the last entry fails for its colon and brackets,
  // not by the list of schemes.
  it.each(['javascript', 'JavaScript', 'https', 'intent', 'javascript:alert(1)//'])(
    'never uses "%s" as the scheme',
    (appUrl) => {
      // Only the scheme is replaced; the page x is kept.
      expect(launchLink({ appUrl, toPath: 'x' })).toBe('tesseraInterior://x')
    },
  )
})

it.each([
  ['Mozilla/5.0 (Linux; Android 14) AppleWebKit/537 Mobile', { isPhone: true, platform: 'Android', inWechat: false }],
  ['Mozilla/5.0 (iPhone; CPU) AppleWebKit/605 MicroMessenger/8', { isPhone: true, platform: 'iPhone', inWechat: true }],
  ['Mozilla/5.0 (iPad; CPU OS 17) AppleWebKit/605', { isPhone: true, platform: 'iPad', inWechat: false }],
  ['curl/8', { isPhone: false, platform: 'pc', inWechat: false }],
])('knows the visitor by "%s"', (agent, visitor) => expect(visitorOf(agent)).toEqual(visitor))
