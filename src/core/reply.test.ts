/*
 * Checks that the server's nulls are dropped without shifting a series of numbers, and that codes
 * match in either form.
 */
import { expect, it } from 'vitest'
import { hasCode, withoutNulls } from './reply'

// `rows` holds an object, so its null entry goes; `series` holds none, so its null keeps its
// place.
it('leaves out what the server lacks, but moves no figure of a series', () => {
  const reply = { data: { name: null, rows: [null, { id: '1', tags: null }], series: [3, null, 5] }, count: 0 }
  expect(withoutNulls(reply)).toStrictEqual({ data: { rows: [{ id: '1' }], series: [3, null, 5] }, count: 0 })
})

it('knows a code whether it comes as a text or as a number', () => {
  expect([{ code: '500005' }, { code: 500005 }, {}, null].map((reply) => hasCode(reply, '500005'))).toEqual([
    true,
    true,
    false,
    false,
  ])
})
