import { expect, it } from 'vitest'
import { choicesIn, withStatus } from './formData'

it.each([
  ['{"id":"1","visible":1}', '{"id":"1","visible":1,"status":1}'],
  ['', ''],
  ['no record', 'no record'],
])('sends %s as %s', (text, sent) => expect(withStatus(text, 1)).toBe(sent))

it('remembers the people that were chosen for a site', () => {
  const text = '{"materialManId":"9","projectManagerId":"","engineeringManagerId":"7"}'
  expect(choicesIn(text)).toEqual([
    { businessType: 'PROJECT_REVIEW', selectionType: 'ENGINEERING_MANAGER', valueList: ['7'] },
    { businessType: 'PROJECT_REVIEW', selectionType: 'MATERIAL_MAN', valueList: ['9'] },
  ])
  expect([choicesIn(''), choicesIn('no record')]).toEqual([[], []])
})
