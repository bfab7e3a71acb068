/*
 * Covers what a decision sends, what is kept for a task, and which people are read back from it.
 */
import { expect, it } from 'vitest'
import { choicesIn, keepFormData, keptFormData, withStatus } from './formData'

// Only a parsed record gains the status; empty and unparsable texts pass unchanged.
it.each([
  ['{"id":"1","visible":1}', '{"id":"1","visible":1,"status":1}'],
  ['', ''],
  ['no record', 'no record'],
])('sends %s as %s', (text, sent) => expect(withStatus(text, 1)).toBe(sent))

it('hands corrections only to the task for which they were made', () => {
  const task = { taskId: '1', processInstanceId: 'p' }
  keepFormData(task, '{"id":"1"}')
  expect(keptFormData(task)).toBe('{"id":"1"}')
  // Both ids have to match, or the kept text counts as lost.
  expect(keptFormData({ ...task, taskId: '2' })).toBeUndefined()
  expect(keptFormData({ ...task, processInstanceId: 'q' })).toBeUndefined()
})

it('remembers the people that were chosen for a site', () => {
  const text = '{"materialManId":"9","projectManagerId":"","engineeringManagerId":"7"}'
  // The order follows the table of choices, not the text, and an empty id yields no entry.
  expect(choicesIn(text)).toEqual([
    { businessType: 'PROJECT_REVIEW', selectionType: 'ENGINEERING_MANAGER', valueList: ['7'] },
    { businessType: 'PROJECT_REVIEW', selectionType: 'MATERIAL_MAN', valueList: ['9'] },
  ])
  expect([choicesIn(''), choicesIn('no record')]).toEqual([[], []])
})
