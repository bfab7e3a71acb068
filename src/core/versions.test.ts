/*
 * Runs compareVersions over pairs with missing parts, plain numbers and an absent argument.
 */
import { expect, it } from 'vitest'
import { compareVersions } from './versions'

it.each([
  ['1.2', '1.2.0', 0],
  ['1.2.1', '1.2', 1],
  ['100', '101', -1],
  [9, '10', -1],
  [undefined, '0', 0],
  ['1.10', '1.9', 1],
])('compares %s with %s: %i', (first, second, result) => {
  expect(compareVersions(first, second)).toBe(result)
})
