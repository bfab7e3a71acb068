/*
 * Checks the range of days a report covers and the labels its tiles get.
 */
import { expect, it } from 'vitest'
import { formatDate } from '@/core/date'
import { getReportDateRange, workLabels } from './report'

// 'year' is no kind of report, so the last case falls back to the single day.
it.each([
  ['2024-05-08', 'week', '2024-05-06', '2024-05-12'],
  ['2024-05-12', 'week', '2024-05-06', '2024-05-12'],
  ['2024-02-10', 'month', '2024-02-01', '2024-02-29'],
  ['2024-05-08', 'year', '2024-05-08', '2024-05-08'],
])('knows that %s lies in the %s from %s to %s', (day, type, first, last) => {
  const moments = getReportDateRange(Date.parse(`${day}T12:00:00+08:00`), type)
  expect(moments.map((moment) => formatDate(moment, 'yyyy-MM-dd HH:mm:ss'))).toEqual([
    `${first} 00:00:00`,
    `${last} 23:59:59`,
  ])
})

it('counts for each reader and period what the reader answers for', () => {
  expect(Object.values(workLabels('PROJECT_MANAGER', 'date'))).toEqual([
    '播报工地',
    '未播报工地',
    '开工工地',
    '竣工工地',
  ])
  // Six inspection and acceptance tiles plus three of the four shared ones, as the '竣工工地' tile is
  // for daily reports.
  expect(Object.values(workLabels('ENGINEERING_MANAGER', 'month'))).toHaveLength(9)
})
