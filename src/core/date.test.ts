/*
 * Pins down which inputs formatDate reads, what it writes, and where weeks and days end. Expected
 * dates are built from local parts, so the results don't hang on the machine's time zone.
 */
import { afterEach, describe, expect, it, vi } from 'vitest'
import { dayjs, endOfDay, formatDate } from './date'

afterEach(() => vi.useRealTimers())

describe('formatDate', () => {
  const morning = new Date(2024, 4, 6, 8, 5)

  it.each([
    ['a date', morning],
    ['milliseconds', morning.getTime()],
    ['milliseconds as text', String(morning.getTime())],
    ['a text of the server', '2024-05-06 08:05:00'],
    ['a text without leading zeros', '2024/5/6 8:05:00'],
    ['ISO text', morning.toISOString()],
  ])('reads %s', (_case, value) => {
    expect(formatDate(value, 'yyyy/MM/dd HH:mm')).toBe('2024/05/06 08:05')
  })

  // Eight characters are exempt from being read as milliseconds, which would land in 1970.
  it('reads eight digits as a day', () => {
    expect(formatDate('20240506')).toBe('2024-05-06')
  })

  // The last one looks like a date, but its month 13 is refused before dayjs could roll it over.
  it.each([0, '0', '', null, undefined, NaN, new Date(NaN), '2024-13-45'])('shows nothing for %s', (value) => {
    expect(formatDate(value)).toBe('')
  })

  it('knows every token', () => {
    expect(formatDate(morning, 'yy年M月d日 星期W H:m:s')).toBe('24年5月6日 星期一 8:5:0')
    expect(formatDate(new Date(2024, 4, 5), 'yyyyMMdd W')).toBe('20240505 日')
  })

  // Neither a number nor a date at its start, the text is taken as the format.
  it('gives the present time when it is called with a format alone', () => {
    vi.setSystemTime(morning)
    expect(formatDate('yyyy年MM月dd日')).toBe('2024年05月06日')
  })
})

// 12 May 2024 is a Sunday, so its week began on the 6th.
it('begins weeks on Monday and ends days with their last millisecond', () => {
  const sunday = new Date(2024, 4, 12, 9)
  expect(formatDate(dayjs(sunday).startOf('week'))).toBe('2024-05-06')
  expect(endOfDay(sunday)).toBe(new Date(2024, 4, 12).getTime() + 86_399_999)
})
