/*
 * Makes up the recorded spans of one camera for the day that holds a given moment. Spans and
 * breaks alternate from morning to evening, drawn from a generator seeded for that camera and day,
 * and only then are those removed that the camera can't have recorded.
 */
import type { RecordedSpan } from '../../src/api/cameraLive.ts'
import { Random } from '../random.ts'
import type { SiteCamera } from './cameras.ts'

const MINUTE = 60_000
/**
 * Minutes after midnight: 470 is 7:50 and 1100 is 18:20.
 */
const [FIRST, LAST] = [7 * 60 + 50, 18 * 60 + 20]

/** Cameras record while something moves before them: while people work, with breaks. */
export function recordingsOf({ id, bindTime, onlineStatus, offlineTime }: SiteCamera, moment: number): RecordedSpan[] {
  const day = new Date(moment).setHours(0, 0, 0, 0)
  // The time of asking is not in the seed, so it doesn't change the spans drawn for a day.
  const random = new Random(`${id} ${day}`)
  const until = onlineStatus === 'online' ? Date.now() : Number(offlineTime)
  const spans: RecordedSpan[] = []
  let start = day + (FIRST + random.whole(0, 20)) * MINUTE
  // Only the start is bound to the evening limit; a last span may run past it by some minutes.
  while (start < day + LAST * MINUTE) {
    const end = start + random.whole(90, 560) * 1000
    spans.push({ start, end })
    start = end + random.whole(20, 200) * 1000
  }
  // Spans are dropped whole, never cut, so one still running now is missing until it has ended. An
  // offlineTime that gives NaN leaves none.
  return spans.filter((span) => span.start >= bindTime && span.end <= until)
}
