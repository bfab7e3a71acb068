// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { Group } from './database.ts'
import { accepted, Refusal, Service } from './service.ts'

/**
 * One service for all tests. The hook resets the counter but not the kept answers, so each test
 * needs keys of its own.
 */
const service = new Service(new Group(''))
let visits = 0
let isClosed = false
// Counts how often it really ran; `loudly` makes it answer a ready `Response` instead of plain
// data, and both kinds must survive being repeated.
service.open.post('/visit', async ({ input }) => {
  await Promise.resolve()
  if (isClosed) throw new Refusal('系统繁忙')
  return input.loudly ? accepted('欢迎', ++visits) : ++visits
})

async function visit(key: string, data = {}, token = 'mine') {
  const headers = { Authorization: token, ...(key && { 'Idempotency-Key': key }) }
  return (await service.app.request('/visit', { method: 'POST', headers, body: JSON.stringify(data) })).json()
}

beforeEach(() => {
  visits = 0
  isClosed = false
})

it('acts once on a request that arrives again, also while the first one is still being answered', async () => {
  const twice = await Promise.all([visit('a', { loudly: true }), visit('a', { loudly: true })])
  // Had each request acted, the data would be 1, 2 and 3.
  expect([...twice, await visit('a', { loudly: true })]).toMatchObject(Array(3).fill({ message: '欢迎', data: 1 }))
})

it('acts anew with another key or none, for somebody else, and after a refusal', async () => {
  expect(await visit('b')).toMatchObject({ data: 1 })
  expect(await visit('c')).toMatchObject({ data: 2 })
  expect(await visit('b', {}, 'theirs')).toMatchObject({ data: 3 })
  expect([await visit(''), await visit('')]).toMatchObject([{ data: 4 }, { data: 5 }])
  isClosed = true
  expect(await visit('d')).toMatchObject({ status: false })
  isClosed = false
  // Key `d` is used again: the refusal was not kept, and it did not count, so 6 follows 5.
  expect(await visit('d')).toMatchObject({ data: 6 })
})
