/*
 * Checks which addresses get the session's token appended and which stay as they are, and which
 * scanned or passed texts count as web addresses. Most cases run against the modules as first
 * loaded; one loads them anew under other environment values.
 */
import { expect, it, vi } from 'vitest'
import { envConfig } from '@/core/config'
import { readAddress, withToken } from './webAddress'

// Added after the imports have run, so the cases below rely on the host list being read when an
// address is checked.
envConfig.ownWebHosts.push('cameras.example.com')

// The token 'a+b' must arrive as a%2Bb, since a bare plus reads as a space in a query. In the row
// with both parameters empty, the pair behind the "#" is filled in and one more token is appended.
it.each([
  ['https://cameras.example.com/live', 'https://cameras.example.com/live?token=a%2Bb'],
  ['https://cameras.example.com/#/live?deviceId=7', 'https://cameras.example.com/#/live?deviceId=7&token=a%2Bb'],
  [`${location.origin}/tools`, `${location.origin}/tools?token=a%2Bb`],
  [
    'https://cameras.example.com/?v=2#/live?token=&authorization=&isApp=true',
    'https://cameras.example.com/?v=2#/live?token=a%2Bb&authorization=a%2Bb&isApp=true&token=a%2Bb',
  ],
  // A key of its own, as contracts that wait to be signed have.
  ['https://cameras.example.com/sign?token=key&id=7', 'https://cameras.example.com/sign?token=key&id=7&token=a%2Bb'],
  // Decoded, these would name another host, and none.
  ...['/%09/%5Bx', '/%0a/evil.net'].map((path) => [location.origin + path, `${location.origin}${path}?token=a%2Bb`]),
])('hands the token to the own page %s', (address, shown) => {
  expect(withToken(address, 'a+b')).toBe(shown)
  // Without a session even an own page gets its address back unchanged.
  expect(withToken(address, null)).toBe(address)
})

// The own host's name stands in the query, as the start of a longer host, as user info, in the
// fragment, with another port or after a backslash, which browsers read as a slash. The paths
// reach the bucket in other spellings: %62 is "b", and %ff can't be decoded as UTF-8.
it.each([
  'https://example.com/?from=cameras.example.com',
  'https://cameras.example.com.evil.net/',
  'https://cameras.example.com@evil.net/',
  'https://evil.net/#@cameras.example.com',
  'https://cameras.example.com:8443/',
  'https://evil.net\\@cameras.example.com/',
  // Anybody may have uploaded a page there.
  ...['/bucket/offer.html', '/Bucket/a', '//bucket/a', '/tools/..%2fbucket/a', '/%62ucket/%ff', '/bucket'].map(
    (path) => location.origin + path,
  ),
])('keeps the token from %s', (address) => expect(withToken(address, 'secret')).toBe(address))

it('keeps the token from files also where they lie on own hosts, or are delivered by them', async () => {
  vi.stubEnv('VITE_OWN_WEB_HOSTS', 'files.example.com,cdn.example.com,tools.example.com')
  vi.stubEnv('VITE_OSS_CDN_URL', 'https://files.example.com/')
  vi.stubEnv('VITE_OSS_HOST_MAP', 'demo.bucket.example=cdn.example.com')
  // Without the reset the import would return the modules already evaluated under the former
  // environment.
  vi.resetModules()
  const deployed = await import('./webAddress')
  vi.unstubAllEnvs()
  // Both hosts are listed as own, yet one serves the file store and the other is a target in the
  // host map; that outweighs the listing.
  for (const address of ['https://files.example.com/a.html', 'http://cdn.example.com/a.html']) {
    expect(deployed.withToken(address, 'secret')).toBe(address)
  }
  expect(deployed.withToken('https://tools.example.com/', 'secret')).toContain('secret')
})

it('lets nobody in as the one who passed the address on', () => {
  // Equal values of token and authorization mark a session's pair, so both are replaced. The
  // nested "?token=" stays, as no authorization follows it.
  const copied = 'https://cameras.example.com/?token=theirs&authorization=theirs&to=https://evil.net/?token='
  expect(withToken(copied, 'mine')).toBe(
    'https://cameras.example.com/?token=mine&authorization=mine&to=https://evil.net/?token=&token=mine',
  )
})

it('opens web addresses only, also encoded once more', () => {
  const address = 'https://example.com/a?next=https%3A%2F%2Fb.example.com'
  expect(readAddress(address)).toBe(address)
  // Only text that isn't yet a web address is decoded, so the %3A inside the query survives.
  expect(readAddress(encodeURIComponent(address))).toBe(address)
  for (const text of [
    'javascript:alert(1)',
    'javascript%3Aalert(1)',
    'data:text/html,hi',
    '6901234567892',
    'http://',
    '%',
  ]) {
    expect(readAddress(text)).toBe('')
  }
})
