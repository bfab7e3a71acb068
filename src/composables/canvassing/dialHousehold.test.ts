/*
 * Follows a call through the fake phone and the fake server: the number is revealed, dialled,
 * noted for customers and counted last.
 */
import { beforeEach, expect, it } from 'vitest'
import { phone } from '@/platform/shell'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { dialHousehold } from './dialHousehold'

beforeEach(() => {
  phone.answers = { dial: true }
  phone.calls.length = 0
})

/**
 * Tests hand over copies, because `dialHousehold` raises `callCount` on the object it gets; here
 * it must stay 2.
 */
const DOOR = { id: '7', tel: '138****5678', callCount: 2 }

it.each([
  ['counts a call to an owner', {}, []],
  ['notes one to a customer as well', { ccustomerId: 'c' }, ['c']],
])('%s', async (_, filed, noted) => {
  const sent = fakeServer(() => ok('13812345678'))
  const door = { ...DOOR, ...filed }
  await dialHousehold(door)
  expect(phone.calls).toEqual([{ name: 'dial', args: ['13812345678'] }])
  const notes = sent.filter(({ path }) => path.endsWith('/followup/save'))
  expect(notes.map(({ data }) => data.customerId)).toEqual(noted)
  expect(sent.at(-1)!.path).toMatch(/callCount\/7$/)
  expect(door.callCount).toBe(3)
})

it('counts no call to a number that stays hidden', async () => {
  const sent = fakeServer(() => refused('无权查看'))
  await dialHousehold({ ...DOOR })
  // The single request is the refused lookup; nothing is dialled, noted or counted after it.
  expect([phone.calls, sent.length]).toEqual([[], 1])
})
