import type { DictItem } from '@/api/dictionary'
import { formatDecimal } from '@/core/format'
import { groupRows } from '@/core/groups'
import type { InfoRow } from '@/core/kit'
import { addAmounts, type Amount } from '@/core/money'
import { useUserStore } from '@/stores/userState'

export const PURCHASE_METHODS = 'PurchaseMethodsEnum'

/** A material as the lines of an order show it. */
export interface MaterialLine {
  id: string
  name?: string
  /** The object key of its picture; an empty one keeps the place of the picture. */
  cover?: string
  /** Warns of a material that is no longer on offer. */
  warning?: string
  rows: InfoRow[]
  /** What the line costs, where the user may know. */
  amount?: string
  /** How far its delivery has got. */
  state?: string
}

/** Lines that belong together, mostly those of one category. */
export interface MaterialGroup<Line extends MaterialLine = MaterialLine> {
  name?: string
  amount?: string
  rows?: InfoRow[]
  lines: Line[]
}

/** By their categories, in the order in which these first occur; lines without one come last. */
export const groupByCategory = <Line extends { materialCategory?: string }>(lines: Line[]) =>
  groupRows(lines, ({ materialCategory = '' }) => materialCategory)
    .map(({ key, rows }) => ({ name: key, lines: rows }))
    .sort((one, other) => Number(!one.name) - Number(!other.name))

/** Those who hold this right see prices, whatever its name says. */
export const seesPrices = () => useUserStore().checkPermissionBtn('/project/hidePrice')

export const yuan = (amount: Amount) => `¥${formatDecimal(amount)}`

export const totalOf = (amounts: Amount[]) => yuan(addAmounts(amounts))

/** The materials of auxiliary and purchase orders are withdrawn in words, those of main orders by a 0. */
export const warningOf = ({
  materialStatus,
  materialStatusName,
}: {
  materialStatus?: string
  materialStatusName?: string
}) => (materialStatus === 'DISABLED' || materialStatusName === '禁用' ? (materialStatusName ?? '禁用') : undefined)

/** What a code stands for; the server writes some codes as numbers. */
export const labelIn = (items: DictItem[], sought?: string | number) =>
  items.find(({ value, code = value }) => [value, String(code)].includes(String(sought)))?.label

export const quantityOf = (quantity: Amount, unit = '') => `${quantity ?? 0}${unit}`
