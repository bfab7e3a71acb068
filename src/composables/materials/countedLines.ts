import type { LineLists } from '@/api/materialReturn'
import { wordsOf } from '@/core/feedback'
import { getEnumDesc } from '@/core/format'
import type { InfoRow } from '@/core/kit'
import type { ApiResponse } from '@/core/rest'
import { useAppStore } from '@/stores/appState'
import { PURCHASE_METHODS } from './materialLines'

/** A line of an order of which some arrives now, or goes back. */
export interface CountedLine {
  id: string
  materialName?: string
  /** What is known of it so far. */
  rows: InfoRow[]
  /** For one unit. */
  price?: number
  editQuantity: number
  /** It can't be more than that. */
  most: number
}

/** Pictures and videos of materials that have come or go back. */
export const MATERIAL_PICTURES = {
  is: 'files',
  accept: 'media',
  max: 9,
  size: 10,
  videoSize: 50,
  compressed: false,
  hint: '（不超过9个，图片不超过10M，视频不超过50M）',
} as const

type Deliveries<Line> = Partial<Omit<LineLists<Line>, 'detailList'>>

/** An order's own lines alone, or else those of its deliveries. */
export function listsOf<Line>(own: Line[] = [], deliveries: Deliveries<Line>): LineLists<Line> {
  const orElse = (lines: Line[] = []) => (own.length ? [] : lines)
  return {
    detailList: own,
    outboundOrderMaterials: orElse(deliveries.outboundOrderMaterials),
    purchaseOrderDeliverMaterials: orElse(deliveries.purchaseOrderDeliverMaterials),
    warehouseDirectMaterialReturnList: orElse(deliveries.warehouseDirectMaterialReturnList),
  }
}

/** The same lists with something else for each line. */
export const mapLists = <From, To>(
  lists: LineLists<From>,
  map: (line: From, list: keyof LineLists<From>) => To,
): LineLists<To> => ({
  detailList: lists.detailList.map((line) => map(line, 'detailList')),
  outboundOrderMaterials: lists.outboundOrderMaterials.map((line) => map(line, 'outboundOrderMaterials')),
  purchaseOrderDeliverMaterials: lists.purchaseOrderDeliverMaterials.map((line) =>
    map(line, 'purchaseOrderDeliverMaterials'),
  ),
  warehouseDirectMaterialReturnList: lists.warehouseDirectMaterialReturnList.map((line) =>
    map(line, 'warehouseDirectMaterialReturnList'),
  ),
})

export const allLines = <Line>(lists: LineLists<Line>): Line[] => Object.values<Line[]>({ ...lists }).flat()

const mostIn = (lines: LineLists<CountedLine>) => JSON.stringify(allLines(lines).map(({ id, most }) => [id, most]))

/**
 * Sends what has been counted, unless somebody else has been quicker, who may have counted the same: the lines then tell
 * what is left, and keep the user's quantities as far as they still fit. What is sent `again` may be that itself.
 */
export async function sendCounted<Line extends CountedLine, T>(
  doc: { lines: LineLists<Line> },
  send: () => Promise<ApiResponse<T>>,
  load: () => Promise<ApiResponse<LineLists<Line>>>,
  again = false,
): Promise<ApiResponse<T>> {
  if (again) return send()
  // Nothing has been sent yet: without an answer here it can't have arrived.
  const left = await load().catch((failure: unknown) => ({ status: false as const, message: wordsOf(failure) }))
  if (!left.status) return left
  if (!left.data || mostIn(left.data) === mostIn(doc.lines)) return send()
  const counted = new Map(allLines(doc.lines).map(({ id, editQuantity }) => [id, editQuantity]))
  doc.lines = mapLists(left.data, (line) => {
    return { ...line, editQuantity: Math.min(counted.get(line.id) ?? line.editQuantity, line.most) }
  })
  return { status: false, message: '材料数量已变化，请核对后重新提交' }
}

/** Names the ways to buy materials; without the server's words they stay unnamed. */
export async function loadMethodNames() {
  const methods = await useAppStore()
    .getDictEnums(PURCHASE_METHODS)
    .catch(() => [])
  return (method?: string) => getEnumDesc(methods, method)
}
