/*
 * Runs `findOrders` against a fake server that picks its reply by the end of the path. The tests
 * check the answer as well as the requests sent, because the search has to stop early when the
 * phone number or the services are lacking.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it } from 'vitest'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { findOrders } from './findOrders'

beforeEach(() => setActivePinia(createPinia()))

const FILED = 1000
const customer = { id: 'c', createTime: FILED }

/**
 * Newer than the customer's filing, so the filter by time would let it through: a query sent by
 * mistake would show in the answer.
 */
const strangers = [{ id: 'x', syncDt: FILED + 1 }]
const makers = (phone: unknown, services: object[] = [{ serviceId: 's' }], records: object[] = strangers) =>
  fakeServer(({ path }) => {
    if (path.endsWith('/decrypt/tel')) return phone
    if (path.endsWith('/customer/list')) return ok(services)
    return path.endsWith('/queryPage') ? ok({ records }) : ok([{ orgId: 'o' }])
  })

it.each([
  ['refused', refused('暂无权限'), { status: false }],
  ['missing', ok(null), { status: true, data: [] }],
  ['empty', ok(''), { status: true, data: [] }],
])('asks the makers for nobody when the phone number is %s', async (_, phone, answer) => {
  const sent = makers(phone)
  expect(await findOrders(customer)).toMatchObject(answer)
  expect(sent.map(({ path }) => path).filter((path) => path.includes('/proxy/'))).toEqual([])
})

it('asks for no orders when the makers do not know the customer', async () => {
  // One service lacks its id and the other has an empty one; both are dropped, which leaves
  // nothing to ask for.
  const sent = makers(ok('13800000000'), [{}, { serviceId: '' }])
  expect(await findOrders(customer)).toMatchObject({ data: [] })
  expect(sent.some(({ path }) => path.endsWith('/queryPage'))).toBe(false)
})

it('finds what was ordered since the customer was filed, by 20 services at most', async () => {
  const services = Array.from({ length: 25 }, (_, index) => ({ serviceId: `s${index}` }))
  // An order from the very moment of filing counts, one from just before does not, nor does one
  // without `syncDt`.
  const orders = [{ id: 'new', syncDt: FILED }, { id: 'old', syncDt: FILED - 1 }, { id: 'never sent' }]
  const sent = makers(ok('13800000000'), services, orders)
  expect(await findOrders(customer)).toMatchObject({ data: [{ id: 'new' }] })
  expect(sent.at(-1)!.data).toMatchObject({ orgIdInclude: ['o'], serviceIdInclude: { length: 20 } })
})
