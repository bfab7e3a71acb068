/*
 * Runs the gateway's token handling against a fake server that numbers its tokens, so an expected
 * "token-2" shows that a second one was fetched. Time stands still unless a test moves it, and the
 * session is whatever the two variables below hold when they are read. The recorded requests tell
 * how often the gateway was asked, and with what.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { gatewayGet, gatewayRequest, getUnifiedToken, resetUnifiedToken } from './gateway'
import { restClient } from './rest'
import { connectSession } from './session'

const TOKEN_PATH = '/service/auth/unifiedToken'
let sessionToken: string | null
let session: number

/** Hands out "token-1", "token-2" … and answers everything else by the function. */
function gateway(answer: (token: string | null) => unknown = () => ok(), tokenExpiredSeconds?: number) {
  let issued = 0
  return fakeServer(({ path, headers }) =>
    path === TOKEN_PATH
      ? ok({ token: `token-${++issued}`, tokenExpiredSeconds })
      : answer(headers.get('oauth2-accesstoken')),
  )
}

beforeEach(() => {
  vi.useFakeTimers()
  // The token is kept in the module and outlives a test, so the next one could start with a token
  // already held.
  resetUnifiedToken()
  sessionToken = 'the-token'
  session = 1
  connectSession(() => session)
  restClient.connect({ sessionToken: () => sessionToken, endSession: () => {}, logError: () => {} })
})
afterEach(() => vi.useRealTimers())

it('keeps the token until a minute before its end, and for one session only', async () => {
  const sent = gateway()
  const tokens = [await getUnifiedToken(), await getUnifiedToken()]
  // The default 7200 seconds less 60 to spare make 7140; at exactly that moment `now < expiresAt`
  // no longer holds.
  vi.advanceTimersByTime(7140_000)
  tokens.push(await getUnifiedToken())
  // In another company the user's own token is the same.
  session = 2
  tokens.push(await getUnifiedToken())
  expect(tokens).toEqual(['token-1', 'token-1', 'token-2', 'token-3'])
  expect(sent[2]!.headers.get('Authorization')).toBe('the-token')
  sessionToken = null
  await expect(getUnifiedToken()).rejects.toThrow('当前用户未登录，无法获取 UC 网关 token')
})

it('says why no token was given', async () => {
  const answers = [refused('账号异常'), ok({}), new Response('')]
  // A failure stores nothing, so each call asks again and takes the next answer.
  fakeServer(() => answers.shift())
  await expect(getUnifiedToken()).rejects.toThrow('账号异常')
  await expect(getUnifiedToken()).rejects.toThrow('获取 UC 网关 token 失败')
  await expect(getUnifiedToken()).rejects.toThrow('获取 UC 网关 token 失败')
})

it('tries once more with a new token when the old one has expired', async () => {
  gateway((token) => (token === 'token-2' ? ok('there') : refused('Token is EXPIRED')))
  expect(await gatewayGet('/quota')).toEqual(ok('there'))
  // This server counts from 1 again while token-2 is still held: that is refused, then token-1 as
  // well, and the second refusal is returned.
  const always = gateway(() => refused('invalid token'))
  expect(await gatewayGet('/quota')).toMatchObject({ status: false, message: 'invalid token' })
  expect(always.filter(({ path }) => path === '/gateway/quota')).toHaveLength(2)
})

it('hands any other refusal to the caller', async () => {
  // Contains 失效 but not "token", so there is no second attempt: one request for the token, one for
  // the seal.
  const sent = gateway(() => refused('授权已失效'))
  const payload = { name: '王 & 李' }
  expect(await gatewayRequest({ path: '/seal', method: 'POST', payload, subAppCode: 'PC' })).toMatchObject({
    status: false,
    message: '授权已失效',
  })
  expect(sent).toHaveLength(2)
  expect(sent[1]).toMatchObject({ path: '/gateway/seal', data: payload })
  expect(sent[1]!.headers.get('subappcode')).toBe('PC')
})
