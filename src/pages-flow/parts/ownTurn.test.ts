/*
 * Runs `isOwnTurn` on a fresh user store for each case: ids that match, differ or are missing, and
 * a task already decided.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import type { WorkflowTaskInfo } from '@/api/approval'
import type { UserInfo } from '@/api/session'
import { useUserStore } from '@/stores/userState'
import { isOwnTurn } from './ownTurn'

it.each<[string, boolean, Partial<WorkflowTaskInfo>, string?]>([
  ['waits for the user', true, { currentUserId: '7' }, '7'],
  ['waits for somebody else', false, { currentUserId: '8' }, '7'],
  ['names nobody', true, {}, '7'],
  ['can’t be compared, since the user isn’t known', true, { currentUserId: '8' }],
  ['has been decided', false, { currentUserId: '7', auditStatus: '已审核' }, '7'],
])('a task that %s: %s', (_, expected, task, id) => {
  setActivePinia(createPinia())
  // Without an id the store holds null, so the pending task counts as the user's own although it
  // names approver 8.
  useUserStore().userInfo = id ? ({ id } as UserInfo) : null
  expect(isOwnTurn({ auditStatus: '待审核', ...task })).toBe(expected)
})
