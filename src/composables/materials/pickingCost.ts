import { apiCostSchemeGetByCustomerId, type CostScheme } from '@/api/contract'
import {
  apiPickingOrderMaterialPricePreview,
  apiReqfundPickingOrderCostInfo,
  type CategoryCost,
  type PickingOrder,
  type PickingOrderCostInfo,
  type PricePreviewResult,
  type WorkTypeCost,
} from '@/api/pickingOrder'
import { showToast } from '@/core/feedback'
import type { InfoRow } from '@/core/kit'
import { addAmounts } from '@/core/money'
import type { ApiResponse } from '@/core/rest'
import { yuan } from './materialLines'
import { DELIVERED, IN_APPROVAL, PICKING_PLACED, SAVED } from './orderStates'

/** In these states an order is among what the server counts as spent. */
const COUNTED = [IN_APPROVAL, PICKING_PLACED, ...DELIVERED]

type NamedCost = WorkTypeCost & { workTypeName: string }

/** What a site's order costs beside what is allowed: by category, or in all where the customer's costs are controlled. */
export interface PickingCost {
  categories: CategoryCost[]
  /** For each material of the order, in its order. */
  prices?: PricePreviewResult['materialList']
  summary?: PickingOrderCostInfo & { current: NamedCost[]; other: NamedCost[] }
}

/** What was meant for a category, beside what has been ordered of it, or with `isOpen` what still may be. */
export function budgetRows(
  { budget, alreadyPlacedAmount, returnedAmount, uncutAmount, excess }: CategoryCost,
  isOpen = false,
): InfoRow[] {
  const placed = alreadyPlacedAmount ? addAmounts([alreadyPlacedAmount, -(returnedAmount ?? 0)]) : 0
  return [
    { label: '预算', value: yuan(budget ?? 0), half: true },
    isOpen
      ? { label: '未下', value: yuan(uncutAmount ?? 0), half: true }
      : { label: '已下', value: yuan(placed), half: true, tap: () => showToast('已下金额中去掉了退料金额') },
    { label: '超额', value: excess ? yuan(excess) : '暂无', tone: excess ? 'danger' : undefined },
  ]
}

const beyond = (...amounts: (number | undefined)[]) => Math.max(addAmounts(amounts), 0)

/** Work types with a limit of their own: those of the order, with what it would add to them. */
function costsOfOrder({ currentMap = {} }: PickingOrderCostInfo, categories: CategoryCost[], isDraft: boolean) {
  const names = new Set([...Object.keys(currentMap), ...categories.map(({ materialCategory }) => materialCategory)])
  return [...names].flatMap((workTypeName): NamedCost[] => {
    if (!workTypeName) return []
    const cost = { settleAmount: 0, payAmount: 0, ...currentMap[workTypeName] }
    const own = categories.filter(({ materialCategory }) => materialCategory === workTypeName)
    const added = isDraft && cost.settleAmount ? own.map(({ subtotal }) => subtotal) : []
    return [{ ...cost, workTypeName, overPayAmount: beyond(cost.overPayAmount, ...added) }]
  })
}

export function summarize(
  info: PickingOrderCostInfo,
  { materialPricePreviewList: categories = [], totalAmount }: PricePreviewResult,
  { packageMode, isGuidance }: Pick<CostScheme, 'packageMode' | 'isGuidance'>,
  state: PickingOrder['status'] = SAVED,
): PickingCost['summary'] {
  const status = Number(state)
  const other = Object.entries(info.otherMap ?? {}).map(([workTypeName, cost]) => ({ ...cost, workTypeName }))
  const hasLimits =
    info.personalizedConstruction === 'control_price' && (packageMode !== 'price_add_package' || !!isGuidance)
  if (!hasLimits) {
    const overPayAmount = COUNTED.includes(status) ? info.overPayAmount : beyond(info.overPayAmount, totalAmount)
    return { ...info, overPayAmount, current: [], other }
  }
  const current = costsOfOrder(info, categories, status === SAVED)
  const overPayAmount = addAmounts([...current, ...other].map((cost) => beyond(cost.overPayAmount)))
  return { ...info, overPayAmount, current, other }
}

/** Asks for the costs of these categories beside those of all others. */
export const costQuery = (
  customerId: string,
  { packageMode }: Pick<CostScheme, 'packageMode'>,
  categories: Pick<CategoryCost, 'materialCategory'>[],
) => ({
  customerId,
  reqfundType: packageMode === 'price_add_package' ? ('' as const) : ('4' as const),
  workTypeSet: [...new Set(categories.flatMap(({ materialCategory }) => materialCategory ?? []))],
})

export async function loadPickingCost(order: PickingOrder): Promise<ApiResponse<PickingCost>> {
  const { projectId, customerId = '', pickingOrderMaterials: lines = [], status } = order
  if (!lines.length) return { status: true, data: { categories: [] } }
  const [preview, scheme] = await Promise.all([
    apiPickingOrderMaterialPricePreview({ projectId, materialPricePreviewList: lines }),
    apiCostSchemeGetByCustomerId({ customerId }),
  ])
  if (!preview.status) return preview
  if (!scheme.status) return scheme
  const { materialPricePreviewList: categories = [], materialList: prices } = preview.data ?? {}
  if (!scheme.data?.controlMethod) return { status: true, data: { categories, prices } }
  const info = await apiReqfundPickingOrderCostInfo(costQuery(customerId, scheme.data, categories))
  if (!info.status) return info
  const summary = info.data && summarize(info.data, preview.data ?? {}, scheme.data, status)
  return { status: true, data: { categories, prices, summary } }
}
