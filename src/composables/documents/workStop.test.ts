/*
 * Checks which day a resumption starts with, against a clock held at one afternoon.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { dayjs } from '@/core/date'
import { toResumption, type WorkStop } from './workStop'

beforeEach(() => void vi.useFakeTimers({ now: dayjs('2027-03-10 15:30').valueOf() }))
afterEach(() => void vi.useRealTimers())

it.each([
  ['that has begun', '2027-03-02 09:00', '2027-03-10'],
  ['of today', '2027-03-10 18:00', '2027-03-10'],
  ['that is still to come', '2027-03-15 09:00', '2027-03-15'],
])('ends a stop %s neither before it nor in the past', (_, stopped, first) => {
  // The stop brings a text and an attachment of its own, so the expectation also proves that
  // neither is carried over into the resumption.
  const stop = { stopReturnDate: dayjs(stopped).valueOf(), description: '停工', attachments: [{}] } as WorkStop
  const firstDay = dayjs(first).valueOf()
  const description = `尊敬的业主，您的工地已于${first}复工`
  expect(toResumption(stop)).toEqual({ firstDay, stopReturnDate: firstDay, description, attachments: [] })
})
