/*
 * Checks how order lines beyond the cost control are grouped, sorted and given limits, first
 * without and then with the permission to see the figures.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { useUserStore } from '@/stores/userState'
import { excessiveSaleLines } from './saleOrder'

const context = { dictionary: () => [] }
/**
 * Excess runs from -2 to 2 by position, so the last line, 灯具, has 2.
 */
const lines = ['其他', '木门', undefined, '木门', '灯具'].map((materialCategory, index) => ({
  id: String(index),
  materialCategory,
  excessQuantity: index - 2,
}))
/**
 * 木门 stays within its limits; 灯具 has no limit on money.
 */
const summary = [
  { categoryName: '木门', totalAmount: 900, totalCount: 3, overAmount: -20, overCount: 0 },
  { categoryName: '灯具', totalAmount: 0, totalCount: 2, overCount: 3 },
]
const shown = (control = {}) =>
  excessiveSaleLines(lines, { isByCategory: true, isByHand: false, summary, ...control }, context).groups
/**
 * Drops rows whose `when` is present but falsy, and joins the rest into text.
 */
const figures = (rows: { label: string; value?: unknown; when?: unknown; tone?: string }[] = []) =>
  rows
    .filter((row) => !('when' in row) || row.when)
    .map(({ label, value, tone }) => [label, value, tone].filter(Boolean).join(' '))

it('shows what goes beyond the limits of each category to those who may know', () => {
  setActivePinia(createPinia())
  // Four categories remain, nameless and without limits.
  expect(shown().map(({ name, rows }) => [name, rows])).toEqual(Array(4).fill([undefined, []]))

  useUserStore().permissionButton = ['/project/project/showAmountQuantity']
  expect(shown().map(({ name, lines }) => [name, lines.length])).toEqual([
    ['木门', 2],
    ['灯具', 1],
    ['其他', 1],
    ['', 1],
  ])
  const [doors, lamps] = shown()
  // -20 is shown as no excess, without a warning tone.
  expect(figures(doors!.rows)).toEqual(['成控金额 ¥900.00', '下单超额 ¥0.00', '成控数量 3', '下单超额 暂无'])
  // An amount limit of 0 hides both money rows.
  expect(figures(lamps!.rows)).toEqual(['成控数量 2', '下单超额 3 danger'])
  expect(figures(lamps!.lines[0]!.rows)).toContain('超额数量 2 danger')

  expect(shown({ isByCategory: false }).flatMap(({ rows }) => rows)).toEqual([])
  // The total comes first, even without a summary.
  const [total] = shown({ isByHand: true, summary: [] })
  expect(figures(total!.rows)).toEqual(['成控总金额 ¥0', '下单超额 ¥0.00'])
})
