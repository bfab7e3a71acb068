/*
 * Checks which stretches of time are asked for as the recordings of a day are paged through. The
 * camera service is faked, and the start and end of each request are compared.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { apiDeviceCameraLivePlayback } from '@/api/cameraLive'
import { useRecordings } from './useRecordings'

vi.mock(import('@/api/cameraLive'), async (original) => ({
  ...(await original()),
  apiDeviceCameraLivePlayback: vi.fn(),
}))

const MINUTE = 60_000
const midnight = new Date(2027, 0, 5).getTime()
/**
 * The last millisecond of the day.
 */
const endOfDay = midnight + 24 * 60 * MINUTE - 1
const asked = () =>
  vi.mocked(apiDeviceCameraLivePlayback).mock.calls.map(([{ startTime, endTime }]) => [startTime, endTime])

/** Spans of a minute, one after the other. */
const answer = (from: number, count: number) => {
  const times = Array.from({ length: count }, (_, index) => ({
    start: from + index * MINUTE,
    end: from + (index + 1) * MINUTE,
  }))
  // Holds for one request only, so each page needs an answer of its own.
  vi.mocked(apiDeviceCameraLivePlayback).mockResolvedValueOnce({ status: true, data: { times } })
}

// Drops the recorded calls as well as answers that were not used.
beforeEach(() => void vi.mocked(apiDeviceCameraLivePlayback).mockReset())

it('goes on from the last span to the end of the same day, also after a failure', async () => {
  const { spans, choose } = useRecordings('7', 0)
  // Exactly a full page, so there may be more.
  answer(midnight, 64)
  await choose(midnight)
  vi.mocked(apiDeviceCameraLivePlayback).mockRejectedValueOnce(new Error())
  await spans.more()
  expect([spans.state, spans.rows.length]).toEqual(['error', 64])
  // These 64 minutes end half a minute after the day does. The next page would start beyond the
  // day, so the list finishes without a fourth request.
  answer(endOfDay - 63.5 * MINUTE, 64)
  await spans.retry()
  await spans.more()
  // The failed request added no rows, so the retry asks for the same stretch.
  const next = [midnight + 64 * MINUTE, endOfDay]
  expect(asked()).toEqual([[midnight, endOfDay], next, next])
  expect([spans.state, spans.rows.length]).toEqual(['finished', 128])
})

it('asks for nothing more after fewer than a full page, and never for the time before the camera was hung up', async () => {
  const bound = midnight + 9 * 60 * MINUTE
  const { spans, choose } = useRecordings('7', bound)
  // One short of a full page, which ends the list.
  answer(bound, 63)
  await choose(midnight)
  await spans.more()
  expect(asked()).toEqual([[bound, endOfDay]])
})
