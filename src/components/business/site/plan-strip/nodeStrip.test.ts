/*
 * Builds strips from bare status numbers and checks how far the site has got, and how the start of
 * work leads the list.
 */
import { expect, it } from 'vitest'
import type { ProjectInfo } from '@/api/project'
import { progressOf, toNodeStrip } from './nodeStrip'

/**
 * Months count from 0 in `Date`, so 2 is March and the strip says 03-09.
 */
const site = (constructionStatus: ProjectInfo['constructionStatus']) =>
  ({ id: '1', customerId: '2', constructionStatus, planStartDt: new Date(2026, 2, 9).getTime() }) as ProjectInfo
const plan = (...states: number[]) => states.map((status) => ({ name: '水电工程', status }))

// The start of work takes cell 0 and moves each task on by one. `plan(2, 1, 0)` becomes 2, 2, 1,
// 0: the last begun node has index 2 and is in progress, giving 2; were it finished, 2.5.
it.each([
  ['a finished node lies behind the site', plan(2, 2, 0), 2.5],
  ['a node in progress lies before it', plan(2, 1, 0), 2],
  ['a later node may have been begun first', plan(2, 0, 1, 0), 3],
  ['nothing but the start is done', plan(0, 0), 0.5],
])('%s', (_, tasks, cells) => expect(progressOf(toNodeStrip(tasks, site(0)))).toBe(cells))

it('leads the nodes with the start of work, which a waiting site still has before it', () => {
  expect(toNodeStrip(plan(0), site(0))[0]).toEqual({ name: '开工', plannedTime: '03-09', planOffset: 0, status: 2 })
  expect(toNodeStrip(plan(0), site(1))[0]!.status).toBe(0)
  expect(toNodeStrip([], site(0))).toEqual([])
})
