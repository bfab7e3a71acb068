/*
 * Checks that workTypeName picks its name by construction mode and gives an empty string for
 * unknown codes.
 */
import { expect, it } from 'vitest'
import { workTypeName } from './workTypes'

it('calls a kind of work as the site is built', () => {
  expect(workTypeName('mugong', 'construction_package')).toBe('木工项目')
  expect(workTypeName('mugong', 'construction_own')).toBe('木工')
  expect(workTypeName('guanlifei')).toBe('')
})
