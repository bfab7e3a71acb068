// @vitest-environment node
import { beforeEach, describe, expect, it } from 'vitest'
import { GUIDE, MANAGER, NEWCOMER, PASSWORD, SMS_CODE, TestClient } from './testClient.ts'

let client: TestClient
beforeEach(() => {
  client = new TestClient()
})

const SOURCES = 'root_erp_customer_source'
/**
 * The two ways to sign in differ in `authType` and in what proves the caller; both go to the same
 * address.
 */
const byPassword = (phone: string, password = PASSWORD) => ({ authType: 'PhonePassword', phone, password })
const bySms = (phone: string) => ({ authType: 'PhoneVerifyCode', phone, verifyCode: SMS_CODE })

describe('signing in', () => {
  it('opens a session with the password and ends it with the log-out', async () => {
    expect(await client.post('/auth/login', byPassword(MANAGER, 'wrong'))).toMatchObject({ status: false, data: null })
    // The log-in answers the token as its data, and the test hands it to the client for the calls
    // that follow.
    client.token = (await client.post('/auth/login', byPassword(MANAGER))).data
    expect((await client.get('/user/getCurrentUser')).data).toMatchObject({ phone: MANAGER, tenant: { id: '1001' } })
    await client.post('/auth/logout')
    // The token is still sent but its session is gone, which gives 110005; with no token at all
    // the answer is 110001.
    expect(await client.get('/user/getCurrentUser')).toMatchObject({ status: false, code: 110005 })
    client.token = ''
    expect(await client.get('/user/getCurrentUser')).toMatchObject({ status: false, code: 110001 })
  })

  it('takes an SMS code only from the phone that it was sent to', async () => {
    // The right code is refused as long as none has been sent to this phone, and a request to send
    // one with another key is refused too.
    expect((await client.post('/auth/login', bySms(MANAGER))).status).toBe(false)
    expect((await client.sendSmsCode(MANAGER, 'another key')).status).toBe(false)
    expect((await client.sendSmsCode(MANAGER)).status).toBe(true)
    expect((await client.post('/auth/login', bySms(MANAGER))).status).toBe(true)
    // The code went to the first phone, so the same digits do not open the second.
    expect((await client.post('/auth/login', bySms(NEWCOMER))).status).toBe(false)
  })

  it('lets a newcomer in by SMS code to choose a first password', async () => {
    // An account without a password answers a code of its own, apart from an ordinary refusal.
    expect((await client.post('/auth/login', byPassword(NEWCOMER, ''))).code).toBe(500006)
    await client.sendSmsCode(NEWCOMER)
    client.token = (await client.post('/auth/login', bySms(NEWCOMER))).data
    const password = { scene: 'INITIALIZE_THE_PASSWORD', newPassword: 'Villa2028' }
    expect((await client.get('/user/getCurrentUser')).data.changePasswordOnFirstLogon).toBe(true)
    await client.post('/auth/updatePassword', password)
    expect((await client.get('/user/getCurrentUser')).data.changePasswordOnFirstLogon).toBe(false)
    expect((await client.post('/auth/login', byPassword(NEWCOMER, 'Villa2028'))).status).toBe(true)
    // The first password could be set with the session alone. Now that there is one, the same call
    // is refused.
    expect((await client.post('/auth/updatePassword', password)).status, 'the second time needs a code').toBe(false)
  })
})

describe('a phone number with two companies', () => {
  it('chooses one, and switches both the user and the records', async () => {
    const { code, data } = await client.post('/auth/login', byPassword(GUIDE))
    // Signing in stops half-way here: instead of a token the reply brings the accounts to choose
    // from and a code that proves the password was right.
    expect([code, data.users.length]).toEqual([500005, 2])
    // That code takes the place of the password in the second step and is good only for the
    // accounts offered with it.
    const choice = { authType: 'MultiUser', verifyCode: data.code }
    expect((await client.post('/auth/login', { ...choice, user: '10011001' })).status, "somebody else's").toBe(false)
    client.token = (await client.post('/auth/login', { ...choice, user: data.users[0].id })).data

    const customers = async () => (await client.post('/customer/page', { tableType: 'myServe' })).data.records
    const sources = async (): Promise<string[]> => {
      // One type is asked for, so the first tree is the one wanted; its children hold the sources.
      const [{ children }] = (await client.post('/dict/selectDictTreeByType', { typeList: [SOURCES] })).data
      return children.map(({ value }: { value: string }) => value)
    }
    const [before, sourcesBefore] = [await customers(), await sources()]
    const tenants = (await client.get('/auth/listTenant')).data
    // The token stays the same. The session behind it moves to the other company, and each later
    // call reads its records from there.
    await client.get('/auth/switchTenant', { id: tenants[1].id })
    expect((await client.get('/tenant/manager/currentTenant')).data.corpName).toBe(tenants[1].corpName)
    expect((await client.get('/user/getCurrentUser')).data.tenant).toEqual(tenants[1])
    const [after, sourcesAfter] = [await customers(), await sources()]
    expect(after[0].id).not.toBe(before[0].id)
    expect(sourcesAfter).not.toEqual(sourcesBefore)
    // Customers and dictionary must switch together: a customer of the new company carries a
    // source from the new company's list.
    expect(sourcesAfter).toContain(after[0].customerSource)
    expect((await client.post('/common/messagePageByCriteria')).status).toBe(true)
    expect((await client.get('/auth/switchTenant', { id: '1003' })).status, 'no account there').toBe(false)
  })
})

it('takes a company in, whose founder can sign in at once', async () => {
  const phone = '13912345678'
  // Sent once and used twice, first to join and then to sign in, so joining must not use the code
  // up.
  await client.sendSmsCode(phone)
  const form = { corpName: '杭州新居装饰', contactName: '钱多多', contactPhone: phone, verifyCode: SMS_CODE }
  expect((await client.post('/tenant/join', form)).status).toBe(true)
  client.token = (await client.post('/auth/login', bySms(phone))).data
  expect((await client.get('/varnelOrg/checkTenantVarnelOrgRelation')).status, 'not bound to a mall yet').toBe(false)
  // A new company begins with records of its own, without the customers of the others.
  expect((await client.post('/customer/page', { tableType: 'myManage' })).data.total).toBe(0)
})
