/*
 * Checks the two texts about a camera's offline time, its length and its moment, for all accepted
 * forms of time.
 */
import { expect, it } from 'vitest'
import { formatOfflineDuration, formatOfflineMoment } from './offlineTexts'

const SINCE = new Date(2024, 2, 5, 8, 7, 9).valueOf()
const [SECOND, MINUTE, HOUR, DAY] = [1000, 60_000, 3_600_000, 86_400_000]

// A start in the future counts as 0, and part of a second is dropped. Days, hours and minutes of
// zero are left out, but seconds are always named.
it.each([
  [-5 * SECOND, '0秒'],
  [59_999, '59秒'],
  [HOUR, '1时0秒'],
  [DAY + 5 * MINUTE + 3 * SECOND, '1天5分3秒'],
  [DAY + HOUR + MINUTE + SECOND, '1天1时1分1秒'],
])('counts %i ms as %s', (passed, text) => expect(formatOfflineDuration(SINCE, SINCE + passed)).toBe(text))

it('reads every kind of time, and says nothing of others', () => {
  // Number, digits in a string and written date all mean the same local moment.
  for (const time of [SINCE, String(SINCE), '2024-03-05 08:07:09']) {
    expect(formatOfflineMoment(time)).toBe('2024年03月05日 08:07:09')
    expect(formatOfflineDuration(time, SINCE + MINUTE)).toBe('1分0秒')
  }
  for (const time of [undefined, '', 'soon']) {
    expect([formatOfflineMoment(time), formatOfflineDuration(time, SINCE)]).toEqual(['', ''])
  }
})
