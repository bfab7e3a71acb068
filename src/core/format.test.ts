import { describe, expect, it } from 'vitest'
import * as format from './format'
import { decodeQuery } from './query'

describe('numbers', () => {
  it.each([
    ['12.345', '12.34'],
    ['1a2.5', '12.5'],
    ['12.3.4', '12.34'],
    ['..5', '.5'],
    ['-8,000.00元', '8000.00'],
  ])('holds the typed text %s to %s', (typed, kept) => {
    expect(format.sanitizeDecimalInput(typed)).toBe(kept)
  })

  it.each([
    ['-5.5', {}, '5.5'],
    ['-100.999', { signed: true }, '-100.99'],
    ['-', { signed: true }, '-'],
    ['007', { whole: true }, '7'],
    ['-3', { whole: true }, '3'],
    ['2.5', { whole: true }, '2.'],
    ['１２．５', {}, '12.5'],
    ['.', {}, '.'],
    ['.559', {}, '0.55'],
    ['-.5', { signed: true }, '-0.5'],
    ['1000.01', { most: 1000 }, '1000'],
  ])('takes for the typed text %s with %o %s', (typed, limits, kept) => {
    expect(format.typedNumber(typed, limits)).toBe(kept)
  })

  it.each([
    [null, 0],
    ['', 0],
    ['元', 0],
    ['3', '3.00'],
    ['12.5元', '12.50'],
    [-0.456, '-0.46'],
  ])('shows the amount %s as %s', (value, text) => {
    expect(format.formatDecimal(value)).toBe(text)
  })

  it.each([
    [undefined, '0'],
    [999, '999'],
    [1000, '1k+'],
    ['12345', '1w+'],
    [100_000, '10w+'],
    [1_234_567, '123w+'],
  ])('shortens the count %s to %s', (count, text) => {
    expect(format.abbreviateCount(count)).toBe(text)
  })

  it('fills the last row of a grid', () => {
    expect([7, 8, 0].map((count) => format.countToFillRow(count, 4))).toEqual([1, 0, 0])
  })
})

describe('texts', () => {
  it('keeps values of a query apart, whatever they hold', () => {
    const fields = { title: '三室&两厅=100%?#', id: '7' }
    const query = format.toQueryString({ ...fields, projectId: undefined })
    expect(query).toMatch(/^title=三室/)
    expect(decodeQuery(query)).toEqual(fields)
  })

  it('decodes a text as often as it was encoded, and one that never was', () => {
    const twice = encodeURIComponent(encodeURIComponent('a,王'))
    expect(['100%', twice, undefined].map(format.decodeUriFully)).toEqual(['100%', 'a,王', ''])
  })

  it('fills only the places that have a value', () => {
    expect(format.fillTemplate('{name}复制{what}，{toString}', { name: '', what: 0 })).toBe('复制0，{toString}')
  })

  it('names a value of an enumeration', () => {
    const list = [{ name: 'A', value: 1, desc: '甲' }]
    expect(format.getEnumDesc(list, 'A')).toBe('甲')
    expect(format.getEnumDesc(list, 1, 'value')).toBe('甲')
    expect(format.getEnumDesc(list, 'B')).toBe('')
    expect(format.getEnumDesc(null, 'A')).toBe('')
  })
})
