/*
 * Tests the rules for filling in an electronic contract, without any page or server: amounts in
 * Chinese capitals, the fields that a template asks for, the values printed into it and read back,
 * the check for missing values, and the split into instalments. Most tests go through
 * parseTemplate, whose groups and plan rows the other functions take as input.
 */
import { expect, it } from 'vitest'
import type { ContractTemplateField } from '@/api/electronicContract'
import type { ReceiptPlanEntry } from '@/api/contract'
import { toChineseCapitalAmount } from './capitalAmount'
import { buildJsonContent, missingParameter, readStoredValues } from './contractValues'
import { estimateInstalments } from './instalments'
import { parseTemplate } from './template'

// Decimals are cut and not rounded: 2.999 keeps 99 fen. Empty groups and leading zeros shrink to a
// single 零: 100500000 splits into 0001, 0050 and 0000 and reads 壹亿零伍拾万元整.
it.each([
  [0, '零元整'],
  [0.5, '伍角'],
  [0.07, '柒分'],
  [10.05, '壹拾元伍分'],
  [101, '壹佰零壹元整'],
  [1010, '壹仟零壹拾元整'],
  [305.4, '叁佰零伍元肆角'],
  ['1234.56', '壹仟贰佰叁拾肆元伍角陆分'],
  [2.999, '贰元玖角玖分'],
  [100000.5, '壹拾万元伍角'],
  [100000000, '壹亿元整'],
  [100010000, '壹亿零壹万元整'],
  [100500000, '壹亿零伍拾万元整'],
  [1000001000, '壹拾亿零壹仟元整'],
  [-5, '负伍元整'],
  ['面议', ''],
])('writes %s as %s', (amount, words) => expect(toChineseCapitalAmount(amount)).toBe(words))

/**
 * The same code stands in several places with different formats, and labels come under either
 * 'label' or 'lebel'. The plan's places carry the row in their format, so 'receiptRatio-1' belongs
 * to the row with index 1.
 */
const places: ContractTemplateField[] = [
  { code: 'signDate', lebel: '日期', type: 'date', format: 'year', group1: '落款' },
  { code: 'signDate', label: '签订日期', type: 'date', format: 'full', group1: '合同信息', required: true },
  { code: 'signDate', type: 'date', format: 'month' },
  { code: 'signDate', type: 'date', format: 'day' },
  { code: 'idCard', lebel: '身份证号' },
  { code: 'deposit', label: '定金', type: 'money', format: 'capital' },
  { code: 'contractAmount', label: '总价', type: 'money', format: 'number', group1: '价款' },
  { code: 'contractAmount', type: 'money', format: 'capital' },
  { code: 'receivableAmount', label: '应收', type: 'money', format: 'number', group1: '价款' },
  { code: 'seal', label: '公章', group2: '签章位置' },
  { code: 'planList', format: 'planNum-0' },
  { code: 'planList', format: 'planAmount-0' },
  { code: 'planList', format: 'receiptRatio-1', mock: '60%' },
  { code: 'planList', format: 'receiptNode-2', mock: '' },
  { code: 'planList', format: 'receiptNode-3' },
  { label: '页脚', value: '第 1 页' },
]
const planList = [{ planNum: 2, receiptRatio: 40, receiptNode: '签订后' }] as ReceiptPlanEntry[]
const template = { id: '1', jsonContent: JSON.stringify(places), planList }

// Of the four places for signDate, the one with label, group and required mark decides how it is
// asked for. The seal and the footer are not asked for at all.
it('asks once for each value, where the template says most about it, and always for the price', () => {
  const { groups, planRows } = parseTemplate(template)
  expect(
    groups.map(({ groupName, fields }) => [
      groupName,
      ...fields.map(({ label, required, disabled }) =>
        [label, required && '*', disabled && '-'].filter(Boolean).join(''),
      ),
    ]),
  ).toEqual([
    ['合同信息', '签订日期*'],
    ['其他信息', '身份证号'],
    ['价款', '总价*', '应收*-'],
    ['收款计划', '优惠金额*'],
  ])
  // The 60 comes from the template's mock '60%', without its sign, and the 40 from the stored
  // plan. The places for rows 2 and 3 add no rows.
  expect(planRows.map(({ index, receiptRatio, receiptRatioType }) => [index, receiptRatio, receiptRatioType])).toEqual([
    [1, '60', 'ratio'],
    [0, '40', 'ratio'],
  ])
  // Content that is absent, broken or no list must not throw; what remains is the group that
  // doesn't depend on the template.
  for (const jsonContent of [undefined, '{', '{}', 'null']) {
    expect(parseTemplate({ jsonContent }).groups.map(({ groupName }) => groupName)).toEqual(['收款计划'])
  }
})

it('prints each value in the form of its place, and finds it there again', () => {
  // Months count from zero, so this is 5 March 2026.
  const signDate = new Date(2026, 2, 5).getTime()
  const values = { signDate, idCard: '3301', contractAmount: 68000.35, receivableAmount: 67500.2 }
  const rows = parseTemplate(template).planRows.map((row) => ({ ...row, amount: 100.5 }))
  const written = buildJsonContent(template, values, rows)
  const printed = (JSON.parse(written) as ContractTemplateField[]).map(({ value }) => value)
  // In the order of the places above. Month and day stand without a leading zero, a value that
  // isn't known prints as empty, but an unknown amount in capitals prints as 零元整. The footer keeps
  // its own text.
  expect(printed).toEqual([
    ...['2026', '2026-03-05', '3', '5', '3301', '零元整'],
    ...['68000.35', '陆万捌仟元叁角伍分', '67500.2', ''],
    ...['第1次付款', '100.5', '60', '', '', '第 1 页'],
  ])
  // Amounts come back as the text that was printed, the date as a timestamp.
  expect(readStoredValues(written)).toMatchObject({ signDate, idCard: '3301', contractAmount: '68000.35' })
  // Without the full date, year, month and day have to be put together again into the same
  // timestamp.
  const onlyParts = (JSON.parse(written) as ContractTemplateField[]).filter(({ format }) => format !== 'full')
  expect(readStoredValues(JSON.stringify(onlyParts))).toMatchObject({ signDate })
  // Content that can't be parsed is handed back as it was.
  expect(buildJsonContent({ id: '1', jsonContent: '[oops' }, values, rows)).toBe('[oops')
})

it('misses a price of nothing and a number that is not shown, and no discount of nothing', () => {
  // The content may also be given as a list that is parsed already.
  const { groups } = parseTemplate({ ...template, jsonContent: [...places, { code: 'customerTel' }] })
  const values = { signDate: 1, contractAmount: 1, discountAmount: 0 }
  expect(missingParameter(groups, values)).toBeUndefined()
  // A blank counts as missing, even though the text isn't empty.
  expect(missingParameter(groups, { ...values, signDate: ' ' })?.code).toBe('signDate')
  expect(missingParameter(groups, { ...values, contractAmount: 0 })?.code).toBe('contractAmount')
  // A number with asterisks is one the user sees only masked, and it mustn't get into a contract
  // like that.
  expect(missingParameter(groups, { ...values, customerTel: '139****4240' })?.code).toBe('customerTel')
})

const [ratio, yuan, rest] = ['ratio', 'yuan', 'system_calculation'] as const
// Reading some rows: in 'installment_fixed', 50% of 100000 is 50000, and the row marked 100 gets
// the 40000 left beside the fixed 10000. With 'installment_fixed_then_ratio' the ratios apply to
// the 80000 that remain after 20000. A calculated rest stops at 0 when the others exceed the
// total, as with 800 and 5000 out of 1000. In the last row the odd cent goes to the final
// instalment: 68000.01 instead of 68000.
it.each([
  [
    'installment_ratio',
    100,
    [
      [ratio, 33.333],
      [ratio, 66.667],
    ],
    [33.33, 66.67],
  ],
  [
    'installment_fixed',
    100000,
    [
      [ratio, 50],
      [ratio, 100],
      [yuan, 10000],
    ],
    [50000, 40000, 10000],
  ],
  [
    'installment_proportional_reduction',
    100000,
    [
      [ratio, 30],
      [ratio, 40],
      [rest, ''],
      [yuan, 5000],
    ],
    [30000, 40000, 25000, 5000],
  ],
  [
    'installment_proportional_reduction',
    1000,
    [
      [ratio, 80],
      [rest, ''],
      [yuan, 5000],
    ],
    [800, 0, 5000],
  ],
  [
    'installment_fixed_then_ratio',
    100000,
    [
      [yuan, 20000],
      [ratio, 60],
      [ratio, 40],
    ],
    [20000, 48000, 32000],
  ],
  ['installment_ratio', 0, [[ratio, 40]], [0]],
  [
    'installment_ratio',
    200000.01,
    [
      [ratio, 33],
      [ratio, 33],
      [ratio, 34],
    ],
    [66000, 66000, 68000.01],
  ],
] as const)('%s shares %d', (mode, receivableAmount, shares, amounts) => {
  const planned = shares.map(([receiptRatioType, receiptRatio], index) => ({
    planNum: index + 1,
    receiptRatioType,
    receiptRatio,
  }))
  // Rows are taken from parseTemplate, so they have the same shape as on the page; a plan without
  // any template content is enough for that.
  const { planRows: rows } = parseTemplate({ planList: planned })
  expect(estimateInstalments({ mode, receivableAmount, rows })).toEqual(amounts)
})
