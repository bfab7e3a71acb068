/*
 * Runs eight sample items, an open and a finished one for each of four types, through the
 * choosable rule. Every expected string lists the names that remain, in the order of the samples.
 */
import { expect, it } from 'vitest'
import { isChoosable, type Purpose } from './choosable'

/**
 * DONE has to equal the FINISHED that the rule compares with, or the items marked "!" would pass
 * for open.
 */
const [OPEN, DONE] = [0, 2]
/** Open and finished items of each type, as "1" and "1!". */
const items = [1, 2, 3, 4].flatMap((type) => [
  { name: `${type}`, type, status: OPEN },
  { name: `${type}!`, type, status: DONE },
])

/**
 * All actions are allowed by default, so the first table tests the purpose alone.
 */
const choosable = (purpose: Purpose, isAllowed = (_action: string) => true) =>
  items.flatMap((item) => (isChoosable(item, purpose, isAllowed) ? item.name : [])).join(' ')

it.each<[string, Purpose, string]>([
  ['a broadcast', { workType: '1' }, '1'],
  ['an inspection', { workType: '2' }, '1 1! 2 2!'],
  ['an acceptance', { workType: '3' }, '3'],
  ['a rectification', { workType: '-1' }, '1 1! 2 2! 3 3! 4 4!'],
  ['a postponement', { completeSelect: 'yes' }, '1 1! 2 2! 3 3! 4 4!'],
  ['finishing', { finished: 'true' }, '1 2 4'],
  ['taking a finish back', { finishedCancel: 'true', completeSelect: 'true' }, '1! 2! 3! 4!'],
])('offers the nodes and tasks that fit %s', (_name, purpose, offered) => {
  expect(choosable(purpose)).toBe(offered)
})

it('offers nothing that the user may not do with the site', () => {
  const noAcceptance = (action: string) => action !== 'acceptance'
  expect(choosable({ workType: '-1' }, noAcceptance)).toBe('1 1! 2 2! 4 4!')
  expect(choosable({ completeSelect: 'yes' }, () => false)).toBe('')
  // Type 8 has no action to check, so it is refused even where everything is allowed and all types
  // are wanted.
  expect(isChoosable({ name: '', type: 8 }, { workType: '-1' }, () => true)).toBe(false)
})
