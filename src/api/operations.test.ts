/*
 * Calls request functions of several api modules against a fake server that keeps what was sent,
 * then compares requests and results. The early tests look at how requests are assembled and
 * signed, the middle ones at how two answers become one number of days, the last at gateway calls,
 * which need a second token.
 */
import { createHmac } from 'node:crypto'
import { expect, it } from 'vitest'
import { envConfig } from '@/core/config'
import { restClient } from '@/core/rest'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { apiAuthSendVerifyCode, apiWechatCheckBind } from './account'
import { apiBrightleadVideochannelAll } from './content'
import { apiCrmecontractOrganizePage, apiElecsignEsignPubPsnOrgSealPage } from './contract'
import { apiCustomerPage } from './customer'
import { estimateTaskDuration } from './plan'
import { apiProjectInfoInfo } from './project'

it('adds fixed fields, wraps single values and fills paths', async () => {
  const sent = fakeServer(() => ok())
  await apiCustomerPage({ pageNo: 1, platformType: 'PC' })
  await apiProjectInfoInfo('7')
  await apiWechatCheckBind()
  // The caller's 'PC' gives way to the fixed 'APP', and the bare '7' arrives as the field id.
  expect(sent).toMatchObject([
    { method: 'POST', path: '/service/customer/page', data: { pageNo: 1, platformType: 'APP' } },
    { method: 'GET', path: '/service/projectInfo/info', data: { id: '7', platformType: 'APP' } },
    { method: 'GET', path: '/service/wechat/check/bind/B', data: {} },
  ])
})

it('signs each request for an SMS code anew', async () => {
  const sent = fakeServer(() => ok())
  await apiAuthSendVerifyCode({ phone: '13800000001' })
  await apiAuthSendVerifyCode({ phone: '13800000001' })
  const [first, second] = sent.map(({ data }) => data as Record<string, string>)
  // Phone, timestamp and nonce are signed in this order, with nothing between them.
  const message = first!.phone! + first!.timestamp + first!.nonce
  expect(first!.nonce).toMatch(/^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/)
  expect(first!.signature).toBe(createHmac('sha256', envConfig.messageSecretKey).update(message).digest('base64'))
  expect(second!.nonce).not.toBe(first!.nonce)
})

// Each row holds the rule's answer, the quotation's and the expected days: 2.2 alone rounds up to
// 3, 2.2 and 1.9 add up to 5 days, and -4 beside an empty answer stops at 0.
it.each([
  [ok(2.2), refused(), 3],
  [ok(2.2), ok(1.9), 5],
  [ok(null), ok(-4), 0],
])('reckons the days of a task from the answers that have any', async (rule, quotation, days) => {
  fakeServer(({ path }) => (path.endsWith('/getRule') ? rule : quotation))
  expect(await estimateTaskDuration('c', 's', 'overall')).toBe(days)
})

// With both answers refused the estimate rejects, since 0 would read as a task that takes no time.
it('never takes unknown days for none', async () => {
  fakeServer(() => refused())
  await expect(estimateTaskDuration('c', 's', 'overall')).rejects.toMatchObject({ status: false })
})

it('speaks to the gateway with its own token', async () => {
  restClient.connect({ sessionToken: () => 'session', endSession: () => {}, logError: () => {} })
  const organisation = { id: 'raw', authorizedOrganizeId: 'authorised' }
  const sent = fakeServer(({ path }) => {
    if (path.endsWith('/unifiedToken')) return ok({ token: 'unified' })
    if (path.endsWith('/organize/page')) return ok({ records: [organisation, { id: 'only' }], total: 2 })
    return path.endsWith('/seal/page') ? ok({ records: [{ id: 's', name: '公章' }] }) : refused()
  })

  await apiBrightleadVideochannelAll({ type: 2 })
  // Fetching the unified token is a request of its own, so the gateway call is the last one sent.
  expect(sent.at(-1)!.path).toBe('/gateway/brightlead/videochannel/all')
  expect(['token', 'Oauth2-AccessToken', 'Authorization'].map((name) => sent.at(-1)!.headers.get(name))).toEqual([
    'unified',
    'unified',
    'session',
  ])

  // The authorised id replaces id and rawId keeps the former one; without an authorised id both
  // are the same.
  expect(await apiCrmecontractOrganizePage()).toMatchObject({
    data: {
      total: 2,
      records: [
        { id: 'authorised', rawId: 'raw' },
        { id: 'only', rawId: 'only' },
      ],
    },
  })
  expect(await apiElecsignEsignPubPsnOrgSealPage({ psnOrgAuthId: 'o' })).toMatchObject({
    data: { records: [{ sealId: 's', sealName: '公章', psnOrgAuthId: 'o' }] },
  })
})
