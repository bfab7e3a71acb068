/*
 * Runs tables of texts through the functions for numbers, phone numbers and other texts, and
 * compares the exact results. Input fields are tested in two ways: with a whole text at once, as
 * when pasting, and letter by letter, where what was kept is fed back in as typing does.
 */
import { describe, expect, it } from 'vitest'
import * as format from './format'
import { decodeQuery } from './query'

describe('numbers', () => {
  // "2.5" with `whole` is kept as "2.": no decimals remain, but the point stays until `numberIn`
  // takes it off. "1000.01" is above 1000 and gives way to the limit itself. Three digits follow
  // the comma of "1,200.50", so it goes; one follows that of "2,8米", so it becomes a point.
  it.each([
    // As it is typed, what the field keeps of it, and the number that this means.
    ['12.345', {}, '12.34', '12.34'],
    ['12.3.4', {}, '12.34', '12.34'],
    ['..5', {}, '.5', '0.5'],
    ['.', {}, '.', ''],
    ['007.5', {}, '007.5', '7.5'],
    ['100.', {}, '100.', '100'],
    ['-5.5', {}, '5.5', '5.5'],
    ['-100.999', { signed: true }, '-100.99', '-100.99'],
    ['-.5', { signed: true }, '-.5', '-0.5'],
    ['-', { signed: true }, '-', ''],
    ['2.5', { whole: true }, '2.', '2'],
    ['33。3', { whole: true }, '33.', '33'],
    ['3-', { whole: true }, '3-', '3'],
    ['1000.01', { most: 1000 }, '1000', '1000'],
    ['2.666', { decimals: Infinity }, '2.666', '2.666'],
    // As it is pasted.
    ['89㎡', {}, '89', '89'],
    ['89.5m2', {}, '89.5', '89.5'],
    ['约2.6米', {}, '2.6', '2.6'],
    ['１２．５', {}, '12.5', '12.5'],
    ['-1200。50', { signed: true }, '-1200.50', '-1200.50'],
    ['−¥1,200.50 元', { signed: true }, '-1200.50', '-1200.50'],
    ['￥1，234，567.80', {}, '1234567.80', '1234567.80'],
    ['1,200.50', { whole: true }, '1200.', '1200'],
    ['3-5天', { whole: true }, '3-', '3'],
    ['12 000 元', {}, '12000', '12000'],
    ['2,8米', {}, '2.8', '2.8'],
    ['元', {}, '', ''],
  ])('keeps of "%s" with %o "%s", which is "%s"', (typed, limits, kept, number) => {
    expect([format.sanitizeDecimalInput(typed, limits), format.numberIn(typed, limits)]).toEqual([kept, number])
  })

  it.each([
    ['1,200.50', {}, '1200.50'],
    ['-1200。50', { signed: true }, '-1200.50'],
    ['33.3', { whole: true }, '33'],
    ['3-15天', { whole: true }, '3'],
    ['.5', {}, '0.5'],
  ])('reads "%s" letter by letter with %o as %s', (text, limits, number) => {
    // Each step cleans what the last one kept plus one letter. "3-15天" stays at "3-" from the dash
    // on; were the dash dropped, the digits would run together to "315".
    const typed = [...text].reduce((kept, letter) => format.sanitizeDecimalInput(kept + letter, limits), '')
    expect(format.numberIn(typed, limits)).toBe(number)
  })

  it.each([
    [null, 0],
    ['', 0],
    ['元', 0],
    ['3', '3.00'],
    ['12.5元', '12.50'],
    [-0.456, '-0.46'],
  ])('shows the amount %s as %s', (value, text) => {
    // `toBe` tells the number 0, given for what is no number, from the texts that amounts give.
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
    // Eight cells leave no remainder; the outer modulo then turns 4 into 0, so no whole empty row
    // is added.
    expect([7, 8, 0].map((count) => format.countToFillRow(count, 4))).toEqual([1, 0, 0])
  })
})

describe('phone numbers', () => {
  const copied = '\u202D+86 138 0013 8000\u202C'

  it.each([
    [copied, '13800138000'],
    ['0086-138-0013-8000', '13800138000'],
    ['１３８００１３８０００', '13800138000'],
    ['138001380001', '13800138000'],
    ['86123456', '86123456'],
  ])('reads "%s", pasted or letter by letter, as %s', (text, digits) => {
    // The country code must survive while the number is incomplete: "86" and ten digits keep it,
    // and the eleventh lets it go.
    const typed = [...text].reduce((kept, letter) => format.phoneDigits(kept + letter), '')
    expect([format.phoneDigits(text), typed]).toEqual([digits, digits])
  })

  // Nothing is cut to eleven digits here, so a text with 13 stays as it is, as does a valid number
  // with a name before it.
  it.each([
    [copied, '13800138000'],
    ['138 0000 0001', '13800000001'],
    ['138****0001', '138****0001'],
    ['1380000000123', '1380000000123'],
    ['0571-8888 6666', '0571-8888 6666'],
    ['翡翠湾 13800000001', '翡翠湾 13800000001'],
    ['138 0000', '138 0000'],
  ])('takes "%s" for %s where it may be any text', (text, plain) => expect(format.plainPhone(text)).toBe(plain))
})

describe('texts', () => {
  it('keeps values of a query apart, whatever they hold', () => {
    const fields = { title: '三室&两厅=100%?#', id: '7' }
    const query = format.toQueryString({ ...fields, projectId: undefined })
    expect(query).toMatch(/^title=三室/)
    expect(decodeQuery(query)).toEqual(fields)
  })

  it('decodes a text as often as it was encoded, and one that never was', () => {
    // The comma goes from "%252C" to "%2C" to ","; decoding ends when a round changes nothing.
    const twice = encodeURIComponent(encodeURIComponent('a,王'))
    expect(['100%', twice, undefined].map(format.decodeUriFully)).toEqual(['100%', 'a,王', ''])
  })

  it('fills only the places that have a value', () => {
    // An empty text and 0 count as values, while `toString` is only inherited, so its placeholder
    // stays.
    expect(format.fillTemplate('{name}复制{what}，{toString}', { name: '', what: 0 })).toBe('复制0，{toString}')
  })

  it('names a value of an enumeration', () => {
    const list = [{ name: 'A', value: 1, desc: '甲' }]
    expect(format.getEnumDesc(list, 'A')).toBe('甲')
    // The comparison is strict: the number 1 is found under `value`, but the text "1" would not
    // be.
    expect(format.getEnumDesc(list, 1, 'value')).toBe('甲')
    expect(format.getEnumDesc(list, 'B')).toBe('')
    expect(format.getEnumDesc(null, 'A')).toBe('')
  })
})
