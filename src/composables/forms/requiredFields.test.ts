/*
 * Checks which field is reported as the first gap and in what words. The table takes one field at
 * a time, to settle what counts as empty for its kind; the last test puts fields into a group and
 * a list, and fills the gaps one by one to see the next come up.
 */
import { expect, it } from 'vitest'
import type { DocField, DocFields } from './docFields'
import { requiredChecks } from './requiredFields'

const blank = () => ({
  text: '' as string | undefined,
  count: '' as string | number,
  answer: undefined as number | boolean | undefined,
  day: 0,
  rooms: '',
  files: [] as object[],
  lines: [] as { name: string }[],
})
type Doc = ReturnType<typeof blank>

const row = { label: '内容', required: true } as const
const number = { ...row, is: 'number', key: 'count' } as const
const whole = { ...number, whole: true } as const
const radio = { ...row, is: 'radio' as const, key: 'answer' as const, options: [] }
/**
 * Neither this nor the region has a key; their kind alone makes them count as filled in by the
 * user, and their emptiness is read from the field instead of the document.
 */
const pick = { ...row, is: 'pick', pick: () => {} } as const
const region = { ...row, is: 'region', choose: () => {} } as const

it.each<[field: DocField<Doc>, doc: Partial<Doc>, said: string | undefined]>([
  [{ ...row, is: 'line', key: 'text' }, { text: ' \n' }, '请输入内容'],
  [{ ...row, is: 'text', key: 'text', required: '说点什么' }, { text: undefined }, '说点什么'],
  [{ ...row, is: 'line', key: 'text', required: false }, {}, undefined],
  // Nobody can fill it in here.
  [{ ...row, is: 'line', key: 'text', disabled: true }, {}, undefined],
  [{ ...row, is: 'line', value: '' }, {}, undefined],
  [number, { count: '.' }, '请输入内容'],
  [number, { count: 0 }, undefined],
  [whole, { count: '0' }, '请输入内容'],
  [whole, { count: 1 }, undefined],
  [radio, {}, '请选择内容'],
  [radio, { answer: 0 }, undefined],
  [radio, { answer: false }, undefined],
  [{ ...row, is: 'date', key: 'day' }, {}, '请选择内容'],
  [{ ...row, is: 'rooms', key: 'rooms' }, { rooms: 'bedroom-0,kitchen-0' }, '请选择内容'],
  [{ ...row, is: 'files', key: 'files' as never }, {}, '请上传内容'],
  [{ ...pick, text: undefined }, {}, '请选择内容'],
  [{ ...pick, text: undefined, code: '7' }, {}, undefined],
  // Its name is still on the way.
  [{ ...region, code: '330106', text: undefined }, {}, undefined],
  [{ ...region, code: '', text: '杭州' }, {}, '请选择内容'],
])('asks for %o of %o: %s', (field, doc, said) => {
  // There is one check at most, made up of false, the message and the label. Without a gap the
  // message is undefined.
  const [gap] = requiredChecks([field], { ...blank(), ...doc })
  expect(gap?.[1]).toBe(said)
})

it('finds the first gap in the order of the fields, in groups and lists too', () => {
  const fields: DocFields<Doc> = [
    false,
    { is: 'group', label: '', fields: [], more: [{ ...row, is: 'line', key: 'text' }] },
    {
      is: 'list',
      key: 'lines',
      fields: (_, index) => [{ is: 'line', label: '名称', key: 'name', required: `请输入第${index + 1}个名称` }],
    },
    whole,
  ]
  const doc = { ...blank(), lines: [{ name: '门' }, { name: '' }] }
  // The empty count is a gap as well, but only the first is told. What a group holds back under
  // more is searched too, and comes before the list.
  expect(requiredChecks(fields, doc)).toEqual([[false, '请输入内容', '内容']])
  doc.text = '有'
  expect(requiredChecks(fields, doc)).toEqual([[false, '请输入第2个名称', '名称']])
  // The record left over has a name, so the one gap remaining is the count, which 2 then closes.
  doc.lines.pop()
  expect(requiredChecks(fields, doc)).toHaveLength(1)
  expect(requiredChecks(fields, { ...doc, count: 2 })).toEqual([])
})
